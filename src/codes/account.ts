/*
 * Gives the sex codes their labels, for lookup and as options.
 */
import { codeTable } from './codeTable'

export const sexes = codeTable([
  ['0', '男'],
  ['1', '女'],
])
