/*
 * Serves fee claims and works out their status instead of storing it: from the latest audit task
 * and, once there is one, from the latest due. Seeded tasks and dues are made from the same
 * claims, so the three agree from the start. An approval creates the due through the `decided`
 * hook, and a settled due marks the invoices as used. To change what status a claim shows, change
 * its task or due, as the claim itself has no part in it.
 */
import { Hono, type Context } from 'hono'
import type { FeeApplyKey, FeeApplyQuery, FeeApplyRow, FeeApplySums } from '@/api/fees/claims'
import type { FeeApply, FeeApplyInfo } from '@/api/fees/records'
import { fromCents, money, sumAmounts, toCents } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { is, mentions, withId } from '../kit/rows'
import { minutesAfter } from '../kit/time'
import { findCar, nameOf, pictureOf } from '../world/cars'
import { dueKind, statusOf, type Debt, type DueSeed } from '../world/dues'
import { accounts, COMPANY_NAME, findDepartment, findEmployee, findPayee, STAFF, traders } from '../world/parties'
import { currentStep, findTask, taskKind, type Application, type TaskSeed } from '../world/tasks'
import { storedInvoice } from './invoices'
import { CLAIM, seedClaims, seededStatus, type Claim } from './seeds'

// A claim is approved, then owed, then paid.

/** Newest first. */
export const claims = perCompany('claims', seedClaims)
export const claimOf = (c: Context, batchNo?: string) =>
  claims(c).find((claim) => claim.taskBatchNo === batchNo) ?? refuse('费用申请不存在')

/**
 * Groups without an item list count as empty.
 */
export const itemsOf = (claim: Claim) => claim.feeApplyInfoList.flatMap((group) => group.expFeeItemVos ?? [])
const totalOf = (claim: Claim) => sumAmounts(itemsOf(claim).map((item) => item.feeAmount))
/**
 * Groups whose car cannot be found are dropped, so the car count may be lower than the number of
 * groups.
 */
const carsOf = (c: Context, claim: Claim) =>
  claim.feeApplyInfoList.flatMap(({ carOrderNo }) => findCar(c, { carOrderNo }) ?? [])

/**
 * Invoices hang both on the claim and on its single items; this joins the two. No claim gives an
 * empty list.
 */
export const invoicesOf = (claim?: Claim) =>
  claim
    ? [claim.feeInvoiceInfoVos, ...itemsOf(claim).map((item) => item.feeApplyInvoiceInfoVoList)].flatMap(
        (list) => list ?? [],
      )
    : []

/**
 * An invoice exists in the claim and in the invoice store. The chained assignment sets both,
 * without which the two would show different states.
 */
export function markInvoices(c: Context, claim: Claim, invoiceStatus: string) {
  for (const invoice of invoicesOf(claim))
    invoice.invoiceStatus = storedInvoice(c, invoice).invoiceStatus = invoiceStatus
}

/**
 * The car of the first group stands for the whole claim.
 */
const keysOf = (claim: Claim) => ({
  bizNo: claim.taskBatchNo,
  carOrderNo: claim.feeApplyInfoList[0]?.carOrderNo,
  applicantId: claim.applicantId,
})

/**
 * Needs at least one fee item, because the first one supplies feeId and an empty claim would
 * throw. The amount is the sum over the same items that make up the lines.
 */
const debtOf = (claim: Claim): Debt => ({
  ...keysOf(claim),
  amount: totalOf(claim),
  feeId: itemsOf(claim)[0]!.feeItem!,
  lines: claim.feeApplyInfoList.flatMap(({ carOrderNo, expFeeItemVos }) =>
    (expFeeItemVos ?? []).map((item) => ({ carOrderNo, feeId: item.feeItem!, feeAmt: item.feeAmount! })),
  ),
  payeeId: claim.recInfoId ?? undefined,
  traderId: claim.traderId,
})

