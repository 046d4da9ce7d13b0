/*
 * Builds the seeded dealers of a company and derives their monthly figures and purchases by
 * arithmetic on position, so asking twice for the same dealer and month gives equal figures. The
 * records stack several layers of fields, of which the later ones win. Other seeds build on this
 * list and rely on its positions and compIds.
 */
import dayjs from 'dayjs'
import type { Context } from 'hono'
import type { DealerRow } from '@/api/dealers/company'
import type { Consumption, DealerMaster, DealerOverview } from '@/api/dealers/operating'
import { filesOf, thumbnailOf } from '@/utils/files/attachments'
import { dealers as warned } from '../dashboard/warnings'
import { perCompany } from '../kit/company'
import { inTurn } from '../kit/rows'
import { dateIn, daysAgo } from '../kit/time'
import { findDepartment, staff, type Employee } from '../world/parties'
import { company, pro } from './seeds'

/** The first four are those of which the dashboard warns. */
export const DEALER = { withObjects: 301, withoutAccounts: 302, withoutObjects: 304 }

export interface Dealer {
  /**
   * Position in the seed list, counted from 0. `figuresOf` computes from it, so reordering the
   * names changes each moved dealer's numbers.
   */
  at: number
  record: DealerMaster & DealerRow & DealerOverview
  salesman: Employee
  toker: Employee
  servedSince: string
  usedSince: string
}

const names =
  '鼎盛 悦驰 永信 华骏 启程 畅行 锦程 宏图 晟达 车域 美驰 领航 天合 聚鑫 中盛 逸驾 通泰 广源 名轩 腾跃 星辰'.split(' ')

export const dealers = perCompany('operating dealers', (c: Context) =>
  ['沐川', '澄野', '砺远', '望舟', ...names].map((shortName, at): Dealer => {
    // Positions 1, 5, 9 and so on get the `pro` fields over the plain ones. The auth fields are
    // taken out here because the record carries most of them under contact names; authMobileNo is
    // kept under both.
    const { authName, authMobileNo, authCardType, authCardNo, authEmail, ...fields } = {
      ...company(c, shortName, at),
      ...(at % 4 === 1 && pro(c)),
    }
    const salesman = inTurn(staff.slice(0, 6), at)
    // Of the two sources, `pro` alone has a group 1001. Without a logo, logoUrl below stays
    // undefined.
    const [logo] = filesOf(fields.qeltFileDtoList, '1001')
    // Order decides: `fields` may replace the default ownerAccPropertyList, a warned entry may
    // replace what stands above it, and status and the contact fields are set last. Past the end
    // of `warned`, spreading undefined adds nothing.
    const record: Dealer['record'] = {
      ownerAccPropertyList: ['PUBLIC', 'PRIVATE'],
      ...fields,
      compId: 301 + at,
      socialCreditCode: `91990101MA7D2K${30 + at}5R`,
      logoUrl: logo && thumbnailOf(logo),
      levelName: at % 4 === 1 ? '黄金会员' : 'BASE',
      bal: 20 + ((at * 37) % 180),
      ...warned[at],
      status: inTurn(['1', '-1', '2', '0', '1', '1', '1'], at),
      authMobileNo,
      contactName: authName,
      contactPhone: authMobileNo,
      contactCardType: authCardType,
      contactCardId: authCardNo,
      contactEmail: authEmail,
      salesName: salesman.nickName,
      salesManPhone: salesman.phonenumber,
      parentDeptName: findDepartment(salesman.deptId)?.deptName,
    }
    // First use lies seven days after the start of service: position 2 gives 424 and 417 days ago.
    const [servedSince, usedSince] = [dateIn(-400 - at * 12), dateIn(-393 - at * 12)]
    return { at, record, salesman, toker: inTurn(staff, at + 2), servedSince, usedSince }
  }),
)

/** What a dealer did in the month that lies this many before the present one. */
export function figuresOf({ at }: Dealer, monthsAgo: number) {
  // Stays within 0 to 12 and is 0 for the present month; three months ago gives 15 % 13 = 2.
  const more = (monthsAgo * 5) % 13
  // Position 5, three months ago: 42 - 9 + 1 + 2 = 36 orders, hence 31 charged and 79 for
  // channelNum. The lowest possible value is 15, so the subtractions below stay positive.
  const orderNum = 42 - (at % 4) * 9 + Math.floor(at / 4) + more
  return {
    orderNum,
    chargeOrderNum: orderNum - 5,
    contractNum: orderNum - 8,
    elecOrderNum: 15 - (at % 4) * 5 + Math.floor(more / 2),
    feeNum: orderNum - 3,
    channelNum: orderNum * 2 + 7,
  }
}

const bought = [
  ['value_add_cost', '03', '28.00'],
  ['recharge', '100', '1500.00'],
  ['value_add_cost', '06', '199.00'],
  ['sys_ser_fee', '101', '5800.00'],
  ['value_add_cost', '102', '600.00'],
  ['value_add_cost', '02', '9.90'],
]

/**
 * A dealer of status '2' has no purchases; any other has twelve, drawn from the six rows of
 * `bought`.
 */
export const consumptionOf = ({ record }: Dealer) =>
  Array.from({ length: record.status === '2' ? 0 : 12 }, (_, at): Consumption => {
    const [ordTyp, subType, ordAmt] = inTurn(bought, at)
    // Records lie 11 days apart, so the date within orderNo differs between one dealer's records.
    // Position 9 gives 101 days ago at 11:29:36.
    const finTime = daysAgo(2 + at * 11, `1${at % 8}:2${at % 10}:36`)
    return { orderNo: `FW${dayjs(finTime).format('YYMMDD')}${record.compId}`, ordTyp, subType, ordAmt, finTime }
  })
