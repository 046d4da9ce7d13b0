/*
 * Seeds and answers the payment reviews of single purchases (kind 100) and of group purchases
 * (kind 580). A task keeps what is to be paid in change; paymentOf joins it with the payee's
 * account for the detail, and orderPayment turns a pass into a payment on the matching debt. The
 * kinds differ in how they find payee and debt: 100 goes by the car and its order, 580 by a fixed
 * client and the task's bizNo. A separate route answers with a car's signed contract.
 */
import { Hono, type Context } from 'hono'
import type { SignedContract } from '@/api/audit/details'
import type { GroupPaymentReview, PaymentReview, PurchasePaymentReview } from '@/api/reviews/payments'
import { paymentType } from '@/codes/audit'
import { money } from '@/utils/money'
import { groupsOfFour } from '@/utils/numbers'
import type { Id } from '@/utils/request'
import { oweGroup } from '../groupPurchase/orders'
import { ok, publicUrl } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { daysAgo } from '../kit/time'
import { owePurchase } from '../orders/deals'
import { addPayment } from '../payments/ledger'
import { carOf, findCar, infoOf } from '../world/cars'
import type { Due } from '../world/dues'
import { CAR, type CarName } from '../world/lot'
import { findEmployee, findPayee, firmClients, STAFF, tradingBodies } from '../world/parties'
import { detailOf, taskKind, taskOf, type Move, type Task, type TaskSeed } from '../world/tasks'

interface Payment {
  payAmt: string
  payApplyRemarks?: string
  paymentType?: string
  ctrlPurcTotalAmt?: string
}

const voucher = (c: Context, fileType: string) => [{ fileType, filePathVoList: [storedPicture(c, 'paper-back.webp')] }]

function paymentOf(c: Context, task: Task<Payment>, payeeId?: Id): PaymentReview {
  // An unknown payee doesn't stop the answer: the amount and the remarks still come from the task.
  const { recName, recCardNo, recBnkNm, branchName } = findPayee(c, payeeId) ?? {}
  const account = { recName, acctNo: groupsOfFour(recCardNo), acctBnk: recBnkNm, acctBrBnk: branchName }
  return { ...task.change, ...account, applyTime: task.createTime }
}

/** What has passed waits for the cashier. */
function orderPayment(c: Context, { result, change }: Task<Payment>, due: Due) {
  const { payAmt, payApplyRemarks, paymentType } = change!
  // The remarks and the type are put on what addPayment returns, after the payment is made. Any
  // result but 'S' leaves the ledger alone.
  if (result === 'S') Object.assign(addPayment(c, due, payAmt), { payApplyRemarks, paymentType })
}

const manager = { activityName: '店长审核' }
const finance = { activityName: '财务复核', assigneeId: STAFF.sms.userId }
/**
 * This step grants only pass and reject, for seeds that show a review without further moves.
 */
const withoutMoves = [{ ...manager, grants: ['pass', 'reject'] }]

function purchasePayment(name: CarName, kind: string, payAmt: string, days: number): TaskSeed<Payment> {
  const { carOrderNo } = CAR[name]
  // The bizNo joins the car's order and the payment type, so one car may have several payments
  // seeded as long as their types differ.
  return {
    bizNo: `${carOrderNo}-${kind}`,
    carOrderNo,
    applicantId: STAFF.sms.userId,
    createTime: daysAgo(days, '10:15:00'),
    change: { payAmt, paymentType: kind, payApplyRemarks: '车况已复核，请安排付款' },
    row: { taskSummarize: `${paymentType.text(kind)}${money(payAmt)}元` },
  }
}

const handedOver = (c: Context): Move => ({
  commentId: '1',
  type: 'taskTransHandle',
  content: `${STAFF.guest.nickName}转办给${STAFF.admin.nickName}`,
  crtTime: daysAgo(2, '10:55:00'),
  reason: '本周休假，请代为审批',
  qeltFileDtoList: voucher(c, '1581'),
})

