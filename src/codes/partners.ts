/*
 * Words a partner's state, where '0' is open and '1' closed.
 */
import { codeTable } from './codeTable'

export const partnerStatus = codeTable([
  ['0', '开启', 'status-primary'],
  ['1', '关闭', 'status-error'],
])
