/*
 * Lists, group by group, how a test gets to each route: by an address with its query, or through
 * another screen and the taps that lead on from it. The spec turns a group into one test and hands
 * each row to `reach`. An opener given by name alone is reached by its own row, so a change to
 * that row also changes the screens behind it; an opener paired with a query is loaded with that
 * query instead. Record numbers mostly come from the sample's constants or are derived from them,
 * so that rows follow the sample when it changes. The constants shared by several rows stand
 * before the table.
 */
import { childId, COLLECTION } from '../../../sample/collections/seeds'
import { REFUND } from '../../../sample/collections/refundSeeds'
import { DEALER } from '../../../sample/dealers/operatingSeeds'
import { BODY, PERSON } from '../../../sample/eAccounts/seeds'
import { CLAIM } from '../../../sample/fees/seeds'
import { GROUP } from '../../../sample/groupPurchase/seeds'
import { OFFLINE_TASK } from '../../../sample/offlineTasks/seeds'
import { BATCH as PAY_BATCH } from '../../../sample/payments/batchSeeds'
import { BATCH, PRESALE, RECEIPT } from '../../../sample/presale/numbers'
import { MAINTENANCE } from '../../../sample/reviews/claims'
import { dueNumber } from '../../../sample/world/dues'
import { FEE } from '../../../sample/world/feeItems'
import { ENTRY } from '../../../sample/world/journal'
import { CAR } from '../../../sample/world/lot'
import { PAYEE } from '../../../sample/world/parties'
import { taskKeys } from '../../../sample/world/tasks'
import type { App } from '../../support/app'
import { fillSignIn } from '../../support/signIn'
import { field, firstRow, from, link, row, type Group } from './ways'

/**
 * The cars are passed on as whole objects, and `queryText` writes one `key=value` for each of
 * their fields, so a field added to a sample car also turns up in the addresses here. Where a row
 * needs more, it spreads the car and adds its own keys, as `carMent/inventoryAgeUpt` does with
 * `inventoryDays` and `inventoryReminderCycle`.
 */
const { showpiece: car, sold, soldWithTradeIn } = CAR
/**
 * Used bare by `basicInfo` and `launchPay`, and with a suffix elsewhere: `-1` for `payBack` and
 * `offlineProof`, `-2` for `payDispose`, `payCheck` and `splitPay`. All of them hang on the one
 * partly paid car, so a change to its payments in the sample touches every one of these rows.
 */
const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
/**
 * The suffix is already part of this value, unlike in `purchase`, so rows use it as it stands.
 * `feeApplyMent/feeDetail` and `feeApplyMent/payDetail` open on the same number, and only the
 * first also sends a `jrnType`.
 */
const paidClaim = `${dueNumber('fee', 'out', CLAIM.paidByEAccount)}-1`
/**
 * `taskKeys` gives an object with both `flowTaskId` and `procInsId`. The `purcSellAudit` rows pick
 * out the first alone, while `fromH5/auditRemark` spreads the whole object into its query.
 * `purcSellAudit/selectMember` depends on this task as well, since it is opened by a tap on
 * `purcNextCheck`.
 */
const purchaseTask = taskKeys('70', CAR.purchaseInReview.carOrderNo)
/**
 * The `'50'` here has to agree with the `ordTaskType` that `audit/opinion` sends beside this
 * task's `flowTaskId`. The same task opens `authDetail/endorseDetali`, and through that screen
 * `common/carImg`, which taps a picture field there.
 */
const buyInTask = taskKeys('50', CAR.buyInInReview.carOrderNo)
/**
 * Here the second argument is a claim and not a car's order number. The same `CLAIM.twoCars` is
 * the `batchNo` of `procurementPayment/payCheck/detail`, so the audit rows and the claim's own
 * page look at one claim. `collPersonDetail` follows too, being opened from `feeApplyMent/detail`.
 */
