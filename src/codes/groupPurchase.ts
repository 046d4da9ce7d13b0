/*
 * Words the stages of a purchase, its cars and its contract, and tells from `carCtrlSts` how far
 * an order has come. The two checks build on each other: what is signed also counts as approved.
 */
import { ownerAccPropertyClass } from './cars'
import { codeTable } from './codeTable'

export const carCtrlSts = codeTable([
  ['PURC_AUDIT', '采购审核中', 'status-primary'],
  ['PURC_BACK', '采购回退', 'status-error'],
  ['PURC_CANCEL', '采购取消', 'status-error'],
  ['PURC_SIGN', '采购签约中', 'status-primary'],
  ['PURC_PAY', '采购付款中', 'status-warning'],
  ['PURC_COMPLETE', '采购完成', 'status-primary'],
])

type Staged = { carCtrlSts?: string } | null | undefined

/**
 * Paying and completion both come after signing, so either proves it. A null order gives false.
 */
export const isSigned = (order: Staged) => order?.carCtrlSts === 'PURC_PAY' || order?.carCtrlSts === 'PURC_COMPLETE'
/**
 * PURC_SIGN is approved but not yet signed, while PURC_AUDIT, PURC_BACK and PURC_CANCEL are
 * neither.
 */
export const isApproved = (order: Staged) => order?.carCtrlSts === 'PURC_SIGN' || isSigned(order)

/** The list can't be narrowed to consignments. */
export const offeredModes = { options: ownerAccPropertyClass.options.filter(({ value }) => value !== 'DELETGATE_SELL') }

export const carStatusTags = codeTable([
  ['PURCHASING', '采购中'],
  ['TO_SALE', '待销售'],
  ['IN_SALE', '销售中'],
  ['SOLD', '已销售'],
  ['ABANDON', '已放弃'],
])

export const SIGNED = { onPaper: '01', online: '02' }
export const signMod = codeTable([
  [SIGNED.online, '电子签约'],
  [SIGNED.onPaper, '线下签约'],
])

export const replContSignStatus = codeTable([
  ['SIGN_TO_AUDIT', '签约审核中', 'status-warning'],
  ['SIGNING', '签约中', 'status-primary'],
  ['SIGN_FIN', '签约完成', 'status-success'],
  ['SIGN_AUDIT_REFUSE', '签约审核拒绝', 'status-error'],
  ['SIGN_CANCEL', '签约取消', 'status-canceled'],
])

export const FILE = { contract: '400', agreement: '410', voucher: '1016' }
