/*
 * Covers collections and the arrivals booked on them: creating, paying, confirming and cancelling.
 * An arrival is a child of its collection, with an id derived from the parent's and its own
 * number. The cases give `holdOutcomes` a form, an endpoint, a number that proves the booking and,
 * mostly, a competing change made through the API. The last test plays such a change by hand, to
 * check what the form keeps.
 */
import { childId, COLLECTION } from '../../../sample/collections/seeds'
import { fillArrival } from '../../support/errands'
import { photo } from '../../support/files'
import { expect, test } from '../../support/app'
import { colleagueOf, holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, keyIn, tapTo, turn } from '../../support/steps'

const DETAIL = 'pages/collectionMent/collDetail/index'
const WAITING = childId(COLLECTION.partlyPaid, 3)

const recordOf = (ask: Ask, id: number) =>
  ask<{ sts: string; receChildren?: unknown[] }>(`/manage/vorn/standard/quickReceDetails/${id}`)
/**
 * Gives 1 if the waiting arrival has this status and 0 otherwise, so a status can be used where a
 * count is expected.
 */
const isAt = async (ask: Ask, sts: string) => Number((await recordOf(ask, WAITING)).sts === sts)
/**
 * Two steps are needed: the first books 1,500 as an arrival and the second confirms it. Only then
 * does the open amount fall, from 5,000.00 to 3,500.00. The child number 1 relies on the
 * collection having no earlier arrival.
 */
async function payAPart(ask: Ask) {
  const id = COLLECTION.open
  await ask('/manage/vorn/standard/stdreceDetails', { id, payType: '01', incomeAmt: 1500, accNo: 'XJ0011' })
  await ask('/manage/vorn/standard/standardReceDetailConfirm', { id: childId(id, 1), offlinePayType: '291' })
}
const cancelIt = (ask: Ask) =>
  ask('/manage/vorn/standard/standardReceDetailCancel', { id: WAITING, cancelReason: '重复录入' })

holdOutcomes({
  'a new collection': {
    async fill(app) {
      const form = 'pages/collectionMent/collAdd/index'
      await app.start(form)
      await keyIn(app, face(app, '本次收款金额'), '736.5')
      await turn(app, face(app, '收款方'), '澜舟二手车经纪有限公司')
      await turn(app, face(app, '费用类型'), '日常费用')
      await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
      await tapTo(app, '车位转租', form)
    },
    button: '去收款',
    endpoint: '/createOtherOrder',
    // Counts the collections without a filter, so it is the growth of this total that shows a new
    // one.
    booked: async (ask) =>
      (await ask<{ totalElements: number }>('/manage/vorn/standard/quickReceList', { pageNum: 1, pageSize: 1 }))
        .totalElements,
  },
  'an offline arrival': {
    async fill(app) {
      await app.start(`${DETAIL}?id=${COLLECTION.open}`)
      await fillArrival(app, photo(1))
    },
    button: '提交收款信息',
    endpoint: '/stdreceDetails',
    booked: async (ask) => (await recordOf(ask, COLLECTION.open)).receChildren!.length,
    change: {
      // Books the arrival without confirming it. That raises the amount awaiting confirmation from
      // 0.00 to 1,500.00, whereas the confirmed payment in `payAPart` lowers the open amount.
      by: (ask) =>
        ask('/manage/vorn/standard/stdreceDetails', {
          id: COLLECTION.open,
          payType: '01',
          incomeAmt: 1500,
          accNo: 'XJ0011',
        }),
      says: '待确认金额：0.00 → 1,500.00',
    },
  },
  'the cancellation of a collection': {
    fill: (app) => app.start(`${DETAIL}?id=${COLLECTION.open}`),
    button: '取消收款',
    confirm: '确定',
    endpoint: '/receCancel',
    // Here the status of the collection itself is read, not that of an arrival.
    booked: async (ask) => Number((await recordOf(ask, COLLECTION.open)).sts === 'N'),
    change: { by: payAPart, says: '待收款金额：5,000.00 → 3,500.00' },
  },
  'the confirmation of an arrival': {
    fill: (app) => app.start(`${DETAIL}?id=${WAITING}`),
    button: '确认收款已到账',
    confirm: '收款已到账',
    endpoint: '/standardReceDetailConfirm',
    booked: (ask) => isAt(ask, 'OS'),
    change: { by: cancelIt, says: '收款状态：待确认 → 已取消' },
  },
  'the cancellation of an arrival': {
    async fill(app) {
      await app.start(`pages/collectionMent/collDetail/orderCancel?id=${WAITING}`)
      await input(app, '取消原因').fill('款项未到账')
    },
    button: '确定',
    endpoint: '/standardReceDetailCancel',
    booked: (ask) => isAt(ask, 'ON'),
    change: {
      by: (ask) => ask('/manage/vorn/standard/standardReceDetailConfirm', { id: WAITING, offlinePayType: '291' }),
      says: '收款状态：待确认 → 收款成功',
    },
  },
})

test('an arrival keeps its amount and account while the customer pays a part by code', async ({ app }) => {
  await app.start()
  const ask = await colleagueOf(app)
  const at = '/manage/vorn/standard'
  // A collection of its own gives the test known figures: 3,000 to pay and nothing received yet.
  const { id } = await ask<{ id: number }>(`${at}/createOtherOrder`, { payAmount: '3000', payeeId: 11, feeId: 281 })
  await app.open(`${DETAIL}?id=${id}`)
  await fillArrival(app, photo(1))
  await turn(app, app.button('更换收款账户'), '门店微信')
  // The amount is changed by hand to a part of the sum. Had it been left at the full 3,000, it
  // would no longer fit once another payment came in.
  await keyIn(app, app.button('修改金额'), '1500')
  await ask(`${at}/stdreceDetails`, { id, payType: '07', incomeAmt: 100 })
  await recordOf(ask, id)
  await app.button('提交收款信息').click()
  // The payment of 100 leaves 2,900.00 open. The entered 1,500 still fits into that, so the dialog
  // must not name it as changed.
  await expect(app.dialog).toContainText('待收款金额：3,000.00 → 2,900.00')
  await expect(app.dialog).not.toContainText('本次收款金额')
  await app.answer('知道了')
  // Account and amount must survive the dialog, since the second tap sends them as they stand.
  await expect(app.screen).toContainText(/¥1,500.00\s*门店微信/)
  await app.button('提交收款信息').click()
  await app.isOn('pages/work/index')
  // The list must hold exactly these two entries, so the first, interrupted tap has booked
  // nothing.
  expect((await recordOf(ask, id)).receChildren).toMatchObject([{ receAmount: 100 }, { receAmount: 1500, sts: 'OW' }])
})
