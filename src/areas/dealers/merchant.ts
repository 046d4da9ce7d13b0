import type { MerchantIdentityAuth as Merchant } from '@/api/dealers/merchants'
import { settleAccountTypeClass } from '@/codes/dealers'
import { partyKinds } from '@/codes/people'
import { when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import { regionText } from '@/utils/places'

const isPerson = ({ carMercType }: Merchant) => carMercType === 'P'
const isFirm = (merchant: Merchant) => !isPerson(merchant)
const settlesByCard = ({ settleAccountType }: Merchant) => settleAccountType !== '00'
const hasSettler = ({ settleAccountType }: Merchant) => settleAccountType === '11'

const store = (of: Merchant) => regionText(of.carMercProvince, of.carMercCity, of.carMercDistrict)
const bankCity = (of: Merchant) => regionText(of.settleAccountProvince, of.settleAccountCity)

const typed = { empty: '请输入' }
const picked = { empty: '请选择' }
const photo = (fileType: string, label: string, show?: (merchant: Merchant) => unknown) =>
  ({ label, of: 'qeltFileDtoList', as: 'picture', fileType, starred: true, show }) satisfies Row<Merchant>

export const merchantSections: Sections<Merchant> = [
  { rows: [{ label: '车商类型', of: 'carMercType', as: partyKinds, ...picked }] },
  {
    title: '基本信息',
    rows: [
      { label: '授权人姓名', of: 'applyNm', ...typed },
      { label: '授权人身份证号', of: 'idNo', ...typed },
      { label: '车商名称', of: 'carMercNm', ...typed },
      when(isFirm, [
        { label: '统一社会信用代码', of: 'busLicNo', ...typed },
        { label: '营业期限起始日', of: 'businessTermSt', ...picked },
        { label: '营业期限到期日', of: 'businessTermEd', ...picked },
      ]),
      { label: '门店所在地区', of: store, ...picked },
      { label: '门店详细地址', of: 'carMercAddress', ...typed },
    ],
  },
  {
    title: '法人信息',
    show: isFirm,
    rows: [
      { label: '法人姓名', of: 'legalNm', ...typed },
      { label: '法人身份证号码', of: 'legalIdCard', ...typed },
    ],
  },
  {
    title: '结算账户信息',
    rows: [
      { label: '结算账户类型', of: 'settleAccountType', as: settleAccountTypeClass, show: isFirm, ...picked },
      when(hasSettler, [
        { label: '结算人姓名', of: 'settleAccountNm', ...typed },
        { label: '结算人身份证', of: 'settleAccountIdCard', ...typed },
      ]),
      { label: '账户号', of: 'settleAccountNo', ...typed },
      { label: '银行卡预留手机号', of: 'settleAccountPhone', show: settlesByCard, ...typed },
      { label: '开户银行', of: 'settleAccountHeadNm', ...picked },
      { label: '开户行城市', of: bankCity, ...picked },
      { label: '开户银行支行', of: 'settleAccountSubbranchNm', ...picked },
    ],
  },
  {
    title: '影像件信息',
    rows: [
      when(isFirm, [photo('201', '营业执照'), photo('202', '法人身份证正面'), photo('203', '法人身份证反面')]),
      when(isPerson, [photo('202', '身份证正面'), photo('203', '身份证反面')]),
      photo('204', '开户证明材料', (merchant) => merchant.carMercType === 'C' && !settlesByCard(merchant)),
      { ...photo('205', '银行卡正面', settlesByCard), starred: false },
      when(isFirm, [
        photo('214', '经办授权函', ({ idNo, legalIdCard }) => idNo !== legalIdCard),
        photo('209', '结算授权函', hasSettler),
      ]),
      photo('210', '门头照片'),
      photo('211', '内景照片'),
      { ...photo('213', '其他照片'), as: 'pictures', starred: false },
    ],
  },
]
