/*
 * Covers assessments and car transfers in two ways. The forms given to `holdOutcomes` come with a
 * `booked` function that turns the back end's state into 1 or 0. The loop at the end makes one
 * test per button: it opens the link, fills the field if there is one, prepares an answer that is
 * no success, taps, and expects the message with the form unchanged.
 */
import { OFFLINE_TASK } from '../../../sample/offlineTasks/seeds'
import { CAR } from '../../../sample/world/lot'
import type { OfflineTask } from '../../../src/api/offlineTasks'
import type { TransferInfo } from '../../../src/api/transfers'
import { expect, test } from '../../support/app'
import { addPhoto, photo, pickFiles } from '../../support/files'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, told } from '../../support/steps'

const ordTaskId = OFFLINE_TASK.assessing
/**
 * Gives 1 when the task holds exactly this price, otherwise 0. The comparison is between strings,
 * so '120000' counts and '120000.00' would not.
 */
const assessed = async (ask: Ask, assessPrice: string) => {
  const task = await ask<OfflineTask>(`/order/offlineTask/mngApp/getInfo/${ordTaskId}`)
  return Number(task.assessPrice === assessPrice)
}

const { carOrderNo } = CAR.buyInToSubmit
const SAVED = '/endorse/mng/endorse/detailQuery'
const { carOrderNo: returned } = CAR.sellOutReturned
const SOLD = '/mercCarTrans/car/queryTransferOwner'
const PAPERS = 'pages/subtranendose/endoseCar'

holdOutcomes({
  'an assessment': {
    async fill(app) {
      await app.start(`pages/assessPass/index?ordTaskId=${ordTaskId}&carOrderNo=${CAR.showpiece.carOrderNo}`)
      await input(app, '评估价').fill('120000')
    },
    button: '确定',
    confirm: '同意',
    endpoint: '/uploadCarAssess',
    bare: {
      async fill(app) {
        await app.open(`pages/assessPass/index?ordTaskId=${ordTaskId}&carOrderNo=${CAR.showpiece.carOrderNo}`)
        await input(app, '评估价').fill('120000')
      },
      record: [`/getInfo/${ordTaskId}`],
    },
    booked: (ask) => assessed(ask, '120000'),
  },
  'the papers of a transfer': {
    async fill(app) {
      await app.start(`${PAPERS}?carOrderNo=${carOrderNo}`)
      await pickFiles(face(app, '行驶证(买入过户)'), photo(1))
      await addPhoto(app, face(app, '机动车登记证(买入过户)'), 2, PAPERS)
      await input(app, '情况说明').fill('已过户')
    },
    button: '确定',
    endpoint: '/endorse/apply',
    // The query may answer null. The optional chaining then yields undefined, which is not
    // 'TO_AUDIT', so the result is 0 and not an exception.
    booked: async (ask) =>
      Number((await ask<TransferInfo | null>(SAVED, { carOrderNo }))?.carAssessResult === 'TO_AUDIT'),
    change: {
      // A colleague's application without files is enough to move the result from 无 to 待审核, which
      // is the change the user has to be told of.
      by: (ask) => ask('/endorse/mng/endorse/apply', { carOrderNo, qeltFileDtoList: [] }),
      says: '审核结果：无 → 待审核',
    },
  },
  'the papers of a sell-out that was returned': {
    async fill(app) {
      await app.start(`pages/subtranendose/transCar?carOrderNo=${returned}`)
      await input(app, '过户费用(元)').fill('700.50')
    },
    button: '确定',
    endpoint: '/commitTransferOwner',
    bare: {
      async fill(app) {
        await app.open(`pages/subtranendose/transCar?carOrderNo=${returned}`)
        await input(app, '过户费用(元)').fill('700.50')
      },
      record: ['/queryTransferOwner'],
    },
    booked: async (ask) =>
      Number((await ask<TransferInfo | null>(SOLD, { carOrderNo: returned }))?.carAssessResult === 'TO_AUDIT'),
  },
})

// A row may stop early, which leaves `typed` and `confirm` undefined: '/draw' and '/abandon' have
// neither, and '/uploadCarAssess' alone has both. `as const` keeps the rows as tuples, so the
// label and value inside `typed` stay separately typed.
for (const [endpoint, link, button, typed, confirm] of [
  ['/draw', 'pages/carAssess/index', '领取'],
  ['/abandon', `pages/carAssess/carDetail?ordTaskId=${ordTaskId}`, '放 弃 任 务'],
  ['/uploadCarAssess', `pages/assessPass/index?ordTaskId=${ordTaskId}`, '确定', ['评估价', '120000'], '同意'],
  ['/commitTransferOwner', `pages/subtranendose/transCar?carOrderNo=${returned}`, '确定', ['过户费用(元)', '700.50']],
  ['/property', 'pages/carMent/footer/addRemarkItem?id=1&back=update', '确 定', ['备注项名称', '精洗安排']],
] as const)
  test(`${endpoint}: an answer that is no success is shown, and everything stays`, async ({ app }) => {
    await app.start(link)
    if (typed) await input(app, typed[0]).fill(typed[1])
    // The answer must be prepared before the tap that sends the request. Its code of 200 stands in
    // the body and does not make it a success.
    await app.reply(endpoint, { code: 200, msg: '任务正在处理' })
    await app.button(button).first().click()
    if (confirm) await app.answer(confirm)
    await told(app, '任务正在处理')
    // Compares the path alone: 'pages/carMent/footer/addRemarkItem?id=1&back=update' is cut at the
    // question mark. `split` returns at least one element, so the assertion holds.
    await app.isOn(link.split('?')[0]!)
    await expect(app.button(button).first()).toBeEnabled()
    if (typed) await expect(input(app, typed[0])).toHaveValue(typed[1])
  })
