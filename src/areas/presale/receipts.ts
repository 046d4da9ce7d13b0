import { quickReceList } from '@/api/collections/records'
import type { CarBookRecInfo } from '@/api/presale/preSales'
import { collectionLink } from '@/areas/collections/rules'
import { route } from '@/platform/route'

export const receiptFormLink = (query: { carBookOrdNo?: string; ordNo?: string; isNewOrd?: 'Y' }) =>
  route('pages/preSellManager/preSellPayee/preSellPayee', query)
export const receiptDetailLink = (ordNo?: string) =>
  route('pages/preSellManager/preSellPayee/preSellPayDetail', { ordNo })

/** Asked without a number, the list would answer with everybody's collections. */
export async function findCollectionLink({ cnlOrdNo }: CarBookRecInfo) {
  const found = cnlOrdNo ? (await quickReceList({ bizNo: cnlOrdNo }))?.content?.[0] : undefined
  return found && collectionLink(found.id)
}

/** Where the row of a receipt leads; nowhere when its collection isn't found. */
export async function findReceiptLink(receipt: CarBookRecInfo) {
  const { ordNo, cnlOrdNo, status } = receipt
  if (!cnlOrdNo) return receiptFormLink({ ordNo })
  return status === 'REC_DONE' || status === 'REFUNDED' ? findCollectionLink(receipt) : receiptDetailLink(ordNo)
}
