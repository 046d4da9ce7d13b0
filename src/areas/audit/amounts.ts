/*
 * Finds the sum of money that an approval task is about, by loading the task's record and reading
 * one field or total from it. A table keyed by task type pairs each detail request with the way to
 * read its amount. `amountOf` picks the entry for a list row, runs it with the row's ids and
 * tidies the result. No result is kept here, so asking again for the same row loads its record
 * again.
 */
import * as api from '@/api/audit/details'
import type { TaskIds } from '@/api/audit/details'
import type { AuditTaskRow } from '@/api/audit/tasks'
import { ordFeeApplyDetail } from '@/api/fees/claims'
import { carCtrlPurcDetail } from '@/api/groupPurchase'
import type { PurchaseCancelReview, SaleCancelReview } from '@/api/reviews/changes'
import type { AgreementReview, ContractChangeReview } from '@/api/reviews/contracts'
import type { MaintenanceClaim, MaintenanceFeeGroup } from '@/api/reviews/maintenanceClaims'
import type { PurcAuditOrder, SellAuditOrder } from '@/api/reviews/orders'
import type { PartnerPaymentReview } from '@/api/reviews/partnerships'
import type { PaymentReview } from '@/api/reviews/payments'
import type { BatchSaleReview } from '@/api/reviews/presales'
import type { RefundReview } from '@/api/reviews/refunds'
import { ignoreReported } from '@/platform/messages'
import { plainAmount } from '@/utils/amountEntry'
import { sumAmounts, type Amount } from '@/utils/money'
import { quietly } from '@/utils/request'

type MaybeAmount = Amount | null | undefined

/**
 * Flattens the items of all groups before summing. A null group, or one without items, adds
 * nothing: a group with fees 100 and 50 next to a null one hands just 100 and 50 to `sumAmounts`.
 */
export const feesIn = (groups: MaintenanceFeeGroup[] | null | undefined) =>
  sumAmounts((groups ?? []).flatMap((group) => group?.expFeeItemVos ?? []).map((item) => item?.feeAmount))

/**
 * Building an entry sends nothing; the request starts when the returned function gets a task's
 * ids.
 */
const amountIn =
  <Detail>(load: (ids: TaskIds) => Promise<Detail | null | undefined>, amount: (detail: Detail) => MaybeAmount) =>
  async (ids: TaskIds) => {
    const detail = await load(ids)
    // A missing record is passed on as it is, since the pickers destructure their argument and
    // would throw on null.
    return detail && amount(detail)
  }

const payment = ({ payAmt }: PaymentReview | PartnerPaymentReview) => payAmt
const price = ({ purcPrice }: PurcAuditOrder | PurchaseCancelReview | ContractChangeReview) => purcPrice

/** Only the record of a task tells what it is about in money. Types without an amount are missing. */
const amounts: Partial<Record<string, (ids: TaskIds) => Promise<MaybeAmount>>> = {
  '70': amountIn(api.purcAuditDetail<PurcAuditOrder>, price),
  '80': amountIn(api.sellAuditdetail<SellAuditOrder>, ({ buyerInfoVo }) => buyerInfoVo?.sellAmt),
  '90': amountIn(ordFeeApplyDetail, ({ feeAmount }) => feeAmount),
  '100': amountIn(api.purcPayApplyAudit<PaymentReview>, payment),
  '110': amountIn(api.genBuyContractAudit<ContractChangeReview>, price),
  '220': amountIn(carCtrlPurcDetail, ({ sumPurcPrice }) => sumPurcPrice),
  '230': amountIn(api.genBuyContractAudit<ContractChangeReview>, price),
  '280': amountIn(api.carMaintenceApply<MaintenanceClaim>, (claim) => feesIn(claim.feeApplyRecInfoRspVoList)),
  '330': amountIn(api.copSettlePayApply<PartnerPaymentReview>, payment),
  '390': amountIn(api.purcCancelDetailQuery<PurchaseCancelReview>, price),
  '400': amountIn(api.sellCancelDetailQuery<SaleCancelReview>, ({ sellAmt }) => sellAmt),
  '450': amountIn(api.batchSellAudit<BatchSaleReview>, ({ sellTotalAmt }) => sellTotalAmt),
  '520': amountIn(api.quickCollectRefund<RefundReview>, ({ refundAmt }) => refundAmt),
  '580': amountIn(api.ctrlPurcPayAudit<PaymentReview>, payment),
}
const newPrice = amountIn(api.replContractDetail<AgreementReview>, ({ uptPurcPrice }) => uptPurcPrice)

/** Nothing for a task that is not about money, or whose record can't be read. */
export async function amountOf({ ordTaskId, flowTaskId = '', ordTaskType = '', replContFlag }: AuditTaskRow) {
  // The flag outranks the type: a row of type 70 with `replContFlag` 'Y' yields `uptPurcPrice`,
  // not `purcPrice`. A type outside the table leaves `find` undefined, so no request is sent.
  const find = replContFlag === 'Y' ? newPrice : amounts[ordTaskType]
  const amount = await quietly(async () => find?.({ ordTaskId, flowTaskId })).catch(ignoreReported)
  return typeof amount === 'string' ? plainAmount(amount) : amount
}
