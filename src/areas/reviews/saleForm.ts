/*
 * Describes how a sales order is laid out for its audit: lists of rows, joined at the end into the
 * sections of `sellDetail`. Rows are typed either for the whole order or for its nested buyer
 * record, and `ofBuyer` turns the second kind into the first so that both can stand in one
 * section. Small tests on the order decide what shows, such as contract buttons for online signing
 * and car sections for an order with a `vinNo`. Nothing is fetched or changed here.
 */
import { h } from 'vue'
import type { BuyerInfoVo, SellAuditOrder } from '@/api/reviews/orders'
import { storedFormLink } from '@/areas/audit/links'
import { applies, installmentRows, otherIncomeRow, saleTradeInRows } from '@/areas/orders/dealRows'
import { companyTiles, idCardTiles, inHandTile, legalRows } from '@/areas/orders/partyRows'
import SalePrice from '@/areas/orders/SalePrice.vue'
import { carRow } from '@/areas/stock/carRows'
import PhotoButtons from '@/areas/stock/PhotoButtons.vue'
import { ownerAccPropertyClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { purcSignMethodClass } from '@/codes/orders'
import { idTypeClass } from '@/codes/people'
import { yesOrNo } from '@/codes/stock'
import { linesOf, when, type Row, type Sections } from '@/components/car-record-sheet/rows'
import ContractButton from './ContractButton.vue'
import { ifFilled } from './headers'
import {
  brokerRow,
  conditionRows,
  forAnother,
  isTransferee,
  modelRows,
  orderNumberRow,
  otherPartyRows,
  registrationRows,
} from './orderRows'

type Order = SellAuditOrder
/**
 * `carOrderNo` belongs to the order, not to the buyer. It is added so that rows written for a
 * buyer can reach it as well.
 */
type Buyer = BuyerInfoVo & Pick<Order, 'carOrderNo'>

const buyerTypes = codeTable([
  ['P', '个人'],
  ['C', '企业'],
])

const ofBuyer = (...rows: Row<Buyer>[]): Row<Order> => ({
  // Spreading a null or missing `buyerInfoVo` adds nothing, so the rows still get an object, then
  // holding just `carOrderNo`. The order's number comes last and wins over a field of the same
  // name in the buyer record.
  linesOf: ({ buyerInfoVo, carOrderNo }) => linesOf(rows, { ...buyerInfoVo, carOrderNo }),
})

/**
 * The car's pictures lie in the buyer's file list, the same one that `files` reads. This variant
 * starts from the order, and the `fileType` of a row tells the documents apart.
 */
const carFiles = (order: Order) => order.buyerInfoVo?.qeltFileDtoList
const files = (buyer: Buyer) => buyer.qeltFileDtoList
const hasCar = (order: Order) => order.vinNo
/**
 * Makes the `show` test for one signing method. An order without a buyer record matches neither
 * 'ONLINE' nor 'OFFLINE', so it shows no contract buttons and no offline contract files.
 */
const signs = (method: string) => (order: Order) => order.buyerInfoVo?.sellSignMethod === method
/**
 * Exactly 'N' means that the contract is kept; a missing flag does not.
 */
export const keepsContract = (order: Order) => order.resignSellContractFlg === 'N'

/**
 * A signed contract is offered just while it is kept. With flag 'N' and code '04', the signed
 * address for '04' comes first and the preview stands in if there is none; with another flag the
 * preview is taken even if a signed address exists. The result is undefined when neither map has
 * the code.
 */
export const contractOf = (order: Order, code: string) =>
  (keepsContract(order) && order.signSuccContractOssUrlMap?.[code]) || order.previewContractOssUrlMap?.[code]

const contract = (label: string, code: string): Row<Order> => ({
  label,
  part: (order) => h(ContractButton, { url: contractOf(order, code) }),
  show: signs('ONLINE'),
})

const head: Row<Order>[] = [
  orderNumberRow,
  { label: '交易模式', of: 'ownerAccProperty', as: ownerAccPropertyClass, show: (order) => order.ownerAccProperty },
  ifFilled('交易方', 'traderName'),
  brokerRow,
  { label: '销售员', of: 'salePerson', empty: '请输入' },
  carRow.mileage,
  { label: '是否重签全款合同', of: () => '否', show: keepsContract },
  contract('全款电子合同预览', '04'),
  contract('定金电子合同预览', '041'),
  ifFilled('出售备注', 'sellRemark'),
  {
    label: '出售备注',
    to: (order) => storedFormLink({ val: 'SELL_REMARK_PARM' }, order.sellRemarkFormParms),
    // The parameters themselves serve as the condition, so the link row appears only when there is
    // something to open. It shares its label with the plain remark above but reads another field.
    show: (order) => order.sellRemarkFormParms,
  },
  { label: '客户来源', of: 'sellCustomerSourceName' },
  { label: '客户来源备注', of: 'sellCustomerSourceRemark' },
]

const papers: Row<Order>[] = [
  { label: '机动车登记证', of: carFiles, fileType: '108', as: 'pictures' },
  { label: '行驶证', of: carFiles, fileType: '142', as: 'picture', starred: true },
  carRow.vinNo,
  ...registrationRows,
]

const car: Row<Order>[] = [
  { part: (order) => h(PhotoButtons, { groups: carFiles(order) }) },
  ...modelRows,
  ...conditionRows,
]

const address: Row<Buyer> = { label: '购车人住址', of: 'address' }
/**
 * Used for private and company buyers alike, so a change here shows in both. The tile with the
 * document in hand goes by `ownerCerType`, not by the buyer's own `perCerType`.
 */
const transfereeTiles = [
  ...idCardTiles('transferee', files),
  inHandTile('transferee', files, (buyer) => buyer.ownerCerType),
]

const person: Row<Buyer>[] = [
  { label: '证件类型', of: 'perCerType', as: idTypeClass },
  ...idCardTiles('buyer', files),
  inHandTile('buyer', files, (buyer) => buyer.perCerType),
  { label: '自愿购买车辆视频', of: files, fileType: '172', as: 'video' },
  { label: '姓名', of: 'perName' },
  { label: '身份证号', of: 'perIdCard' },
  { label: '联系电话', of: 'perPhone' },
  address,
  isTransferee,
  when(forAnother, [
    { label: '证件类型', of: 'ownerCerType', as: idTypeClass },
    ...otherPartyRows('transferee'),
    ...transfereeTiles,
  ]),
]

/**
 * Unlike the list for a person, this one adds just the picture tiles for a transferee, without the
 * document type and the other party's rows.
 */
const company: Row<Buyer>[] = [
  ...companyTiles('buyer', files, (buyer) => buyer.sellSignMethod),
  address,
  { label: '公司名称', of: 'compName' },
  { label: '统一社会信用代码', of: 'buyerCompCode' },
  { label: '银行账号', of: 'accountNo' },
  { label: '开户银行', of: 'acctBnk' },
  { label: '开户行城市', of: 'accountCity' },
  { label: '开户银行支行', of: 'acctBrBnk' },
  ...legalRows({ onlyOnYes: true, noPhone: '请输入手机号用于电子签约' }),
  isTransferee,
  when(forAnother, transfereeTiles),
  { label: '公司电话', of: 'compPhone' },
]

/**
 * The two tests are exact opposites, so one list applies and never both. A missing or unknown
 * `sellType` falls to the person rows.
 */
const buyer = ofBuyer(
  { label: '类型', of: 'sellType', as: buyerTypes },
  when(({ sellType }) => sellType !== 'C', person),
  when(({ sellType }) => sellType === 'C', company),
)

/**
 * The buyer's rows are wrapped in two groups because rows of the order itself stand between them;
 * merging the groups would change the sequence.
 */
const payment: Row<Order>[] = [
  ofBuyer(
    { label: '售价(元)', part: ({ sellAmt }) => h(SalePrice, { amount: sellAmt, alwaysNoted: true }) },
    { label: '销售定金(元)', of: 'sellCarDeposit', as: 'amount', blankZero: true },
    otherIncomeRow,
  ),
  { label: '是否为置换车', of: 'purcReplaceCarFlg', as: yesOrNo },
  saleTradeInRows(),
  {
    label: '是否分期',
    of: (order) => order.buyerInfoVo?.installmentFlg,
    as: yesOrNo,
    // Whether the row shows hangs on the order's own `installmentFlg`, while the answer in it is
    // read from the buyer record.
    show: (order) => applies(order.installmentFlg),
  },
  ofBuyer(
    installmentRows({
      order: [
        'downPayment',
        'bankLoanAmount',
        'installmentCompName',
        'installmentPeriods',
        'installmentRateMonth',
        'financierNm',
        'saleRebateRatio',
      ],
    }),
    { label: '签约方式', of: 'sellSignMethod', as: purcSignMethodClass },
  ),
  { label: '销售全款合同', of: 'sellOfflineContractFileRspVo', fileType: '115', as: 'files', show: signs('OFFLINE') },
]

/**
 * Three sections depend on `vinNo`: the category row by its own `show`, the papers and the car by
 * that of the section. The category row is spread into a new object, so the condition is not added
 * to the shared `carRow`.
 */
export const sellDetail: Sections<Order> = [
  { title: '订单信息', rows: head },
  { title: '基本信息', rows: [{ ...carRow.carCatetory, show: hasCar }] },
  { title: '车辆证件信息', rows: papers, show: hasCar },
  { title: '车辆信息', rows: car, show: hasCar },
  { title: '购车人信息', rows: [buyer] },
  { title: '支付信息', rows: payment },
  { title: '采购信息', rows: [{ label: '采购员', of: 'purcPerson', empty: '请输入' }] },
]
