import type { PayeeChoice } from '@/api/audit/payees'
import type { TransferAuditDetail, TransferCar, TransferOrderDetail, TransferParts } from '@/api/transfers'
import { contractLink, orderLink } from '@/areas/audit/links'
import { payeeRow } from '@/areas/orders/dealRows'
import { carRow } from '@/areas/stock/carRows'
import { partyKinds } from '@/codes/people'
import { isSelfOperated } from '@/codes/transfers'
import { each, whenLoaded, within, type Row, type Section, type Sections } from '@/components/car-record-sheet/rows'
import type { Load } from '@/composables/useLoad'
import { filesOf } from '@/utils/files/attachments'
import { READ_FROM_PHOTO } from './formLayouts'

type Payees = { payees?: Load<PayeeChoice[] | null | undefined> }
type Order = TransferOrderDetail & Payees
type Audit = TransferAuditDetail & Payees

const TO_TYPE = '请输入'
const TO_CHOOSE = '请选择'
const CONTRACT_PHOTOS = '113'

const carPhotos: Row<TransferCar>[] = [
  { label: '机动车登记证', of: 'qeltFileDtoList', fileType: '108', as: 'pictures' },
  { label: '行驶证', of: 'qeltFileDtoList', fileType: '142', as: 'picture' },
  { label: '对外照片', of: 'qeltFileDtoList', fileType: 'OUT', as: 'pictures' },
  { label: '对内照片', of: 'qeltFileDtoList', fileType: 'INT', as: 'pictures' },
]

// Staff's order has hints in its empty rows and the car's name; the approver has that in the head, and the car's use.
function carSection(forStaff: boolean): Section<TransferParts> {
  const empty = forStaff ? TO_TYPE : undefined
  const rows: Row<TransferCar>[] = [
    { label: 'VIN码', of: 'vinNo', as: 'vin', show: () => forStaff },
    { ...carRow.carBrand, show: () => forStaff },
    carRow.appeColor,
    carRow.mileage,
    { ...carRow.firstLicDt, empty },
    { ...carRow.carProp, show: () => !forStaff },
    { ...carRow.fuelTyp, empty: TO_CHOOSE },
    { ...carRow.engineNo, empty },
    { ...carRow.carNo, empty: empty && READ_FROM_PHOTO },
  ]
  return { title: '车辆信息', rows: [within('carInfoRspVo', [...rows, ...carPhotos])] }
}

const contractOf = ({ sellerInfoRspVo }: TransferParts) => sellerInfoRspVo?.contractPath
const sellerFiles = ({ sellerInfoRspVo }: TransferParts) => sellerInfoRspVo?.qeltFileDtoList

const sellerRows = (contractText: string, empty?: string): Row<TransferParts & Payees>[] => [
  within('sellerInfoRspVo', [
    { label: '卖方类型', of: 'compTyp', as: partyKinds, empty: TO_CHOOSE },
    { label: '售车人姓名', of: 'name', empty },
  ]),
  whenLoaded(({ payees }) => payees, '收款人信息', [each(({ payees }: Payees) => payees?.data, [payeeRow])]),
  { label: '电子采购合同', of: () => contractText, to: (order) => contractLink(contractOf(order)), show: contractOf },
]

const buyerRows = (kindLabel: string, empty?: string): Row<TransferParts>[] => [
  within('buyerInfoRspVo', [
    { label: kindLabel, of: 'compTyp', as: partyKinds, empty: TO_CHOOSE },
    { label: '购车人姓名', of: 'name', empty },
    { label: '证件号', of: 'cerNo', empty },
    { label: '联系电话', of: 'phone', empty },
  ]),
]

const dealerSection = (label: string, staff: 'purcerNickNm' | 'sellerNickNm'): Section<Order> => ({
  title: '基础信息',
  rows: [
    within('carMercInfoRspVo', [
      { label: '交易方', of: 'tradeBodyName', empty: TO_TYPE },
      { label: '车商名称', of: 'carMercNm', empty: TO_TYPE, show: (dealer) => !isSelfOperated(dealer) },
      { label: '授权人姓名', of: 'applyNm', show: (dealer) => !isSelfOperated(dealer) },
      { label, of: staff, show: isSelfOperated },
    ]),
  ],
})

