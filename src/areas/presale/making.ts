import {
  addPreSell,
  carBookRecInfoAdd,
  preSellList,
  type CarBookOrder,
  type CarBookRecInfo,
} from '@/api/presale/preSales'
import { recTyp } from '@/codes/presale'
import { makeOnce, type Asked } from '@/composables/once'
import { sameText } from '@/utils/blanks'
import { compareAmounts, money } from '@/utils/money'
import { startCriteria } from './filter'

const edited = { editMode: 'Y' } as const

/** The back end completes a short VIN. */
const endOf = (vinNo?: string | null) => vinNo?.slice(-6)

export const makePreSale = (done: () => unknown) =>
  makeOnce({
    of: ({ phone = '' }: CarBookOrder) =>
      preSellList({ ...startCriteria(), phoneAndVin: phone, pageNum: 1, pageSize: 100 }),
    id: (row) => row.carBookOrdNo,
    // The list holds only those with this phone number.
    like: (row, sent) => sameText(endOf(row.vinNo), endOf(sent.vinNo)),
    tell: (row) => [row.carBrandModel, row.vinNo, row.name, row.createTime, row.bookSellerNm],
    send: (order) => addPreSell({ ...order, ...edited }),
    done,
  })

export const sameReceipt = (a: CarBookRecInfo, b: CarBookRecInfo = {}) =>
  a.recTyp === b.recTyp && !compareAmounts(a.recAmount, b.recAmount)

export const makeReceipt = (
  order: Asked<CarBookOrder | null | undefined>,
  done: (made?: { ordNo?: string } | null) => unknown,
) =>
  makeOnce({
    of: order,
    rows: (now) => now?.recInfoRspVoList,
    id: (row) => row.ordNo,
    like: sameReceipt,
    tell: (row) => [recTyp.text(row.recTyp), money(row.recAmount), row.recTime, row.remark],
    send: (receipt: CarBookRecInfo) => carBookRecInfoAdd({ ...receipt, ...edited }),
    done,
  })
