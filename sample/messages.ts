/*
 * Turns short tuples into message records for a company and answers queries, counts and read marks
 * on them. Queries and counts by `tmplTyp` go through `ofKind`, which also hides a message whose
 * link leads to a list with nothing for this user. That check runs on each request, because the
 * records belong to the company while permissions belong to the session. Marking as read sets
 * `readFlag` in place on the records that `messages` returns.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { MessageRecord } from '@/api/messages'
import type { MessageLink } from '@/utils/links'
import { GROUP } from './groupPurchase/seeds'
import { ok, pageOf, refused } from './kit/answers'
import { perCompany, sessionOf } from './kit/company'
import { lot, models, type CarName } from './world/lot'
import { tasks as allTasks, taskKeys, waitsForUser } from './world/tasks'

/**
 * A row without a link gets an empty `praLst`, and `isMeant` then shows it to everyone.
 */
type Row = [sendNm: string, title: string, content: string, link?: MessageLink]

const BASE = '/pubbase/mng/pubMsgInfo'
const SYSTEM = '岫禾澜舟'

/**
 * The first entry of a car's lot row picks its series and model. Only the part of the model before
 * its first space is kept, so that the sentence stays short.
 */
function named(car: CarName) {
  const [series, model] = models[lot[car][0]]!
  return `${series} ${model.split(' ')[0]}`
}

/**
 * The fourth entry is both the link of the message and the key of its check in `mayOpen`, so a
 * changed path stays in step in both.
 */
const tasks = {
  assess: ['沈若溪', '车辆评估', '已到店，请尽快完成评估。', '/pages/carAssess/index'],
  audit: ['许知远', '采购审核', '的采购申请等待您审核。', '/pages/procurementPayment/list'],
  pay: ['林晚晴', '付款处理', '的采购款已审核通过，请安排付款。', '/pages/paymentManagement/list'],
  receive: ['沈若溪', '收款确认', '的售车款已到账，请核对。', '/pages/sellCollMent/list'],
} as const

// Each car stands in the list that its message opens.
const waiting: [keyof typeof tasks, CarName][] = [
  ['assess', 'purchaseInReview'],
  ['audit', 'purchaseFromFirm'],
  ['pay', 'unpaid'],
  ['receive', 'soldWithTradeIn'],
  ['assess', 'purchaseWithTradeIn'],
  ['audit', 'purchaseInReview'],
  ['pay', 'consignmentSettling'],
  ['receive', 'depositReceived'],
  ['assess', 'purchaseByBroker'],
  ['audit', 'purchaseWithTradeIn'],
  ['audit', 'purchaseByBroker'],
]
/**
 * The text follows the car's name directly, which is why each one in `tasks` reads on from a noun.
 */
const onCars = waiting.map(([task, car]): Row => {
  const [name, title, text, url] = tasks[task]
  return [name, title, named(car) + text, { url }]
})
const onGroup: Row = [
  '许知远',
  '集采审核',
  `集采订单${GROUP.toDecide}等待您审核。`,
  { url: '/pages/carGroupBuying/index?flowTaskId=', jno: taskKeys('220', GROUP.toDecide).flowTaskId },
]
const todos = onCars.toSpliced(4, 0, onGroup)

const notices: Row[] = [
  [SYSTEM, '操作指引', '新增了车辆入库的操作指引，点击查看。', { url: '/pages/helpCenter/helpDetail?id=', jno: '4' }],
  [
    '许知远',
    '盘点安排',
    '本月库存盘点的时间已经确定，请提前核对待售车辆。',
    { url: '/pages/carMent/carMentList/index', jno: 'carDeal=TO_SALE' },
  ],
  [SYSTEM, '隐私协议更新', '隐私协议已更新，请在“关于我们”中查阅。', { url: '/pages/mine/about/index', jno: 'N0328' }],
  [SYSTEM, '语音播报', '收款到账可以语音播报了，可随时关闭。', { url: '/pages/mine/notifySetting/notifySetting' }],
  ['林晚晴', '过户完成', `${named('sold')}已完成过户，登记证请到前台领取。`],
  ['沈若溪', '车辆入库', `${named('showpiece')}已入库，库位 A区12。`],
]

