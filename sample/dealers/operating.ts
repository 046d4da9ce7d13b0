/*
 * Answers requests about operating dealers from the seeded dealers of the caller's company. The
 * list and the plain totals share one filter, `found`, so both cover the same dealers for the same
 * query; the other answers first resolve one dealer by compId through `dealerOf`. Figures are
 * computed per month from the dealer's position, and no handler writes to a record.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { DealerOverview, MerchantStatistics, OperatingDealerQuery, StatisticsQuery } from '@/api/dealers/operating'
import type { Id } from '@/utils/request'
import { holdersOf } from '../eAccounts/seeds'
import { ok, pageOf, refuse } from '../kit/answers'
import { among, is, mentions, same, within } from '../kit/rows'
import { consumptionOf, dealers, figuresOf, type Dealer } from './operatingSeeds'

/**
 * Callers read the result without a check, so `refuse` has to end the request when nothing
 * matches.
 */
const dealerOf = (c: Context, { compId }: { compId?: Id }) =>
  dealers(c).find(({ record }) => same(compId, record.compId)) ?? refuse('经销商不存在')

/**
 * The conditions are joined by "and". servedSince loses its dashes before the comparison while
 * usedSince keeps its form, because the two query ranges are compared in different date forms.
 */
const found = (c: Context, query: OperatingDealerQuery) =>
  dealers(c).filter(
    ({ record, salesman, toker, servedSince, usedSince }) =>
      (['compName', 'shortName', 'socialCreditCode'] as const).every((name) => mentions(query[name], record[name])) &&
      is(query.status, record.status) &&
      is(query.productCode, record.productCode) &&
      among(query.statusList, record.status) &&
      among(query.productCodeList, record.productCode) &&
      among(query.salesmanList, salesman.userId) &&
      is(query.tokerSalesman, toker.userId) &&
      among(query.deptIdList, salesman.deptId) &&
      within(servedSince.replaceAll('-', ''), query.cooperationTermStBegin, query.cooperationTermStEnd) &&
      within(usedSince, query.firstUsedTimeBegin, query.firstUsedTimeEnd),
  )

/**
 * Each sum starts from 0, so an empty list gives zeros and not missing fields.
 */
function summed(all: ReturnType<typeof figuresOf>[]): MerchantStatistics {
  const names = ['orderNum', 'chargeOrderNum', 'contractNum', 'elecOrderNum', 'feeNum', 'channelNum'] as const
  return Object.fromEntries(names.map((name) => [name, all.reduce((sum, figures) => sum + figures[name], 0)]))
}

const monthOf = (time?: string | dayjs.Dayjs) => dayjs(time).format('YYYYMM')

/** Without months, everything since the service began. */
function statisticsOf(dealer: Dealer, { startYearMonth, endYearMonth }: StatisticsQuery) {
  // `diff` counts whole elapsed months and the 1 adds the present one: a start 400 days back gives
  // 13, hence offsets 0 to 13.
  const served = Array.from({ length: dayjs().diff(dealer.servedSince, 'month') + 1 }, (_, ago) => ago)
  const asked = served.filter((ago) => within(monthOf(dayjs().subtract(ago, 'month')), startYearMonth, endYearMonth))
  return { compName: dealer.record.compName, ...summed(asked.map((ago) => figuresOf(dealer, ago))) }
}

export default new Hono()
  .post('/comp/merc/tradeListQuery', async (c) => {
    const query = await c.req.json<OperatingDealerQuery>()
    const rows = found(c, query).map((dealer) => ({ ...dealer.record, ...figuresOf(dealer, 0) }))
    return ok(c, pageOf(rows, query))
  })
  .post('/comp/merc/calculateMerchantData', async (c) => {
    const query = await c.req.json<OperatingDealerQuery | StatisticsQuery>()
    // The presence of the key picks the branch, whatever its value, so a filter query must not
    // carry startYearMonth.
    if ('startYearMonth' in query) return ok(c, statisticsOf(dealerOf(c, query), query))
    return ok(c, summed(found(c, query).map((dealer) => figuresOf(dealer, 0))))
  })
  .post('/comp/merc/mercManageDetail', async (c) => {
    const { record } = dealerOf(c, await c.req.json())
    const { bodies, persons } = holdersOf(c, record.compId)
    // The order of bodies matters here: position 0 is falsy, so the first one gets 'Y' as its
    // default flag and the rest get 'N'.
    return ok<DealerOverview>(c, {
      ...record,
      tradingNum: bodies.length,
      traderNum: persons.length,
      tradingList: bodies.map((body, at) => ({ ...body, defaultFlg: at ? 'N' : 'Y' })),
      traderList: persons,
    })
  })
  .post('/comp/merc/tradeDetailQuery', async (c) => ok(c, dealerOf(c, await c.req.json()).record))
  .get('/comp/merc/mercRecords', (c) => {
    const query = c.req.query()
    // finTime is cut to its month, so the bounds are compared as YYYYMM.
    const rows = consumptionOf(dealerOf(c, query)).filter(
      ({ ordTyp, finTime }) =>
        among([query.ordTyp ?? ''], ordTyp) && within(monthOf(finTime), query.startFinTime, query.endFinTime),
    )
    return ok(c, pageOf(rows, query))
  })
