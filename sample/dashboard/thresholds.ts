/*
 * Holds the limits at which warnings are raised, with a common set per company and salesmen's own
 * values laid over it. Reading goes through one lookup that merges the two, and the warnings use
 * that same lookup. Saving writes either to the common set or to the own values, depending on the
 * scope sent.
 */
import { Hono, type Context } from 'hono'
import type { Thresholds, WarningScope, WarningSetItem } from '@/api/dashboard/warnings'
import type { Id } from '@/utils/request'
import { ok } from '../kit/answers'
import { perCompany } from '../kit/company'
import { salesmanWith } from './counting'

/**
 * The last entry is the starting value; an empty one makes the type start switched off. With
 * satisfies the keys stay literal, so WarningType follows this table.
 */
export const warningTypes = {
  FUND_OCCUPY: ['资金占用超限', '业务员名下库存车辆的采购成本超过该金额时预警', '元', '250000'],
  STOCK_AGE: ['库龄超期', '车辆在库达到该天数时预警', '天', '60'],
  INSPECTION: ['年检到期', '距年检到期不足该天数时预警', '天', '30'],
  BUSINESS_INSURANCE: ['商业险到期', '距商业险到期不足该天数时预警', '天', ''],
  QUOTA_LOW: ['服务余量不足', '经销商的基础服务余量低于该次数时预警', '次', '10'],
} satisfies Record<string, [name: string, description: string, unit: string, value: string]>
export type WarningType = keyof typeof warningTypes

interface Threshold extends WarningSetItem {
  warningType: WarningType
}

/** The one without a value is switched off. */
const ofCompany = perCompany('thresholds', () =>
  Object.entries(warningTypes).map(([type, [warningName, warningDesc, warningUnit, warningValue]]): Threshold => ({
    warningType: type as WarningType,
    warningName,
    warningDesc,
    warningUnit,
    warningValue,
    warningSwitch: warningValue ? 'Y' : 'N',
  })),
)
/** By salesman and type, the values that are his own. */
const ownValues = perCompany('own thresholds', () => new Map<string, WarningSetItem['warningValue']>())

/**
 * Without a salesman this returns the stored object itself, which infoSet relies on to change it.
 * With one it returns a copy: an own value of '300000' over the common '250000' gives warningValue
 * '300000', compWarnValue '250000' and useCompConfigFlg 'N'.
 */
export function thresholdOf(c: Context, type: WarningType, userId?: Id): Threshold {
  const common = ofCompany(c).find(({ warningType }) => warningType === type)!
  if (!userId) return common
  const own = ownValues(c).get(`${userId} ${type}`)
  const compWarnValue = String(common.warningValue)
  return { ...common, compWarnValue, warningValue: own ?? compWarnValue, useCompConfigFlg: own ? 'N' : 'Y' }
}

/**
 * Only category '07' is about one salesman; undefined stands for the company's common limits.
 */
const salesmanIn = ({ configCategory, userId }: WarningScope) =>
  configCategory === '07' ? salesmanWith(userId).userId : undefined

export default new Hono()
  .basePath('/pubbase/homepage/homeWarning')
  .post('/infoQry', async (c) => {
    const userId = salesmanIn(await c.req.json())
    const list = (...types: WarningType[]) => types.map((type) => thresholdOf(c, type, userId))
    // For a salesman the car and dealer lists are null, as only the fund limit can be his own.
    return ok<Thresholds>(c, {
      saleManWarningList: list('FUND_OCCUPY'),
      carWarningList: userId ? null : list('STOCK_AGE', 'INSPECTION', 'BUSINESS_INSURANCE'),
      compWarningList: userId ? null : list('QUOTA_LOW'),
    })
  })
  .post('/infoSet', async (c) => {
    const body = await c.req.json<WarningScope & { warningSetList: Threshold[] }>()
    const userId = salesmanIn(body)
    for (const { warningType, warningValue, warningSwitch, useCompConfigFlg } of body.warningSetList) {
      // Storing undefined brings the salesman back to the common value, since thresholdOf then
      // finds nothing of his own. The switch sent along is not stored for him.
      if (userId) ownValues(c).set(`${userId} ${warningType}`, useCompConfigFlg === 'Y' ? undefined : warningValue)
      else Object.assign(thresholdOf(c, warningType), { warningValue, warningSwitch })
    }
    return ok(c)
  })
