import { h } from 'vue'
import type { PurcAuditOrder } from '@/api/reviews/orders'
import { payeeLink, storedFormLink } from '@/areas/audit/links'
import { partnersLink, purchaseTradeInRows } from '@/areas/orders/dealRows'
import { companyTiles, FACE_AND_EMBLEM, idCardTiles, inHandTile } from '@/areas/orders/partyRows'
import { carRow, paperTiles, plateSection } from '@/areas/stock/carRows'
import PhotoButtons from '@/areas/stock/PhotoButtons.vue'
import { ownerAccPropertyClass } from '@/codes/cars'
import { isSplitPayClass, purcSignMethodClass, purcTypClass } from '@/codes/orders'
import { carFlgClass, yesOrNo } from '@/codes/stock'
import { each, when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import ContractButton from './ContractButton.vue'
import { ifFilled } from './headers'
import { brokerRow, conditionRows, modelRows, orderNumberRow, otherPartyRows, registrationRows } from './orderRows'
import { consentVideo, notOwner, ofSeller, ownerTiles, sellerLegalRows, sellerRow, sellerSections } from './sellerRows'

type Order = PurcAuditOrder

const files = (order: Order) => order.carFiles
export const keepsContract = (order: Order) => order.resignPurcContractFlg === 'N'

export const contractOf = (order: Order) =>
  (keepsContract(order) && order.signSuccContractOssUrlMap?.['03']) || order.previewContractUrl

const head: Row<Order>[] = [
  orderNumberRow,
  carRow.vinNo,
  { label: '采购员', of: 'purcPerson' },
  { label: '是否重签电子合同', of: () => '否', show: keepsContract },
  {
    label: '电子合同预览',
    part: (order) => h(ContractButton, { url: contractOf(order) }),
    show: (order) => order.purcSignMethod === 'ONLINE',
  },
]

export const signingRows: Row<Pick<Order, 'purcSignMethod' | 'purcOfflineContractFileRspVo'>>[] = [
  { label: '签约方式', of: 'purcSignMethod', as: purcSignMethodClass },
  {
    label: '车辆采购合同',
    of: 'purcOfflineContractFileRspVo',
    fileType: '113',
    as: 'files',
    show: (order) => order.purcSignMethod === 'OFFLINE',
  },
]

const terms: Row<Order>[] = [
  { label: '采购部门', of: 'deptName' },
  { label: '采购方案', of: 'purcTyp', as: purcTypClass },
  { label: '交易模式', of: 'ownerAccProperty', as: ownerAccPropertyClass },
  { label: '交易方', of: 'traderName' },
  brokerRow,
  { label: '采购价(元)', of: 'purcPrice', bold: true },
  { label: '其他采购费用(元)', of: 'otherPurcFee', bold: true, show: (order) => Number(order.otherPurcFee) },
  ...signingRows,
  { label: '是否为置换车', of: 'carReplaceFlg', as: yesOrNo },
  purchaseTradeInRows(),
  { label: '是否为合伙车', of: 'partnershipCarFlg', as: yesOrNo },
  { label: '打款方式', of: 'copartnerPayType', as: isSplitPayClass, show: (order) => order.copartnerPayType },
  when(
    (order) => order.partnershipCarFlg === 'Y',
    [
      { label: '合伙信息', to: (order) => partnersLink(order.carOrderNo, order.carPartnerVoList) },
      { label: '采购付款金额(元)', of: 'purcPayPrice', bold: true },
    ],
  ),
  ifFilled('车辆来源', 'purcCarSourceName'),
  ifFilled('车辆来源备注', 'purcCarSourceRemark'),
  ifFilled('采购备注', 'purcRemark'),
  {
    label: '采购备注',
    to: (order) => storedFormLink({ val: 'PURC_REMARK_PARM' }, order.purcRemarkFormParms),
    show: (order) => order.purcRemarkFormParms,
  },
  carRow.carCatetory,
]

const car: Row<Order>[] = [
  { part: (order) => h(PhotoButtons, { groups: files(order), withPapers: true }) },
  ...modelRows,
  carRow.carBodyType,
  ...conditionRows,
]

const owner = ofSeller(...otherPartyRows('owner'))
const consent: Row<Order>[] = [
  consentVideo(files),
  { label: '委托过户照片', of: files, fileType: '175', as: 'picture' },
]

const person: Row<Order>[] = [
  ofSeller(sellerRow.kind, sellerRow.document),
  ...idCardTiles('seller', files, FACE_AND_EMBLEM),
  inHandTile('seller', files, (order) => order.signSaleVo?.sellerCerType),
  ofSeller(sellerRow.name, sellerRow.phone, sellerRow.idCard, sellerRow.address, sellerRow.personOwns),
  when<Order>(notOwner, [
    ofSeller(sellerRow.ownerDocument),
    ...ownerTiles(files),
    inHandTile('owner', files, (order) => order.signSaleVo?.ownerCerType),
    owner,
  ]),
  ...consent,
]

const company: Row<Order>[] = [
  ofSeller(sellerRow.kind),
  ...companyTiles('seller', files, (order) => order.purcSignMethod),
  ofSeller(sellerRow.name, sellerRow.companyCode, sellerRow.address, sellerRow.phone),
  sellerLegalRows,
  ofSeller(sellerRow.companyOwns),
  when<Order>(notOwner, [...ownerTiles(files), owner]),
  ...consent,
]

const payees: Row<Order>[] = [
  each('payeeDropDownListInfoRspVoList', [
    { label: (payee) => payee.bankInfo, to: (payee) => payeeLink(payee.recipientDetailRspVo) },
  ]),
]

export const orderDetail: Sections<Order> = [
  { rows: head },
  { title: '采购信息', rows: terms },
  { title: '车辆证件信息', rows: [...paperTiles('机动车登记证', files), ...registrationRows] },
  { title: '车辆信息', rows: car },
  plateSection(carFlgClass, '请选择'),
  ...sellerSections({ person, company, payees }),
]
