import {
  addPreSell,
  carBookRecInfoAdd,
  preSellDetail,
  preSellList,
  type CarBookOrder,
  type CarBookRecInfo,
} from '@/api/presale/preSales'
import { recTyp } from '@/codes/presale'
import { makeOnce } from '@/composables/once'
import { compareAmounts, money } from '@/utils/money'
import { startCriteria } from './filter'

const edited = { editMode: 'Y' } as const

/** An end of it will do: the back end completes a short VIN. A text that one of them lacks can't tell the two apart. */
const isSame = (stored?: string | null, sent?: string | null) => !stored || !sent || stored.endsWith(sent)

export const makePreSale = (done: () => unknown) =>
  makeOnce({
    of: ({ phone = '' }: CarBookOrder) =>
      preSellList({ ...startCriteria(), phoneAndVin: phone, pageNum: 1, pageSize: 50 }),
    rows: (found) => found?.content,
    id: (row) => row.carBookOrdNo,
    like: (row, sent) =>
      (['vinNo', 'carBrandModel', 'name', 'phone'] as const).every((fact) => isSame(row[fact], sent[fact])),
    tell: (row) => [row.carBrandModel, row.vinNo, row.name, row.createTime, row.bookSellerNm],
    send: (order) => addPreSell({ ...order, ...edited }),
    done,
  })

export const makeReceipt = (done: (made?: { ordNo?: string } | null) => unknown) =>
  makeOnce({
    of: ({ carBookOrdNo }: CarBookRecInfo) => preSellDetail({ carBookOrdNo }),
    rows: (found) => found && (found.recInfoRspVoList ?? []),
    id: (row) => row.ordNo,
    like: (row, sent) => row.recTyp === sent.recTyp && !compareAmounts(row.recAmount, sent.recAmount),
    tell: (row) => [recTyp.text(row.recTyp), money(row.recAmount), row.recTime, row.remark],
    send: (receipt) => carBookRecInfoAdd({ ...receipt, ...edited }),
    done,
  })
