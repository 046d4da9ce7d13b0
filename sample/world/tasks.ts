import type { Context } from 'hono'
import type { FlowAuditRecord } from '@/api/audit/flows'
import type { AuditTaskRow } from '@/api/audit/tasks'
import type { FileSlot } from '@/utils/files/attachments'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { feature, perCompany, sessionOf } from '../kit/company'
import { compare, same } from '../kit/rows'
import { daysAgo, minutesAfter, now } from '../kit/time'
import { findEmployee, STAFF } from './parties'

/** Passed, rejected, returned, or revoked by its applicant. */
export type Decision = 'S' | 'F' | 'BACK' | 'C'
type Opinion = Pick<FlowAuditRecord, 'auditOpinion' | 'qeltFileDtoList'>

/** A hand-over, or a signer added in front. */
export interface Move {
  commentId: string
  type: 'taskTransHandle' | 'frontAddSignHandle'
  content: string
  crtTime: string
  reason?: string
  qeltFileDtoList?: FileSlot[]
}

/** An approval node of a flow. */
export interface Step {
  activityId: string
  flowTaskId: string
  activityName: string
  assigneeId: Id
  /** The keys of the actions that it allows. */
  grants: string[]
  /** The JSON text of the form template for the fee items that it may edit. */
  fieldPerms?: string
  /** Absent until the flow has come this far. */
  startTime?: string
  auditFlag: Decision | null
  auditDetailVos: FlowAuditRecord[]
  taskHandleDtoList: Move[]
}

type StepPlan = Pick<Step, 'activityName'> &
  Partial<Pick<Step, 'assigneeId' | 'grants' | 'fieldPerms' | 'taskHandleDtoList'>>

/** What an area tells of a task. `change` is its own: what is asked for, and what stood there before. */
export interface Application<Change> {
  /** The area's own number of what is approved. */
  bizNo: string
  carOrderNo?: string
  change?: Change
  /** What its row in the task lists shows, beyond the car. */
  row?: Pick<AuditTaskRow, 'taskSummarize' | 'feeName' | 'feeTyp' | 'carNum' | 'feeItemNum' | 'carPicUrlList'>
  applicantId?: Id
  /** In place of the flow of its kind. */
  flow?: StepPlan[]
  /** It stands under 抄送我 too. */
  copied?: boolean
}

export interface TaskSeed<Change> extends Application<Change> {
  createTime?: string
  /** How it ended. `decided` is not called: the area's seed shows the outcome already. */
  result?: Decision
  /** What its last approver wrote, in place of the usual words. */
  opinion?: string
  /** Of a running one, the number of steps that are behind it. */
  passed?: number
}

export interface Task<Change = unknown> extends Omit<Application<Change>, 'flow'> {
  kind: string
  ordTaskType: string
  replContFlag?: 'Y'
  ordTaskId: string
  ordTaskNo: string
  procInsId: string
  applicantId: Id
  createTime: string
  endTime?: string
  result: Decision | 'TO_AUDIT'
  steps: Step[]
}

interface Kind<Change> {
  /** An agreement on an order of this type, which is a kind of its own. */
  replContFlag?: 'Y'
  /** One step, the admin's, unless said otherwise. */
  flow?: StepPlan[]
  seed?(c: Context): TaskSeed<Change>[]
  /** The record that an approver reads. */
  detail?(c: Context, task: Task<Change>): object
  /** The flow has ended; `task.result` says how. */
  decided?(c: Context, task: Task<Change>): unknown
}

const hasApproval = feature('approval')
const USUAL_GRANTS = ['pass', 'reject', 'back', 'turnD', 'plusSign']
const OPINIONS = { S: '同意', F: '价格偏离行情，不同意', BACK: '资料不全，请补充后再提交', C: '' }

const kinds = new Map<string, Kind<unknown> & { all(c: Context): Task[] }>()
/** With repeats, so that a test can tell when two areas claim one kind. */
export const declaredTaskKinds: string[] = []

/** The keys of a task, known without reading it: for seeds, tests and links. A second application is round 2. */
export function taskKeys(kind: string, bizNo: string, round = 1) {
  const key = `${kind}-${bizNo}-${round}`
  return { ordTaskId: `T${key}`, procInsId: `PI${key}`, flowTaskId: `T${key}-1` }
}

function newStep(ordTaskId: string, number: number, plan: StepPlan): Step {
  const keys = { activityId: `node${number}`, flowTaskId: `${ordTaskId}-${number}` }
  const usual = { assigneeId: STAFF.admin.userId, grants: USUAL_GRANTS, taskHandleDtoList: [] }
  return { ...usual, ...structuredClone(plan), ...keys, auditFlag: null, auditDetailVos: [] }
}

/** The step that a running task waits at. */
export const currentStep = (task: Task) =>
  task.result === 'TO_AUDIT' ? task.steps.find((step) => !step.auditFlag) : undefined

function close(task: Task, auditFlag: Decision, auditTime: string, opinion: Opinion) {
  const step = currentStep(task)!
  const auditUserName = findEmployee(auditFlag === 'C' ? task.applicantId : step.assigneeId)?.nickName
  step.auditFlag = auditFlag
  step.auditDetailVos.push({ ...opinion, auditUserName, auditTime, auditFlag })
  const next = auditFlag === 'S' && currentStep(task)
  if (next) next.startTime = auditTime
  else Object.assign(task, { result: auditFlag, endTime: auditTime })
}

