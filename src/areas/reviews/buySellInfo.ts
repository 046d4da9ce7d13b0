import type { CancelledBuyer as Buyer } from '@/api/reviews/changes'
import { genreClass } from '@/codes/orders'
import { idTypeClass } from '@/codes/people'
import { yesOrNo } from '@/codes/stock'
import { when, type Row } from '@/components/car-record-sheet/rows'
import { forAnother, isTransferee } from './orderRows'

/** A paper may have several pictures here, of which a tile would show only the first. */
const paper = (label: string, fileType: string) => ({ label, of: 'qeltFileDtoList', fileType, as: 'files' }) as const
const transfereePaper = (label: string, fileType: string) =>
  ({ ...paper(label, fileType), of: 'traderPersonFiles' }) as const

const kind: Row<Buyer> = { label: '购车人类型', of: 'sellType', as: genreClass }
const transferee: Row<Buyer>[] = [
  { label: '过户人名称', of: 'ownerNm' },
  { label: '过户人证件号', of: 'ownerIdCard', copy: true },
]

const person: Row<Buyer>[] = [
  kind,
  { label: '证件类型', of: 'perCerType', as: idTypeClass },
  paper('购车人身份证正面', '147'),
  paper('购车人身份证反面', '148'),
  { ...paper('手持证件照', '181'), show: (buyer) => buyer.perCerType !== 'IDCARD' },
  { label: '购车人姓名', of: 'perName' },
  { label: '购车人证件号', of: 'perIdCard', copy: true },
  { label: '购车人联系电话', of: 'perPhone', copy: true },
  isTransferee,
  { label: '证件类型', of: 'ownerCerType', as: idTypeClass },
  when<Buyer>(forAnother, [
    ...transferee,
    transfereePaper('过户人身份证正面', '160'),
    transfereePaper('过户人身份证国徽面', '161'),
    { ...transfereePaper('手持证件照', '182'), show: (buyer) => buyer.ownerCerType !== 'IDCARD' },
  ]),
  { label: '联系地址', of: 'address', copy: true },
]

const company: Row<Buyer>[] = [
  kind,
  paper('营业执照', '153'),
  when(
    (buyer) => buyer.sellSignMethod === 'ONLINE',
    [paper('法人身份证人像面', '224'), paper('法人身份证国徽面', '225')],
  ),
  { label: '公司名称', of: 'compName' },
  { label: '统一社会信用代码', of: 'buyerCompCode', copy: true },
  { label: '银行账号', of: 'accountNo', copy: true },
  { label: '开户银行', of: 'acctBnk', copy: true },
  { label: '开户行城市', of: (buyer) => buyer.accountProvince || buyer.accountCity, copy: true },
  { label: '开户行支行', of: 'acctBrBnk', copy: true },
  { label: '是否使用法人签约', of: 'legalSignFlg', as: yesOrNo },
  when(
    (buyer) => buyer.legalSignFlg === 'Y',
    [
      { label: '法人名称', of: 'legalNm' },
      { label: '法人证件号', of: 'legalIdCard', copy: true },
      { label: '法人联系电话', of: 'legalPhone', copy: true },
    ],
  ),
  isTransferee,
  when<Buyer>(forAnother, [...transferee, paper('过户人身份证人像面', '160'), paper('过户人身份证国徽面', '161')]),
  { label: '联系电话', of: 'compPhone', copy: true },
]

/** The buyer of a sale. One of unknown kind has no rows. */
export const buySellInfo: Row<Buyer>[] = [
  when(({ sellType }) => sellType === 'P', person),
  when(({ sellType }) => sellType === 'C', company),
]
