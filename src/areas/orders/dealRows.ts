/*
 * Builds the rows and sections for the terms of a deal: trade-ins, instalments, prices, contracts,
 * partners and payees. Where records differ in shape, the builders take a function that reads the
 * value, so one row serves several record types. Conditions travel inside the rows and sections,
 * which leaves the screens to place them without repeating the tests.
 */
import { h } from 'vue'
import type { PayeeChoice } from '@/api/audit/payees'
import type { InstallmentTerms, Partner, PurchasePayee, PurchaseTradeIn, SaleTradeIn } from '@/api/orders/sides'
import { contractLink, payeeLink } from '@/areas/audit/links'
import { recAcctInfoTypeClass } from '@/codes/fees'
import { linesOf, when, type Row, type Section } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/page'
import { worded } from '@/utils/blanks'
import { filesOf } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Files } from './partyRows'
import SalePrice from './SalePrice.vue'

// The terms and contracts of a deal, as an order and its audits show them.

type Price<T> = (record: T) => Amount | null | undefined
/** An order leaves a zero blank; an audit shows it as it came. */
type Zeros = { blankZero?: boolean }

export const SIDE_CLOSED = '抱歉，您暂时没有权限查询此模块信息'

/** The back end writes -1, as a number or as text, into a field that doesn't apply. */
export const applies = (value: unknown) => String(value) !== '-1'

/** A row that is hidden while its field doesn't apply. */
export const ifApplies = <T>(row: Row<T> & { of: keyof NoInfer<T> }) =>
  when<T>((record) => applies(record[row.of as keyof T]), [row])

export const contractRow = <T>(label: string, path: (record: T) => string | null | undefined): Row<T> => ({
  label,
  // The path is read afresh from the record here and in `show`, so `path` should be a plain lookup
  // without side effects.
  to: (record) => contractLink(path(record)),
  // Only null and undefined hide the row; an empty text doesn't.
  show: (record) => (path(record) ?? null) !== null,
})

/** Files that show only where there are some, such as the photos of a contract signed on paper. */
export const filesRow = <T>(label: string, of: Files<T>, fileType: string): Row<T> => ({
  label,
  of,
  fileType,
  as: 'files',
  // The count serves as the condition: 0 hides the row.
  show: (record) => filesOf(of(record), fileType).length,
})

/** It stands only where one of its contracts does. */
export const contractSection = <T>(title: string, rows: Row<T>[]): Section<T> => ({
  title,
  rows,
  // Asks the rows themselves, so a row added later takes part in the decision without a change
  // here.
  show: (record) => linesOf(rows, record).length,
})

export const purchaseTradeInRows = ({ blankZero }: Zeros = {}) =>
  when<PurchaseTradeIn>(
    (purchase) => purchase.carReplaceFlg === 'Y',
    [
      { label: '销售车架号', of: 'replaceVinNo', blankZero },
      { label: '销售车型', of: 'replaceCarBrand', blankZero },
      { label: '销售车金额', of: 'replaceCarSellAmt', blankZero },
      { label: '采购抵扣金额(元)', of: 'replaceCarPurcDdtAmt', blankZero },
    ],
  )

/**
 * The flag alone isn't enough, as three rows read from the nested car record. The deduction
 * belongs to the sale itself and is named directly.
 */
export const saleTradeInRows = ({ blankZero }: Zeros = {}) =>
  when<SaleTradeIn>(
    (sale) => sale.purcReplaceCarInfo && sale.purcReplaceCarFlg === 'Y',
    [
      { label: '采购车架号', of: (sale) => sale.purcReplaceCarInfo?.vinNo, blankZero },
      { label: '采购车型', of: (sale) => sale.purcReplaceCarInfo?.carBrand, blankZero },
      { label: '采购车金额', of: (sale) => sale.purcReplaceCarInfo?.purcPrice, blankZero },
      { label: '销售抵扣金额(元)', of: 'replaceCarSellDdtAmt', blankZero },
    ],
  )

/**
 * The keys are the record's field names, and their order here is the default order of the rows.
 */
const terms = {
  downPayment: '首付金额(元)',
  bankLoanAmount: '贷款金额(元)',
  installmentPeriods: '分期期数',
  installmentCompName: '分期公司',
  installmentRateMonth: '分期月利率(%)',
  saleRebateRatio: '销售返佣比例(%)',
  financierNm: '金融专员',
}
type Term = keyof typeof terms

/**
 * `order` both selects and sorts: with installmentPeriods and downPayment, just those two rows
 * appear, periods first. The argument itself has no default, so pass at least an empty object.
 */
export const installmentRows = ({ blankZero, order = Object.keys(terms) as Term[] }: Zeros & { order?: Term[] }) =>
  when<InstallmentTerms>(
    (sale) => sale.installmentFlg === 'Y',
    order.map((of) => ({ label: terms[of], of, blankZero })),
  )

export const salePriceRow = <T>(label: string, price: Price<T>): Row<T> => ({
  label,
  // Drawn by a component instead of being formatted as text.
  part: (record) => h(SalePrice, { amount: price(record) }),
  // A price of -1 hides the row. A missing one doesn't, since its text is "null" or "undefined"
  // and not "-1".
  show: (record) => applies(price(record)),
})

export const otherIncomeRow: Row<{ carOrderNo?: string; sellCarOtherFee?: Amount }> = {
  label: '其他销售收入项',
  of: 'sellCarOtherFee',
  as: 'amount',
  blankZero: true,
  empty: '请输入',
  // `disable` is set in the link, although the row's own placeholder invites input.
  to: ({ carOrderNo }) => route('pages/orderDetail/feeItemList', { carOrderNo, disable: 'disable' }),
}

export const shareRow: Row<Partner> = {
  label: '合伙人股份占比',
  of: (partner) => worded('', partner.stockPropotion, '%'),
}

/**
 * A pair of the address and the partners, so that the list already at hand can be passed along
 * with the link.
 */
export const partnersLink = (carOrderNo?: string, partners?: Partner[] | null): [string, unknown] => [
  route('pages/purcSellAudit/partList', { carOrderNo }),
  partners,
]

export const payeeRow: Row<PayeeChoice> = { label: ({ bankInfo }) => bankInfo, to: ({ id }) => payeeLink(id) }

/** As 完整信息-企业收款-name(bank 1234). */
export function payeeText({ recAcctInfoType, recAcctType, recName, acctBnk, acctNo }: PurchasePayee) {
  // An unknown account kind with an empty text and a `false` from the type test are both filtered
  // out, so no stray dash is left in front.
  const kinds = [recAcctInfoTypeClass.text(recAcctInfoType), recAcctType === '05' && '企业收款'].filter(Boolean)
  // With type "05", no account kind and account 62001234, the result is 企业收款-name(bank 1234).
  // Missing parts become empty texts, and a number shorter than four digits is shown whole.
  return [...kinds, `${recName ?? ''}(${acctBnk ?? ''} ${String(acctNo ?? '').slice(-4)})`].join('-')
}
