import type { Company } from '@/api/dealers/company'
import type { CodeTable } from '@/codes/codeTable'
import { accountTypeClass, authFlgClass, cardTypeClass, compTypeClass } from '@/codes/dealers'

interface Conditions<T> {
  show?: (company: T) => unknown
  locked?: (company: T) => unknown
}

export interface CompanyRow<T = Company> extends Conditions<T> {
  label: string
  name: keyof T & string
  /** Without it and without `from`, a line of text. */
  control?: 'name' | 'tel' | 'digit' | 'email' | 'textarea' | 'date' | 'endDate' | 'region' | 'bank' | 'city' | 'branch'
  /** Makes it a picker. */
  from?: CodeTable
  offers?: (code: string, company: T) => boolean
  /** The message while it is empty. */
  required?: string
  /** Reading a paper fills it. */
  scanned?: boolean
  /** A number with letters. */
  bare?: boolean
  /** The photo group that the row's scan button fills. */
  scan?: string
}

export interface CompanyPhoto<T = Company> extends Conditions<T> {
  label: string
  fileType: string
  several?: boolean
  /** The star; nothing checks it. */
  starred?: boolean
}

/** `CompanyForm` draws these for editing; `toRead` makes them sections of a `car-record-sheet`. */
export interface CompanySection<T = Company> {
  title: string
  rows?: CompanyRow<T>[]
  photos?: CompanyPhoto<T>[]
}

export const PHOTO = { licence: '1006', legalCard: '1002', administratorCard: '1004', permit: '1008', letter: '1016' }

/** The groups that a company is sent with, those that no form has a slot for too. */
export const PHOTO_GROUPS = '1001 1002 1003 1004 1005 1006 1008 1009 1010 1011 1012 1014 1015'.split(' ')

export const isAssisted = ({ openTyp }: Company) => openTyp === 'FZ'
/** An assisted opening is 标准版, whatever its record says. */
export const isPro = (company: Company) => company.productCode === 'PRO' && !isAssisted(company)
export const hasAccount = ({ isOpenElec }: Company) => isOpenElec === 'Y'
const hasAdministrator = ({ authLegalFlg }: Company) => authLegalFlg === 'N'

/** Each row gets the field that it stands under. */
const byName = <Name extends keyof Company>(rows: Record<Name, Omit<CompanyRow, 'name'>>) =>
  Object.fromEntries(Object.entries<object>(rows).map(([name, row]) => [name, { name, ...row }])) as Record<
    Name,
    CompanyRow
  >

/** A screen takes the rows that it shows, and lays over them what it does differently. */
export const companyRow = byName({
  compFirmTyp: { label: '经销商类型', from: compTypeClass, required: '请选择经销商类型', locked: isPro },
  compName: { label: '主体名称', control: 'name', required: '请输入主体名称', scanned: true, scan: PHOTO.licence },
  shortName: { label: '简称', required: '请输入简称' },
  socialCreditCode: {
    label: '统一社会信用代码',
    required: '请输入统一社会信用代码',
    scanned: true,
    bare: true,
    locked: isAssisted,
  },
  businessTermSt: { label: '营业期限起始日', control: 'date', required: '请选择营业期限起始日', scanned: true },
  businessTermEd: { label: '营业期限到期日', control: 'endDate', required: '请输入营业期限到期日', scanned: true },
  proCity: { label: '所在省市区', control: 'region', required: '请选择所在城市' },
  detailAddress: { label: '通讯详细地址', control: 'textarea', required: '请输入通讯详细地址' },
  carNum: { label: '客户库存规模(台)', control: 'digit', required: '请输入库存规模' },

  legalBehalf: { label: '法人姓名', required: '请输入法人姓名', scanned: true, scan: PHOTO.legalCard },
  behalfPhone: { label: '法人手机号', control: 'tel', required: '请输入法人联系电话' },
  behalfCardType: { label: '法人证件类型', from: cardTypeClass, required: '请选择法人证件类型' },
  behalfCardNo: { label: '法人身份证号', required: '请输入法人身份证号', scanned: true, bare: true },

  authLegalFlg: { label: '被授权人是否为法人', from: authFlgClass, required: '请选择授权人是否为法人' },
  authName: { label: '被授权人姓名', required: '请输入授权人姓名', scanned: true, scan: PHOTO.administratorCard },
  authMobileNo: { label: '被授权人手机号', control: 'tel', required: '请输入授权人手机号', locked: isAssisted },
  authCardType: { label: '被授权人证件类型', from: cardTypeClass, required: '请输入授权人证件类型' },
  authCardNo: { label: '被授权人身份证号', required: '请输入授权人身份证号', scanned: true, bare: true },
  authEmail: { label: '电子邮箱', control: 'email' },

  isOpenElec: { label: '是否开通电子账户', from: authFlgClass, locked: isPro },
  accountType: {
    label: '结算账户类型',
    from: accountTypeClass,
    offers: (code, { compFirmTyp }) => code === '00' || compFirmTyp === 'I',
    locked: ({ compFirmTyp }) => compFirmTyp === 'C',
  },
  bankName: { label: '结算行开户行', control: 'bank' },
  accountNo: { label: '结算账号', bare: true },
  selectBankProCity: { label: '开户行城市', control: 'city' },
  openAccBank: { label: '开户行支行', control: 'branch' },
})

