import type { Sent } from '@/api/dealers/company'
import type { DealerOpeningOrder } from '@/api/dealers/opening'
import { authFlgClass, openTypClass, productClass } from '@/codes/dealers'
import { blank } from '@/utils/blanks'
import { fromSubmit, toSubmit, withFiles } from '@/utils/files/attachments'
import { bankCityText } from '@/utils/places'
import { sentCompany, shownCompany } from './companyRecord'
import {
  companyPhoto,
  companySections,
  hasAccount,
  isAssisted,
  PHOTO,
  PHOTO_GROUPS,
  type CompanySection,
} from './companyRows'

type Order = DealerOpeningOrder

export const OPENING_DRAFT = '06'

const always = () => true

/** A partner may open 标准版 only. */
export const openingSections = (byPartner = false): CompanySection<Order>[] => [
  {
    title: '产品信息',
    rows: [
      { label: '开通方案', name: 'openTyp', from: openTypClass, locked: always },
      {
        label: '开通产品',
        name: 'productCode',
        from: productClass,
        offers: (code) => code === 'STD' || !byPartner,
        required: '请选择产品名称',
        locked: isAssisted,
      },
      { label: '客户是否已认证', name: 'custAuthFlg', from: authFlgClass, show: isAssisted, locked: always },
      { label: '开通客户', name: 'compName', show: isAssisted },
    ],
  },
  ...companySections<Order>(),
  { title: '影像件信息', photos: Object.values(companyPhoto) },
]

const noAccount = {
  ...blank('bankName', 'accountNo', 'authEmail', 'openAccBank', 'openBankCode'),
  ...blank('selectBankProCity', 'accountProvince', 'accountCity'),
}

export const newOrder = (): Order => ({
  ...blank('productCode', 'compFirmTyp', 'compName', 'shortName', 'socialCreditCode', 'carNum', 'tenantId'),
  ...blank('businessTermSt', 'businessTermEd', 'proCity', 'compProvince', 'compCity', 'compDistrict', 'detailAddress'),
  ...blank('legalBehalf', 'behalfPhone', 'behalfCardNo', 'authName', 'authMobileNo', 'authCardNo', 'accountType'),
  ...blank('tradeBankProCity', 'tradeAccountProvince', 'tradeAccountCity', 'tradeOpenAccBank', 'tradeOpenBankCode'),
  ...blank('tradePersonName', 'tradePersonCardNo'),
  ...noAccount,
  openTyp: 'TY',
  custAuthFlg: 'Y',
  behalfCardType: '0',
  authCardType: '0',
  authLegalFlg: 'Y',
  isOpenElec: 'Y',
  giftNumFlg: 'N',
  packageType: 'P1',
  ownerAccPropertyList: [],
  qeltFileDtoList: [],
})

export function loadedOrder(order: Order): Order {
  const tradeBankProCity = bankCityText(order.tradeAccountProvince, order.tradeAccountCity)
  return {
    ...shownCompany(order),
    ...(tradeBankProCity && { tradeBankProCity }),
    // A company can have no other, so its row is locked.
    ...(order.compFirmTyp === 'C' && hasAccount(order) && !order.accountType && { accountType: '00' }),
    ...(isAssisted(order) && { productCode: 'STD', authLegalFlg: 'Y', isOpenElec: 'N' }),
  }
}

/** An assisted order keeps the number with which the customer registered. */
const administrator = (order: Order, authName = '', authMobileNo = '', authCardNo = ''): Order => ({
  authName,
  authCardNo,
  ...(!isAssisted(order) && { authMobileNo }),
})
const legalPerson = (order: Order) => administrator(order, order.legalBehalf, order.behalfPhone, order.behalfCardNo)

/** By field and code, what a choice brings with it. */
const effects: { [Name in keyof Order]?: Record<string, (order: Order) => Order> } = {
  productCode: {
    PRO: () => ({ compFirmTyp: 'C', isOpenElec: 'Y' }),
    STD: () => ({ compFirmTyp: '', isOpenElec: 'N' }),
  },
  compFirmTyp: { C: () => ({ accountType: '00' }), I: () => ({ accountType: '' }) },
  authLegalFlg: { Y: legalPerson, N: (order) => administrator(order) },
  isOpenElec: {
    Y: ({ compFirmTyp }): Order => (compFirmTyp === 'C' ? { accountType: '00' } : {}),
    N: (order) => ({ ...noAccount, qeltFileDtoList: withFiles(order.qeltFileDtoList, PHOTO.permit, []) }),
  },
}

/** Writes what follows from a field's new value, and what follows from that. */
export function followChoice(order: Order, name: keyof Order) {
  const change = effects[name]?.[String(order[name])]?.(order) ?? {}
  Object.assign(order, change)
  for (const next of Object.keys(change)) followChoice(order, next as keyof Order)
}

export const sentOrder = (order: Order) =>
  sentCompany<Order>({
    ...order,
    ...(order.authLegalFlg === 'Y' && { ...legalPerson(order), authCardType: '0' }),
    ...(order.productCode === 'STD' && { packageType: '' }),
  })

/** The form as it stands. Of its photos only the stored paths: their addresses expire. */
export const toDraft = (order: Order): Sent<Order> => ({
  ...order,
  qeltFileDtoList: toSubmit(order.qeltFileDtoList, PHOTO_GROUPS),
})
export const fromDraft = (draft: Sent<Order>): Order => ({
  ...draft,
  qeltFileDtoList: fromSubmit(draft.qeltFileDtoList),
})
