/*
 * Serves the settings of fees: a fixed list of catalogues, single fee items by id, and the monthly
 * settlement period of a company. The first two are only read. A company holds at most one period,
 * which is added once and then changed in place; both ways in go through the same check and
 * wording.
 */
import { Hono, type Context } from 'hono'
import type { FeeCatalog, MonthSettleConfig } from '@/api/books/settings'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { feature, perCompany } from '../kit/company'
import { withId } from '../kit/rows'
import { feeItems } from '../world/feeItems'

const hasPeriod = feature('settlePeriod')

/**
 * Ids follow the order of the keys, from CAR_FEE as 1 to MONTH_SETTLE_TIME as 5, so a new
 * catalogue put in between would shift those after it.
 */
const catalogues = Object.entries({
  CAR_FEE: '车辆费用项',
  DAILY_FEE: '日常费用项',
  PAY_FEE: '付款方式',
  COLLECTION_FEE: '收款方式',
  MONTH_SETTLE_TIME: '月结费用时间',
}).map(([catalogTyp, feeNm], at): FeeCatalog => ({ id: at + 1, feeNm, catalogTyp }))

/**
 * Days 21 and 20 with ACROSS_MONTH read "当月21号至次月20号"; any other type ends in the same month. The
 * id is fixed, which works because there is one period at most.
 */
function stored(told: MonthSettleConfig) {
  const { startDay, endDay, monthSettleTyp, currMonthPayFlg, remark } = told
  if (!startDay || !endDay) refuse('月结费用时间不能为空')
  const monthSettlePeriod = `当月${startDay}号至${monthSettleTyp === 'ACROSS_MONTH' ? '次月' : '当月'}${endDay}号`
  const days = { startDay, endDay, monthSettleTyp, monthSettlePeriod }
  return { id: 1, catalogTyp: 'MONTH_SETTLE_TIME', ...days, currMonthPayFlg, remark }
}

const periods = perCompany('settlement periods', (c) =>
  hasPeriod(c)
    ? [stored({ startDay: 21, endDay: 20, monthSettleTyp: 'ACROSS_MONTH', currMonthPayFlg: 'Y', remark: null })]
    : [],
)
const periodOf = (c: Context, id?: Id) => withId(periods(c), id) ?? refuse('月结费用时间不存在')

export default new Hono()
  .get('/order/feeManage/feeSetList', (c) =>
    c.json({ code: '000000', msg: '操作成功', isSuccess: true, data: { content: catalogues } }),
  )
  .get('/order/feeManage/compFee/:id', (c) => ok(c, withId(feeItems, c.req.param('id')) ?? refuse('费用项不存在')))
  .get('/mng/feeConfig/list', (c) => ok(c, pageOf(periods(c), c.req.query())))
  .get('/mng/feeConfig/:id{\\d+}', (c) => ok(c, periodOf(c, c.req.param('id'))))
  .post('/mng/feeConfig/add', async (c) => {
    const period = stored(await c.req.json())
    // A second period would get the same id 1, and lookups by id couldn't tell them apart.
    if (periods(c).length) refuse('月结费用时间已存在')
    periods(c).push(period)
    return ok(c)
  })
  .post('/mng/feeConfig/update', async (c) => {
    const told = await c.req.json<MonthSettleConfig>()
    // The stored object itself is changed, so the list shows it at once. The period is looked up
    // before the new values are checked, so an unknown id is refused first.
    Object.assign(periodOf(c, told.id), stored(told))
    return ok(c)
  })
