/*
 * Keeps the extra incomes of a car, such as rebates and warranties, from submission to
 * confirmation. Each company's store starts with sample records plus incomes read from its
 * journal. A record can be saved and changed until it is confirmed; confirming books an entry in
 * the journal and links the two, and confirming again corrects that entry. Deleting the record
 * takes the entry along. The entry can also vanish on the journal's side, so `standingEntry`
 * checks the link before it is used.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { AddIncomeQuery, AddIncomeRecord } from '@/api/books/income'
import type { StoredForm } from '@/api/forms'
import { readRecord } from '@/utils/json'
import { fromCents, toCents } from '@/utils/money'
import type { Id, PageQuery } from '@/utils/request'
import { field } from '../forms'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { among, compare, mentions, within, withId } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { carOf, findCar, nameOf, type CarKey } from '../world/cars'
import { DETAIL_FORM, FEE, feeItems, type FeeItem } from '../world/feeItems'
import { book, erase, journal, type Entry } from '../world/journal'
import { CAR } from '../world/lot'

const rebateForm = JSON.stringify({
  fields: [
    field('institution', '返点机构', 'el-input', { config: { required: true } }),
    field('contractNo', '合同编号', 'el-input'),
  ],
})
/**
 * The second form is cut off after 40 characters, so its JSON can't be parsed, which lets the
 * app's handling of a broken form be tried.
 */
const definitions = new Map([
  [DETAIL_FORM.rebate, rebateForm],
  [DETAIL_FORM.unreadable, rebateForm.slice(0, 40)],
])

/** A confirmed one has its entry in the journal. */
type Income = AddIncomeRecord & { id: number; entry?: Entry }

/**
 * Incomes still to be confirmed. Those with status 'N' have no amount yet.
 */
const open: [status: string, daysAgo: number, item: FeeItem, car: CarKey, amount: string, remarks: string][] = [
  ['S', 1, FEE.loanRebate, CAR.depositReceived, '2780.00', '放款后次月结算'],
  ['S', 2, FEE.transferIncome, CAR.settling, '800.00', '代办外迁提档'],
  ['N', 3, FEE.insuranceRebate, CAR.soldWithTradeIn, '', '等保险公司对账单'],
  ['S', 4, FEE.warranty, CAR.sellOutToSubmit, '1980.00', '一年整车延保'],
  ['N', 6, FEE.transferIncome, CAR.consignmentSettling, '', ''],
  ['S', 8, FEE.insuranceRebate, CAR.sellOutInReview, '936.50', '商业险新保返点'],
  ['S', 10, FEE.loanRebate, CAR.sellOutReturned, '2150.00', '两年期分期返点'],
]
/**
 * Only these two items name an institution; incomes of other items start with an empty form.
 */
const institutions: Record<Id, string> = {
  [FEE.loanRebate.id]: '禾丰汽车金融',
  [FEE.insuranceRebate.id]: '澜江财产保险',
}

const store = perCompany('incomes', (c) => {
  const waiting = open.map(([status, days, item, car, feeAmt, remarks]) => {
    const { carOrderNo, traderId } = carOf(c, car)
    return { status, feeId: item.id, carOrderNo, feeAmt, remarks, feeAttribute: traderId, dealTime: daysAgo(days) }
  })
  // Repeated items do no harm, as the list only answers whether a fee item is one of the extras.
  const extras: Id[] = open.map(([, , item]) => item.id)
  // The journal's own sample entries for these items become confirmed incomes that point to them.
  // Entries flagged as made by the system are passed over.
  const confirmed = journal(c)
    .filter(({ feeId, systemFlag }) => extras.includes(feeId) && !systemFlag)
    .map((entry) => {
      const { feeId, carOrderNo, feeAmt, remarks, feeAttribute, dealTime, payModId: incomeModId } = entry
      return { status: 'Y', feeId, carOrderNo, feeAmt, remarks, feeAttribute, dealTime, incomeModId, entry }
    })
  // Ids run on through both lists: the seven waiting ones get 1 to 7, the first confirmed one 8.
  // `lastId` starts at the length, so the next new income follows on.
  const incomes = [...waiting, ...confirmed].map((income, at): Income => {
    // Gives false for status 'N' and undefined for an item without an institution; either leaves
    // the form empty.
    const institution = income.status !== 'N' && institutions[income.feeId]
    return { ...income, id: at + 1, feeDetailForm: institution ? { institution } : '' }
  })
  return { incomes, lastId: incomes.length }
})

const incomeOf = (c: Context, id?: Id) => withId(store(c).incomes, id) ?? refuse('记录不存在')

/**
 * Takes the journal entry off the record before it is sent, and adds the names of item and car.
 * The fee item must exist, which `keep` checks before it stores one.
 */
function shown(c: Context, { entry: _entry, ...income }: Income): AddIncomeRecord {
  const { feeNm, catalogId, formId, expenseGroup, expenseGroupId, expenseGroupName } = withId(feeItems, income.feeId)!
  const car = findCar(c, income)
  // The task number is made from deal date and id, so income 8 of 3 May 2024 is ZZ202405030008,
  // and another date gives another number.
  return {
    ...income,
    ordTaskNo: `ZZ${dayjs(income.dealTime).format('YYYYMMDD')}${String(income.id).padStart(4, '0')}`,
    feeTyp: 'CAR_EXPENSES',
    feeNm,
    feeName: expenseGroupName,
    catalogId,
    formId,
    expenseGroup,
    expenseGroupId,
    expenseGroupName,
    carBrand: car && nameOf(car),
    vinNo: car?.vinNo,
    formFirstNm: readRecord<{ institution?: string }>(income.feeDetailForm)?.institution,
  }
}

