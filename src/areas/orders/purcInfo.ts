/*
 * Describes the purchase side of an order as data for the record sheet: sections of rows, where a
 * row names a field or a reader, a wording and perhaps a condition. The lists are built once when
 * the module loads, so whatever depends on the order has to sit in a function that takes the
 * purchase. Trade-ins, contracts and identity papers come from shared builders. The seller's type,
 * and whether the seller is also the owner, decide which blocks of papers appear.
 */
import type { OrdPurcInfoVo } from '@/api/orders/sides'
import { payeeLink, storedFormLink } from '@/areas/audit/links'
import { purcPriceRisk } from '@/codes/audit'
import { carEndorseStsCalss, genreClass, purcSignMethodClass, recheckStsClass } from '@/codes/orders'
import { idTypeClass } from '@/codes/people'
import { yesOrNo } from '@/codes/stock'
import { each, when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import type { FileSlot } from '@/utils/files/attachments'
import {
  contractRow,
  contractSection,
  filesRow,
  ifApplies,
  partnersLink,
  payeeText,
  purchaseTradeInRows,
} from './dealRows'
import { companyTiles, idCardTiles, inHandTile, legalRows, licenceTile, thirdPartyRows } from './partyRows'

/**
 * Adds what the rows need beyond the purchase record itself: the order number for the partners
 * link, the account property for the settlement amount and the car's files. All are optional, and
 * without ownerAccProperty the settlement row stays hidden.
 */
export interface Purchase extends OrdPurcInfoVo {
  carOrderNo?: string
  ownerAccProperty?: string
  /** The owner's papers are kept with the car. */
  ordCarFiles?: FileSlot[] | null
}

/**
 * The reader says which list a paper is taken from, the file type says which paper it is. Both are
 * needed, since the seller's papers and the owner's lie in different lists.
 */
const personFiles = (purchase: Purchase) => purchase.traderPersonFiles
const carFiles = (purchase: Purchase) => purchase.ordCarFiles
/**
 * With sellerTyp missing or holding another code, this and fromCompany are both false, so neither
 * certificate number and neither block of papers is shown.
 */
const fromPerson = (purchase: Purchase) => purchase.sellerTyp === 'P'
const fromCompany = (purchase: Purchase) => purchase.sellerTyp === 'C'

/**
 * The partner rows need a plain 'Y' in partnershipCarFlg; a missing flag hides both the partners
 * link and the purchase payment amount.
 */
const terms: Row<Purchase>[] = [
  ifApplies({ label: '采购价(元)', of: 'purcPrice', blankZero: true, bold: true }),
  {
    label: '经纪结算金额(元)',
    bold: true,
    of: 'delegateSettleAmt',
    // Number makes the amount a test: '0.00' becomes 0 and undefined becomes NaN, and both hide
    // the row. '1200' passes, and then the account property must still be PRIVATE.
    show: (purchase) => Number(purchase.delegateSettleAmt) && purchase.ownerAccProperty === 'PRIVATE',
  },
  { label: '采购备注', of: 'purcRemark', show: (purchase) => purchase.purcRemark },
  {
    label: '采购备注',
    // Shares its label with the text remark above but leads to the stored form. When there is no
    // form, an empty object is passed in place of null or undefined.
    to: (purchase) => storedFormLink({ val: 'PURC_REMARK_PARM' }, purchase.ossPurcRemarkFormParms ?? {}),
  },
  { label: '其他采购费用(元)', of: 'otherPurcFee', bold: true, show: (purchase) => Number(purchase.otherPurcFee) },
  { label: '签约方式', of: 'purcSignMethod', as: purcSignMethodClass },
  { label: '置换车', of: 'carReplaceFlg', as: yesOrNo },
  purchaseTradeInRows({ blankZero: true }),
  { label: '是否为合伙车', of: 'partnershipCarFlg', as: yesOrNo },
  when(
    (purchase) => purchase.partnershipCarFlg === 'Y',
    [
      { label: '合车信息', to: (purchase) => partnersLink(purchase.carOrderNo, purchase.copartnerInfoVoList) },
      { label: '采购付款金额(元)', of: 'purcPayPrice', blankZero: true, bold: true },
    ],
  ),
  ifApplies({ label: '采购价风险', of: 'purcPriceRisk', as: purcPriceRisk }),
  ifApplies({ label: '车商自付金额(元)', of: 'selfPayAmt', bold: true }),
  ifApplies({ label: '车商自付到账金额(元)', of: 'totalSelfAmt', bold: true }),
  ifApplies({ label: '费率', of: 'feeRatio' }),
  ifApplies({ label: '每日费用', of: 'feePerDay' }),
  ifApplies({ label: '回购期限(天)', of: 'buybackPeriod' }),
  ifApplies({ label: '已产生费用(元)', of: 'totalFeeAmt', bold: true }),
  ifApplies({ label: '已购天数(天)', of: 'loanDays' }),
  { label: '车辆来源', of: 'purcCarSourceName' },
  { label: '车辆来源备注', of: 'purcCarSourceRemark' },
]

/**
 * The owner's block opens only on a plain 'N', so an unanswered question shows no owner. Within it
 * the licence and identity card are read from the car's files, but the in-hand photograph from the
 * person files.
 */
const seller: Row<Purchase>[] = [
  { label: '售车人类型', of: 'sellerTyp', as: genreClass },
  { label: '证件类型', of: 'sellerCerType', as: idTypeClass },
  { label: '售车人姓名', of: 'sellerName' },
  { label: '售车人证件号', of: 'sellerIdCrad', show: fromPerson },
  { label: '售车人证件号', of: 'sellerCompCode', show: fromCompany },
  { label: '售车人住址', of: 'sellerAddr' },
  { label: '售车人联系电话', of: 'sellerTel' },
  when(fromPerson, [
    ...idCardTiles('seller', personFiles),
    inHandTile('seller', personFiles, (purchase) => purchase.sellerCerType),
  ]),
  when(fromCompany, [...companyTiles('seller', personFiles, (purchase) => purchase.purcSignMethod), ...legalRows()]),
  { label: '售车人是否为车主', of: 'orginOwnerFlg', as: yesOrNo },
  when(
    (purchase) => purchase.orginOwnerFlg === 'N',
    [
      { label: '证件类型', of: 'orginOwnerCerType', as: idTypeClass },
      licenceTile('owner', carFiles),
      ...idCardTiles('owner', carFiles),
      inHandTile('owner', personFiles, (purchase) => purchase.orginOwnerCerType),
      ...thirdPartyRows<Purchase>('owner', {
        // Readers are passed because the field names differ between purchase and sale; the labels
        // come from the party name.
        name: (purchase) => purchase.orginOwnerNm,
        number: (purchase) => purchase.orginOwnerIdCard,
        address: (purchase) => purchase.orginOwnerAddr,
      }),
    ],
  ),
  { label: '车主意愿视频', of: carFiles, fileType: '149', as: 'video' },
  { label: '委托过户照片', of: personFiles, fileType: '175', as: 'picture' },
]

/**
 * The first section has no title, so the terms head the sheet directly. The payee section makes
 * one link for each entry of recInfoList, leading by that entry's id.
 */
export const purcInfo: Sections<Purchase> = [
  { rows: terms },
  { title: '售车人信息', rows: seller },
  { title: '收款人信息', rows: [each('recInfoList', [{ label: payeeText, to: ({ id }) => payeeLink(id) }])] },
  contractSection<Purchase>('采购合同信息', [
    contractRow('车商电子协议', (purchase) => purchase.ordPurcContractInfoVo?.purcContractPath),
    contractRow('购车电子协议', (purchase) => purchase.ordPurcContractInfoVo?.buyerContractPath),
    filesRow('购车合同照片', (purchase) => purchase.ordFiles, '113'),
  ]),
  {
    title: '车辆复检信息',
    // A missing or empty status and NOT_INIT both hide the whole section; another status opens it,
    // even when no person or content is recorded yet.
    show: ({ recheckSts }) => recheckSts && recheckSts !== 'NOT_INIT',
    rows: [
      { label: '复检状态', of: 'recheckSts', as: recheckStsClass },
      { label: '复检人员', of: 'recheckPerson' },
      { label: '复检内容', of: 'recheckContent' },
      { label: '复检凭证', of: 'recheckFileRespVos', fileType: '300', as: 'files' },
    ],
  },
  {
    title: '买入过户信息',
    rows: [
      { label: '买入过户状态', of: 'carEndorseSts', as: carEndorseStsCalss },
      { label: '操作员', of: 'endorseOperName', blankZero: true },
      { label: '提交时间', of: 'endorseSubTime', blankZero: true },
      { label: '买入过户日期', of: 'endorseTime', blankZero: true },
      { label: '买入过户情况说明', of: 'endorseCdtDesc', blankZero: true },
      { label: '行驶证(买入过户)', of: 'ordEndorseFiles', fileType: '114', as: 'picture' },
      { label: '机动车登记证(买入过户)', of: 'ordEndorseFiles', fileType: '122', as: 'pictures' },
      { label: '购车发票', of: 'ordEndorseFiles', fileType: '140', as: 'picture' },
      { label: '其他照片', of: 'ordEndorseFiles', fileType: '121', as: 'pictures' },
      { label: '意愿照片（卖出过户）', of: 'ordEndorseFiles', fileType: '177', as: 'pictures' },
      { label: '意愿视频（卖出过户）', of: 'ordEndorseFiles', fileType: '176', as: 'video' },
    ],
  },
]
