/*
 * Lists offline tasks and takes them through their states: drawing moves one from W to P,
 * abandoning puts it back to W, and a report ends it as F. Each change first passes `taskOf`,
 * which refuses an unknown id or an unexpected state, and then `move`, which replaces the task and
 * puts it at the head of the list. Reading joins a task with its car, which is looked up anew for
 * every answer.
 */
import { Hono, type Context } from 'hono'
import type { AssessReport, OfflineTask, OfflineTaskCar, OfflineTaskRow, TaskReport } from '@/api/offlineTasks'
import type { OfflineTaskStatus, OfflineTaskType } from '@/api/offlineTasks'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { is, same } from '../kit/rows'
import { now } from '../kit/time'
import { carOf, nameOf, pictureOf } from '../world/cars'
import { carPapers, seedTasks } from './seeds'

const offlineTasks = perCompany('offline tasks', seedTasks)

/**
 * Counts only assessments that nobody has drawn; one that is abandoned counts again.
 */
export const assessmentsToClaim = (c: Context) =>
  offlineTasks(c).filter((task) => task.ordTaskType === '10' && task.ordTaskStatus === 'W').length

function taskOf(c: Context, { ordTaskId }: { ordTaskId?: string }, status?: OfflineTaskStatus) {
  // A missing id equals nothing under `same`, so it is refused like an unknown one.
  const task = offlineTasks(c).find((task) => same(ordTaskId, task.ordTaskId)) ?? refuse('任务不存在')
  // Without a `status` any state will do, which is how the detail page opens waiting and finished
  // tasks alike.
  return is(status, task.ordTaskStatus) ? task : refuse('任务状态已变更，请刷新后重试')
}

/** What was last worked on leads its list. */
function move(c: Context, task: OfflineTask, change: Partial<OfflineTask>) {
  const all = offlineTasks(c)
  // `task` must be the very object in this list. For a copy `indexOf` gives -1, and `splice` would
  // then take out the last task instead.
  all.splice(all.indexOf(task), 1)
  // A new object takes the task's place, so a reference held from before doesn't show the change.
  all.unshift({ ...task, ...change })
  return ok(c)
}

function rowOf(c: Context, task: OfflineTask): OfflineTaskRow {
  const { ordTaskId, ordTaskNo, carOrderNo, ordTaskStatus, taskDesc } = task
  const car = carOf(c, task)
  // Only these fields go into a list row; results and files are left to the detail answer.
  return { ordTaskId, ordTaskNo, carOrderNo, ordTaskStatus, taskDesc, carPicUrl: pictureOf(car), carModel: nameOf(car) }
}

function carDetailOf(c: Context, task: OfflineTask): OfflineTaskCar {
  const car = carOf(c, task)
  const { vinNo, appeColor, mileage, firstLicDt, fuelTyp, engineNo } = car
  return {
    vinNo,
    appeColor,
    mileage,
    firstLicDt,
    fuelTyp,
    engineNo,
    carBrand: nameOf(car),
    carProp: '02',
    truckFlg: '0',
    mobileNo: '13900005110',
    carFiles: shownGroups(c, carPapers(car)),
  }
}

/**
 * Makes the handler for one type of task. The three reports share it because they differ only in
 * which fields they fill.
 */
const finish = (type: OfflineTaskType) => async (c: Context) => {
  const sent = await c.req.json<TaskReport & Partial<AssessReport> & Pick<OfflineTask, 'inventoryResult'>>()
  const task = taskOf(c, sent, 'P')
  // The state was checked by `taskOf`, the type is checked here. `move` must not be reached after
  // a refusal, so this relies on `refuse` not returning.
  if (task.ordTaskType !== type) refuse('任务类型不正确')
  // Fields are picked by name, so a state or operator in the body has no effect. One that wasn't
  // sent is undefined and overwrites what the task held: a stock check ends without an
  // `assessPrice`.
  const { taskResultDesc, assessPrice, carAssessResult, inventoryResult, qeltFileDtoList } = sent
  return move(c, task, {
    taskResultDesc,
    assessPrice,
    carAssessResult,
    inventoryResult,
    qeltFileDtoList,
    ordTaskStatus: 'F',
    taskOperatorName: sessionOf(c).account.user.nickName,
    finishTm: now(),
  })
}

export default new Hono()
  .basePath('/order/offlineTask/mngApp')
  .get('/list', (c) => {
    const query = c.req.query()
    // Filtering comes before `rowOf`, whose rows no longer carry `ordTaskType`, and paging comes
    // last so that it works on the matching rows alone.
    const rows = offlineTasks(c)
      .filter((task) => is(query.ordTaskType, task.ordTaskType) && is(query.ordTaskStatus, task.ordTaskStatus))
      .map((task) => rowOf(c, task))
    return ok(c, pageOf(rows, query))
  })
  .get('/getInfo/:ordTaskId', (c) => {
    const task = taskOf(c, c.req.param())
    // A task without files gives an empty list, and a group without paths gets an empty one, since
    // `shownGroups` maps over it.
    const sent = (task.qeltFileDtoList ?? []).map(({ fileType, filePathList = [] }) => ({ fileType, filePathList }))
    // `shownGroups` keeps the order and number of groups, so `at` pairs each with what was sent.
    // The result has both the plain paths and the addresses to show them by.
    return ok<OfflineTask>(c, {
      ...task,
      ...rowOf(c, task),
      qeltFileDtoList: shownGroups(c, sent).map((shown, at) => ({ ...sent[at], ...shown })),
      carDetailQueryRespVo: carDetailOf(c, task),
    })
  })
  .post('/draw', async (c) => move(c, taskOf(c, await c.req.json(), 'W'), { ordTaskStatus: 'P' }))
  .post('/abandon', async (c) => move(c, taskOf(c, await c.req.json(), 'P'), { ordTaskStatus: 'W' }))
  .post('/uploadCarAssess', finish('10'))
  .post('/inventory', finish('20'))
  .post('/enterWare', finish('30'))