const claimTask = taskKeys('90', CLAIM.twoCars)
/**
 * Opens `procurementPayment/index`, and with it `addChargeItem`, which is reached by tapping
 * `添加费用项` there. The task must therefore be one whose screen offers that button, or the second row
 * finds nothing to tap.
 */
const maintenanceTask = taskKeys('280', MAINTENANCE.twoCompanies)
/**
 * `transSts` stands after the spread, so `F` wins over any value the sample car may carry. Two
 * rows share the object: `subtranendose/endoseCar` opens on it, and `common/uploadImg` names it as
 * the query of that same opener. `subtranendose/transCar` sends the same `F` with a different car.
 */
const returnedBuyIn = { ...CAR.buyInReturned, transSts: 'F' }
/**
 * Keeps the car's fields and adds the number of one receipt. The number is built from the same
 * car's `carOrderNo`, so the two can't drift apart, but the `-4` is written by hand and has to
 * follow the sample if its receipts are counted differently. `addSelfColl` and `rejectInfo` both
 * open on it.
 */
const waitingReceipt = { ...CAR.depositReceived, ordNo: `${dueNumber('sale', 'in', CAR.depositReceived.carOrderNo)}-4` }
/**
 * The plain row of `collDetail` sends only the `id` of the whole collection. The refund needs
 * `type` and the child's `id` instead, so its row pairs the opener with this query, which makes
 * `reach` load the address itself and pass over the opener's own row.
 */
const scannedPart = { type: 'child', id: childId(COLLECTION.partlyPaid, 1) }
/**
 * Sent by the rows that choose or list fee items, in claims, collections and books alike.
 * `carFeeAdd/feeAdd` spreads it after an `id`, which gives `id=…&catalogTyp=CAR_FEE`.
 */
const carFees = { catalogTyp: 'CAR_FEE' }
/**
 * Spread into the dashboard rows that look at a department; the number is written as text,
 * `deptId=100`. `dataDoard/setting/deptSet` doesn't use it and names department 101 with its own
 * `deptNm`. In `capitalOccupy` it is followed by `warnType`, whereas `warningCarList` calls its
 * key `warningType`.
 */
const company = { deptId: 100 }
/**
 * Besides the rows that name it, this reaches those opened through `carGroupBuying/index` without
 * a query: `sellPerson`, `collList` and `carList`, and behind these `collComp` and
 * `carInfo/index`. `collPerson/index` needs `GROUP.toDecide` and so gives the opener a query of
 * its own.
 */
const group = { carCtrlOrdNo: GROUP.withAgreements }
/**
 * One dealer serves both `dealerMent/memberOpen` and the `dealerMentInterior` rows. It has to have
 * something to show on each of them, because a drawn empty picture counts as a fault unless the
 * row names its text in `onlySays`.
 */
const dealer = { compId: DEALER.withObjects }
/**
 * Kept without an origin, because the base address is known only while a test runs. `queryText`
 * puts it in front of any value that begins with `/api/` and then encodes the whole. Rows pass the
 * path as `url` or as `src`, whichever key the screen reads.
 */
const WEB_PAGE = '/api/share/help/1'

/**
 * A step that does its own work: it returns a promise, so `reach` waits for it and clicks nothing
 * afterwards. It starts on the login screen, which the row names as its opener, and `reach` looks
 * for `pages/weixinLogin/index` once the last answer here is given.
 */
async function signInSocially(app: App) {
  // `check` leaves a box that is already ticked as it is, where a plain click would clear it.
  await app.screen.getByRole('checkbox').check()
  await app.button('微信登录').click()
  await app.answer('允许')
}

/**
 * Used for `index`, the one row with `waits`. With `/getInfo` held the app doesn't come to rest,
 * so `reach` checks the route without waiting for that, and the smaller width is measured without
 * it too. Nothing in this step lets the request go again.
 */
