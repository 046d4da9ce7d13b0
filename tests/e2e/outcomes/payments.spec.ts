/*
 * Takes the payment screens through `holdOutcomes`: paying by hand or e-account, batches,
 * launches, reviews, splits and pay-backs. `booked` asks the back end whether a status was left or
 * how many records exist, while `change` lets a colleague alter the same payment and names the
 * difference the user must be shown. The last test checks the opposite direction, a refusal that
 * arrives after a colleague has already paid. The small functions at the top return readers and
 * actions that run only when given an `ask`.
 */
import type { PayMainOrder, PaySubOrder } from '../../../src/api/payments/orders'
import { BATCH } from '../../../sample/payments/batchSeeds'
import { COMMISSION } from '../../../sample/payments/commissions'
import { dueNumber } from '../../../sample/world/dues'
import { FEE } from '../../../sample/world/feeItems'
import { CAR } from '../../../sample/world/lot'
import { expect, test } from '../../support/app'
import { pickToPay } from '../../support/errands'
import { colleagueOf, holdOutcomes, type Ask } from '../../support/outcomes'
import { backTo, face, keyIn, pick, tapAndRead, tapTo } from '../../support/steps'

const screen = (name: string, ordNo: string) => `pages/paymentManagement/${name}?ordNo=${ordNo}`
const purchaseOf = (car: keyof typeof CAR) => dueNumber('purchase', 'out', CAR[car].carOrderNo)
const [PARTLY_PAID, UNPAID, PAID] = [purchaseOf('partlyPaid'), purchaseOf('unpaid'), purchaseOf('showpiece')]
const commission = `${COMMISSION.noBranch}-1`
const inReview = `${COMMISSION.inReview}-1`

const orderOf = <Order extends PayMainOrder | PaySubOrder>(ask: Ask, ordNo: string) =>
  ask<Order>(`/manage/vorn/purchase/${ordNo}`)
/**
 * Asks for the main order, since the children are what is counted; the assertion means that the
 * number must belong to an order that lists them.
 */
const childrenOf = async (ask: Ask, ordNo: string) => (await orderOf<PayMainOrder>(ask, ordNo)).children!.length
/** 1 once it has left this status. */
const leftStatus = (ordNo: string, paySts: string) => async (ask: Ask) =>
  Number((await orderOf(ask, ordNo)).paySts !== paySts)

/**
 * Builds the colleague's action without running it: the request goes out only when the returned
 * function gets an `ask`.
 */
const post = (path: string, body: object) => (ask: Ask) => ask(`/manage/vorn/${path}`, body)
/**
 * Splits the same sub-order the user has open. With 5000 its amount falls from 15,000.00 to
 * 10,000.00, which is what both cases using it expect to be told.
 */
const split = (splitAmt: string) => (ask: Ask) =>
  ask('/mngApp/vorn/purchase/purcPaySubOrdSplit', { ordNo: `${PARTLY_PAID}-2`, splitAmt })
/**
 * Lacks an `ordNo`, which the caller adds: once to launch a payment on the unpaid order, once to
 * pay the commission. Its 700.00 is the sum in 处理中的付款：0.00 → 700.00.
 */
const handPayment = { payMode: '05', payAmount: '700.00', paymentType: '01', offlinePayforType: FEE.payByBank.id }

