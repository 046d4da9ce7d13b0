import type { Context } from 'hono'
import type { CarBookOrder } from '@/api/presale/preSales'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { inTurn } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { carOf, nameOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { customerSources, privateClients, STAFF } from '../world/parties'
import { PRESALE } from './numbers'

export interface PreSale extends CarBookOrder {
  carBookOrdNo: string
  bookerId?: Id
  sellerId?: Id
}

type Seed = [number: string, status: string, days: number, price: string, car?: CarName, more?: Partial<PreSale>]

export const preSaleSeeds: Seed[] = [
  [
    PRESALE.withoutVin,
    'BOOKED',
    1,
    '126000.00',
    undefined,
    {
      carBrandModel: '沐川E5 2022款 白色 3万公里以内',
      remark: '客户指定车型，车源寻找中',
      sellerId: undefined,
    },
  ],
  [
    PRESALE.booked,
    'BOOKED',
    3,
    '235000.00',
    'reserved',
    { originCarBookOrdNo: PRESALE.replaced, remark: '月底前提车，含过户' },
  ],
  [PRESALE.cancelAudit, 'CANCEL_AUDIT', 5, '96500.00', 'consigned', { remark: '客户贷款未获批' }],
  [PRESALE.selling, 'SELLING', 9, '91000.00', 'depositReceived'],
  [PRESALE.replaced, 'REPLACED', 12, '212000.00', 'overdue', { newCarBookOrdNo: PRESALE.booked }],
  [
    PRESALE.completed,
    'COMPLETED',
    16,
    '88000.00',
    undefined,
    { vinNo: '630718', carBrandModel: '沐川E3 2022款 混动豪华型' },
  ],
  [PRESALE.canceled, 'CANCELED', 20, '26500.00', 'affiliated'],
  [PRESALE.refunded, 'REFUNDED', 27, '87000.00', 'statusInReview'],
]

/** Newest first. */
export const preSales = perCompany('pre-sales', (c) =>
  preSaleSeeds.map(([carBookOrdNo, status, days, carEstSellAmt, carName, more], at): PreSale => {
    const car = carName && carOf(c, CAR[carName])
    // Who changed the car is the buyer of both.
    const buyer = inTurn(privateClients, status === 'REPLACED' ? 1 : at)
    return {
      carBookOrdNo,
      status,
      carEstSellAmt,
      crtType: car ? 'TO_SELL_ORD_CRT' : 'NEW_CRT',
      vinNo: car?.vinNo ?? null,
      carBrandModel: car && nameOf(car),
      carOrderNo: car?.carOrderNo,
      name: buyer.recName,
      phone: buyer.recPhone,
      perCerType: 'IDCARD',
      idCardNo: buyer.recIdCardNo,
      sellCustomerSourceId: inTurn(customerSources, at).id,
      bookerId: inTurn([STAFF.admin, STAFF.sms], at).userId,
      sellerId: STAFF.sales.userId,
      createTime: daysAgo(days, `1${at}:2${at}:00`),
      ...more,
    }
  }),
)

export const preSaleOf = (c: Context, { carBookOrdNo }: { carBookOrdNo?: string }) =>
  preSales(c).find((order) => order.carBookOrdNo === carBookOrdNo) ?? refuse('预售单不存在')
