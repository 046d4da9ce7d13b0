import type { DealerRow } from '@/api/dealers/company'
import { dealerCardStatus, operatingStatus, registrationStatus } from '@/codes/dealers'
import { openTypClass, packageTypeClass, productClass, workOrderTypeClass } from '@/codes/dealers'

export function contactOf(row: DealerRow, isDealOpen?: boolean) {
  if (!isDealOpen) return { name: row.salesName, phone: row.salesManPhone }
  if (row.tokerSalesmanName) return { name: row.tokerSalesmanName, phone: row.tokerSalesmanPhone }
  return { name: row.salesmanNickName, phone: row.salesmanPhone || row.contactPhone }
}

export const tagsOf = (row: DealerRow) =>
  [
    productClass.text(row.productCode),
    openTypClass.text(row.openTyp),
    workOrderTypeClass.text(row.workOrderType),
    row.parentDeptName,
    packageTypeClass.text(row.packageType),
  ].filter(Boolean)

export function badgeOf({ status }: DealerRow, isAuth?: boolean) {
  const table = (isAuth ? [operatingStatus, registrationStatus] : [dealerCardStatus]).find(({ text }) => text(status))
  return table && { text: table.text(status), style: table.style(status) }
}
