/*
 * Serves the audit task lists with their tabs and filters, and takes decisions on one step or on
 * many. A list starts from `entriesOf`, which pairs tasks with the steps that belong under a tab;
 * `rowOf` turns each pair into a row, and `rowsOf` filters the finished rows before they are
 * paged. Fee tasks outside the waiting tab take another way, through their claims. Single and
 * batch decisions both end in `decideSteps`, so they obey the same checks.
 */
import { Hono, type Context } from 'hono'
import type { BatchDecision, TaskDecision } from '@/api/audit/decisions'
import type { AuditTaskQuery, AuditTaskRow, ProcessGroup } from '@/api/audit/tasks'
import { claimOf, standsUnder, startClaimAudit } from '../fees/claims'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { among, compare, is, mentions, same, within } from '../kit/rows'
import { findCar, nameOf, pictureOf } from '../world/cars'
import { COMPANY_NAME, findEmployee } from '../world/parties'
import { currentStep, decide, taskOf, tasks, waitsForUser, type Step, type Task } from '../world/tasks'

/**
 * Splits at the commas, then at the space: '50 买入过户审核' becomes type '50' with the name after it. A
 * name must therefore hold neither a space nor a comma.
 */
const groups =
  `50 买入过户审核,60 卖出过户审核,70 车辆采购审核,80 车辆销售审核,90 费用审核,100 采购打款审核,110 寄售合同变更审核,
  120 车辆交接确认单审核,130 库存状态变更审核,140 价格标记审核,180 车辆复检审核,220 车辆集采审核,230 采购合同审核,280 整备费用审核,
  310 临时合伙审核,320 合伙结算审核,330 合伙结算付款审核,350 采购备注变更审核,360 销售备注变更审核,390 取消采购审核,400 取消销售审核,
  410 取消预售审核,420 集采补充协议审核,450 批量销售审核,460 预售签约审核,470 合伙签约审核,520 快捷收款退款审核,560 整备单审核,
  580 集采打款审核,430 采购价补充协议审核`
    .split(/,\s*/)
    .map((group): ProcessGroup => ({ groupTyp: group.split(' ')[0]!, groupName: group.split(' ')[1] }))

type Entry = { task: Task; step: Step }
/**
 * The time of the last opinion on the step, or undefined when it has none.
 */
const closedAt = ({ step }: Entry) => step.auditDetailVos.at(-1)?.auditTime

/** What stands under one of the user's tabs, newest first. A row is a step, not a task. */
function entriesOf(c: Context, status: string): Entry[] {
  const { userId } = sessionOf(c).account.user
  // Waiting gives at most one step for a task, while someone who decided two steps of it finds two
  // rows under 'F'. A copied task is represented by its first step.
  const stepsOf: Record<string, (task: Task) => Step[]> = {
    P: (task) => (waitsForUser(c, task) ? [currentStep(task)!] : []),
    F: (task) => task.steps.filter((step) => step.auditFlag && same(step.assigneeId, userId)),
    C: (task) => (task.copied ? task.steps.slice(0, 1) : []),
  }
  // An unknown status has no function here, so the whole chain yields undefined and the list stays
  // empty.
  const entries = tasks(c).flatMap((task) => stepsOf[status]?.(task).map((step) => ({ task, step })) ?? [])
  // Decided steps are ordered by when they were closed, which can differ from the order of their
  // tasks; the other tabs keep the order of `tasks`.
  return status === 'F' ? entries.toSorted((a, b) => compare(closedAt(b), closedAt(a))) : entries
}

function rowOf(c: Context, { task, step }: Entry): AuditTaskRow {
  const { ordTaskId, ordTaskNo, ordTaskType, replContFlag, carOrderNo, createTime } = task
  const car = findCar(c, task)
  // `task.row` is spread last, so what a task brings for its own row replaces the general values.
  // A task without a car simply lacks the car fields.
  return {
    ordTaskId,
    ordTaskNo,
    ordTaskType,
    replContFlag,
    carOrderNo,
    createTime,
    flowTaskId: step.flowTaskId,
    flowTaskName: step.activityName,
    taskSnapshotId: task.procInsId,
    carAssessResult: task.result,
    startUserName: findEmployee(task.applicantId)?.nickName,
    compLogoUrl: publicUrl(c, '/share/saasapk/logo.png'),
    ...(car && {
      carPicUrl: pictureOf(car),
      carModel: nameOf(car),
      vinNo: car.vinNo,
      carMercNm: car.carMercNm ?? COMPANY_NAME,
      sellerNm: car.sellerNickNm,
    }),
    ...task.row,
  }
}

