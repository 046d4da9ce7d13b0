/** Turns every `28rpx` in a CSS value into a length: for style sheets, and for sizes given as text. */
export const rpx = (value: string) => value.replace(/(^|[\s(,/*])(-?\d*\.?\d+)rpx\b/g, '$1calc($2 * var(--rpx))')
