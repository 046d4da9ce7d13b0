/*
 * Keeps the entries booked by hand for each company and merges them with the payments of the dues
 * into one journal. The hand-booked list starts from a table of seed rows, and booking and erasing
 * touch that list alone. Payments of dues stay in their due and are gathered anew at each reading.
 * The dues import only a type from here, so at run time the dependency goes one way.
 */
import type { Context } from 'hono'
import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { compare, inTurn } from '../kit/rows'
import { daysAgo, daysSince } from '../kit/time'
import { findCar, type CarKey } from './cars'
import { dues } from './dues'
import { FEE, type FeeItem } from './feeItems'
import { CAR } from './lot'
import { accounts, STAFF, tradingBodies } from './parties'

/** One income or expense. It holds ids; an answer adds the names behind them. */
export interface Entry {
  /**
   * A number for an entry booked by hand, a text such as "1002-1" for a part of a split. A payment
   * of a due has its order number and a counter.
   */
  id: Id
  /** INCOME or PAY: the amount has no sign. */
  feeTyp: string
  /** CAR_FEE or DAILY_FEE. */
  catalogId: string
  feeId: Id
  feeAmt: Amount
  /**
   * Sorts the journal; its first ten characters are read as the date.
   */
  dealTime: string
  payModId?: Id
  /** The trader that it is attributed to. */
  feeAttribute?: Id
  accId?: Id
  applyId?: Id
  /**
   * Copied from the fee item when a seed or a due is booked, not looked up later.
   */
  notInProfit?: string
  correlateName?: string
  correlateAcctNo?: string
  carOrderNo?: string
  remarks?: string
  /** "Y": the payment of a due. */
  systemFlag?: string
  /**
   * The `id` of another entry. The seeds link a pair both ways, and `erase` removes links to what
   * it deletes.
   */
  relatedNo?: Id
  qeltFileDtoList?: FileSlot[] | null
  /** The parts of a split entry. The journal holds the whole, a car's profit its part. */
  subJrnList?: Entry[]
}

/**
 * The ids of the first five `rows`: 1001 plus the position. Moving one of those rows means
 * changing this too.
 */
export const ENTRY = { withVoucher: 1001, split: 1002, related: 1003, itsRelation: 1004, retiredItem: 1005 }

/**
 * Without a car the entry has no `carOrderNo` and goes to the first trading body.
 */
type Row = [daysAgo: number, item: FeeItem, amount: string, remarks: string, car?: CarKey]

// The first five in the order of `ENTRY`.
const rows: Row[] = [
  [22, FEE.repair, '3200.00', '更换机油机滤、前刹车片', CAR.showpiece],
  [11, FEE.valet, '900.00', '三台车精洗，月底统一结算', CAR.inWorkshop],
  [18, FEE.transferIncome, '1500.00', '代办过户及上牌', CAR.sold],
  [18, FEE.transferCost, '820.00', '车管所规费及代办人工', CAR.sold],
  [75, FEE.retired, '1800.00', '晚报汽车版四分之一版'],
  [0, FEE.office, '186.50', '打印纸、合同文件夹'],
  [0, FEE.agency, '300.00', '代办年检'],
  [1, FEE.inspection, '399.00', '第三方整车检测', CAR.partlyPaid],
  [2, FEE.travel, '642.80', '赴杭州看车，高铁及住宿'],
  [4, FEE.haulage, '1200.00', '宁波至苏州板车', CAR.buyInToSubmit],
  [5, FEE.advertising, '6800.00', '线上车源置顶，包月'],
  [8, FEE.paint, '2600.00', '后保险杠、左后门喷漆', CAR.inWorkshop],
  [9, FEE.loanRebate, '3360.00', '三年期分期返点', CAR.soldByBroker],
  [12, FEE.insuranceRebate, '1085.40', '商业险续保返点', CAR.sellOutToSubmit],
  [13, FEE.commission, '1000.00', '老客户介绍成交', CAR.soldByBroker],
  [15, FEE.utilities, '2317.62', '展厅水电及物业'],
  [19, FEE.warranty, '2980.00', '两年发动机变速箱延保', CAR.sold],
  [20, FEE.rent, '18000.00', '展厅及40个车位月租'],
  [25, FEE.inspection, '660.00', '收车检测及出险记录查询', CAR.showpiece],
  [27, FEE.parking, '2400.00', 'B区4个车位转租'],
  [28, FEE.loanRebate, '4120.00', '两年期分期返点', CAR.sellOutInReview],
  [33, FEE.warrantyRepair, '750.00', '交车后更换蓄电池', CAR.sellOutReturned],
  [35, FEE.advertising, '6800.00', '线上车源置顶，包月'],
  [38, FEE.repair, '4380.00', '更换四条轮胎', CAR.sold],
  [45, FEE.utilities, '2689.15', '展厅水电及物业'],
  [50, FEE.rent, '18000.00', '展厅及40个车位月租'],
  [57, FEE.parking, '2400.00', 'B区4个车位转租'],
  [62, FEE.bond, '20000.00', '二手车市场经营保证金'],
  [66, FEE.paint, '1450.00', '前机盖补漆', CAR.withoutFiles],
  [80, FEE.rent, '18000.00', '展厅及40个车位月租'],
  // For the charts: 2024 has one month of loss, 2023 only losses, 2022 nothing.
  [daysSince('2024-06-12'), FEE.parking, '1500.00', 'B区3个车位转租'],
  [daysSince('2024-05-08'), FEE.office, '500.00', '展厅价签及资料架'],
  [daysSince('2023-11-20'), FEE.advertising, '2400.00', '开业推广'],
  [daysSince('2023-10-16'), FEE.travel, '860.00', '赴上海考察市场'],
  // To be split.
  [6, FEE.valet, '100.00', '展车外观清洗，合并付款', CAR.brandNew],
  [7, FEE.office, '0.30', '合同复印'],
  // The car whose partners are being settled with: its incomes fill more than a page of ten.
  [1, FEE.transferIncome, '800.00', '代办过户，随车款收取', CAR.soldWithTradeIn],
  [1, FEE.warranty, '2680.50', '两年整车延保', CAR.soldWithTradeIn],
  [11, FEE.transferIncome, '500.00', '代办上牌', CAR.soldWithTradeIn],
  [11, FEE.transferIncome, '300.00', '代办提档', CAR.soldWithTradeIn],
  [11, FEE.transferIncome, '260.00', '代办临时号牌', CAR.soldWithTradeIn],
  [11, FEE.loanRebate, '1500.00', '三年期分期返点', CAR.soldWithTradeIn],
  [11, FEE.loanRebate, '600.00', '分期季度达标奖励', CAR.soldWithTradeIn],
  [12, FEE.warranty, '1085.40', '空调系统延保', CAR.soldWithTradeIn],
  [12, FEE.warranty, '1280.00', '电器系统延保', CAR.soldWithTradeIn],
  [12, FEE.warranty, '1199.00', '延保附加保养套餐', CAR.soldWithTradeIn],
  [12, FEE.warranty, '900.00', '轮胎及玻璃保障', CAR.soldWithTradeIn],
  [47, FEE.haulage, '600.00', '无锡至苏州板车', CAR.soldWithTradeIn],
  [44, FEE.valet, '300.00', '上架前内外精洗', CAR.soldWithTradeIn],
]