function seededDue(claim: Claim): DueSeed[] {
  const status = seededStatus.get(claim.taskBatchNo)
  // Statuses that start with PAY are the ones that imply a due; earlier or refused claims have
  // none yet.
  if (!status?.startsWith('PAY')) return []
  const accTyp = { [CLAIM.paidByEAccount]: '01', [CLAIM.paidByBankDirect]: '07' }[claim.taskBatchNo] ?? '03'
  // Looks for an account of the claim's trader with the wanted type, '03' unless the claim is one
  // of the two named above. Without a match accId is undefined.
  const accId = accounts.find((account) => account.traderId === claim.traderId && account.accTyp === accTyp)?.id
  // The due follows the claim by 25 minutes and a payment comes 40 minutes later, so 65 after the
  // claim.
  const createTime = minutesAfter(claim.createTime, 25)
  const payment = { feeAmt: totalOf(claim), accId, dealTime: minutesAfter(createTime, 40) }
  // A settled claim is paid in one sum. While paying, the due has no payment yet, and a refused
  // one is marked as cancelled.
  const paid = status === 'PAY_SUCC' ? [payment] : []
  return [{ ...debtOf(claim), createTime, paid, cancelled: status === 'PAY_REFUSE' }]
}

/** A cancelled due is a refused payment. */
export const oweClaim = dueKind('fee', 'out', {
  seed: (c) => claims(c).flatMap(seededDue),
  settled: (c, due) => markInvoices(c, claimOf(c, due.bizNo), 'USED'),
})

const summaryOf = (c: Context, claim: Claim) => ({
  feeTyp: claim.feeTyp,
  carNum: carsOf(c, claim).length,
  feeItemNum: itemsOf(claim).length,
  carPicUrlList: carsOf(c, claim).flatMap((car) => pictureOf(car) || []),
})
/**
 * A name that occurs on several items is listed once, in the order of first appearance.
 */
const feeNamesOf = (claim: Claim) => [...new Set(itemsOf(claim).map((item) => item.feeName))].join('、')

export const applicationOf = (c: Context, claim: Claim): Application<undefined> => ({
  ...keysOf(claim),
  row: { ...summaryOf(c, claim), feeName: feeNamesOf(claim), taskSummarize: `费用金额${money(totalOf(claim))}元` },
})

function seededTask(c: Context, claim: Claim): TaskSeed<undefined>[] {
  const status = seededStatus.get(claim.taskBatchNo)
  // Claims without a seeded status get no task from here.
  if (!status) return []
  const task = { ...applicationOf(c, claim), createTime: claim.createTime }
  if (status === 'TO_AUDIT') return [task]
  // Two steps with the first passed, which is what makes `feeStatusOf` report AUDIT_PROCESS.
  if (status === 'AUDIT_PROCESS') {
    const flow = [{ activityName: '店长审核', assigneeId: STAFF.sms.userId }, { activityName: '财务复核' }]
    return [{ ...task, flow, passed: 1 }]
  }
  // The PAY statuses come after approval, so their audit counts as 'S'. The spelling AUDIOT is
  // shared with `feeStatusOf` and `tabs` and must stay the same in all of them.
  if (status !== 'AUDIOT_REFUSE') return [{ ...task, result: status === 'AUDIOT_CANCEL' ? 'C' : 'S' }]
  const opinion = claim.lastBatchNo ? '发票金额与申请金额不一致，请核对后重新提交' : '缺少费用凭据，请补充'
  return [{ ...task, result: 'F', opinion }]
}

export const startClaimAudit = taskKind('90', {
  seed: (c) => claims(c).flatMap((claim) => seededTask(c, claim)),
  detail: (c, task): FeeApply => answerOf(c, claimOf(c, task.bizNo)),
  // Approval turns the claim into a due; any other result puts its invoices back to INIT.
  decided(c, task) {
    const claim = claimOf(c, task.bizNo)
    if (task.result === 'S') oweClaim(c, debtOf(claim))
    else markInvoices(c, claim, 'INIT')
  },
})

/**
 * Takes the last entry across the steps in order; undefined if there is no task or nobody has
 * given an opinion.
 */
