/*
 * Words update types and phone makers.
 */
import { codeTable } from './codeTable'

/**
 * A number, while `verType` has the string '3', so `===` between them fails.
 */
export const SILENT_UPDATE = 3

export const verType = codeTable([
  ['1', '可选更新'],
  ['2', '强制更新'],
  ['3', '静默更新'],
])

export const phoneManufacturer = codeTable([
  ['huawei', '华为'],
  ['xiaomi', '小米'],
  ['apple', '苹果'],
  ['honor', '荣耀'],
  ['oppo', 'OPPO'],
  ['vivo', 'VIVO'],
  ['other', '其他'],
])
