import { Hono, type Context } from 'hono'
import type { CollectionQuery } from '@/api/collections/records'
import type { RefundRecord } from '@/api/collections/refunds'
import type { Id } from '@/utils/request'
import { ok, pageOf } from '../kit/answers'
import { perCompany } from '../kit/company'
import { same } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { FEE } from '../world/feeItems'
import { matches } from './collections'
import { findChild, recordOf } from './ledger'
import { childId, COLLECTION } from './seeds'

export type Refund = RefundRecord & { childId: Id }

export const refunds = perCompany('refunds', (): Refund[] => {
  const shared = { childId: childId(COLLECTION.partlyPaid, 1), feeNm: FEE.refund.feeNm }
  return [
    {
      refundNo: 'TK20250328000702',
      refundAmt: 300,
      auditStatus: '04',
      refundStatus: 'RU',
      createTime: daysAgo(1, '15:10:00'),
    },
    {
      refundNo: 'TK20250328000701',
      refundAmt: 500,
      auditStatus: '04',
      refundStatus: 'RC',
      createTime: daysAgo(1, '11:05:00'),
    },
  ].map((refund) => ({ ...shared, ...refund }))
})

export const waitingRefunds = (c: Context) =>
  refunds(c).filter(({ auditStatus, refundStatus }) => auditStatus === '04' && refundStatus === 'RU')

export default new Hono()
  .post('/manage/vorn/standard/refundList', async (c) => {
    const { id } = await c.req.json<{ id?: Id }>()
    return ok(
      c,
      refunds(c).filter((refund) => same(id, refund.childId)),
    )
  })
  .post('/manage/vorn/standard/queryWaitRefundOrdList', async (c) => {
    const query = await c.req.json<CollectionQuery>()
    const isAsked = (refund: Refund) => matches(c, recordOf(c, findChild(c, refund.childId)!.collection), query)
    return ok(c, pageOf(waitingRefunds(c).filter(isAsked), query))
  })