const lastOpinion = (c: Context, batchNo = '') =>
  startClaimAudit
    .latest(c, batchNo)
    ?.steps.flatMap((step) => step.auditDetailVos)
    .at(-1)

export const PAY_REFUSAL = '收款账户信息有误，请核实后重新提交'

/**
 * The cancelled due is asked first: such a claim had passed its audit, so the last opinion would
 * not explain the refusal.
 */
function refusalOf(c: Context, batchNo = '') {
  if (oweClaim.latest(c, batchNo)?.cancelled) return PAY_REFUSAL
  const last = lastOpinion(c, batchNo)
  return last?.auditFlag === 'F' ? last.auditOpinion : undefined
}

/**
 * U and P both read as PAYING, so a due that is not finished has a single status towards the
 * outside.
 */
const payStates = { U: 'PAYING', P: 'PAYING', S: 'PAY_SUCC', N: 'PAY_REFUSE' }

/**
 * A due takes precedence, since it exists after approval. What remains below is a claim under
 * audit, cancelled or refused, so 'S' needs no case there. Every claim must have a task, because
 * the lookup is not checked.
 */
export function feeStatusOf(c: Context, { taskBatchNo }: Claim) {
  const due = oweClaim.latest(c, taskBatchNo)
  if (due) return payStates[statusOf(due)]
  const { result, steps } = startClaimAudit.latest(c, taskBatchNo)!
  // One step with a flag is enough to count as in process; before that the claim is still
  // TO_AUDIT.
  if (result === 'TO_AUDIT') return steps.some((step) => step.auditFlag) ? 'AUDIT_PROCESS' : 'TO_AUDIT'
  return result === 'C' ? 'AUDIOT_CANCEL' : 'AUDIOT_REFUSE'
}

/**
 * Returns copies, leaving the claim as filed. When the car is not found, the group keeps its own
 * fields and the car's are left out.
 */
export function shownGroup(c: Context, group: FeeApplyInfo): FeeApplyInfo {
  const car = findCar(c, { carOrderNo: group.carOrderNo })
  const named = car && { carBrand: nameOf(car), vinNo: car.vinNo }
  return {
    ...group,
    ...named,
    ...(car && { carId: car.carId, carPic: pictureOf(car), compName: COMPANY_NAME, ordCrtTm: car.createTime }),
    expFeeItemVos: group.expFeeItemVos?.map((item) => ({
      ...item,
      ...named,
      showMtCompNm: item.mtCompNm ?? undefined,
      showExpenseGroupName: item.expenseGroupName,
      qeltFileRespVo: item.qeltFileRespVos,
    })),
  }
}

function answerOf(c: Context, claim: Claim): FeeApply {
  const { applicantId, ...filed } = claim
  // The payee's id and default flag are removed before the spread, so the answer does not present
  // them as belonging to the claim.
  const { id: _id, defaultFlg: _default, ...payee } = findPayee(c, claim.recInfoId ?? undefined) ?? {}
  const { ordTaskId, procInsId, carOrderNo, result } = startClaimAudit.latest(c, claim.taskBatchNo)!
  const due = oweClaim.latest(c, claim.taskBatchNo)
  const applicant = findEmployee(applicantId)
  // Payee fields lie over the filed ones, and the computed fields over both. validFlg turns to '0'
  // as soon as another claim names this one as its lastBatchNo, that is, once it has been filed
  // anew.
  return {
    ...filed,
    ...payee,
    ordTaskId,
    procInsId,
    carOrderNo,
    feeApplyInfoList: claim.feeApplyInfoList.map((group) => shownGroup(c, group)),
    feeAmount: totalOf(claim),
    traderName: withId(traders, claim.traderId)?.name,
    applyName: applicant?.nickName,
    deptName: findDepartment(applicant?.deptId)?.deptName,
    carAssessResult: result,
    auditOpinion: lastOpinion(c, claim.taskBatchNo)?.auditOpinion,
    payStatus: due ? payStates[statusOf(due)] : 'TO_PAY',
    paySubOrdNo: due && `${due.ordNo}-1`,
    refuseReason: refusalOf(c, claim.taskBatchNo),
    lastRefuseReason: refusalOf(c, claim.lastBatchNo),
    validFlg: claims(c).some((other) => other.lastBatchNo === claim.taskBatchNo) ? '0' : '1',
  }
}

