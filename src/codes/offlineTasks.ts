import { codeTable } from './codeTable'

export const offlineTaskStatus = codeTable([
  ['W', '待领取', 'status-warning'],
  ['P', '进行中', 'status-primary'],
  ['F', '已完成', 'status-success'],
])

/** Only an offline task has a code for this; elsewhere `carProp` is the text itself. */
export const carPropClass = codeTable([
  ['01', '营运'],
  ['02', '非营运'],
  ['03', '营转非'],
])

export const truckFlgClass = codeTable([
  ['0', '非货运'],
  ['1', '货运'],
])
