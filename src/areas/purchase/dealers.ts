import { compMercList, type CarMerchant } from '@/api/lookups'

const PAGE_SIZE = 100

/** The back end can't search them, so every page is asked. */
export async function allDealers() {
  const dealers: CarMerchant[] = []
  for (let pageNum = 1; ; pageNum++) {
    const rows = (await compMercList({ pageNum, pageSize: PAGE_SIZE }))?.content ?? []
    const known = new Set(dealers.map((dealer) => dealer.carMercNo))
    const further = rows.filter((row) => !known.has(row.carMercNo))
    dealers.push(...further)
    // A page beyond the last may come as the last one again.
    if (rows.length < PAGE_SIZE || !further.length) return dealers
  }
}
