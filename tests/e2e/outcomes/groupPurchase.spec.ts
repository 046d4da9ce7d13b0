/*
 * Gives `holdOutcomes` the payment of a group purchase and the creation of its car orders. Both
 * read the purchase back through `orderOf` and reduce it to 1 or 0, but they work on different
 * seeded orders.
 */
import type { CarCtrlPurcOrder } from '../../../src/api/groupPurchase'
import { GROUP } from '../../../sample/groupPurchase/seeds'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { pick } from '../../support/steps'

const AT = 'pages/carGroupBuying'
const orderOf = (ask: Ask, number: string) => ask<CarCtrlPurcOrder>(`/mng/carCtrlPurc/detailNew/${number}`)
/**
 * Serves as the query of the user's screen and as the body of the colleague's submission, so both
 * name the same order and amount.
 */
const payment = { carCtrlOrdNo: GROUP.withAgreements, payAmount: '412800.00' }

holdOutcomes({
  'the payment of a group purchase': {
    async fill(app) {
      await app.start(`${AT}/purcPayDetail?${new URLSearchParams(payment)}`)
      await pick(app, '人工付款方式', '微信')
    },
    button: '提交',
    confirm: '重新提交',
    endpoint: '/purcPaySubmit',
    booked: async (ask) => Number((await orderOf(ask, GROUP.withAgreements)).carCtrlSts === 'PURC_COMPLETE'),
    change: {
      by: (ask) => ask('/mng/carCtrlPurc/purcPaySubmit', payment),
      says: '集采状态：采购付款中 → 采购完成',
    },
  },
  'the car orders of a group purchase': {
    fill: (app) => app.start(`${AT}/index?carCtrlOrdNo=${GROUP.shortVin}`),
    button: '生成车辆订单',
    endpoint: '/carInfo/handle',
    booked: async (ask) => Number(!!(await orderOf(ask, GROUP.shortVin)).ctrlCarInputFlg),
  },
})