/**
 * Shows the first car found, and no auditor's name when the task has no current step with an
 * assignee.
 */
function rowOf(c: Context, claim: Claim): FeeApplyRow {
  const task = startClaimAudit.latest(c, claim.taskBatchNo)!
  const [car] = carsOf(c, claim)
  return {
    ...summaryOf(c, claim),
    taskBatchNo: claim.taskBatchNo,
    ordTaskId: task.ordTaskId,
    procInsId: task.procInsId,
    carOrderNo: task.carOrderNo,
    carBrand: car && nameOf(car),
    feeNmStr: feeNamesOf(claim),
    taskBatchAmt: totalOf(claim),
    currNodeAuditUsers: findEmployee(currentStep(task)?.assigneeId)?.nickName,
    createTime: claim.createTime,
    feeStatus: feeStatusOf(c, claim),
  }
}

/**
 * The keys are tabs, not statuses: 'P' here means under audit, whereas P in `payStates` belongs to
 * a due. A status missing from these lists would appear under no tab.
 */
const tabs: Record<string, string[]> = {
  P: ['TO_AUDIT', 'AUDIT_PROCESS'],
  TO_PAY: ['PAYING'],
  S: ['PAY_SUCC'],
  REFUSE: ['AUDIOT_REFUSE', 'AUDIOT_CANCEL', 'PAY_REFUSE'],
}

/**
 * An unknown tab matches no claim.
 */
export const standsUnder = (c: Context, claim: Claim, tab: string) => !!tabs[tab]?.includes(feeStatusOf(c, claim))
/**
 * Includes cancelled claims and refused payments, not just refused audits.
 */
export const isRefused = (c: Context, claim: Claim) => standsUnder(c, claim, 'REFUSE')

/**
 * Shared by the list and the sums, so the total covers the filtered claims beyond the page on
 * display. The free text is looked for in the name, vinNo and carNo of the cars and in the remarks
 * of claim and items.
 */
const listed = (c: Context, query: Partial<FeeApplyQuery>) =>
  claims(c).filter((claim) => {
    const ofCars = carsOf(c, claim).flatMap((car) => [nameOf(car), car.vinNo, car.carNo])
    const remarks = [claim.applyRemarks, ...itemsOf(claim).map((item) => item.payApplyRemarks)]
    return [
      is(query.taskBatchNo, claim.taskBatchNo),
      !query.category || standsUnder(c, claim, query.category),
      mentions(query.vinNoOrdNoOrCarBrand, ...ofCars, ...remarks),
    ].every(Boolean)
  })

async function detail(c: Context) {
  const key = await c.req.json<FeeApplyKey>()
  // The batch number wins when it is given; otherwise the task named by the key leads to its
  // claim.
  return ok(c, answerOf(c, claimOf(c, key.feeBatchNo || findTask(c, key)?.bizNo)))
}

export default new Hono()
  .get('/mngApp/ordFeeApply/pageList', (c) => {
    const rows = listed(c, c.req.query()).map((claim) => rowOf(c, claim))
    return ok(c, pageOf(rows, c.req.query()))
  })
  .post('/mngApp/ordFeeApply/qryFeeApplySumInfo', async (c) => {
    const feeApplySumAmt = sumAmounts(listed(c, await c.req.json()).map(totalOf))
    // Dividing cents by 10,000 gives hundredths of the larger unit, rounded: 123456.78 is 12345678
    // cents, then 1235, shown as 12.35.
    const feeApplySumAmtWan = fromCents(Math.round(toCents(feeApplySumAmt) / 10_000))
    return ok<FeeApplySums>(c, { feeApplySumAmt, feeApplySumAmtWan })
  })
  .post('/mngApp/ordFeeApply/detail', detail)
  .post('/pc/ordFeeApply/detail/byBatchNo', detail)
