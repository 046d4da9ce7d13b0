/*
 * Decides what a collection's status and amounts allow, builds links to its pages, and shapes the
 * filters and texts of its list. The status checks default a missing sts to an empty text, which
 * matches none of their codes. startFilter is the base of the list: linkedFilter lays a link's
 * values over it, and statusesText measures a choice against it, so a change to its statuses
 * reaches both.
 */
import type { CollectionFilter, CollectionRecord } from '@/api/collections/records'
import type { RefundRecord } from '@/api/collections/refunds'
import { auditStatus, BANK_DIRECT, collectionStatus, refundRowStatus } from '@/codes/collections'
import { route } from '@/platform/route'
import { compareAmounts, toCents, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { timeUntil } from '@/utils/time'

export const collectionLink = (id?: Id, more?: { type?: 'child'; prBizNo?: string }) =>
  route('pages/collectionMent/collDetail/index', { id, ...more })
export const refundLink = (refundNo?: string) => route('pages/collectionMent/collRefund/refundDetail', { refundNo })

/**
 * Needs an amount above zero as well as the status: a U record with nothing due takes no money,
 * and opensUnfolded picks it up instead.
 */
export const takesMoney = ({ sts = '', incomeAmt }: CollectionRecord) =>
  ['U', 'OU', 'P'].includes(sts) && toCents(incomeAmt) > 0

export const opensUnfolded = ({ sts = '', incomeAmt }: CollectionRecord) =>
  ['S', 'OS', 'RP', 'RS', 'OW'].includes(sts) || (sts === 'U' && !toCents(incomeAmt))

/**
 * Both vetoes apply whatever the status: refundSts N, or payment through BANK_DIRECT.
 */
export const isRefundable = ({ sts = '', refundSts, payType }: CollectionRecord) =>
  ['OS', 'RP'].includes(sts) && refundSts !== 'N' && payType !== BANK_DIRECT

/** Until it is approved, a refund shows how its approval stands. */
export function refundBadge(refund: RefundRecord) {
  // A missing auditStatus falls through to the refund's own status. The approval text comes
  // without a style.
  if (['01', '02', '03'].includes(refund.auditStatus ?? '')) return { text: auditStatus.text(refund.auditStatus) }
  return { text: refundRowStatus.text(refund.refundStatus), style: refundRowStatus.style(refund.refundStatus) }
}

/** A limit that is absent, empty or 0 caps nothing. */
export const capped = (amount: Amount | undefined, limit?: string) =>
  toCents(limit) > 0 && compareAmounts(amount, limit) > 0 ? Number(limit) : amount

/**
 * An empty part becomes 00, so the parts '', '05' and '09' read 00:05:09.
 */
export function timeLeft(expiredAt: string | undefined, now: number) {
  return timeUntil(expiredAt, now)
    .map((part) => part || '00')
    .join(':')
}

export const categoryList = ['SELL', 'SELL_006']

/** What the list starts with: everything that is not cancelled. */
export const startFilter = (): CollectionFilter => ({
  stsList: ['U', 'S', 'RS', 'RP', 'CS', 'P'],
  modTypList: [],
  supplyStatusList: [],
  relatedContractFlgList: [],
  startTotalAmount: '',
  endTotalAmount: '',
  carBrand: '',
  vinNo: '',
  startCrateTime: '',
  endCreateTime: '',
  startFinTime: '',
  endFinTime: '',
  startMileage: '',
  endMileage: '',
})

export type ListLink = 'modTyp' | 'supplyStatus' | 'relate' | 'vinNo'

export const linkedFilter = ({ modTyp, supplyStatus, relate, vinNo = '' }: Partial<Record<ListLink, string>>) => ({
  ...startFilter(),
  modTypList: modTyp ? [modTyp] : [],
  supplyStatusList: supplyStatus ? [supplyStatus] : [],
  relatedContractFlgList: relate ? [relate] : [],
  vinNo,
})

/** The statuses in words; nothing for those of the start. */
export function statusesText(stsList: string[]) {
  // Order doesn't count. The caller's list is copied because sort works in place; startFilter
  // makes a new one each time.
  const atStart = [...stsList].sort().join() === startFilter().stsList.sort().join()
  return atStart ? '' : stsList.map((sts) => collectionStatus.text(sts)).join('、')
}