/**
 * Needs rows from `shown`, as stored incomes have neither car name nor VIN. `carBrandAndVin` is
 * one search text tried against both.
 */
const matches = (row: AddIncomeRecord, query: AddIncomeQuery) =>
  [
    among(query.carIncomeList, row.feeId),
    among(query.statusList, row.status),
    within(row.feeAmt, query.feeAmtBegin, query.feeAmtEnd),
    within(row.dealTime?.slice(0, 10), query.startTime, query.endTime),
    mentions(query.carBrand, row.carBrand),
    mentions(query.vinNo, row.vinNo),
    mentions(query.carBrandAndVin, row.carBrand, row.vinNo),
  ].every(Boolean)

/**
 * Stores what was sent under the given status: over the record with that id, or as a new one when
 * there is no id.
 */
function keep(c: Context, told: AddIncomeRecord, status: string) {
  const { feeDetailForm, feeAttribute, incomeModId, dealTime, remarks } = told
  const item = withId(feeItems, told.feeId)
  if (item?.feeTyp !== 'INCOME') refuse('请选择收入费用项')
  // `entry` is not among the fields, so overwriting an income keeps its link to the journal. An
  // empty amount stays empty instead of becoming a zero.
  const fields = {
    status,
    feeId: item.id,
    carOrderNo: carOf(c, told).carOrderNo,
    feeAmt: told.feeAmt && fromCents(toCents(told.feeAmt)),
    qeltFileRespVos: shownGroups(c, told.qeltFileDtoList ?? undefined),
    feeDetailForm,
    feeAttribute,
    incomeModId,
    dealTime,
    remarks,
  }
  if (told.id) return Object.assign(incomeOf(c, told.id), fields)
  // The counter is not lowered when an income is deleted, so an id is not given out twice.
  const income: Income = { ...fields, id: ++store(c).lastId }
  store(c).incomes.push(income)
  return income
}

/** Its entry may have been deleted in the journal. */
const standingEntry = (c: Context, { entry }: Income) => (entry && journal(c).includes(entry) ? entry : undefined)

export default new Hono()
  .post('/order/feeManage/addIncomeList', async (c) => {
    const query = await c.req.json<AddIncomeQuery & PageQuery>()
    const rows = store(c).incomes.map((income) => shown(c, income))
    // Filtered first, then sorted with the latest deal time on top, so that paging cuts from the
    // final order.
    const found = rows.filter((row) => matches(row, query)).toSorted((a, b) => compare(b.dealTime, a.dealTime))
    return ok(c, pageOf(found, query))
  })
  .post('/order/feeManage/addIncome/detail', async (c) => ok(c, shown(c, incomeOf(c, (await c.req.json()).id))))
  .post('/order/feeManage/addIncome/commint', async (c) => {
    const told = await c.req.json<AddIncomeRecord>()
    // A confirmed income can't fall back to 'S', which would leave its entry in the journal under
    // an unconfirmed record.
    if (told.id && incomeOf(c, told.id).status === 'Y') refuse('该收入已确认')
    keep(c, told, 'S')
    return ok(c)
  })
  .post('/order/feeManage/addIncome/verify', async (c) => {
    const told = await c.req.json<AddIncomeRecord>()
    if (toCents(told.feeAmt) <= 0) refuse('收款金额必须大于0')
    // Must come before `keep`, which overwrites the record: a refusal after it would leave the
    // income differing from its split entry.
    if (told.id && standingEntry(c, incomeOf(c, told.id))?.subJrnList) refuse('该收入的流水已拆分，不能修改')
    const income = keep(c, told, 'Y')
    const { carOrderNo, feeAttribute, remarks, incomeModId: payModId } = income
    // The fields that income and entry share. `incomeModId` is called `payModId` in the journal.
    const booking = {
      feeId: income.feeId!,
      feeAmt: income.feeAmt!,
      dealTime: income.dealTime!,
      carOrderNo,
      feeAttribute,
      payModId,
      remarks,
    }
    // Confirmed again, it corrects its entry.
    const entry = standingEntry(c, income)
    const applyId = sessionOf(c).account.user.userId
    // A correction touches only the fields of `booking`, so the entry keeps its flag and its first
    // applicant. If the entry was deleted in the journal, confirming books a new one.
    income.entry = entry
      ? Object.assign(entry, booking)
      : book(c, { ...booking, feeTyp: 'INCOME', catalogId: 'CAR_FEE', notInProfit: 'N', systemFlag: 'Y', applyId })
    return ok(c)
  })
  .post('/order/feeManage/addIncome/delete', async (c) => {
    const income = incomeOf(c, (await c.req.json()).id)
    const entry = standingEntry(c, income)
    // An income that was never confirmed, or whose entry is already gone, has nothing to erase.
    if (entry) erase(c, entry)
    store(c).incomes = store(c).incomes.filter((other) => other !== income)
    return ok(c)
  })
  .post('/order/feeManage/query/formInfo', async (c) => {
    const { formId } = await c.req.json<{ formId?: Id }>()
    // Map keys are compared strictly, so an id that comes as a number is turned into text first.
    return ok<StoredForm>(c, { formContent: definitions.get(String(formId)) ?? refuse('表单不存在') })
  })