/**
 * The filters work on finished rows because names such as the car model and the initiator exist
 * only there. The trader is not part of a row, so it is looked up through the car again. A row
 * must pass every filter, and its creation time is cut to the date before it is compared.
 */
const rowsOf = (c: Context, query: Partial<AuditTaskQuery>) =>
  entriesOf(c, query.ordTaskStatus ?? '')
    .map((entry) => rowOf(c, entry))
    .filter((row) =>
      [
        is(query.flowTaskId, row.flowTaskId),
        is(query.ordTaskId, row.ordTaskId),
        among(query.ordTaskTypeList, row.ordTaskType),
        among(query.feeTypList, row.feeTyp),
        among(query.tradeIdList, findCar(c, row)?.traderId),
        among(query.tradePersonIdList, findCar(c, row)?.traderId),
        mentions(query.carBrand, row.carModel),
        mentions(query.vinNo, row.vinNo),
        mentions(query.carOrderNo, row.carOrderNo),
        mentions(query.initiatorNickname, row.startUserName),
        within(row.createTime?.slice(0, 10), query.createTimeBegin, query.createTimeEnd),
      ].every(Boolean),
    )

/** The list of fee tasks follows a claim on to its payment. A revoked one has no step left. */
const endedClaimRows = (c: Context, tab: string) =>
  startClaimAudit
    .all(c)
    .filter((task) => standsUnder(c, claimOf(c, task.bizNo), tab))
    .toSorted((a, b) => compare(b.createTime, a.createTime))
    .map((task) => {
      // Relies on at least one step having been decided, and shows the latest of them.
      const step = task.steps.findLast(({ auditFlag }) => auditFlag)!
      // A revoked claim loses its step id, though the rest of the row still comes from its last
      // decided step.
      return { ...rowOf(c, { task, step }), ...(task.result === 'C' && { flowTaskId: undefined }) }
    })

/** All or none. The step counts, so a request that comes twice can't pass the next one too. */
function decideSteps(c: Context, steps: { flowTaskId?: string }[], sent: TaskDecision) {
  const { auditFlag, auditOpinion } = sent
  // 'C' is refused here, as revoking has a route of its own.
  if (auditFlag !== 'S' && auditFlag !== 'F' && auditFlag !== 'BACK') refuse('审核结果有误')
  // Collects every task before the first is decided. With three steps of which the last is already
  // handled, the refusal comes while the other two are still untouched.
  const waiting = steps.map(({ flowTaskId }) => {
    const task = taskOf(c, { flowTaskId })
    return waitsForUser(c, task) && currentStep(task)!.flowTaskId === flowTaskId ? task : refuse('当前任务已被处理')
  })
  // Also read before the first decision, and then shared by all of them.
  const qeltFileDtoList = shownGroups(c, sent.qeltFileDtoList)
  for (const task of waiting) decide(c, task, auditFlag, { auditOpinion, qeltFileDtoList })
  return ok(c)
}

export default new Hono()
  .get('/flyflow/processGroup/list', (c) => ok(c, groups))
  .post('/order/mngApp/ordAuditTaskList/new', async (c) => {
    const query = await c.req.json<AuditTaskQuery>()
    return ok(c, pageOf(rowsOf(c, query), query))
  })
  .get('/order/mngApp/ordAuditTaskList', (c) => {
    const { ordTaskStatus = '', ordTaskType = '', ...paging } = c.req.query()
    // Type 90 is the fee audit. Its waiting tab is an ordinary task list; the other tabs follow
    // the claims.
    if (ordTaskType === '90' && ordTaskStatus !== 'P') return ok(c, pageOf(endedClaimRows(c, ordTaskStatus), paging))
    return ok(c, pageOf(rowsOf(c, { ordTaskStatus, ordTaskTypeList: [ordTaskType] }), paging))
  })
  .post('/order/mngApp/flowTask/query', async (c) => {
    const { flowTaskId } = await c.req.json()
    // Looks the step up under the tabs in the order P, F, C and names the first that has it, so a
    // step that is both waiting and copied counts as waiting. If none has it, the status is left
    // out.
    const holds = (status: string) => entriesOf(c, status).some(({ step }) => step.flowTaskId === flowTaskId)
    return ok(c, { ordTaskStatus: ['P', 'F', 'C'].find(holds) })
  })
  .post('/order/mngApp/activity/purcAudit', async (c) => {
    const sent = await c.req.json<TaskDecision>()
    return decideSteps(c, [sent], sent)
  })
  .post('/order/mngApp/activity/batchAudit', async (c) => {
    const sent = await c.req.json<BatchDecision>()
    // The steps come from the list, the decision and its opinion from the request around it, so
    // one verdict holds for the whole batch.
    return decideSteps(c, sent.ordAuditListReqVos, sent)
  })