async function stayOnStart(app: App) {
  // Has to be in place before the reload, or the answer could arrive first and take the app past
  // its start screen.
  await app.hold('/getInfo')
  await app.page.reload()
}

/**
 * The key of a group names its test and its screenshot folder. Without `account` the group signs
 * in as `admin`, and with `null` nobody signs in, which the login screens need. A route may stand
 * in one group only, and a new page needs its registry entry, its file and a row here. Order
 * doesn't matter, since `reach` finds openers by name in all groups: `common/uploadImg` starts
 * from a screen listed under `transfers`. `onlySays` must equal the whole text of the empty
 * picture, and `becomes` names the route on which the app ends up.
 */
export const groups: Record<string, Group> = {
  signIn: {
    account: null,
    screens: {
      login: link(),
      'weixinLogin/index': from('login', signInSocially),
      'weixinLogin/verifyLogin': from(
        'login',
        (app) => fillSignIn(app, 'sms'),
        (app) => app.button('登录'),
      ),
      'common/webview/index': from('login', '《用户协议》'),
    },
  },

  partner: {
    account: 'partner-new',
    screens: {
      'contractSigning/index': link(),
    },
  },

  start: {
    screens: {
      index: { ...from('work/index', stayOnStart), waits: true },
    },
  },

  account: {
    screens: {
      'work/index': link(),
      'repayment/message': link(),
      'mine/index': link(),
      'mine/avatar/index': { ...link(), measuresOnce: true },
      'mine/info/index': link(),
      'mine/info/edit': link(),
      'mine/pwd/index': link(),
      'mine/setting/index': link(),
      'mine/help/index': link(),
      'mine/xiaohu/index': link(),
      'mine/about/index': link(),
      'mine/clientInvite/index': link(),
      'mine/notifySetting/notifySetting': link(),
      'helpCenter/helpList': link(),
      'helpCenter/helpDetail': link({ id: 6 }),
      'appVersions/index': link(),
      'systemUser/list': link(),
      'systemUser/index': link({ userId: 102 }),
      'personnelManagement/index': link(),
      'personnelManagement/personMentDetail': from('personnelManagement/index', firstRow),
    },
  },

  common: {
    screens: {
      'common/textview/index': from('mine/help/index', /？/),
      'common/uploadImg': from(['subtranendose/endoseCar', returnedBuyIn], field('机动车登记证(买入过户)')),
      'common/carImg': from('authDetail/endorseDetali', field('机动车登记证(买入过户)')),
      'common/imageList': from('viewDetails/index', /^对外照片/),
      'common/carVideo': from('viewDetails/index', '采购信息', row('车主意愿视频')),
      'common/auditDetail/index': link({
        ...CAR.priceInReview,
        procInsId: taskKeys('140', CAR.priceInReview.carOrderNo).procInsId,
      }),
      'common/dynamicForm': { ...link({ ...sold, type: 'PURC_REMARK_PARM' }), onlySays: '暂无数据' },
      'common/selectPages': from('dealerMentInterior/queryPages', field('维护业务员')),
      'common/formRender': from('appreciationIcome/icomeAdd', field('明细')),
      'common/certificateExample': link(),
      'agreement/index': from('viewDetails/index', '采购信息', '购车电子协议'),
      'openingBank/index': link({ params: '江苏省--苏州市', bankName: '澜江银行' }),
      'fromH5/index': link({ val: 'PURC_REMARK_PARM', update: 'true', ...sold }),
      'fromH5/auditRemark': link({ val: 'PURC_REMARK_PARM', ...purchaseTask }),
      'carFilesPreview/carFilesPreview': { ...link(), onlySays: '暂无文件' },
      'carFilesPreviewXml/carFilesPreviewXml': link({ url: '/api/share/invoice.xml' }),
    },
  },

  stock: {
    screens: {
      'carMent/shareSet/index': link(),
      'carMent/list': link(),
      'carMent/carMentList/index': link({ carDeal: 'TO_SALE' }),
      'carMent/queryPages': link(),
      'carMent/detail': link(car),
      'carMent/enterTimeUpt': link({ ...car, enterTime: '2025-03-02 09:30:00' }),
      'carMent/inventoryAgeUpt': link({ ...car, inventoryDays: 26, inventoryReminderCycle: 45 }),
      'carMent/carInfoUpt': link(car),
      'carMent/footer/priceSign': link(car),
      'carMent/footer/enterRemark': link(car),
      'carMent/footer/remarkItem': link(),
      'carMent/footer/addRemarkItem': from('carMent/footer/remarkItem', firstRow),
      'carMent/footer/inventSts': link(CAR.brandNew),
      'carMent/footer/inventStsReview': link(taskKeys('130', CAR.statusInReview.carOrderNo)),
      'carMent/footer/replenishData': from('carMent/carInfoUpt', /^证件照片/),
      'carMent/footer/exhibitionPrice': { ...link(), onlySays: '暂无数据' },
      'carMent/mance/index': link(car),
      'carMent/indanger/index': link(car),
      'carMent/offlineTestReport/index': link(car),
      'carMent/estimateGross': link(car),
      'carMent/reportList': from('carMent/detail', '维保记录'),
      'carMent/reportDetail': link({ reportLogNo: 'RP1002' }),
      'carMent/carTagSelect': link(),
      'carMent/storeLocation': link(car),
      'carMent/storeLocationStatus': link(car),
      'carFastEnter/index': link({ vinNo: 'LCY1E6F09P5527031' }),
      'acquisition/userDetail': from('carMent/detail', '意向客户', /程牧之/),
      'acquisition/viewh5': link({ url: WEB_PAGE }),
      'takeMang/index': link(),
      'outMang/index': { ...link(), onlySays: '暂无数据' },
    },
  },

  orders: {
    screens: {
      'viewDetails/index': link(soldWithTradeIn),
      'viewDetails/cancelSale': link({ ...CAR.depositReceived, type: 'sell' }),
      'viewDetails/carConfig': link(car),
      'viewDetails/updatePurcPrice': link(car),
      'viewDetails/installmentInfo': link(soldWithTradeIn),
      'viewDetails/updateSource': link({ ...sold, type: 'sell' }),
      'selfOrderList/list': link(),
      'selfOrderList/queryPages': link(),
      'sellCollMent/list': link(),
      'sellCollMent/queryPages': link(),
      'sellCollMent/basicInfo': link(CAR.depositReceived),
      'sellCollMent/addSelfColl': link(waitingReceipt),
      'sellCollMent/rejectInfo': link(waitingReceipt),
      'orderDetail/feeItemList': link(soldWithTradeIn),
      'orderDetail/index': { ...link(car), becomes: 'viewDetails/index' },
      'orderDetail/payMentInfo': link(CAR.partlyPaid),
    },
  },

  audit: {
    screens: {
      'procurementPayment/list': link(),
      'procurementPayment/mergeList': link(),
      'procurementPayment/index': link({ flowTaskId: maintenanceTask.flowTaskId }),
      'procurementPayment/queryPages': link(),
      'procurementPayment/components/carFeeHost/collPersonDetail': from('feeApplyMent/detail', row('收款人信息')),
      'procurementPayment/components/carFeeHost/addChargeItem': from('procurementPayment/index', '添加费用项'),
      'procurementPayment/taskDetail': from('purcSellAudit/checkflow', /转办$/),
      'purcSellAudit/list': link({ type: 'purc' }),
      'purcSellAudit/purcDetail': link({ flowTaskId: purchaseTask.flowTaskId }),
      'purcSellAudit/sellDetail': link({ flowTaskId: taskKeys('80', CAR.saleInReview.carOrderNo).flowTaskId }),
      'purcSellAudit/purcCheck': link({ type: 'S', flowTaskId: purchaseTask.flowTaskId }),
      'purcSellAudit/purcNextCheck': link({ type: 'ENTER', flowTaskId: purchaseTask.flowTaskId }),
      'purcSellAudit/selectMember': from('purcSellAudit/purcNextCheck', '请选择人员'),
      'purcSellAudit/auditDetail': from('purcSellAudit/checkflow', '通过'),
      'purcSellAudit/auditDetailSell': link({ ordTaskId: 3001 }),
      'purcSellAudit/checkflow': link({ procInsId: taskKeys('100', `${CAR.partlyPaid.carOrderNo}-08`).procInsId }),
      'purcSellAudit/partList': link(CAR.withPartners),
    },
  },

  claims: {
    screens: {
      'procurementPayment/payCheck/list': link(),
      'procurementPayment/payCheck/index': link(car),
      'procurementPayment/payCheck/addFeeApply': from(
        ['procurementPayment/payCheck/detail', { batchNo: CLAIM.refusedAgain }],
        '重新提交',
      ),
      'procurementPayment/payCheck/selectFeeItem': link(carFees),
      'procurementPayment/payCheck/selectFeeGroup': link(carFees),
      'procurementPayment/payCheck/addChargeItem': link(),
      'procurementPayment/payCheck/collList': link(),
      'procurementPayment/payCheck/detail': link({ batchNo: CLAIM.twoCars }),
      'procurementPayment/payCheck/addCollPerson': link({ id: PAYEE.usual }),
      'procurementPayment/payCheck/selectCar': link(),
      'procurementPayment/payCheck/queryPages': link(),
      'procurementPayment/payCheck/addInvoice': link({ applyNo: 'FP00000003' }),
      'feeApplyMent/list': link(),
      'feeApplyMent/detail': link({ flowTaskId: claimTask.flowTaskId }),
      'feeApplyMent/feeCheck': link({ auditFlag: 'S', flowTaskId: claimTask.flowTaskId }),
      'feeApplyMent/feeDetail': link({ ordNo: paidClaim, jrnType: '05' }),
      'feeApplyMent/feeItemDetail': from('procurementPayment/payCheck/detail', /^费用项1/),
      'feeApplyMent/payDetail': link({ ordNo: paidClaim }),
      'draftsPages/draftList': link({ draftTyp: '09' }),
    },
  },

  payments: {
    screens: {
      'paymentManagement/list': link(),
      'paymentManagement/mergeList': link(),
      'paymentManagement/basicInfo': link({ ordNo: purchase }),
      'paymentManagement/payPoofTable': link({ ordNo: `${dueNumber('purchase', 'out', CAR.abandoned.carOrderNo)}-2` }),
      'paymentManagement/payDispose': link({ ordNo: `${purchase}-2` }),
      'paymentManagement/previewFile': link({ src: WEB_PAGE }),
      'paymentManagement/payCheck': link({ ordNo: `${purchase}-2`, passFlag: 'F' }),
      'paymentManagement/launchPay': link({ ordNo: purchase }),
      'paymentManagement/mergepay': link({ ordNo: PAY_BATCH.open }),
      'paymentManagement/queryPages': link(),
      'paymentManagement/payBack': link({ ordNo: `${purchase}-1`, ...CAR.partlyPaid }),
      'paymentManagement/offlineProof': link({ ordNo: `${purchase}-1` }),
      'paymentManagement/bankPay': link({ ordNo: PAY_BATCH.toFinish }),
      'paymentManagement/splitPay': link({ ordNo: `${purchase}-2`, payAmount: '8000.00' }),
      'payeeDetail/index': link({ id: PAYEE.usual }),
    },
  },

  collections: {
    screens: {
      'collectionMent/collList/index': link(),
      'collectionMent/collList/queryPages': link(),
      'collectionMent/collAdd/index': link(),
      'collectionMent/collAdd/selectCar': link(),
      'collectionMent/collDetail/index': link({ id: COLLECTION.partlyPaid }),
      'collectionMent/collAdd/feeList': link(carFees),
      'collectionMent/collRefund/index': from(['collectionMent/collDetail/index', scannedPart], '发起退款'),
      'collectionMent/collRefund/refundDetail': link({ refundNo: REFUND.approved }),
      'collectionMent/collDetail/refundMode': from('collectionMent/collRefund/refundDetail', '发起退款'),
      'collectionMent/collRefund/dealPayment': link({ ordNo: dueNumber('refund', 'out', REFUND.toPay) }),
      'collectionMent/collDetail/orderCancel': link({ id: COLLECTION.open }),
    },
  },

  books: {
    screens: {
      'accountMent/carSelect': link(),
      'accountMent/profitMode/list': link(),
      'accountMent/profitMode/detail': link(sold),
      'accountMent/index': link(),
      'accountMent/accSet/index': link(),
      'accountMent/accSet/feeItem': link(),
      'accountMent/accSet/carFeeAdd/feeMent': link(carFees),
      'accountMent/accSet/carFeeAdd/feeAdd': link({ id: FEE.repair.id, ...carFees }),
      'accountMent/accSet/carFeeAdd/monthFeeAdd': from('accountMent/accSet/monthFee', firstRow),
      'accountMent/accSet/newlyAdded': link(),
      'accountMent/accSet/payMode': from('accountMent/accSet/index', /付款方式/),
      'accountMent/accSet/monthFee': from('accountMent/accSet/index', /月结/),
      'accountMent/remeBrushstroke': link({ id: ENTRY.withVoucher, back: 'update' }),
      'accountMent/runningWater': link(),
      'accountMent/queryPages': link(),
      'accountMent/downWater': { ...link(), onlySays: '未设置筛选条件' },
      'accountMent/profitMode/queryPages': link(),
      'accountMent/chartStatistics/index': link(),
      'accountMent/chartStatistics/chartDetail': link(),
      'accountMent/chartStatistics/chartDetailCar': link(),
      'accountMent/chartStatistics/chartDetailYear': link(),
      'accountMent/chartStatistics/chartDetailMonth': link(),
      'accountMent/chartStatistics/chartDetailpay': link(),
      'accountMent/substreamList': link({ id: ENTRY.split }),
      'accountMent/waterSplit/index': link({ id: ENTRY.withVoucher }),
      'accountMent/waterSplit/addChildWater': from('accountMent/waterSplit/index', '添加子流水'),
      'appreciationIcome/appreciaList': link(),
      'appreciationIcome/queryPages': link(),
      'appreciationIcome/icomeAdd': link({ id: 1 }),
    },
  },

  dashboard: {
    account: 'manager',
    screens: {
      'dataDoard/index': link(),
      'dataDoard/filedExplain': link({ current: 1 }),
      'dataDoard/selectDepartment': link(),
      'dataDoard/userDetail': link({ carUsrId: 4, ...company }),
      'dataDoard/warnSet': link(),
      'dataDoard/warningCarList': link({ ...company, warningType: 'STOCK_AGE', title: '库龄超期', type: 'car' }),
      'dataDoard/inventoryUserAll': link(company),
      'dataDoard/inventoryDeptAll': link(company),
      'dataDoard/capitalOccupy': link({ ...company, warnType: 'FUND_OCCUPY' }),
      'dataDoard/ignoreWarn': link({ warningNo: `STOCK_AGE-${CAR.overdue.carId}` }),
      'dataDoard/userSet': link(),
      'dataDoard/setting/operSet': link(),
      'dataDoard/setting/deptSet': link({ deptId: 101, deptNm: '城东二手车中心' }),
      'dataDoard/orderList': link({ qryTyp: 'PURC_LIST', ...company }),
    },
  },

  purchase: {
    screens: {
      'carProcurement/index': link({ type: '02' }),
      'prePurcMent/prePurcList/index': link(),
      'prePurcMent/prePurcAdd/index': link({}, '选择已录入车辆', firstRow),
      'prePurcMent/prePurcAdd/selectEnterCar': link(),
      'prePurcMent/prePurcDetail/index': link({ prePurcNo: 'YC202503011002' }),
      'prePurcMent/prePurcDetail/prePurcUpdate': link({ vinNo: 'LMC3A8B26N0564636' }),
      'prePurcMent/prePurcDetail/feeDetail': link({ feeBatchNo: CLAIM.bumper }),
      'prePurcMent/prePurcList/purcQueryPages': link(),
      'purcOrderList/index': link(),
      'vehicle/index': link(),
      'carMerList/index': link(),
    },
  },

  presale: {
    screens: {
      'preSellManager/preSellManager': link(),
      'preSellManager/queryPages': link(),
      'preSellManager/preSellPayee/preSellPayee': link({ carBookOrdNo: PRESALE.booked }),
      'preSellManager/preSellPayee/preSellPayDetail': link({ ordNo: RECEIPT.partlyCollected }),
      'preSellAdd/preSellAdd': link({ carBookOrdNo: PRESALE.booked }),
      'preSellAdd/operList': link({ carBookOrdNo: PRESALE.booked }),
      'preSellAdd/singleProfitDetail': link(CAR.depositReceived),
      'carBatchSale/list': link(),
      'carBatchSale/carInfoList': from('carBatchSale/orderOfBatchDetail', row('车辆信息')),
      'carBatchSale/detailInfo': from('carBatchSale/orderOfBatchDetail', row('买方信息')),
      'carBatchSale/orderOfBatchDetail': link({ carBatchSellNo: BATCH.selling }),
    },
  },

  groupPurchase: {
    screens: {
      'carGroupBuying/index': link(group),
      'carGroupBuying/list': link(),
      'carGroupBuying/queryPages': link(),
      'carGroupBuying/sellPerson/index': from('carGroupBuying/index', '售车人信息'),
      'carGroupBuying/collPerson/index': from(
        ['carGroupBuying/index', { carCtrlOrdNo: GROUP.toDecide }],
        '收款人信息',
        (app) => app.button('查看').last(),
      ),
      'carGroupBuying/collPerson/collList': from('carGroupBuying/index', '收款人信息'),
      'carGroupBuying/carInfo/index': from('carGroupBuying/carInfo/carList', /沐川|砺远|澄野/),
      'carGroupBuying/purcPayDetail': link({ ...group, payAmount: '412800.00' }),
      'carGroupBuying/carInfo/carList': from('carGroupBuying/index', '车辆信息'),
      'carGroupBuying/collPerson/collComp': from('carGroupBuying/collPerson/collList', '查看'),
      'carGroupBuying/replenishSign/replenishSignList': link(group),
      'carGroupBuying/replenishSign/replenishSignDetail': from(
        'carGroupBuying/replenishSign/replenishSignList',
        firstRow,
      ),
      'carGroupBuying/carInfo/updateVin': link({ carCtrlOrdNo: GROUP.shortVin }),
    },
  },

  dealers: {
    screens: {
      'dealerMent/dealerList': link(),
      'dealerMent/dealerAdd': link(),
      'dealerMent/dealerDetail': from('dealerMent/dealerList', firstRow),
      'dealerMent/memberOpen': link(dealer),
      'dealerMentInterior/list': link(),
      'dealerMentInterior/dealDetail': link(dealer),
      'dealerMentInterior/dealMent': link(dealer),
      'dealerMentInterior/dealBodyPersonList': link(dealer),
      'dealerMentInterior/transactionData': link(dealer),
      'dealerMentInterior/consumptionRecord': link(dealer),
      'dealerMentInterior/queryPages': link(),
      'dealerOpenCheck/list': link(),
      'dealerOpenCheck/queryPages': link(),
      'dealerOpenCheck/detail': from('dealerOpenCheck/list', firstRow),
      'dealerOpenCheck/auditOpinion': from('dealerOpenCheck/detail', '通过'),
      'dealerAuthCheck/list': link(),
      'dealerAuthCheck/detail': link({ regAuthId: 'RZ26000201' }),
      'dealerAuthCheck/auditOpinion': from('dealerAuthCheck/detail', '通过'),
      'authDetail/index': link({ applyJrn: 'SQ26000301' }),
      'authDetail/authBack': link({ applyJrn: 'SQ26000301', carMercNo: 'CS80021', status: 'F' }),
      'audit/authentication': link(),
      'interiorClient/clientList': link(),
      'interiorClient/clientDetail': link({ carUsrId: 7001 }),
      'interiorClient/updateClient': from('interiorClient/clientDetail', '修改资料'),
      'interiorClient/enterRemark': link({ carUsrId: 7001 }),
    },
  },

  transfers: {
    screens: {
      'authDetail/endorseDetali': link({ flowTaskId: buyInTask.flowTaskId }),
      'authDetail/transferDetali': link({ flowTaskId: taskKeys('60', CAR.sellOutInReview.carOrderNo).flowTaskId }),
      'audit/endorsement': link(),
      'audit/transfer': link(),
      'audit/auditDetail': link({
        name: '周启航',
        time: '2025-03-12 10:24:00',
        result: 'BACK',
        opinion: '缺少过户发票',
      }),
      'audit/opinion': link({
        auditFlag: 'S',
        ordTaskType: '50',
        ...CAR.buyInInReview,
        flowTaskId: buyInTask.flowTaskId,
      }),
      'subtranendose/index': link({ type: 'endose' }),
      'subtranendose/detail': from('subtranendose/index', firstRow),
      'subtranendose/endoseCar': link(returnedBuyIn),
      'subtranendose/transCar': link({ ...CAR.sellOutReturned, transSts: 'F' }),
    },
  },

  services: {
    screens: {
      'contractCustom/contractList': link(),
      'contractCustom/contractAdd': link(),
      'contractCustom/contractDetail': link({ workOrdId: 'HT26000112' }),
      'invoiceApply/ordList/index': link(),
      'invoiceApply/invoiceAdd/index': from('invoiceApply/ordList/index', firstRow, '去开票'),
      'invoiceApply/invoiceSuccess/index': link({ id: 5001 }),
      'invoiceApply/invoiceDetail/index': link({ id: 5001 }),
      'invoiceApply/ordDetail/index': from('invoiceApply/invoiceDetail/index', '查看'),
      'invoiceApply/invoiceList/index': link(),
    },
  },

  offlineTasks: {
    screens: {
      'carAssess/carDetail': link({ ordTaskId: OFFLINE_TASK.passed }),
      'carAssess/index': link(),
      'carTake/index': link(),
      'assessPass/index': link({ ordTaskId: OFFLINE_TASK.passed }),
      'assessreJect/index': link({ ordTaskId: OFFLINE_TASK.rejected }),
      'assessRoll/index': link({ ordTaskId: OFFLINE_TASK.rolledBack }),
      'panNormal/index': link({ ordTaskId: OFFLINE_TASK.normal, id: 1 }),
      'panAbnormal/index': link({ ordTaskId: OFFLINE_TASK.abnormal, id: 1 }),
      'enterWare/index': link({ ordTaskId: OFFLINE_TASK.entered }),
    },
  },

  eAccounts: {
    screens: {
      'accountOpen/accList': link(),
      'accountOpen/accWebview': link({ src: WEB_PAGE }),
      'accountOpen/index': link({ tradeBodyId: BODY.failed }),
      'accountOpen/person': link({ id: PERSON.opened }),
      'accountOpen/dealBody': link({ tradeBodyId: BODY.opened }),
      'accountOpen/authorizationSign': link({ url: WEB_PAGE }),
    },
  },
}
