import { addPreSell, carBookRecInfoAdd, preSellDetail, preSellList } from '@/api/presale/preSales'
import { useMaking } from '@/composables/useMaking'
import { toCents } from '@/utils/money'
import { startCriteria } from './filter'

export const useNewPreSale = () =>
  useMaking({
    send: addPreSell,
    newest: async ({ phone = '' }) =>
      (await preSellList({ ...startCriteria(), phoneAndVin: phone, pageNum: 1, pageSize: 50 }))?.content ?? [],
    idOf: (row) => row.carBookOrdNo,
    // The list holds only those of this buyer.
    cameOf: () => true,
  })

export const useNewReceipt = () =>
  useMaking({
    send: carBookRecInfoAdd,
    newest: async ({ carBookOrdNo }) => (await preSellDetail({ carBookOrdNo }))?.recInfoRspVoList ?? [],
    idOf: (row) => row.ordNo,
    cameOf: (row, sent) => row.recTyp === sent.recTyp && toCents(row.recAmount) === toCents(sent.recAmount),
  })
