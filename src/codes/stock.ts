import { inventoryStsClass } from './cars'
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

/** What a form offers; the mixed code "01" is only read. */
export const fuelChoices = ['04', '03', '02', '05'].map((value) => ({ value, label: fuelTypClass.text(value) }))

/** Nobody marks a car as being in the workshop by hand. */
export const inventoryStsChoices = inventoryStsClass.options.filter(({ value }) => value !== 'CAR_HOSTLING')

export const carCatetoryClass = codeTable([
  ['SECOND_HAND_CAR', '二手车'],
  ['NEW_CAR', '新车'],
])

export const yesOrNo = codeTable([
  ['Y', '是'],
  ['N', '否'],
])

export const shownOrNot = codeTable([
  ['Y', '展示'],
  ['N', '不展示'],
])

export const carFlgClass = codeTable([
  ['Y', '有'],
  ['N', '无'],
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

/** How a car's report came. */
export const reportLogTypeClass = codeTable([
  ['CHNL', '通道查询', 'status-primary'],
  ['FILE', '文件', 'status-primary'],
  ['URL', '链接', 'status-primary'],
])

/** What a bought report was asked for. */
export const reportQryTypClass = codeTable([
  ['01', '基础估值'],
  ['02', 'AI估值'],
  ['03', '维保查询'],
  ['04', '出险查询'],
  ['05', '人工估值(精简版)'],
  ['06', '人工估值(完整版)'],
])
