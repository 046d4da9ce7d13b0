/*
 * Describes bookings in the journal and of incomes as cases for `holdOutcomes`. A case fills a
 * form, names its button and endpoint, and gives a number read from the server that tells whether
 * the booking exists. The confirmation also has a competing change and the text that reports it.
 */
import type { AddIncomeRecord } from '../../../src/api/books/income'
import { FEE } from '../../../sample/world/feeItems'
import { pickCar } from '../../support/errands'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, pick, tapTo } from '../../support/steps'

const ENTRY = 'pages/accountMent/remeBrushstroke'
const INCOME = 'pages/appreciationIcome/icomeAdd'
const WAITING = 1

/**
 * Asks for a single row because only the total matters. The query narrows that total to the entry
 * in question, here by its amount.
 */
const found = (path: string, query: object) => async (ask: Ask) =>
  (await ask<{ totalElements: number }>(`/order/feeManage/${path}`, { pageNum: 1, pageSize: 1, ...query }))
    .totalElements
const incomeOf = (ask: Ask) => ask<AddIncomeRecord>('/order/feeManage/addIncome/detail', { id: WAITING })

holdOutcomes({
  'a new entry in the journal': {
    async fill(app) {
      await app.start(ENTRY)
      const choices = { '收/支': '支出', 费用类型: '日常费用', 费用项目: '差旅费', '付款/收款方式': '现金' }
      for (const [label, name] of Object.entries({
        ...choices,
        费用归属: '澜舟二手车经纪有限公司',
        账户名称: '岫山商业银行一般户',
      }))
        await pick(app, label, name)
      await input(app, '金额').fill('736.5')
    },
    button: '确定',
    endpoint: '/accountMakeNote',
    booked: found('bookJrnList', { carInfo: '736.5', dateInfo: '' }),
  },
  'a new income': {
    async fill(app) {
      await app.start(INCOME)
      await tapTo(app, face(app, '费用项'), 'pages/procurementPayment/payCheck/selectFeeItem')
      await tapTo(app, '过户服务费收入', INCOME)
      await pickCar(app, '310152', INCOME)
      // Typed with a trailing zero, yet searched as 432.1, so the stored amount has to match as a
      // number.
      await input(app, '收款金额(元)').fill('432.10')
      await pick(app, '收款方式', '现金')
    },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    booked: found('addIncomeList', { feeAmtBegin: '432.1', feeAmtEnd: '432.1' }),
  },
  'the confirmation of an income': {
    async fill(app) {
      await app.start(`${INCOME}?id=${WAITING}`)
      await pick(app, '收款方式', '现金')
    },
    button: '确认收入',
    endpoint: '/addIncome/verify',
    // Turns the status into a count: 0 while the income waits, 1 once it is confirmed.
    booked: async (ask) => Number((await incomeOf(ask)).status === 'Y'),
    change: {
      // Sends the current record back with only the amount and the way of payment replaced, so the
      // reported differences are the status and 2,780.00 becoming 3,000.00.
      by: async (ask) =>
        ask('/order/feeManage/addIncome/verify', {
          ...(await incomeOf(ask)),
          feeAmt: '3000.00',
          incomeModId: FEE.collectInCash.id,
        }),
      says: /状态：待确认 → 已确认\s*收款金额：2,780.00 → 3,000.00/,
    },
  },
})
