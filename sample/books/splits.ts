/*
 * Splits one journal entry into parts that together make up its amount. A part is built from the
 * whole plus what the form tells, either as a preview that stores nothing or for good on
 * submission. The parts live on the entry they came from, not as entries of their own in the
 * journal.
 */
import { Hono, type Context } from 'hono'
import type { BookJrnEntry, FlowSplitRequest } from '@/api/books/journal'
import { compareAmounts, fromCents, sumAmounts, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, refuse } from '../kit/answers'
import { withId } from '../kit/rows'
import { carOf } from '../world/cars'
import { feeItems } from '../world/feeItems'
import { journal, type Entry } from '../world/journal'
import { entryOf, parentOf, rowOf } from './entries'

/** What a part doesn't tell of itself, it has from the whole. */
function partOf(c: Context, { subJrnList: _parts, relatedNo: _related, ...whole }: Entry, told: BookJrnEntry): Entry {
  const item = withId(feeItems, told.feeId)
  // The item must run in the same direction as the whole, so an expense can't be split into
  // income, and must belong to the category that was told.
  if (item?.feeTyp !== whole.feeTyp || item.catalogTyp !== told.catalogId) refuse('费用项目与收支或费用类型不符')
  if (toCents(told.feeAmt) <= 0) refuse('金额必须大于0')
  // `carOrderNo` is set even when undefined: left out, a daily fee would keep the car copied from
  // the whole.
  return {
    ...whole,
    catalogId: item.catalogTyp!,
    feeId: item.id,
    feeAmt: fromCents(toCents(told.feeAmt)),
    carOrderNo: told.catalogId === 'CAR_FEE' ? carOf(c, told).carOrderNo : undefined,
    notInProfit: told.notInProfit || 'N',
    remarks: told.remarks,
  }
}

export default new Hono()
  .post('/order/feeManage/subBookJrnList', async (c) =>
    ok(c, parentOf(c, entryOf(c, (await c.req.json<{ pid: Id }>()).pid))),
  )
  .post('/order/feeManage/flowSplitReqParamConvert', async (c) => {
    const told = await c.req.json<BookJrnEntry>()
    const row = rowOf(c, partOf(c, entryOf(c, told.id), told))
    // An absent field would leave the form's car on a daily fee.
    return ok<BookJrnEntry>(c, { ...row, ...(!row.carOrderNo && { carOrderNo: '', carBrand: '', vinNo: '' }) })
  })
  .post('/order/feeManage/flowSplitSubmit', async (c) => {
    const { id, subFlowList } = await c.req.json<FlowSplitRequest>()
    const whole = entryOf(c, id)
    // Parts aren't elements of the journal's own list, so this test by identity keeps splitting to
    // one level.
    if (!journal(c).includes(whole)) refuse('子流水不能再次拆分')
    const parts = subFlowList.map((told, at) => ({ ...partOf(c, whole, told), id: `${whole.id}-${at + 1}` }))
    const total = sumAmounts(parts.map(({ feeAmt }) => feeAmt))
    // An entry of 1000 takes parts of 600 and 400, but not 600 and 300.
    if (compareAmounts(total, whole.feeAmt)) refuse('子流水金额之和必须等于原流水金额')
    // All checks come before this assignment, so a refusal leaves the entry as it was. An earlier
    // split is replaced as a whole.
    whole.subJrnList = parts
    return ok(c)
  })
