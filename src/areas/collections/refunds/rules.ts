import type { RefundPayOrder, RefundRecord } from '@/api/collections/refunds'
import { refundRowStatus } from '@/codes/collections'
import { refuse } from '@/platform/messages'
import { route } from '@/platform/route'
import { worded } from '@/utils/blanks'
import { readRecord } from '@/utils/json'
import { money } from '@/utils/money'

type Loaded = RefundRecord | null | undefined

export const payOutLink = (ordNo?: string) => route('pages/collectionMent/collRefund/dealPayment', { ordNo })

/** Approved, and not yet carried out. */
export const isDue = (refund: Loaded) => refund?.auditStatus === '04' && refund.refundStatus === 'RU'
export const canWithdraw = (refund: Loaded) => refund?.refundStatus === 'RU' && refund.auditStatus !== '03'

/** Why no money may go back now. A pay-out order can show before the refund's own state has followed. */
export function obstacleTo(refund: Loaded) {
  if (!isDue(refund)) return '退款申请状态已变化，本次未提交'
  if (refund?.stdFinPayRspVoList?.some(({ paySts = '' }) => ['U', 'W', 'P', 'S'].includes(paySts)))
    return '已有付款退回子订单，本次未提交'
}

export const seenOfRefund = (refund?: Loaded) => ({
  退款金额: money(refund?.refundAmt),
  退款状态: refundRowStatus.text(refund?.refundStatus),
  付款退回: worded('', refund?.stdFinPayRspVoList?.length, '笔'),
})

/** Both ways to give the money back: it goes out once, whichever it takes. */
export const paysBack = (refundNo?: string) => ({
  insists: true,
  pays: true,
  name: () => `refund ${refundNo}`,
  seen: seenOfRefund,
})

export const isOver = (order: RefundPayOrder | null | undefined) => ['S', 'N', 'PR'].includes(order?.paySts ?? '')

/** The payee of a refund, to read, with the files that the back end has stored for it. */
export function receiverLink({ refundNo, recInfoJson, recInfoRespVos }: RefundRecord) {
  const receiver = readRecord<object>(recInfoJson) ?? refuse('暂无收款人信息')
  return route('pages/procurementPayment/payCheck/addCollPerson', {
    type: 'refund',
    refundNo,
    recInfoJson: JSON.stringify({ ...receiver, qeltFileRespVos: recInfoRespVos }),
  })
}
