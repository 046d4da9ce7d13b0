/*
 * Defines the two kinds of transfer, both made by `transferKind` from a plan of task type, order
 * statuses, sample papers and seeds. An order's `ordSts` and its tasks move together: `submit`
 * puts the order in review and starts a task, and the `decided` callback moves the order on or
 * sends it back. `resultOf` reads the two as one status. `infoOf` turns a task into the papers
 * that pages show, with the verdict added.
 */
import type { Context } from 'hono'
import type { TransferInfo } from '@/api/transfers'
import { storedPicture } from '../kit/pictures'
import { daysAgo } from '../kit/time'
import { carOf, type Car } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { COMPANY_NAME, findPayee } from '../world/parties'
import { taskKind, type Decision, type Task, type TaskSeed } from '../world/tasks'

// A transfer's saved papers are those of its last task. An order that has none yet waits for them by its status.

type Seed = [car: CarName, daysAgo: number, result?: Decision, opinion?: string]

interface Plan {
  ordTaskType: string
  /** The order's status while papers are awaited, reviewed, sent back, and after that. */
  stages: Record<'awaited' | 'inReview' | 'sentBack' | 'passed', string>
  papersOf(c: Context, car: Car, day: string): TransferInfo
  seeds: Seed[]
}

/**
 * The names come without an extension, which is added here. The keys are file types; number-like
 * keys are listed by `Object.entries` in ascending order, not as written.
 */
export const photos = (c: Context, byType: Record<string, string[]>) =>
  Object.entries(byType).map(([fileType, names]) => ({
    fileType,
    filePathVoList: names.map((name) => storedPicture(c, `${name}.webp`)),
  }))

/**
 * The plate ends in the car id, padded to two digits: id 7 gives 苏E8K207.
 */
const registration = ({ carOrderNo, carVehicleType, carId }: Car) => ({
  carOrderNo,
  carVehicleType,
  carNo: `苏E8K2${String(carId).padStart(2, '0')}`,
})

/**
 * Wraps `taskKind` so that callers can't start a task without the order's status following:
 * `start` itself stays inside, and `submit` is handed out instead.
 */
function transferKind({ ordTaskType, stages, papersOf, seeds }: Plan) {
  const start = taskKind<TransferInfo>(ordTaskType, {
    flow: [{ activityName: '过户资料审核' }],
    seed: (c) =>
      seeds.map(([name, days, result, opinion]): TaskSeed<TransferInfo> => {
        // A seed names its car by sample name; the order number is looked up so that task and car
        // meet by the same key.
        const { carOrderNo } = CAR[name]
        const createTime = daysAgo(days, '15:20:00')
        // The papers get the first ten characters of the creation time as their day.
        const change = papersOf(c, carOf(c, CAR[name]), createTime.slice(0, 10))
        return { bizNo: carOrderNo, carOrderNo, createTime, change, result, opinion }
      }),
    decided(c, task) {
      const car = carOf(c, task)
      // Papers that are handed in again after a pass don't take the order back.
      if (car.ordSts !== stages.inReview) return
      // Any result but "S" sends the order back, so "F" and "BACK" end alike: a buy-in at 072 goes
      // to 073, or to 09 when it passes.
      car.ordSts = task.result === 'S' ? stages.passed : stages.sentBack
      // Of the two kinds just buying in passes to 09, so this puts a bought car up for sale and
      // leaves a sold one alone.
      if (car.ordSts === '09') car.carStatus = 'TO_SALE'
    },
  })

  function resultOf(c: Context, car: Car) {
    // The awaited status is tested first, so it hides the result of an older task. The outcome is
    // undefined if there is no task either.
    return car.ordSts === stages.awaited ? 'TO_COMMIT' : start.latest(c, car.carOrderNo!)?.result
  }

  function submit(c: Context, car: Car, change: TransferInfo) {
    // An order that has already passed keeps its status here, yet a new task is still started for
    // it below. `decided` relies on this to leave such an order alone.
    if ([stages.awaited, stages.sentBack].includes(car.ordSts!)) car.ordSts = stages.inReview
    start(c, { bizNo: car.carOrderNo!, carOrderNo: car.carOrderNo, change })
  }

  return { ordTaskType, all: start.all, latest: start.latest, resultOf, submit }
}

/**
 * Seeds are listed from oldest to newest. The affiliated car has two, sent back 42 days ago and
 * passed 41 days ago, and the later one supplies its saved papers.
 */
export const buyIn = transferKind({
  ordTaskType: '50',
  stages: { awaited: '071', inReview: '072', sentBack: '073', passed: '09' },
  papersOf: (c, car, endorseTime) => ({
    ...registration(car),
    endorseCdtDesc: '已过户至公司名下，登记证和新行驶证已交财务保管。',
    vehicleLicenseOwner: COMPANY_NAME,
    endorseTime,
    registrationNo: `3200188462${String(car.carId).padStart(2, '0')}`,
    qeltFileDtoList: photos(c, { 114: ['paper-licence'], 122: ['paper-registration', 'paper-back'], 140: ['invoice'] }),
  }),
  seeds: [
    ['affiliated', 42, 'BACK'],
    ['affiliated', 41, 'S'],
    ['showpiece', 24, 'S'],
    ['withPartners', 12, 'S'],
    ['buyInReturned', 6, 'F', '登记证照片反光，看不清转移登记页'],
    ['buyInInReview', 4],
  ],
})

/**
 * The owner on these papers is the buyer, so it is read from the car's sale; a car without a sale
 * would get no name.
 */
export const sellOut = transferKind({
  ordTaskType: '60',
  stages: { awaited: '11', inReview: '12', sentBack: '15', passed: '13' },
  papersOf: (c, car) => ({
    ...registration(car),
    transferOwnerDesc: '已过户给买方，新行驶证和登记证当面交付。',
    vehicleLicenseOwner: findPayee(c, car.sale?.clientId)?.recName,
    transOwnerAddr: '临澜市车辆管理所',
    transOwnerFee: 680,
    qeltFileDtoList: photos(c, { 116: ['paper-licence'], 117: ['paper-registration'] }),
  }),
  seeds: [
    ['sellOutReturned', 30, 'F', '行驶证所有人与购车人不一致，请核对'],
    ['sellOutInReview', 25],
    ['sold', 17, 'S'],
    ['soldByBroker', 12, 'BACK'],
    ['soldByBroker', 11, 'S'],
  ],
})

/**
 * Taken from one kind but fits both, since both come from `transferKind`.
 */
export type Kind = typeof buyIn

/** A task's papers with what became of them. */
export function infoOf(task: Task<TransferInfo>): TransferInfo {
  // The verdict comes from the last step that carries an audit flag, and there from its last
  // entry. Until the task has ended, name and opinion stay undefined.
  const last = task.endTime ? task.steps.findLast((step) => step.auditFlag)?.auditDetailVos.at(-1) : undefined
  return {
    ...task.change,
    carAssessResult: task.result,
    taskOperatorName: last?.auditUserName,
    finishTm: task.endTime,
    taskResultDesc: last?.auditOpinion,
    transferAuditDesc: task.ordTaskType === '60' && task.result === 'F' ? last?.auditOpinion : undefined,
  }
}
