/*
 * Describes four actions on receipts for holdOutcomes: entering one, confirming it, refusing it
 * and declaring the whole price arrived. An entry holds the steps that fill the screen, the button
 * and endpoint of the submission, and booked, which asks the service for the result as a number.
 * Three entries also hold a change: a rival request and the text that names the state it leads to.
 * Confirmation and refusal serve as each other's rival, since both act on ordNo.
 */
import { CAR } from '../../../sample/world/lot'
import type { SellReceItem, SellReceOrder } from '../../../src/api/receipts'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { input, turn } from '../../support/steps'

const FORM = 'pages/sellCollMent/addSelfColl'
const unpaid = CAR.soldWithTradeIn.carOrderNo
const { carOrderNo } = CAR.depositReceived
/**
 * Drops the first two characters of the order number: AB123 would give SKSA1231-5.
 */
const ordNo = `SKSA${carOrderNo.slice(2)}1-5`

/**
 * Gives 1 or 0, so that a reached state can be compared like a count.
 */
const isAt = async (ask: Ask, paySts: string) =>
  Number((await ask<SellReceItem>(`/manage/vorn/rece/qryReceSubInfo/${ordNo}`)).paySts === paySts)
const confirm = (ask: Ask) =>
  ask('/manage/vorn/rece/offlineConfirm', { carOrderNo, ordNo, paymentTime: '2026-01-02 09:00:00' })
const refuse = (ask: Ask) => ask('/manage/vorn/rece/refuseConfirm', { carOrderNo, ordNo, handleRemark: '重复录入' })

holdOutcomes({
  'a new receipt': {
    async fill(app) {
      await app.start(`${FORM}?type=add&carOrderNo=${unpaid}`)
      await input(app, '收款金额').fill('500')
      for (const label of ['人工收款方式', '款项类型', '账户名称', '到账时间'])
        await turn(app, app.row(label).locator('.face'))
    },
    button: '确定',
    endpoint: '/vorn/rece',
    // children is optional, so an order without it counts 0 receipts.
    booked: async (ask) => (await ask<SellReceOrder>(`/manage/vorn/rece/qryReceInfo/${unpaid}`)).children?.length ?? 0,
  },
  'the confirmation of a receipt': {
    fill: (app) => app.start(`${FORM}?carOrderNo=${carOrderNo}&ordNo=${ordNo}`),
    button: '确定',
    endpoint: '/offlineConfirm',
    booked: (ask) => isAt(ask, 'S'),
    change: { by: refuse, says: '状态：待确认 → 收款拒绝' },
  },
  'the refusal of a receipt': {
    async fill(app) {
      await app.start(`pages/sellCollMent/rejectInfo?carOrderNo=${carOrderNo}&ordNo=${ordNo}`)
      await input(app, '拒绝原因').fill('未到账')
    },
    button: '确定',
    confirm: '确定',
    endpoint: '/refuseConfirm',
    booked: (ask) => isAt(ask, 'RE'),
    change: { by: confirm, says: '状态：待确认 → 已到账' },
  },
  'the whole price declared arrived': {
    fill: (app) => app.start(`pages/sellCollMent/basicInfo?carOrderNo=${carOrderNo}`),
    button: '确认售车全款已到账',
    confirm: '确定',
    endpoint: '/triggerRec',
    booked: async (ask) =>
      Number((await ask<SellReceOrder>(`/manage/vorn/rece/qryReceInfo/${carOrderNo}`)).paySts === 'S'),
    change: { by: refuse, says: /待确认金额：.* → / },
  },
})