taskKind<Payment>('100', {
  seed: (c) => [
    { ...purchasePayment('unpaid', '01', '10000.00', 1), flow: [manager, finance] },
    { ...purchasePayment('unpaid', '07', '50000.00', 1), flow: withoutMoves },
    { ...purchasePayment('unpaid', '06', '5000.00', 1), copied: true },
    {
      ...purchasePayment('partlyPaid', '08', '5000.00', 2),
      flow: [finance, { activityName: '总经理审批', taskHandleDtoList: [handedOver(c)] }],
      passed: 1,
    },
    purchasePayment('partlyPaid', '05', '2500.00', 2),
    purchasePayment('consignmentSettling', '02', '29300.00', 3),
    { ...purchasePayment('partlyPaid', '01', '5000.00', 4), result: 'S', copied: true },
    { ...purchasePayment('withoutFiles', '04', '1200.00', 5), result: 'F' },
    { ...purchasePayment('brandNew', '02', '103700.00', 5), flow: [finance], result: 'S' },
  ],
  detail(c, task): PurchasePaymentReview {
    const car = carOf(c, task)
    // The payee is the client of the car's purchase, and a car without a purchase passes
    // undefined. Only 'DELETGATE_SELL' gives the price risk '02'; any other property gives '01'.
    return {
      ...paymentOf(c, task, car.purchase?.clientId),
      traderName: infoOf(car).traderName,
      purcPrice: car.prices.purcPrice,
      purcPriceRisk: car.ownerAccProperty === 'DELETGATE_SELL' ? '02' : '01',
      purcUserName: findEmployee(task.applicantId)?.nickName,
      qeltFileRespList: voucher(c, 'mercApply'),
    }
  },
  // The debt is looked up before orderPayment checks the result, so this happens for a rejection
  // too. On a pass there must be a debt for the order.
  decided: (c, task) => orderPayment(c, task, owePurchase.latest(c, task.carOrderNo!)!),
})

/**
 * The number ends the bizNo, by which the debt is found later, so it must differ between seeds. It
 * also sets the age: number 3 gives 2 + 3, a task made five days ago.
 */
function groupPayment(number: number, carNum: number, payAmt: string, ctrlPurcTotalAmt: string): TaskSeed<Payment> {
  return {
    bizNo: `JC2025030900${number}`,
    createTime: daysAgo(2 + number, '15:40:00'),
    change: { payAmt, ctrlPurcTotalAmt, payApplyRemarks: '按合同付款，车辆已验收' },
    row: { carNum, taskSummarize: `集采付款${money(payAmt)}元` },
  }
}

/**
 * The seed's row is spread first, so its count and summary stay and the pictures are added beside
 * them.
 */
const withPictures = (c: Context, seed: TaskSeed<Payment>) => ({
  ...seed,
  row: { ...seed.row, carPicUrlList: ['car-2.webp', 'car-6.webp'].map((name) => publicUrl(c, `/pictures/${name}`)) },
})

taskKind<Payment>('580', {
  seed: (c) => [
    withPictures(c, groupPayment(1, 3, '286500.00', '412800.00')),
    withPictures(c, groupPayment(2, 12, '1234567.89', '1861000.00')),
    { ...groupPayment(3, 2, '30000.00', '158000.00'), flow: withoutMoves },
    withPictures(c, groupPayment(4, 5, '96000.00', '320000.00')),
    withPictures(c, { ...groupPayment(5, 4, '225000.00', '225000.00'), result: 'S' }),
  ],
  detail: (c, task): GroupPaymentReview => ({
    ...paymentOf(c, task, firmClients[0]!.id),
    carCtrlOrdNo: task.bizNo,
    traderName: tradingBodies[0]!.name,
    applyName: findEmployee(task.applicantId)?.nickName,
    qeltFileRespVos: voucher(c, '0101'),
  }),
  // The seeds of this kind name no car order, so the debt is found by the bizNo, which the detail
  // also sends as carCtrlOrdNo.
  decided: (c, task) => orderPayment(c, task, oweGroup.latest(c, task.bizNo)!),
})

const answerDetail = async (c: Context) => ok(c, detailOf(c, taskOf(c, await c.req.json())))

export default new Hono()
  .post('/order/mngApp/purcPayApplyAudit/detail', answerDetail)
  .post('/mngApp/ctrlPurcPay/auditDetail', answerDetail)
  // Brokered purchases are signed on paper.
  .post('/mngApp/contract/contractSuccessListQry', async (c) => {
    // A car that isn't found does not count as 'PRIVATE' and so gets the online contract.
    const onPaper = findCar(c, await c.req.json())?.ownerAccProperty === 'PRIVATE'
    const online = { contractPath: publicUrl(c, '/share/contract.pdf') }
    return ok<SignedContract>(c, onPaper ? { fileRespVoList: voucher(c, '113') } : online)
  })
