/*
 * Describes eight submissions about cars in stock for holdOutcomes, from a price marking to a
 * pre-purchase. Where a screen must also be reachable without a fresh start, its steps stand in a
 * function of their own: fill runs it after app.start, and bare.fill runs it alone. Results are
 * read in two main ways: inReview tells whether an approval is under way for the order, and found
 * gives the total of a filtered query. Most screens and checks share the carId and carOrderNo of
 * one car, so a rival change meets the record the screen has open.
 */
import type { FlowGateResult } from '../../../src/api/audit/gate'
import type { CarDetail } from '../../../src/api/stock/cars'
import { CAR } from '../../../sample/world/lot'
import type { App } from '../../support/app'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, keyIn, pick, tapTo } from '../../support/steps'

const { carId, carOrderNo } = CAR.showpiece
const screen = (name: string) => `pages/carMent/${name}?carId=${carId}&carOrderNo=${carOrderNo}`
/**
 * Gives 1 only while a flow of this type is reported as not ended. The comparison is strict: an
 * answer without isEnd gives 0, just like a finished flow.
 */
const inReview = (ordTaskType: string) => async (ask: Ask) =>
  Number((await ask<FlowGateResult>('/order/mngApp/queryFlow/proDefId', { carOrderNo, ordTaskType })).isEnd === false)
/**
 * One row per page is enough, because the total is read and not the rows. query is spread last, so
 * it could replace the paging values.
 */
const found = (path: string, query: object) => async (ask: Ask) =>
  (await ask<{ totalElements: number }>(path, { pageNum: 1, pageSize: 1, ...query })).totalElements

/**
 * Expects an app that has been started: it opens the screen but doesn't sign in or load the start
 * page.
 */
async function markPrice(app: App) {
  await app.open(screen('footer/priceSign'))
  await keyIn(app, face(app, '销售标价(万元)'), '12.5')
}
async function addLocation(app: App) {
  await app.open(screen('storeLocation'))
  await input(app, '新增：').fill('二号展台')
}
/**
 * NEW_VIN is declared further down. That works because the function runs after the whole module
 * has been evaluated, not while it is being read.
 */
async function enterCar(app: App) {
  await app.open('pages/carFastEnter/index')
  await input(app, 'VIN码').fill(NEW_VIN)
}
async function changeRemark(app: App) {
  await app.open(`pages/fromH5/index?val=SELL_REMARK_PARM&update=true&carOrderNo=${carOrderNo}`)
  await input(app, '随车赠品').fill('行车记录仪')
}

const REPORTED = { vinNo: 'LMC3A8B26N0183294', reportType: 'MNT' }
const NEW_VIN = 'LMC3A8B26N0777002'

holdOutcomes({
  'a price marking that needs approval': {
    // The start without a path comes first, so the price screen is opened on top of a running app.
    fill: (app) => app.start().then(() => markPrice(app)),
    bare: { fill: markPrice, record: ['/priceMarkDetail', '/getFormConfig'] },
    button: '确定',
    endpoint: '/priceMarkUpt/audit',
    booked: inReview('140'),
    change: {
      // Sends another price for the same car, which puts a flow under way before the screen
      // submits its own.
      by: (ask) => ask('/vorn/inventory/priceMarkUpt/audit', { carId, networkPrice: '11.9' }),
      says: '已有变更正在审批，本次未提交',
    },
  },
  'a change of the status that needs approval': {
    async fill(app) {
      await app.start(screen('footer/inventSts'))
      await pick(app, '库存状态', '车辆借出')
    },
    button: '确定',
    endpoint: '/inventoryStsFlow',
    booked: inReview('130'),
    change: {
      // The rival changes the position of the car, not its status, so the text to look for names a
      // place.
      by: (ask) => ask('/mngApp/customer/ordCarPosition/update', { carId, positionId: 2 }),
      says: '→ 整备车间',
    },
  },
  'a remark on an order that needs approval': {
    fill: (app) => app.start().then(() => changeRemark(app)),
    bare: { fill: changeRemark, record: ['/getFormId'] },
    button: '提交',
    confirm: '确定',
    endpoint: '/ordParam/update',
    booked: inReview('360'),
  },
  'a new storage location': {
    fill: (app) => app.start().then(() => addLocation(app)),
    bare: { fill: addLocation },
    button: '确定',
    endpoint: '/position/add',
    // This answer is a plain array, so its length is the count; found would look for
    // totalElements.
    booked: async (ask) => (await ask<unknown[]>('/mngApp/customer/position/qryList')).length,
  },
  'a report': {
    async fill(app) {
      await app.start(`pages/carMent/mance/index?carOrderNo=${carOrderNo}&vinNo=${REPORTED.vinNo}`)
      await app.screen.getByRole('radio', { name: /链接/ }).click()
      await app.screen.getByRole('textbox').fill('https://reports.example/view/new')
    },
    button: '保存',
    endpoint: '/mntInsUrl/add',
    booked: found('/mng/chnlReportLog/report/queryList', REPORTED),
  },
  'a memo on a car': {
    async fill(app) {
      await app.start(screen('footer/enterRemark'))
      await pick(app, '备注项名称', '整备')
      await input(app, '备注内容').fill('左后轮胎待更换')
    },
    button: '确定',
    endpoint: '/order/carMemo',
    // The assertion expects carMemoVos in the answer. Without it this throws and does not count 0.
    booked: async (ask) =>
      (await ask<CarDetail>('/mng/inventory/carInfo/inventoryDetailQuery', { carId })).carMemoVos!.length,
  },
  'a car without an order': {
    fill: (app) => app.start().then(() => enterCar(app)),
    bare: { fill: enterCar },
    button: '提交',
    endpoint: '/quickEnter/submit',
    booked: found('/mng/inventory/carInfo/inventoryListQuery', { vinNo: NEW_VIN }),
  },
  'a pre-purchase': {
    async fill(app) {
      const form = 'pages/prePurcMent/prePurcAdd/index'
      await app.start(form)
      await tapTo(app, '选择已录入车辆', 'pages/prePurcMent/prePurcAdd/selectEnterCar')
      // Choosing the car leads back to the form, and tapTo names that form as the screen to arrive
      // at.
      await tapTo(app, /砺远X5/, form)
    },
    button: '确认提交',
    endpoint: '/addEnteredCar',
    booked: found('/order/mng/carPrePurcOrder/queryForPage', {}),
  },
})