/** Declares a type of task, and gives the function that starts one. */
export function taskKind<Change = undefined>(ordTaskType: string, kind: Kind<Change>) {
  const name = ordTaskType + (kind.replContFlag ?? '')

  function add(
    list: Task<Change>[],
    { flow, result, opinion, passed = 0, createTime = daysAgo(1), ...told }: TaskSeed<Change>,
  ) {
    const round = list.filter(({ bizNo }) => bizNo === told.bizNo).length + 1
    const { ordTaskId, procInsId } = taskKeys(name, told.bizNo, round)
    const plans = flow ?? kind.flow ?? [{ activityName: '店长审核' }]
    const task: Task<Change> = {
      ...told,
      kind: name,
      ordTaskType,
      replContFlag: kind.replContFlag,
      ordTaskId,
      ordTaskNo: `RW${createTime.slice(0, 10).replaceAll('-', '')}${name.padStart(3, '0')}${101 + list.length}`,
      procInsId,
      applicantId: told.applicantId ?? STAFF.sales.userId,
      createTime,
      result: 'TO_AUDIT',
      steps: plans.map((plan, at) => newStep(ordTaskId, at + 1, plan)),
    }
    task.steps[0]!.startTime = createTime
    const ending = !result ? [] : result === 'S' ? plans.slice(passed).map(() => result) : [result]
    for (const [at, flag] of [...Array<Decision>(passed).fill('S'), ...ending].entries())
      close(task, flag, minutesAfter(createTime, 25 * (at + 1)), {
        auditOpinion: (flag === result && opinion) || OPINIONS[flag],
      })
    list.push(task)
    return task
  }

  const all = perCompany(`tasks ${name}`, (c) => {
    const list: Task<Change>[] = []
    for (const seed of kind.seed?.(c) ?? []) add(list, seed)
    return list
  })
  const latest = (c: Context, bizNo: string) => all(c).findLast((task) => task.bizNo === bizNo)

  function start(c: Context, application: Application<Change>) {
    if (latest(c, application.bizNo)?.result === 'TO_AUDIT') refuse('已有申请正在审核中，请勿重复提交')
    const task = add(all(c), { applicantId: sessionOf(c).account.user.userId, ...application, createTime: now() })
    if (hasApproval(c)) return task
    while (currentStep(task)) close(task, 'S', now(), { auditOpinion: '无需审批，自动通过' })
    kind.decided?.(c, task)
    return task
  }

  kinds.set(name, { ...kind, all })
  declaredTaskKinds.push(name)
  return Object.assign(start, { all, latest })
}

/** Newest first. */
export const tasks = (c: Context) =>
  [...kinds.values()].flatMap((kind) => kind.all(c)).toSorted((a, b) => compare(b.createTime, a.createTime))

/** A request's body: it names a task by any of these. */
interface TaskKey {
  flowTaskId?: string
  procInsId?: string
  instanceId?: string
  flowInstanceId?: string
  ordTaskId?: Id
}

export function findTask(c: Context, key: TaskKey) {
  const flow = key.procInsId || key.instanceId || key.flowInstanceId
  return tasks(c).find((task) => {
    if (flow) return task.procInsId === flow
    if (key.ordTaskId) return same(key.ordTaskId, task.ordTaskId)
    return task.steps.some((step) => step.flowTaskId === key.flowTaskId)
  })
}
export const taskOf = (c: Context, key: TaskKey) => findTask(c, key) ?? refuse('审核任务不存在')

/** The last task of a type on an order: while its result is "TO_AUDIT", that change can't be made again. */
export const lastTaskOn = (c: Context, carOrderNo: string, ordTaskType: string) =>
  kinds
    .get(ordTaskType)
    ?.all(c)
    .findLast((task) => task.carOrderNo === carOrderNo)

/** It stands under the user's 进行中. */
export const waitsForUser = (c: Context, task: Task) =>
  same(currentStep(task)?.assigneeId, sessionOf(c).account.user.userId)

/** The record of its kind, with what every task's record holds. */
export function detailOf(c: Context, task: Task) {
  const { ordTaskId, ordTaskType, procInsId, carOrderNo, result } = task
  const phone = findEmployee(task.applicantId)?.phonenumber
  const phones = { applyPhone: phone, createByPhone: phone, purcPersonPhone: phone, salePersonPhone: phone }
  const own = kinds.get(task.kind)?.detail?.(c, task)
  return { ordTaskId, ordTaskType, procInsId, carOrderNo, carAssessResult: result, ...phones, ...own }
}

const usersStep = (c: Context, task: Task) => (waitsForUser(c, task) ? currentStep(task)! : refuse('当前任务已被处理'))

/** Decides the user's step, or revokes the flow. A pass moves on to the next step, where there is one. */
export function decide(c: Context, task: Task, decision: Decision, opinion: Opinion = {}) {
  if (task.result !== 'TO_AUDIT') refuse('该审核已结束')
  if (decision !== 'C') usersStep(c, task)
  close(task, decision, now(), opinion)
  if (task.endTime) kinds.get(task.kind)?.decided?.(c, task)
}

/** Gives the user's step to a colleague, or puts one in front of it. */
export function handOver(c: Context, task: Task, toId: Id, move: Pick<Move, 'type' | 'reason' | 'qeltFileDtoList'>) {
  const step = usersStep(c, task)
  const to = findEmployee(toId) ?? refuse('用户不存在')
  const forGood = move.type === 'taskTransHandle'
  step.taskHandleDtoList.push({
    ...move,
    commentId: `${step.flowTaskId}-${step.taskHandleDtoList.length + 1}`,
    content: `${sessionOf(c).account.user.nickName}${forGood ? '转办' : '加签'}给${to.nickName}`,
    crtTime: now(),
  })
  if (forGood) step.assigneeId = to.userId
  else {
    const added = newStep(task.ordTaskId, task.steps.length + 1, { activityName: '加签审核', assigneeId: to.userId })
    task.steps.splice(task.steps.indexOf(step), 0, { ...added, startTime: now() })
  }
}
