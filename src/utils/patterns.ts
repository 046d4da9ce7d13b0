export const MOBILE = /^1[3-9]\d{9}$/
export const ID_CARD = /^(\d{15}|\d{17}[\dXx])$/
export const NUMBER = /^-?(\d+\.?\d*|\.\d+)$/
export const EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/
