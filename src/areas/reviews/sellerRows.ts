/*
 * Holds the common rows for a seller and the frame into which each task puts its own choice of
 * them. Rows are written for a `signSaleVo` and lifted to the task by `ofSeller`; `sellerSections`
 * then picks the person or the company list by `sellerTyp`. Picture and video rows take a function
 * that finds the files in whatever record the task has.
 */
import type { SignSaleVo } from '@/api/orders/sides'
import { FACE_AND_EMBLEM, idCardTiles, legalRows, licenceTile, type Files } from '@/areas/orders/partyRows'
import { idTypeClass } from '@/codes/people'
import { sellerTypClass } from '@/codes/purchase'
import { yesOrNo } from '@/codes/stock'
import { when, within, type Row, type Sections } from '@/components/car-record-sheet/rows'

// The seller of a purchase under review. Tasks differ in which rows they show, and in where they keep the files.

interface WithSeller {
  signSaleVo?: SignSaleVo | null
}

/**
 * '01' and '02' exclude each other, and a task without `signSaleVo` is neither.
 */
const fromPerson = ({ signSaleVo }: WithSeller) => signSaleVo?.sellerTyp === '01'
const fromCompany = ({ signSaleVo }: WithSeller) => signSaleVo?.sellerTyp === '02'
export const notOwner = ({ signSaleVo }: WithSeller) => signSaleVo?.ownerFlg === 'N'

/**
 * `satisfies` checks each entry as a row but keeps the exact keys, so a misspelt key fails to
 * compile. Some entries share a label and differ in their field, as `idCard` and `companyCode` do,
 * or share a field and differ in the text for an empty value, as the two `Owns` rows do.
 */
export const sellerRow = {
  kind: { label: '类型', of: 'sellerTyp', as: sellerTypClass },
  document: { label: '证件类型', of: 'sellerCerType', as: idTypeClass },
  name: { label: '售车人名称', of: 'sellerName' },
  phone: { label: '售车人联系电话', of: 'sellerTel' },
  idCard: { label: '售车人证件号码', of: 'sellerIdCrad', empty: '请输入' },
  companyCode: { label: '售车人证件号码', of: 'sellerCompCode' },
  address: { label: '售车人联系住址', of: 'sellerAddress' },
  personOwns: { label: '售车人是否为车主', of: 'ownerFlg', as: yesOrNo },
  companyOwns: { label: '售车人是否为车主', of: 'ownerFlg', as: yesOrNo, empty: '请选择' },
  ownerDocument: { label: '证件类型', of: 'ownerCerType', as: idTypeClass },
} satisfies Record<string, Row<SignSaleVo>>

export const ofSeller = (...rows: Row<SignSaleVo>[]) => within<WithSeller, 'signSaleVo'>('signSaleVo', rows)

export const sellerLegalRows = ofSeller(...legalRows({ noAnswer: '请选择' }))

export const ownerTiles = <T>(of: Files<T>) => [licenceTile('owner', of), ...idCardTiles('owner', of, FACE_AND_EMBLEM)]

export const consentVideo = <T>(of: Files<T>): Row<T> => ({ label: '车主意愿视频', of, fileType: '149', as: 'video' })

/** A seller of unknown kind shows nothing under the title, and no payees. */
export const sellerSections = <T extends WithSeller>(
  rows: Record<'person' | 'company' | 'payees', Row<T>[]>,
): Sections<T> => [
  { title: '卖方信息', rows: [when<T>(fromPerson, rows.person), when<T>(fromCompany, rows.company)] },
  { title: '收款信息', rows: rows.payees, show: (task) => fromPerson(task) || fromCompany(task) },
]