holdOutcomes({
  'a payment by hand': {
    async fill(app) {
      await app.start(screen('payDispose', `${PARTLY_PAID}-2`))
      await pickToPay(app, '付款方式', '人工付款')
      await pickToPay(app, '人工付款方式', '微信')
      await pickToPay(app, '款项类型', '进度款')
      await pickToPay(app, '账户名称', '门店微信')
    },
    button: '付款提交',
    endpoint: '/updSingle',
    booked: leftStatus(`${PARTLY_PAID}-2`, 'OU'),
    change: { by: split('5000'), says: '付款金额：15,000.00 → 10,000.00' },
  },
  'a payment by e-account': {
    async fill(app) {
      await app.start(screen('payDispose', commission))
      await pickToPay(app, '付款方式', '电子账户支付')
      await pickToPay(app, '款项类型', '其他')
    },
    button: '付款提交',
    confirm: '重新提交',
    endpoint: '/payUpdateInfo',
    needs: ['/isBlackAccQur', '/verifyElec'],
    booked: leftStatus(commission, 'OU'),
    change: {
      by: post('purchase/singlePayRefund', { ordNo: commission, remarks: '卡号有误' }),
      says: '付款状态：待处理 → 打款拒绝',
    },
  },
  'a batch by e-account': {
    async fill(app) {
      await app.start(screen('mergepay', BATCH.open))
      await pick(app, '付款方式', '电子账户支付')
      await pick(app, '付款方', '陆景行')
      await pick(app, '款项类型', '其他')
    },
    button: '付款提交',
    confirm: '重新提交',
    endpoint: '/payUpdateInfo',
    needs: ['/isBlackAccQur', '/verifyElec', '/feeItemWarn/payWarn'],
    // A batch is read through its own details, not through `orderOf`, so `leftStatus` cannot be
    // used. The result is 1 for the status OC alone.
    booked: async (ask) =>
      Number((await ask<PaySubOrder>('/manage/vorn/batchPay/batchPayDetails', { ordNo: BATCH.open })).paySts === 'OC'),
    change: { by: post('batchPay/cancelBatchPay', { ordNo: BATCH.open }), says: '付款状态：待处理 → 付款取消' },
  },
  'a launched payment': {
    async fill(app) {
      await app.start(screen('launchPay', UNPAID))
      await pick(app, '收款人', '贺松年 澜江银行(8903)')
      await app.row('付款金额').getByRole('textbox').fill('1300.5')
      await pick(app, '付款方式', '人工付款')
      await pick(app, '款项类型', '定金')
      await pick(app, '账户名称', '门店现金')
    },
    button: '确定',
    endpoint: '/updSingle',
    // Counting the children tells one launch from two, which a status could not do.
    booked: (ask) => childrenOf(ask, UNPAID),
    change: {
      by: post('purchase/updSingle', { ordNo: UNPAID, ...handPayment }),
      says: '处理中的付款：0.00 → 700.00',
    },
  },
  'a passed review': {
    async fill(app) {
      // The link carries passFlag=01 for passing, whereas the colleague's request sends 02 and
      // ends in 复核拒绝. As `leftStatus` accepts any status other than D, it does not tell the two
      // results apart.
      await app.start(`${screen('payCheck', inReview)}&passFlag=01&payMode=06`)
      await app.screen.getByRole('textbox').fill('同意')
    },
    button: '确定',
    endpoint: '/paySingle',
    booked: leftStatus(inReview, 'D'),
    change: {
      by: post('purchase/paySingle', { ordNo: inReview, remarks: '同意', passFlag: '02' }),
      says: '付款状态：付款待审核 → 复核拒绝',
    },
  },
  'a split': {
    async fill(app) {
      await app.start(screen('splitPay', `${PARTLY_PAID}-2`))
      await keyIn(app, face(app, '拆分金额'), '1000')
    },
    button: '确定',
    confirm: '确认拆分',
    endpoint: '/purcPaySubOrdSplit',
    // Counts the children of the whole order, not of the sub-order being split, so that the part
    // split off is included.
    booked: (ask) => childrenOf(ask, PARTLY_PAID),
    change: { by: split('5000'), says: '原金额：15,000.00 → 10,000.00' },
  },
  'a pay-back': {
    async fill(app) {
      // Named because it is needed twice: to open the form, and to recognise it again after the
      // fee item has been chosen on another screen.
      const form = 'pages/paymentManagement/payBack'
      await app.start(`${form}?ordNo=${PAID}&carOrderNo=${CAR.showpiece.carOrderNo}`)
      await keyIn(app, face(app, '本次退回金额'), '680')
      await pick(app, '退回收款方', '澜舟二手车经纪有限公司')
      await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
      await tapTo(app, FEE.insuranceRebate.feeNm, form)
    },
    button: '去收款',
    endpoint: '/createPayRefundOrd',
    // `totalElements` covers the whole list, so the page size of 10 does not limit the count.
    booked: async (ask) => {
      const query = { jrnNo: PAID, pageNum: 1, pageSize: 10 }
      return (await ask<{ totalElements: number }>('/manage/vorn/standard/payRefundList', query)).totalElements
    },
  },
})

test('a refusal that came too late leaves the payment beneath as the colleague has left it', async ({ app }) => {
  const refusals = app.sent('/singlePayRefund')
  await app.start(screen('payDispose', commission))
  // Makes sure that the screen has loaded the payment as still payable. Only then does the
  // colleague pay it, which leaves the user with an outdated screen.
  await expect(app.button('付款提交')).toBeVisible()
  const ask = await colleagueOf(app)
  await post('purchase/updSingle', { ordNo: commission, ...handPayment })(ask)
  await tapTo(app, '付款拒绝', 'pages/paymentManagement/payCheck')
  await app.screen.getByRole('textbox').fill('卡号有误')
  await tapAndRead(app, '确定', '付款单状态已变化，本次未提交')
  await backTo(app, 'pages/paymentManagement/payDispose')
  await expect(app.title).toHaveText('付款待审核')
  await expect(app.button('付款提交')).toHaveCount(0)
  // The message alone could also follow a rejected request. The empty list shows that no refusal
  // was sent at all.
  expect(refusals).toEqual([])
})