const announcements: Row[] = [
  [SYSTEM, '系统维护', '本周日 02:00 至 04:00 系统维护，期间无法付款和收款。'],
  [SYSTEM, '安全提醒', '工作人员不会向您索要密码或短信验证码，请勿告知他人。'],
]

/** The newest `unread` ones are unread. */
const records = (name: string, rows: Row[], unread: number, kind: Partial<MessageRecord>) =>
  rows.map(([sendNm, title, content, link], index): MessageRecord => ({
    messageNo: `${name}-${index + 1}`,
    readFlag: index < unread ? '01' : '00',
    sendNm,
    sendTime: dayjs()
      .subtract(20 + index * 317, 'minute')
      .format('YYYY-MM-DD HH:mm:ss'),
    title,
    content,
    praLst: link ? JSON.stringify(link) : '',
    ...kind,
  }))

/**
 * Within each list a message is 317 minutes older than the one before: the first is 20 minutes
 * old, the third 654. Announcements carry `messageTyp` and no `tmplTyp`, so `ofKind` passes over
 * them when it is asked for 01 or 02.
 */
const messages = perCompany('messages', () => [
  ...records('todo', todos, 7, { tmplTyp: '01' }),
  ...records('notice', notices, 5, { tmplTyp: '02' }),
  ...records('system', announcements, 0, { messageTyp: '01' }),
])

/**
 * Gives back a check to run later, since the session is known only once a request is there.
 */
const holds = (permission: string) => (c: Context) => sessionOf(c).account.permissions.includes(permission)
/**
 * One task that waits for the user is enough, whichever it is; the audit messages aren't matched
 * to their own tasks.
 */
const decides = (c: Context) => allTasks(c).some((task) => waitsForUser(c, task))

/** A list that would be empty for this user sends no message. */
const mayOpen: Record<string, ((c: Context) => boolean) | undefined> = {
  [tasks.assess[3]]: holds('mngApp:offlineTask:assess'),
  [tasks.pay[3]]: holds('ordDtPurchase:mobilePayInfo'),
  [tasks.receive[3]]: holds('ordDtRecieve:mobileReceList'),
  [tasks.audit[3]]: decides,
  [onGroup[3]!.url!]: decides,
}
/**
 * Only a check that answers false hides a message. A link without an entry in `mayOpen`, such as
 * the help page, gives undefined and falls back to true.
 */
const isMeant = (c: Context, { praLst }: MessageRecord) =>
  !praLst || (mayOpen[(JSON.parse(praLst) as MessageLink).url ?? '']?.(c) ?? true)

/**
 * An empty `readFlag` brings read and unread ones alike. `tmplTyp` must match exactly, so leaving
 * it out finds the rows that have none.
 */
const ofKind = (c: Context, tmplTyp?: string, readFlag?: string) =>
  messages(c).filter((row) => row.tmplTyp === tmplTyp && (!readFlag || row.readFlag === readFlag) && isMeant(c, row))

export default new Hono()
  .get(`${BASE}/queryMsg`, (c) => {
    const query = c.req.query()
    return ok(c, pageOf(ofKind(c, query.tmplTyp, query.readFlag), query))
  })
  .get(`${BASE}/queryMngSysMsg`, (c) => {
    // These are picked by `messageTyp` and don't pass `isMeant`; their rows have no link to check.
    const rows = messages(c).filter((row) => row.messageTyp === '01')
    return ok(c, pageOf(rows, c.req.query()))
  })
  .post(`${BASE}/countRead`, async (c) => ok(c, ofKind(c, (await c.req.json()).tmplTyp, '01').length))
  .post(`${BASE}/modifyRead`, async (c) => {
    const { messageNo } = await c.req.json()
    // The number is looked up among all kinds, so a to-do, a notice and an announcement are marked
    // by the same path.
    const message = messages(c).find((row) => row.messageNo === messageNo)
    if (!message) return refused(c, '消息不存在')
    message.readFlag = '00'
    return ok(c)
  })
  .post(`${BASE}/batModifyRead`, (c) => {
    // Covers the notices only: to-dos keep their flags and still count as unread.
    for (const notice of ofKind(c, '02')) notice.readFlag = '00'
    return ok(c)
  })
