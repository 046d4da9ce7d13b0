/*
 * Shows, books, corrects and deletes single entries of the journal. `entryOf` finds an entry or
 * one of its parts, and `rowOf` adds the names behind its ids for display. What a user sends
 * passes through `correctable`, both for a new entry and for a correction, so the same checks and
 * fields hold for the two. Being at the top level of the journal is what tells an entry from a
 * part.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { BookJrnEntry, NoteDetail } from '@/api/books/journal'
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { compareAmounts, fromCents, toCents } from '@/utils/money'
import type { Id } from '@/utils/request'
import { ok, refuse } from '../kit/answers'
import { shownGroups } from '../kit/pictures'
import { withId } from '../kit/rows'
import { carOf, findCar, nameOf } from '../world/cars'
import { feeItems } from '../world/feeItems'
import { book, erase, journal, type Entry } from '../world/journal'
import { findEmployee } from '../world/parties'

/** An entry with the names behind its ids. */
export function rowOf(c: Context, { subJrnList, ...entry }: Entry): BookJrnEntry {
  const time = dayjs(entry.dealTime)
  const item = withId(feeItems, entry.feeId)
  const car = findCar(c, entry)
  // The parts are left out of the row and show only as `flowTyp` '1'; `parentOf` adds them back as
  // rows. `day()` counts from Sunday as 0, which is why the weekday characters start with 日.
  return {
    ...entry,
    catalogTyp: entry.catalogId,
    feeNm: item?.feeNm,
    feeCode: item?.feeCode,
    day: time.format('DD'),
    week: `周${'日一二三四五六'[time.day()]}`,
    minute: time.format('HH:mm'),
    payMod: withId(feeItems, entry.payModId)?.feeNm,
    applyName: findEmployee(entry.applyId)?.nickName,
    carBrand: car && nameOf(car),
    vinNo: car?.vinNo,
    bizVinNo: car?.vinNo,
    sellerNm: car?.sellerNickNm,
    sellDt: car?.sellCompleteTime?.replaceAll('-', ''),
    flowTyp: subJrnList?.length ? '1' : '0',
  }
}

export const parentOf = (c: Context, entry: Entry): BookJrnEntry => ({
  ...rowOf(c, entry),
  subJrnList: entry.subJrnList?.map((part) => rowOf(c, part)),
})

/** Also finds the parts of a split entry. */
export function entryOf(c: Context, id?: Id) {
  const all = journal(c).flatMap((entry) => [entry, ...(entry.subJrnList ?? [])])
  return withId(all, id) ?? refuse('流水不存在')
}

/** What a correction may change. */
function correctable(c: Context, told: BookJrnEntry) {
  // Direction, catalogue, fee item and car are not among these, so a correction can't move an
  // entry to another item or car.
  const { payModId, feeAttribute, accId, applyId, correlateAcctNo, correlateName, remarks } = told
  if (toCents(told.feeAmt) <= 0) refuse('金额必须大于0')
  // Going through cents writes the amount in one notation, however it was typed.
  return {
    feeAmt: fromCents(toCents(told.feeAmt)),
    dealTime: told.dealTime || refuse('费用发生时间不能为空'),
    notInProfit: told.notInProfit || 'N',
    qeltFileDtoList: shownGroups(c, told.qeltFileDtoList as FileSlotSubmit[] | undefined),
    payModId,
    feeAttribute,
    accId,
    applyId,
    correlateAcctNo,
    correlateName,
    remarks,
  }
}

export default new Hono()
  .post('/order/feeManage/noteDetail', async (c) => {
    const entry = entryOf(c, (await c.req.json<{ id: Id }>()).id)
    return ok<NoteDetail>(c, { ...rowOf(c, entry), bookRspVo: parentOf(c, entry) })
  })
  .post('/order/feeManage/accountMakeNote', async (c) => {
    const told = await c.req.json<BookJrnEntry>()
    // The empty defaults matter: an unknown item has an undefined `feeTyp`, which would equal a
    // missing one and pass the check below.
    const { feeTyp = '', catalogId = '' } = told
    const item = withId(feeItems, told.feeId)
    if (item?.feeTyp !== feeTyp || item.catalogTyp !== catalogId) refuse('费用项目与收支或费用类型不符')
    // An entry of any other catalogue is booked without a car, even if an order number was sent.
    const carOrderNo = catalogId === 'CAR_FEE' ? carOf(c, told).carOrderNo : undefined
    book(c, { ...correctable(c, told), feeTyp, catalogId, feeId: item.id, carOrderNo })
    return ok(c)
  })
  .post('/order/feeManage/accountNoteUpdate', async (c) => {
    const told = await c.req.json<BookJrnEntry>()
    const entry = entryOf(c, told.id)
    // Entries booked when an income is confirmed carry this flag; they are corrected by confirming
    // that income again.
    if (entry.systemFlag === 'Y') refuse('系统生成的流水不能修改')
    // True for an entry with parts and for a part itself, which is not at the top level of the
    // journal. Changing either amount would put the whole and its parts out of step; the other
    // fields stay open to correction.
    const ofSplit = !!entry.subJrnList?.length || !journal(c).includes(entry)
    if (ofSplit && compareAmounts(told.feeAmt, entry.feeAmt)) refuse('已拆分的流水不能修改金额')
    // Changed in place, since a confirmed income holds a reference to the same object.
    Object.assign(entry, correctable(c, told))
    return ok(c)
  })
  .delete('/order/OrdFee/:id', (c) => {
    const entry = entryOf(c, c.req.param('id'))
    // A part goes only with its whole, so the entry has to be deleted instead.
    if (!journal(c).includes(entry)) refuse('子流水不能单独删除')
    erase(c, entry)
    return ok(c)
  })
