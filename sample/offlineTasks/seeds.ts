/*
 * Makes the offline tasks that a company starts with, and the ids by which other code can point at
 * some of them. Named tasks come first and the cars of `toAssess` follow as unclaimed assessments.
 * A task's id is its position in that joined list, so `OFFLINE_TASK` and `seedTasks` agree only
 * while both walk `named` from the start and in the same order.
 */
import type { OfflineTask, OfflineTaskStatus, OfflineTaskType } from '@/api/offlineTasks'
import { filesOf } from '@/utils/files/attachments'
import { inTurn } from '../kit/rows'
import { daysAgo } from '../kit/time'
import type { Car } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { STAFF } from '../world/parties'

/**
 * Turns { 108: ['paper-back'] } into file type '108' with the path pictures/paper-back.webp.
 * Number-like keys come out in ascending order, however they are written.
 */
const groups = (pictures: Record<string, string[]>) =>
  Object.entries(pictures).map(([fileType, names]) => ({
    fileType,
    filePathList: names.map((name) => `pictures/${name}.webp`),
  }))

/**
 * The first group is the car's own files; the three papers after it are the same for every car.
 */
export const carPapers = (car: Car) => [
  { fileType: '101', filePathList: filesOf(car.ordCarFiles, 'OUT').map(({ filePath }) => filePath) },
  ...groups({ 108: ['paper-registration', 'paper-back', 'paper-licence'] }),
]

/**
 * Keyed by `ordTaskType`. The prefix opens the task number, and `asks` are handed out in turn as
 * descriptions.
 */
const kinds = {
  10: { prefix: 'PG', asks: ['车辆已到店，请核验车况并给出评估价', '车主预约上门评估，请提前联系经销商'] },
  20: { prefix: 'PK', asks: ['月度盘库，请核对车辆是否在库', '库龄较长，请到场抽查'] },
  30: { prefix: 'RK', asks: ['请核对证件后办理入库'] },
}

/**
 * The last entry is for finished tasks: its presence makes `seedTasks` add an operator and a
 * finishing time.
 */
type Seed = [OfflineTaskType, OfflineTaskStatus, CarName, Partial<OfflineTask>?]

/** Their ids count from 3001. */
const named = {
  passed: [
    '10',
    'F',
    'withPartners',
    {
      carAssessResult: 'S',
      assessPrice: 193_000,
      taskResultDesc: '无事故、泡水和火烧痕迹，右后门有一处补漆，里程与保养记录一致。',
      qeltFileDtoList: groups({ 111: ['car-2'] }),
    },
  ],
  rejected: [
    '10',
    'F',
    'abandoned',
    {
      carAssessResult: 'F',
      taskResultDesc: '左前纵梁有切割焊接痕迹，不建议收购。',
      qeltFileDtoList: groups({ 111: ['car-6'] }),
    },
  ],
  rolledBack: ['10', 'F', 'partlyPaid', { carAssessResult: 'BACK', taskResultDesc: '车辆尚未到店，请改约时间。' }],
  assessing: ['10', 'P', 'showpiece'],
  normal: [
    '20',
    'F',
    'affiliated',
    {
      inventoryResult: '00',
      taskResultDesc: '车辆在库，证件齐全。',
      qeltFileDtoList: groups({ 118: ['car-3'], 119: ['car-3'] }),
    },
  ],
  abnormal: [
    '20',
    'F',
    'overdue',
    {
      inventoryResult: '01',
      taskResultDesc: '车位上没有车，门店称已借给同行展示。',
      qeltFileDtoList: groups({ 112: ['car-detail'] }),
    },
  ],
  counting: ['20', 'P', 'consigned'],
  toCount: ['20', 'W', 'withoutFiles'],
  entered: [
    '30',
    'F',
    'brandNew',
    {
      taskResultDesc: '两把钥匙、证件已入柜。',
      qeltFileDtoList: groups({ 113: ['paper-voucher'], 114: ['paper-licence'], 122: ['paper-registration'] }),
    },
  ],
  entering: ['30', 'P', 'buyInToSubmit'],
  toEnter: ['30', 'W', 'buyInInReview'],
} satisfies Record<string, Seed>

/**
 * The cast hides a misspelt name from the type check, and `seedTasks` would then fail on reading
 * its `carOrderNo`. The split takes any run of white space because the text spans two lines.
 */
const toAssess = `purchaseInReview purchaseFromFirm purchaseWithTradeIn purchaseByBroker unpaid buyInReturned
  priceInReview inWorkshop reserved statusInReview consigned affiliated`.split(/\s+/) as CarName[]

const idAt = (at: number) => String(3001 + at)

/**
 * Gives 'passed' 3001 and 'rejected' 3002. A name added in the middle moves the ids of all that
 * follow, including those made from `toAssess`.
 */
export const OFFLINE_TASK = Object.fromEntries(Object.keys(named).map((name, at) => [name, idAt(at)])) as Record<
  keyof typeof named,
  string
>

/**
 * The first row gets id 3001 and number PG26003001. Descriptions go by the position in the whole
 * list, not within a type: row 4, the first stock check, takes 4 % 2 = 0, the first text. Only
 * rows with a result get a finishing time, 14 days back for the first and 2 for the others,
 * counted from the moment of the call.
 */
export const seedTasks = () =>
  [...(Object.values(named) as Seed[]), ...toAssess.map((car): Seed => ['10', 'W', car])].map(
    ([ordTaskType, ordTaskStatus, car, result], at): OfflineTask => ({
      ordTaskId: idAt(at),
      ordTaskNo: `${kinds[ordTaskType].prefix}2600${idAt(at)}`,
      ordTaskType,
      ordTaskStatus,
      carOrderNo: CAR[car].carOrderNo,
      taskDesc: inTurn(kinds[ordTaskType].asks, at),
      ...(result && { ...result, taskOperatorName: STAFF.sms.nickName, finishTm: daysAgo(at ? 2 : 14, '10:42:00') }),
    }),
  )
