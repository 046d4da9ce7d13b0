import { Hono } from 'hono'
import type { PaidFeeItem } from '@/api/fees/claims'
import { itemsOf, shownGroup } from '../fees/claims'
import { ok } from '../kit/answers'
import { claimBehind, paymentOf, subOrderOf } from './ledger'

// A claim's payment as its applicant reads it.

export default new Hono()
  .get('/qelt/mng/purchase/:ordNo', (c) => {
    const { due, payment } = paymentOf(c, c.req.param('ordNo'))
    const claim = claimBehind(c, due)
    return ok(c, { ...subOrderOf(c, due, payment), dictLabel: claim && itemsOf(claim)[0]?.feeName })
  })
  .post('/order/mngApp/feeItem/listQuery', async (c) => {
    const claim = claimBehind(c, paymentOf(c, (await c.req.json()).subOrdNo).due)
    const items = claim?.feeApplyInfoList.flatMap((group) => shownGroup(c, group).expFeeItemVos ?? []) ?? []
    return ok<PaidFeeItem[]>(
      c,
      items.map((item) => ({ ...item, feeNickName: item.feeName ?? undefined })),
    )
  })
