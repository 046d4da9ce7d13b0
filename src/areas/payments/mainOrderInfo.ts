/*
 * Decides what may be done with a main order and describes the rows in which it is shown. An order
 * shown through its claim takes its payment facts from a separate view, any other from itself. The
 * rows are data with conditions on the record, while what has been paid back comes in as an
 * argument.
 */
import type { FeeApplyPayView, PayMainOrder } from '@/api/payments/orders'
import { ownerAccPropertyClass } from '@/codes/cars'
import { isDaily } from '@/codes/fees'
import { comesFromClaim, isFeePayment, jrnTypeText, payRefundStsClass } from '@/codes/payments'
import { whenLoaded, when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import type { Load } from '@/composables/useLoad'

/** Such an order is shown through its claim. */
export const showsClaim = (order: PayMainOrder) => order.bizScene === '01' && comesFromClaim(order)

/** Without its `view`, nobody knows what has been paid of an order that is shown through its claim. */
export function possibleFor(order: PayMainOrder, view?: FeeApplyPayView) {
  // A missing status becomes '', which is in none of the lists below: it rules out `payBack`, but
  // by itself bars neither `launch` nor `cancel`.
  const { paySts = '', jrnType } = order
  // A given view wins for any order. Without one, an order shown through its claim leaves this
  // undefined, which turns `launch` off.
  const known = view ?? (showsClaim(order) ? undefined : order)
  const children = known?.children ?? []
  // Only the first child counts: OC before S bars a launch, S before OC does not, and no children
  // bar nothing.
  const underWay = ['OU', 'OC', 'D'].includes(children[0]?.paySts ?? '')
  return {
    payBack: ['P', 'S'].includes(paySts) && order.payRefundSts !== '04' && !isDaily(order.feeType),
    process: !!view && children.length > 0 && children.every((child) => child.paySts === 'OU'),
    launch: !!known && !['S', 'N'].includes(paySts) && !isFeePayment(order) && !underWay,
    cancel: jrnType === '01' && paySts !== 'N',
  }
}

/**
 * Everything except '01', a missing value included, reads as abnormal.
 */
const riskText = (risk?: string) => (risk === '01' ? '正常' : '异常')
const ofCar = (order: PayMainOrder) => !isDaily(order.feeType)

/**
 * The two 付款类型 rows exclude each other by `bizScene`, so at most one of them appears.
 */
const orderRows = (paidBack: boolean): Row<PayMainOrder>[] => [
  { label: '订单编号', of: (order) => (ofCar(order) ? order.carOrderNo : order.payChannelNo), copy: true },
  { label: '费用归属方', of: 'feeAttributeName', show: (order) => !ofCar(order) && order.bizScene === '01' },
  {
    label: '交易模式',
    of: 'ownerAccProperty',
    as: ownerAccPropertyClass,
    show: (order) => ofCar(order) || order.bizScene === '02',
  },
  { label: '交易方', of: 'traderName', show: (order) => order.traderName },
  { label: '经纪方', of: 'brokerName', show: (order) => order.ownerAccProperty === 'PRIVATE' && order.brokerName },
  { label: 'VIN码', of: 'vinNo', as: 'vin', copy: true, show: ofCar },
  { label: '采购价风险', of: (order) => riskText(order.purcPriceRisk), show: (order) => order.jrnType === '00' },
  { label: '售车价风险', of: (order) => riskText(order.sellPriceRisk), show: (order) => order.jrnType === '01' },
  { label: '付款类型', of: (order) => jrnTypeText(order.jrnType), show: (order) => order.bizScene === '01' },
  { label: '付款类型', of: () => '集采付款', show: (order) => order.bizScene === '02' },
  when(
    (order) => order.purcCarReplaceFlg === 'Y',
    [
      { label: '采购价(元)', of: 'purcPrice' },
      { label: '采购置换车', of: 'purcReplaceCarVinNo' },
      { label: '采购抵扣金额(元)', of: 'replaceCarPurcDdtAmt' },
    ],
  ),
  { label: '应付款金额(元)', of: 'totalPayAmount', bold: true },
  { label: '已付款金额(元)', of: 'paidAmount', bold: true },
  { label: '未付款金额(元)', of: 'unpaidAmount', bold: true },
  { label: '付款退回金额(元)', of: 'payRefundAmt', bold: true, show: () => paidBack },
  { label: '付款退回状态', of: 'payRefundSts', as: payRefundStsClass, show: () => paidBack },
]

/**
 * A single condition encloses all rows, so an order without a fee type shows none of them.
 */
export const mainOrderInfo = (paidBack: boolean): Sections<PayMainOrder> => [
  { title: '基本信息', rows: [when((order) => order.feeType, orderRows(paidBack))] },
]

/**
 * The list of pay-backs only decides whether the two rows appear: null, undefined and an empty
 * list all give a falsy length. The amount and the status themselves are read from the view.
 */
export const claimViewInfo = (payBacks: Load<unknown[] | null | undefined>): Sections<FeeApplyPayView> => [
  {
    title: '基本信息',
    rows: [
      { label: '应付款金额(元)', of: 'totalPayAmount', as: 'amount' },
      { label: '未付款金额(元)', of: 'unpaidAmount', as: 'amount' },
      whenLoaded(payBacks, '付款退回', [
        when(
          () => payBacks.data?.length,
          [
            { label: '付款退回金额(元)', of: 'payRefundAmt', as: 'amount' },
            { label: '付款退回状态', of: 'payRefundSts', as: payRefundStsClass },
          ],
        ),
      ]),
    ],
  },
]
