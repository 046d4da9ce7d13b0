/*
 * Works out what each car has cost and earned, and answers with a page of cars or the details of
 * one. A car's journal entries are gathered first, with split entries replaced by their parts.
 * From there two paths lead on: the plain totals take all of them, while the profit takes the
 * agreed prices and only the entries that aren't part of a price or marked as outside the profit.
 * The details add the lines behind the totals and what is still to be paid for the car.
 */
import dayjs from 'dayjs'
import { Hono, type Context } from 'hono'
import type { CarProfitDetail, CarProfitQuery, CarProfitRow } from '@/api/books/profit'
import { fromCents, subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import type { Id, PageQuery } from '@/utils/request'
import { ok, pageOf } from '../kit/answers'
import { among, mentions, within, withId } from '../kit/rows'
import { carOf, cars, nameOf, pictureOf, type Car } from '../world/cars'
import { dues, isOpen, unpaidOf } from '../world/dues'
import { FEE, feeItems } from '../world/feeItems'
import { journal } from '../world/journal'
import { sumOf } from './journal'

/** Of a split entry, a car has its parts. */
const entriesOf = (c: Context, car: Car) =>
  journal(c)
    .flatMap((entry) => (entry.subJrnList?.length ? entry.subJrnList : entry))
    .filter(({ carOrderNo }) => carOrderNo === car.carOrderNo)

/** The two prices count as they were agreed, however much of them has been paid. */
const partsOfPrices: Id[] = [FEE.purchase.id, FEE.sale.id, FEE.deposit.id, FEE.refund.id]
/**
 * Payments towards the prices are left out because the agreed prices are counted instead; with
 * both, a purchase would count twice. `includes` compares strictly, so an id that comes as text
 * has to become a number first.
 */
export const furtherEntriesOf = (c: Context, car: Car) =>
  entriesOf(c, car).filter(({ feeId, notInProfit }) => notInProfit !== 'Y' && !partsOfPrices.includes(Number(feeId)))
const feesOf = (c: Context, car: Car) => sumOf(furtherEntriesOf(c, car))

/**
 * A purchase price of 100000 and further expenses of 2500 make a total cost of 102500. Further
 * income isn't set off here; it is added to the sale in `grossProfitOf`.
 */
export function costsOf(c: Context, car: Car) {
  const carFeeCost = feesOf(c, car).expendAmt
  return { carFeeCost, totalCost: sumAmounts([car.prices.purcPrice, carFeeCost]) }
}

export function grossProfitOf(c: Context, car: Car): CarProfitDetail['estGroProfitInfo'] {
  // Such a car gets the type alone, without any amounts, so callers must expect the other fields
  // to be absent.
  if (car.hasOrdFlag === 'N') return { estGroProfitTyp: '05' }
  const { sellPrice } = car.prices
  const { totalCost } = costsOf(c, car)
  // `networkPrice` is told in units of ten thousand. Going through cents keeps the product whole:
  // 12.58 becomes 1258 cents, then 12580000 cents, which is 125800.
  const markPrice = Number(fromCents(toCents(car.networkPrice) * 10_000))
  // The estimate sets the marked price against the cost; the sale also counts further income. Sold
  // for 130000 with 1000 of further income and a cost of 102500, a car leaves 28500. A price of 0
  // or none is passed on as it is, so that a missing price doesn't look like a loss of the whole
  // cost.
  return {
    carOrderNo: car.carOrderNo,
    estGroProfitTyp: '01',
    estGroProfitTypName: '销售标价',
    markPrice,
    estGroProfit: markPrice && subtractAmounts(markPrice, totalCost),
    saleGroProfit: sellPrice && subtractAmounts(sumAmounts([sellPrice, feesOf(c, car).incomeAmt]), totalCost),
  }
}

/**
 * The sums at the end take in price payments and entries outside the profit too, so `balAmt`
 * needn't equal either gross profit.
 */
const booksOf = (c: Context, car: Car) => ({
  carBrand: nameOf(car),
  vinNo: car.vinNo,
  ordSts: car.ordSts,
  estGroProfitInfo: grossProfitOf(c, car),
  ...sumOf(entriesOf(c, car)),
})

/**
 * These are functions so that the day is worked out at each request, not once when the module
 * loads. On 3 May 2024, YEAR begins on 2024-01-01 and PAST_YEAR on 2023-05-03.
 */
const periodStarts: Record<string, () => dayjs.Dayjs> = {
  YEAR: () => dayjs().startOf('year'),
  MONTH: () => dayjs().startOf('month'),
  PAST_YEAR: () => dayjs().subtract(1, 'year'),
  PAST_MONTH: () => dayjs().subtract(1, 'month'),
}
/**
 * A period that isn't in the table, or none, gives undefined, and so no lower bound.
 */
const startOf = (period: string) => periodStarts[period]?.().format('YYYY-MM-DD')

function matches(car: Car, query: CarProfitQuery & { carInfo?: string }) {
  // The creation time is cut to its day because it is compared as text with days: "2024-05-03
  // 10:20:00" sorts after "2024-05-03" and would drop out of a range ending that day.
  const [created, sold] = [car.createTime?.slice(0, 10), car.sellCompleteTime]
  return [
    mentions(query.carInfo, nameOf(car), car.vinNo),
    mentions(query.carBrand, nameOf(car)),
    mentions(query.vinNo, car.vinNo),
    among(query.colorList, car.appeColor),
    within(created, startOf(query.createSearch)),
    within(sold, startOf(query.sellSearch)),
    within(created, query.beginCreateTime, query.endCreateTime),
    within(sold, query.beginSellTimeDay, query.endSellTimeDay),
    within(car.mileage, query.mileageBegin, query.mileageEnd),
    within(car.firstLicDt, query.firstLicStartDt, query.firstLicEndDt),
  ].every(Boolean)
}

export const nameOfItem = (feeId: Id) => withId(feeItems, feeId)?.feeNm

export default new Hono()
  .post('/order/feeManage/carList', async (c) => {
    const query = await c.req.json<CarProfitQuery & PageQuery>()
    // Paging comes before the books are worked out, as each car's books go through the journal
    // several times.
    const { content, totalElements } = pageOf(
      cars(c).filter((car) => matches(car, query)),
      query,
    )
    const rowOf = (car: Car): CarProfitRow => ({
      ...booksOf(c, car),
      carOrderNo: car.carOrderNo,
      leftFrontPic: pictureOf(car),
    })
    return ok(c, { content: content.map(rowOf), totalElements })
  })
  .post('/order/feeManage/carDetail', async (c) => {
    const car = carOf(c, await c.req.json())
    // Entries outside the profit are listed too, and `notInProfit` goes along to tell them apart.
    const linesOf = (direction: string) =>
      entriesOf(c, car)
        .filter(({ feeTyp }) => feeTyp === direction)
        .map(({ id, feeId, feeAmt, remarks, notInProfit }) => ({
          id,
          feeNm: nameOfItem(feeId),
          feeAmt,
          remarks,
          notInProfit,
        }))
    // A due without lines stands as a single line with what is still unpaid of it. The number in
    // the id is given after filtering by car, so the first line of this car is "-1" even if other
    // cars come before it in the due.
    const unpaidFeeDetail = dues(c)
      .filter((due) => due.direction === 'out' && isOpen(due))
      .flatMap((due) =>
        (due.lines ?? [{ ...due, feeAmt: unpaidOf(due) }])
          .filter(({ carOrderNo }) => carOrderNo === car.carOrderNo)
          .map(({ feeId, feeAmt }, at) => ({
            id: `${due.ordNo}-${at + 1}`,
            feeNm: nameOfItem(feeId),
            feeAmt,
            remarks: `付款单${due.ordNo}`,
          })),
      )
    // `unpaidAmt` adds up the very lines that are shown, so the two can't disagree.
    return ok<CarProfitDetail>(c, {
      ...booksOf(c, car),
      networkPrice: car.networkPrice,
      ownerAccProperty: car.ownerAccProperty,
      qeltFileDtoList: car.ordCarFiles,
      payCarDetail: linesOf('PAY'),
      incomeCarDetail: linesOf('INCOME'),
      unpaidFeeDetail,
      unpaidAmt: sumAmounts(unpaidFeeDetail.map(({ feeAmt }) => feeAmt)),
    })
  })
