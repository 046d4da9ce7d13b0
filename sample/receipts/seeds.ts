/*
 * Supplies what sales need at the start beyond their booked entries: unbooked receipts for one
 * car, and withdrawn sales for cars whose ordSts starts with 09 and that have no sale. For those,
 * networkPrice is multiplied by 10,000 and rounded, so 9.1 becomes 91000. It also holds the rule
 * for which receipts are waiting, which the ledger uses too.
 */
import type { Context } from 'hono'
import type { SellReceItem } from '@/api/receipts'
import { sumAmounts } from '@/utils/money'
import { daysAgo } from '../kit/time'
import { cars, type CarKey } from '../world/cars'
import type { DueSeed } from '../world/dues'
import { FEE } from '../world/feeItems'
import { CAR } from '../world/lot'

const byTransfer = { receMode: '01', offlinePayType: String(FEE.collectByBank.id), payType: '02', accId: 62 }

/** The receipts of a sale that have not been booked. */
export const unbookedOf = ({ carOrderNo }: CarKey): SellReceItem[] =>
  carOrderNo === CAR.depositReceived.carOrderNo
    ? [
        { paySts: 'RE', receAmount: 8000, ...byTransfer, remarks: '客户称已转账，凭证看不清' },
        { paySts: 'U', receAmount: 2000, receMode: '02', paymentTime: undefined },
        { paySts: 'W', receAmount: 20_000, receMode: '02', accId: 53, payNo: '898320555210036004172' },
        { paySts: 'W', receAmount: 15_000.5, ...byTransfer, remarks: '客户家属代付，请核对户名' },
      ]
    : []

/**
 * Keeps the caller's own element type, so receipts that carry a number can go straight on to
 * booking.
 */
export const waitingOf = <T extends SellReceItem>(receipts: T[]) => receipts.filter(({ paySts }) => paySts === 'W')
/**
 * Of the four seeded receipts only the two at W count: 20000 and 15000.5 make 35000.5.
 */
export const pendingOf = (receipts: SellReceItem[]) => sumAmounts(waitingOf(receipts).map((one) => one.receAmount))

/** Each car that waits for a buyer has had one who withdrew before paying. */
export const cancelledSales = (c: Context): DueSeed[] =>
  cars(c)
    .filter((car) => car.ordSts?.startsWith('09') && !car.sale)
    .map(({ carOrderNo, networkPrice }, at) => ({
      bizNo: carOrderNo,
      carOrderNo,
      amount: Math.round(Number(networkPrice) * 10_000),
      feeId: FEE.sale.id,
      createTime: daysAgo(1 + (at % 4), `${10 + at}:20:00`),
      cancelled: true,
    }))