export const companyPhoto = {
  licence: { label: '营业执照', fileType: PHOTO.licence, starred: true },
  legalFace: { label: '法人身份证人像面', fileType: PHOTO.legalCard, starred: true },
  legalBack: { label: '法人身份证国徽面', fileType: '1003', starred: true },
  permit: { label: '开户许可证', fileType: PHOTO.permit, starred: true, show: hasAccount },
  authFace: { label: '被授权人身份证人像面', fileType: PHOTO.administratorCard, starred: true, show: hasAdministrator },
  authBack: { label: '被授权人身份证国徽面', fileType: '1005', starred: true, show: hasAdministrator },
  team: { label: '店内合影', fileType: '1015', several: true, starred: true, show: isPro },
  front: { label: '门头照片', fileType: '1014', several: true, starred: true, show: isPro },
  logo: { label: '经销商logo', fileType: '1001', show: isPro },
  others: { label: '其他照片', fileType: '1010', several: true },
} satisfies Record<string, CompanyPhoto>

export const rowsOf = (...names: (keyof typeof companyRow)[]) => names.map((name) => companyRow[name])

/** Where a record keeps the administrator's fields under other names. */
type AdministratorKeys<T> = {
  [Name in 'authName' | 'authMobileNo' | 'authCardType' | 'authCardNo' | 'authEmail']?: keyof T & string
}

/** Subject, legal person, administrator and settlement account. */
export function companySections<T extends Company>(
  keys: AdministratorKeys<T> = {},
  settlementTitle = '结算信息',
): CompanySection<T>[] {
  const when = (show: (company: T) => unknown, ...names: (keyof typeof companyRow)[]): CompanyRow<T>[] =>
    names.map((name) => ({ ...companyRow[name], name: keys[name as keyof typeof keys] ?? name, show }))

  return [
    {
      title: '主体信息',
      rows: [
        ...rowsOf('compFirmTyp', 'compName', 'shortName', 'socialCreditCode', 'businessTermSt', 'businessTermEd'),
        ...rowsOf('proCity', 'detailAddress', 'carNum'),
      ],
    },
    { title: '法人信息', rows: rowsOf('legalBehalf', 'behalfPhone', 'behalfCardType', 'behalfCardNo') },
    {
      title: '被授权人（管理员）信息',
      rows: [
        companyRow.authLegalFlg,
        // The number with which the customer registered; it may not be the legal person's.
        { ...companyRow.authMobileNo, show: (company) => company.authLegalFlg === 'Y' && isAssisted(company) },
        ...when(hasAdministrator, 'authName', 'authMobileNo', 'authCardType', 'authCardNo'),
      ],
    },
    {
      title: settlementTitle,
      rows: [
        companyRow.isOpenElec,
        ...when(hasAccount, 'accountType', 'bankName', 'accountNo', 'selectBankProCity', 'openAccBank', 'authEmail'),
      ],
    },
  ]
}
