import type { FlowGateResult } from '../../../src/api/audit/gate'
import type { CarDetail } from '../../../src/api/stock/cars'
import { CAR } from '../../../sample/world/lot'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, keyIn, pick, tapTo } from '../../support/steps'

const { carId, carOrderNo } = CAR.showpiece
const screen = (name: string) => `pages/carMent/${name}?carId=${carId}&carOrderNo=${carOrderNo}`
const inReview = (ordTaskType: string) => async (ask: Ask) =>
  Number((await ask<FlowGateResult>('/order/mngApp/queryFlow/proDefId', { carOrderNo, ordTaskType })).isEnd === false)
const found = (path: string, query: object) => async (ask: Ask) =>
  (await ask<{ totalElements: number }>(path, { pageNum: 1, pageSize: 1, ...query })).totalElements

const REPORTED = { vinNo: 'LMC3A8B26N0183294', reportType: 'MNT' }
const NEW_VIN = 'LMC3A8B26N0777002'

holdOutcomes({
  'a price marking that needs approval': {
    async fill(app) {
      await app.start(screen('footer/priceSign'))
      await keyIn(app, face(app, '销售标价(万元)'), '12.5')
    },
    button: '确定',
    endpoint: '/priceMarkUpt/audit',
    look: '/priceMarkDetail',
    booked: inReview('140'),
    change: {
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
      by: (ask) => ask('/mngApp/customer/ordCarPosition/update', { carId, positionId: 2 }),
      says: '→ 整备车间',
    },
  },
  'a new storage location': {
    async fill(app) {
      await app.start(screen('storeLocation'))
      await input(app, '新增：').fill('二号展台')
    },
    button: '确定',
    endpoint: '/position/add',
    look: '/position/qryList',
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
    look: '/report/queryList',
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
    booked: async (ask) =>
      (await ask<CarDetail>('/mng/inventory/carInfo/inventoryDetailQuery', { carId })).carMemoVos!.length,
  },
  'a car without an order': {
    async fill(app) {
      await app.start('pages/carFastEnter/index')
      await input(app, 'VIN码').fill(NEW_VIN)
    },
    button: '提交',
    endpoint: '/quickEnter/submit',
    look: '/inventoryListQuery',
    booked: found('/mng/inventory/carInfo/inventoryListQuery', { vinNo: NEW_VIN }),
  },
  'a pre-purchase': {
    async fill(app) {
      const form = 'pages/prePurcMent/prePurcAdd/index'
      await app.start(form)
      await tapTo(app, '选择已录入车辆', 'pages/prePurcMent/prePurcAdd/selectEnterCar')
      await tapTo(app, /砺远X5/, form)
    },
    button: '确认提交',
    endpoint: '/addEnteredCar',
    look: '/carPrePurcOrder/queryForPage',
    booked: found('/order/mng/carPrePurcOrder/queryForPage', {}),
  },
})
