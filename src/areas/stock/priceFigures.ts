import type { EstGroProfitInfo, InnerPriceVo } from '@/api/stock/cars'
import { isSold } from '@/codes/orders'
import { money, type Amount } from '@/utils/money'

/** A price of 0, also as the text "0.00", is none. */
export const isSet = (amount: Amount | null | undefined) => !!Number(amount)

interface Figure {
  label: string
  /** Without a unit, it says that there is no amount. */
  text: string
  unit?: string
}

export function innerPrices(prices: InnerPriceVo): Figure[] {
  const price = (label: string, amount: Amount | undefined, unit: string) =>
    isSet(amount) ? { label, text: String(amount), unit } : { label, text: '未标价' }
  const cost = (label: string, amount: Amount | undefined) =>
    isSet(amount) ? { label, text: money(amount), unit: '元' } : { label, text: '-' }

  const stockCosts: Figure[] = [
    price('车辆采购价', prices.inventPurcPrice, '万元'),
    price('整备费', prices.inventMtFee, '元'),
    price('税费', prices.inventTaxFee, '元'),
    price('服务费', prices.inventServFee, '元'),
  ]
  return [
    price('展厅标价', prices.exhibitionPrice, '万元'),
    price('批发底价', prices.wholesalePrice, '万元'),
    price('销售底价', prices.salesBasePrice, '万元'),
    price('采购价', prices.purcPrice, '元'),
    price('销售价', prices.sellPrice, '元'),
    ...stockCosts.filter((figure) => figure.unit),
    cost('车辆费用成本', prices.carFeeCost),
    cost('总成本', prices.totalCost),
  ]
}

/** The gross profit: of the sale once its price is fixed, estimated before. Nothing for a car that has no such figure. */
export function profitOf(ordSts: string | undefined, profit: EstGroProfitInfo | null | undefined) {
  if (profit?.estGroProfitTyp === '05') return undefined
  return isSold(ordSts)
    ? { label: '销售毛利', amount: profit?.saleGroProfit, hasDetail: true }
    : { label: '预估毛利', amount: profit?.estGroProfit, hasDetail: isSet(profit?.markPrice) }
}
