import { codeTable } from './codeTable'

export const idTypeClass = codeTable([
  ['IDCARD', '身份证'],
  ['TWCARD', '台湾来往大陆通行证'],
  ['KMCARD', '港澳居民来往大陆通行证'],
  ['PASSPORT', '护照'],
])

export const idTypeOptions = idTypeClass.options

/** The legal form of a seller, a buyer or a merchant. */
export const partyKinds = codeTable([
  ['P', '个人'],
  ['I', '个体'],
  ['C', '企业'],
])
