import type { PriceMarkVo } from '@/api/stock/changes'
import { beforeAndAfter } from '@/areas/audit/beforeAndAfter'
import { compareAmounts } from '@/utils/money'

/** The marks of a car, shown as they came. */
export const priceMarkRows: { label: string; of: Exclude<keyof PriceMarkVo, 'carId'> }[] = [
  { label: '销售标价(万元)', of: 'networkPrice' },
  { label: '展厅标价(万元)', of: 'exhibitionPrice' },
  { label: '销售底价(万元)', of: 'salesBasePrice' },
  { label: '批发价(万元)', of: 'wholesalePrice' },
  { label: '价格标记变动原因', of: 'priceChangeReason' },
  { label: '车辆采购价(万元)', of: 'inventPurcPrice' },
  { label: '整备费(元)', of: 'inventMtFee' },
  { label: '税费(元)', of: 'inventTaxFee' },
  { label: '服务费(元)', of: 'inventServFee' },
]

/** Those that every company's form shows. The costs that follow change by other people's work. */
export const marksByLabel = (marks?: PriceMarkVo) =>
  Object.fromEntries(priceMarkRows.slice(0, 5).map(({ label, of }) => [label, marks?.[of]]))

/** But for the reason, which a car need not keep. */
export const sameMarks = (a?: PriceMarkVo, b?: PriceMarkVo) =>
  priceMarkRows.every(({ of }) => of === 'priceChangeReason' || !compareAmounts(a?.[of], b?.[of]))

/** 变更前标价信息 and 变更后标价信息, for a `car-record-sheet` over a `RunningPriceChange`. */
export const priceChangeInfo = beforeAndAfter<PriceMarkVo>('标价信息', priceMarkRows)
