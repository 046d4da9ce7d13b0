/*
 * Describes the sale side of an order as data for the record sheet, from the terms through the
 * buyer and the contracts to the transfer. The buyer is laid out by one of two row lists, for a
 * person or for a company, chosen by buyerTyp. Rows that both lists need are defined once above
 * them and reused. Small readers at the top prepare values that can't be shown straight from a
 * field.
 */
import type { OrdSellInfoVo } from '@/api/orders/sides'
import { storedFormLink } from '@/areas/audit/links'
import { purcPriceRisk } from '@/codes/audit'
import { carEndorseStsCalss, genreClass, purcSignMethodClass } from '@/codes/orders'
import { idTypeClass } from '@/codes/people'
import { yesOrNo } from '@/codes/stock'
import { when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import { formatTime } from '@/utils/time'
import {
  applies,
  contractRow,
  contractSection,
  filesRow,
  ifApplies,
  installmentRows,
  otherIncomeRow,
  salePriceRow,
  saleTradeInRows,
} from './dealRows'
import { companyTiles, FACE_AND_EMBLEM, idCardTiles, inHandTile, legalRows, thirdPartyRows } from './partyRows'

export interface Sale extends OrdSellInfoVo {
  /**
   * Not read by a row defined here; shared rows are typed against the whole Sale.
   */
  carOrderNo?: string
}

const personFiles = (sale: Sale) => sale.traderPersonFiles
/**
 * Only a plain 'N' counts, so a missing answer brings no transferee rows.
 */
const forAnother = (sale: Sale) => sale.transOwnerFlg === 'N'
/**
 * Just eight digits go through formatTime, whether they come as a number or a string: 20240105 is
 * formatted, while '2024-01-05' is returned as it is. A missing date turns into the text
 * 'undefined', fails the pattern and stays undefined.
 */
const saleDate = ({ sellDt }: Sale) => (/^\d{8}$/.test(String(sellDt)) ? formatTime(String(sellDt)) : sellDt)
/**
 * The city decides: without it the value is blank even if a province is known. With a city but no
 * province, the filter drops the blank so that no dash leads the text.
 */
const bankCity = ({ buyerAccountProvince: province, buyerAccountCity: city }: Sale) =>
  city && [province, city].filter(Boolean).join(' - ')

/**
 * The deposit row disappears for zero, blank or missing amounts, since Number then gives 0 or NaN.
 */
const terms: Row<Sale>[] = [
  salePriceRow('车辆售价(元)', (sale) => sale.buyerPrice),
  { label: '销售定金(元)', of: 'sellCarDeposit', as: 'amount', show: (sale) => Number(sale.sellCarDeposit) },
  otherIncomeRow,
  { label: '出售备注', to: (sale) => storedFormLink({ val: 'SELL_REMARK_PARM' }, sale.ossSellRemarkFormParms ?? {}) },
  { label: '置换车', of: 'purcReplaceCarFlg', as: yesOrNo },
  saleTradeInRows({ blankZero: true }),
  ifApplies({ label: '出售价风险', of: 'sellPriceRisk', as: purcPriceRisk }),
  ifApplies({ label: '是否分期', of: 'installmentFlg', as: yesOrNo }),
  installmentRows({ blankZero: true }),
  ifApplies({ label: '售车款已到账金额', of: 'totalCarAmt' }),
  { label: '预售抵扣金额', of: 'deductionAmt' },
  ifApplies({ label: '售车结算费用总计', of: 'totalFeeAmt' }),
  ifApplies({ label: '车商结算金额', of: 'shareBenefitAmt' }),
  { label: '出售日期', of: saleDate, show: (sale) => applies(sale.sellDt) },
  { label: '签约方式', of: 'sellSignMethod', as: purcSignMethodClass },
  { label: '客户来源', of: 'sellCustomerSourceName' },
  { label: '客户来源备注', of: 'sellCustomerSourceRemark' },
]

const buyerKind: Row<Sale> = { label: '购车人类型', of: 'buyerTyp', as: genreClass }
/**
 * Asked in both buyer lists, and its answer is what forAnother tests for the rows that follow it.
 */
const isTransferee: Row<Sale> = { label: '购车人是否为过户人', of: 'transOwnerFlg', as: yesOrNo }
/**
 * Spread into the person's and the company's list alike, so a change here shows in both.
 */
const transferee = thirdPartyRows<Sale>('transferee', {
  name: (sale) => sale.transOwnerNm,
  number: (sale) => sale.transOwnerIdCard,
  // Uses || so that an empty string, not just null or undefined, falls back to transOwnerAddr.
  address: (sale) => sale.transOwnerAddress || sale.transOwnerAddr,
})

/**
 * The in-hand photograph depends on the document type, for buyer and transferee separately: it is
 * shown unless that person's own type is IDCARD.
 */
const person: Row<Sale>[] = [
  buyerKind,
  { label: '证件类型', of: 'buyerCerType', as: idTypeClass },
  ...idCardTiles('buyer', personFiles),
  inHandTile('buyer', personFiles, (sale) => sale.buyerCerType),
  { label: '自愿购买车辆视频', of: personFiles, fileType: '172', as: 'video' },
  { label: '购车人姓名', of: 'buyerNm' },
  { label: '购车人证件号', of: 'buyerIdCard' },
  { label: '购车人住址', of: 'buyerAddr' },
  { label: '购车人联系电话', of: 'buyerTel' },
  isTransferee,
  when(forAnother, [
    { label: '证件类型', of: 'transOwnerCerType', as: idTypeClass },
    ...transferee,
    ...idCardTiles('transferee', personFiles),
    inHandTile('transferee', personFiles, (sale) => sale.transOwnerCerType),
  ]),
]

/**
 * Here the transferee has no document type row and no in-hand photograph, and the identity card
 * sides are captioned as portrait and emblem. The representative's card inside companyTiles
 * appears only when sellSignMethod is ONLINE.
 */
const company: Row<Sale>[] = [
  buyerKind,
  ...companyTiles('buyer', personFiles, (sale) => sale.sellSignMethod),
  { label: '公司名称', of: 'buyerNm' },
  { label: '统一社会信用代码', of: 'buyerCompCode' },
  { label: '购车人住址', of: 'buyerAddr' },
  { label: '银行账号', of: 'accountNo' },
  { label: '开户银行', of: 'buyerAcctBnk' },
  { label: '开户行城市', of: bankCity },
  { label: '开户行支行', of: 'buyerRecBrBank' },
  ...legalRows(),
  isTransferee,
  when(forAnother, [...transferee, ...idCardTiles('transferee', personFiles, FACE_AND_EMBLEM)]),
  { label: '公司电话', of: 'buyerTel' },
]

/**
 * Both contract sections read their photographs from the same ordFiles, so the file type alone
 * keeps sale and deposit apart. The key picks the record with the agreement's path, which is
 * undefined when that record is missing.
 */
const contract = (title: string, key: 'ordSellContractInfoVo' | 'ordSellCarDepositContractInfoVo', fileType: string) =>
  contractSection<Sale>(title, [
    contractRow('售车电子协议', (sale) => sale[key]?.sellerContractPath),
    filesRow('售车合同照片', (sale) => sale.ordFiles, fileType),
  ])

export const sellInfo: Sections<Sale> = [
  { rows: terms },
  {
    title: '购车人信息',
    // Folds undefined into null so that either hides the section. An empty string or an unknown
    // code passes this test, but then neither inner list matches.
    show: (sale) => (sale.buyerTyp ?? null) !== null,
    rows: [when((sale) => sale.buyerTyp === 'P', person), when((sale) => sale.buyerTyp === 'C', company)],
  },
  contract('销售合同信息', 'ordSellContractInfoVo', '115'),
  contract('销售定金信息', 'ordSellCarDepositContractInfoVo', '1151'),
  {
    title: '卖出过户信息',
    rows: [
      { label: '卖出过户状态', of: 'carTransSts', as: carEndorseStsCalss },
      { label: '操作员', of: 'transferOperName', blankZero: true },
      { label: '提交时间', of: 'transferSubTime', blankZero: true },
      { label: '卖出过户情况说明', of: 'transferOwnerDesc', blankZero: true },
      { label: '行驶证(卖出过户)', of: 'ordTransFiles', fileType: '116', as: 'picture' },
      { label: '机动车登记证(卖出过户)', of: 'ordTransFiles', fileType: '117', as: 'pictures' },
      { label: '售车发票', of: 'ordTransFiles', fileType: '141', as: 'picture' },
      { label: '其他照片', of: 'ordTransFiles', fileType: '120', as: 'pictures' },
    ],
  },
]
