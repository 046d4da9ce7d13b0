import { codeTable } from './codeTable'

/** The state of an e-account: `incomSts` in list rows, `incomeSts` in bodies, `elecSts` in persons. */
export const ACCOUNT = { opened: '01', opening: '02', failed: '03', none: '04' }

export const accountStates = codeTable([
  [ACCOUNT.opened, '开户成功'],
  [ACCOUNT.opening, '处理中'],
  [ACCOUNT.failed, '开户失败'],
  [ACCOUNT.none, '未开户'],
])

/** The same states among the trading objects of a dealer. */
export const dealerAccountStates = codeTable([
  [ACCOUNT.opened, '开通成功'],
  [ACCOUNT.opening, '处理中'],
  [ACCOUNT.failed, '开通失败'],
  [ACCOUNT.none, '未开户'],
])

/** `contractSignStatus`, of the letter of authorisation. */
export const LETTER = { signing: 'P', signed: 'S' }

export const isEnabled = ({ status }: { status?: string | number }) => String(status) === '1'
