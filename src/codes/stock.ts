import { codeTable } from './codeTable'

/** The business status of a car. */
export const carStatusClass = codeTable([
  ['PURCHASING', '采购中'],
  ['TO_SALE', '待销售'],
  ['IN_SALE', '销售中'],
  ['SOLD', '已销售'],
  ['ENTER', '已录入'],
  ['ABANDON', '已放弃'],
  ['RESERVED', '已预售'],
  ['MT_PROCESSING', '整备中'],
])

export const fuelTypClass = codeTable([
  ['01', '柴油汽油'],
  ['02', '油电混动'],
  ['03', '纯电'],
  ['04', '汽油'],
  ['05', '柴油'],
])

export const carCatetoryClass = codeTable([
  ['SECOND_HAND_CAR', '二手车'],
  ['NEW_CAR', '新车'],
])

export const yesOrNo = codeTable([
  ['Y', '是'],
  ['N', '否'],
])

export const userOriginClass = codeTable([
  ['wxxcx', '微信小程序'],
  ['h5', 'H5'],
])

/** How far an interested customer has been followed up. */
export const flowerStsClass = codeTable([
  ['01', '待跟进'],
  ['02', '已联系'],
])