/**
 * The position spreads the times over the day: row 9 gets 11:23, from 10 + 9 % 8 and 10 + 63 % 50.
 * Hours run from 10 to 17 and minutes from 10 to 59, so neither needs padding.
 */
function entryOf(c: Context, [days, item, feeAmt, remarks, car]: Row, at: number): Entry {
  const feeAttribute = (car && findCar(c, car)?.traderId) ?? tradingBodies[0]!.id
  return {
    id: ENTRY.withVoucher + at,
    feeTyp: item.feeTyp!,
    catalogId: item.catalogTyp!,
    feeId: item.id,
    feeAmt,
    dealTime: daysAgo(days, `${10 + (at % 8)}:${10 + ((at * 7) % 50)}:00`),
    payModId: (item.feeTyp === 'PAY' ? FEE.payByBank : FEE.collectByBank).id,
    feeAttribute,
    accId: accounts.find(({ traderId }) => traderId === feeAttribute)?.id,
    applyId: inTurn(Object.values(STAFF), at).userId,
    notInProfit: item.notInProfit,
    carOrderNo: car?.carOrderNo,
    remarks,
  }
}

/**
 * `book` and `erase` change what this returns, so they count on getting the same object for a
 * company at each call.
 */
const byHand = perCompany('journal', (c) => {
  const entries = rows.map((row, at) => entryOf(c, row, at))
  const [withVoucher, split, related, itsRelation] = entries as [Entry, Entry, Entry, Entry]
  withVoucher.qeltFileDtoList = [{ fileType: 'fee01', filePathVoList: [storedPicture(c, 'paper-back.webp')] }]
  // Three parts of 300.00 make up the 900.00 of the row; change both together. Each part copies
  // the whole before `subJrnList` is set, so it has no parts of its own, and then takes its own
  // id, amount and car.
  split.subJrnList = [CAR.inWorkshop, CAR.withPartners, CAR.reserved].map(({ carOrderNo }, at) => ({
    ...split,
    id: `${split.id}-${at + 1}`,
    feeAmt: '300.00',
    carOrderNo,
  }))
  related.relatedNo = itsRelation.id
  itsRelation.relatedNo = related.id
  // The id of the last seed: 49 rows give 1049, so the first entry booked gets 1050.
  return { entries, lastId: ENTRY.withVoucher + rows.length - 1 }
})

/** What was booked by hand and what was paid on dues, newest first. An entry is changed in place. */
export const journal = (c: Context) =>
  [...byHand(c).entries, ...dues(c).flatMap((due) => due.entries)].toSorted((a, b) => compare(b.dealTime, a.dealTime))

/**
 * The id is set after the spread, so nothing in `told` can replace it. `lastId` isn't lowered by
 * `erase`, so the number of a deleted entry isn't given out again. The returned object is the one
 * in the journal: changing it changes the journal.
 */
export function book(c: Context, told: Omit<Entry, 'id'>) {
  const entry: Entry = { ...told, id: ++byHand(c).lastId }
  byHand(c).entries.push(entry)
  return entry
}

/**
 * Looks for the object itself, not its id. A payment of a due isn't in this list and is refused.
 * The refusal has to end the call: with an index of -1, `splice` would remove the last entry
 * instead.
 */
export function erase(c: Context, entry: Entry) {
  const { entries } = byHand(c)
  if (!entries.includes(entry)) refuse('系统生成的流水不能删除')
  entries.splice(entries.indexOf(entry), 1)
  for (const other of entries) if (other.relatedNo === entry.id) delete other.relatedNo
}