export const buyInOrder: Sections<Order> = [
  dealerSection('采购员姓名', 'purcerNickNm'),
  carSection(true),
  {
    title: '卖方信息',
    rows: [
      ...sellerRows('查看合同', TO_TYPE),
      {
        label: '其他附件',
        of: sellerFiles,
        fileType: CONTRACT_PHOTOS,
        as: 'pictures',
        show: (order) => filesOf(sellerFiles(order), CONTRACT_PHOTOS).length,
      },
    ],
  },
]

export const sellOutOrder: Sections<Order> = [
  dealerSection('销售员姓名', 'sellerNickNm'),
  carSection(true),
  { title: '购车人信息', rows: buyerRows('购车人类型', TO_TYPE) },
]

const headSection = (selfOperated: (task: Audit) => boolean): Section<Audit> => ({
  rows: [
    { label: '订单编号', of: 'carOrderNo', link: ({ carOrderNo }) => carOrderNo && '查看', to: orderLink },
    { label: 'VIN码', of: 'vinNo', as: 'vin' },
    { label: '交易方', of: 'traderName' },
    { label: '经纪方', of: 'brokerName', show: ({ brokerId }) => brokerId },
    { label: '品牌车型', of: 'carBrand' },
    { label: '发起人', of: 'applyNm', show: (task) => !selfOperated(task) },
    { label: '申请时间', of: 'applyTime' },
  ],
})

function paper(label: string, fileType: string, as: 'picture' | 'pictures' | 'video'): Row<Audit> {
  return { label, of: 'qeltFileRespVoList', fileType, as }
}

const licenceRows: Row<TransferCar>[] = [carRow.carNo, carRow.carVehicleType, carRow.vehicleLicenseOwner]
const registrationRow: Row<TransferCar> = { ...carRow.registrationNo, show: ({ registrationNo }) => registrationNo }

export const buyInAudit: Sections<Audit> = [
  headSection((task) => isSelfOperated(task.carInfoRspVo)),
  carSection(false),
  {
    title: '卖方信息',
    rows: [
      ...sellerRows('点击查看'),
      {
        label: '采购合同照片',
        of: sellerFiles,
        fileType: CONTRACT_PHOTOS,
        as: 'pictures',
        show: (task) => !contractOf(task),
      },
    ],
  },
  {
    title: '买入过户信息',
    rows: [
      { label: '情况说明', of: 'endorseCdtDesc' },
      paper('机动车登记证(买入过户)', '122', 'pictures'),
      paper('行驶证(买入过户)', '114', 'picture'),
      paper('购车发票', '140', 'picture'),
      paper('其他附件', '121', 'pictures'),
      paper('意愿照片（卖出过户）', '177', 'pictures'),
      paper('意愿视频（卖出过户）', '176', 'video'),
      within('carInfoRspVo', [
        ...licenceRows,
        { label: '买入过户日期', of: 'endorseTime', empty: '请选择买入过户时间' },
        registrationRow,
      ]),
    ],
  },
]

export const sellOutAudit: Sections<Audit> = [
  headSection(isSelfOperated),
  carSection(false),
  { title: '买方信息', rows: buyerRows('买方类型') },
  {
    title: '卖出过户信息',
    rows: [
      { label: '情况说明', of: 'transferOwnerDesc' },
      paper('机动车登记证(购车人)', '117', 'pictures'),
      paper('行驶证(购车人)', '116', 'picture'),
      paper('售车发票', '141', 'picture'),
      paper('其他照片', '120', 'pictures'),
      within('carInfoRspVo', [
        ...licenceRows,
        registrationRow,
        { label: '过户地', of: 'transOwnerAddr' },
        { label: '过户费用(元)', of: 'transOwnerFee', as: 'amount', empty: '' },
      ]),
    ],
  },
]
