/*
 * Tells what a payment was for, looked up by the number of its sub-order. Both routes go from the
 * sub-order to its due and on to the claim, if there is one: the first adds the name of the
 * claim's first fee, the second lists the fees.
 */
import { Hono, type Context } from 'hono'
import type { PaidFeeItem } from '@/api/fees/claims'
import { itemsOf, shownGroup } from '../fees/claims'
import { ok } from '../kit/answers'
import { withId } from '../kit/rows'
import { findCar } from '../world/cars'
import type { Due } from '../world/dues'
import { feeItems } from '../world/feeItems'
import { claimBehind, paymentOf, subOrderOf } from './ledger'

// A claim's payment as its applicant reads it.

/** What has no claim behind it tells its own fees: a commission is one. */
const ownItems = (c: Context, due: Due) =>
  (due.lines ?? [{ carOrderNo: due.carOrderNo, feeId: due.feeId, feeAmt: due.amount }]).map((line) => ({
    vinNo: findCar(c, line)?.vinNo,
    feeName: withId(feeItems, line.feeId)?.feeNm,
    feeAmount: line.feeAmt,
    payApplyRemarks: line.remarks,
  }))

export default new Hono()
  .get('/qelt/mng/purchase/:ordNo', (c) => {
    const { due, payment } = paymentOf(c, c.req.param('ordNo'))
    const claim = claimBehind(c, due)
    return ok(c, { ...subOrderOf(c, due, payment), dictLabel: claim && itemsOf(claim)[0]?.feeName })
  })
  .post('/order/mngApp/feeItem/listQuery', async (c) => {
    const { due } = paymentOf(c, (await c.req.json()).subOrdNo)
    const claim = claimBehind(c, due)
    // A claim without items keeps its empty list, since ownItems steps in only when there is no
    // claim at all. A group without items adds nothing.
    const items =
      claim?.feeApplyInfoList.flatMap((group) => shownGroup(c, group).expFeeItemVos ?? []) ?? ownItems(c, due)
    return ok<PaidFeeItem[]>(
      c,
      items.map((item) => ({ ...item, feeNickName: item.feeName ?? undefined })),
    )
  })
