/*
 * Keeps the report settings of departments, salesmen and the business as a whole, held per company
 * in memory. Reading, saving and the view flags go through one record keyed by scope, so a saved
 * change shows in the next dashboard answer. A separate flag remembers whether the reminder to set
 * targets was silenced.
 */
import { Hono, type Context } from 'hono'
import type { PurcSaleView } from '@/api/dashboard/figures'
import type { ReportData, ReportScope } from '@/api/dashboard/settings'
import type { Id } from '@/utils/request'
import { ok } from '../kit/answers'
import { feature, perCompany } from '../kit/company'
import { departments } from '../world/parties'

const hasTargets = feature('targets')
const showsSales = feature('saleView')

/**
 * Built from the first department of the list, so the order of that list decides which scope gets
 * these settings and which one the reminder checks.
 */
const FIRST = `DEPT ${departments[0]!.deptId}`

/** By scope, such as "DEPT 100" or "USER 3", its values by key. */
export const reportSettings = perCompany('report settings', (c): Partial<Record<string, Record<string, string>>> => ({
  [FIRST]: {
    ...(hasTargets(c) && { DEPT_MONTH_PURC_OBJ: '30', DEPT_MONTH_SALE_OBJ: '25' }),
    PURC_VIEW: 'Y',
    SELL_VIEW: showsSales(c) ? 'Y' : 'N',
  },
  // The first sales team has settings; the second has none.
  'DEPT 105': {
    DEPT_MONTH_PURC_OBJ: '12',
    DEPT_MONTH_SALE_OBJ: '10',
    USER_MONTH_PURC_OBJ: '3',
    USER_MONTH_SALE_OBJ: '2',
    PURC_VIEW: 'Y',
    SELL_VIEW: 'Y',
  },
}))

/**
 * Must produce the same keys as the record above and viewOf: dataTyp 'DEPT' with deptId 105 gives
 * "DEPT 105". 'BIZ' stands alone without an id.
 */
const nameOf = (scope: ReportScope) =>
  scope.dataTyp === 'BIZ' ? 'BIZ' : `${scope.dataTyp} ${scope.dataTyp === 'DEPT' ? scope.deptId : scope.userId}`

/**
 * A salesman's id wins over the department, and nothing is inherited: for deptId 105 and carUsrId
 * 3 only "USER 3" is read. A scope or key that isn't set counts as 'Y'.
 */
export function viewOf(c: Context, { deptId, carUsrId }: { deptId?: Id; carUsrId?: Id }): PurcSaleView {
  const values = reportSettings(c)[carUsrId ? `USER ${carUsrId}` : `DEPT ${deptId}`]
  return { purcViewFlg: values?.PURC_VIEW ?? 'Y', sellViewFlg: values?.SELL_VIEW ?? 'Y' }
}

const reminder = perCompany('target reminder', () => ({ silenced: false }))

export default new Hono()
  .post('/mngApp/homepage/query/deptPurcSaleView', async (c) => ok(c, viewOf(c, await c.req.json())))
  .post('/mngApp/reportDataConfig/detail/query', async (c) => {
    const pairs = Object.entries(reportSettings(c)[nameOf(await c.req.json())] ?? {})
    return ok(c, { reportDataList: pairs.map(([dataKey, dataValue]): ReportData => ({ dataKey, dataValue })) })
  })
  .post('/mngApp/reportDataConfig/set', async (c) => {
    const body = await c.req.json<ReportScope & { reportDataList: ReportData[] }>()
    // An empty value drops its key, which is how a setting is cleared.
    const pairs = body.reportDataList.flatMap(({ dataKey, dataValue }) => (dataValue ? [[dataKey, dataValue]] : []))
    // Replaces the whole scope instead of merging: sending PURC_VIEW alone removes the targets
    // saved there before.
    reportSettings(c)[nameOf(body)] = Object.fromEntries(pairs)
    return ok(c)
  })
  .post('/mngApp/reportDataConfig/bizTipDetail/query', (c) =>
    ok(c, { bizSetFlg: !reminder(c).silenced && !reportSettings(c)[FIRST]?.DEPT_MONTH_PURC_OBJ }),
  )
  .post('/mngApp/reportDataConfig/bizTip/set', async (c) => {
    reminder(c).silenced = (await c.req.json()).isIgnoreSetFlg === 'Y'
    return ok(c)
  })
