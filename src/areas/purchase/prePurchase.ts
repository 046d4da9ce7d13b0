import type { CarPrePurcOrder, EnteredCar, PrePurcDepositDetail, PrePurcFilter } from '@/api/purchase/prePurchases'
import type { QuickEntry } from '@/api/stock/quickEntry'
import { PAYEE_DETAIL } from '@/areas/fees/payeeInfo'
import { ownerAccPropertyClass } from '@/codes/cars'
import { VOUCHER } from '@/codes/fees'
import { isPerson, prePurcStatus } from '@/codes/purchase'
import { shownOrNot } from '@/codes/stock'
import type { FilterSection } from '@/components/car-filter-page/sections'
import { TRADER_URL } from '@/components/car-form-dynamic/formDynamicUtils'
import { when, within, type Row, type Sections } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/page'
import type { FormTemplateField } from '@/utils/formTemplate'

type Order = Partial<CarPrePurcOrder>

export const emptyFilter = (): PrePurcFilter => ({
  carBrand: '',
  prePurcTimeStart: '',
  prePurcTimeEnd: '',
  prePurcUsrName: '',
  cancelCarShow: '',
})

export const filterSections: FilterSection<PrePurcFilter>[] = [
  { title: '品牌车型', as: 'text', of: 'carBrand', placeholder: '请输入品牌车型关键字' },
  { title: '预采时间', as: 'dates', of: ['prePurcTimeStart', 'prePurcTimeEnd'] },
  { title: '预采人', as: 'text', of: 'prePurcUsrName', placeholder: '请输入预采人姓名' },
  { title: '取消车辆展示', as: 'oneChip', of: 'cancelCarShow', from: shownOrNot },
]

const carRows: Row<Pick<Order, 'carId' | 'vinNo' | 'ownerAccProperty' | 'traderName'>>[] = [
  { label: '关联车辆', of: 'vinNo', to: ({ carId }) => route('pages/carMent/detail', { carId }) },
  { label: '交易模式', of: 'ownerAccProperty', as: ownerAccPropertyClass },
  { label: '交易方', of: 'traderName' },
]

export const enteredCarInfo: Sections<EnteredCar> = [
  { title: '预采信息', rows: [...carRows, { label: '预估采购价', of: 'purcPrice' }] },
]

export const prePurcInfo: Sections<Order> = [
  {
    title: '预采信息',
    rows: [
      ...carRows,
      { label: '预估采购价', of: 'purcPrice', as: 'amount' },
      { label: '预采时间', of: 'prePurcTime' },
      { label: '预采人', of: 'prePurcUsrName' },
      { label: '采购员', of: 'purcUsrName' },
      { label: '预采状态', of: 'status', as: prePurcStatus },
    ],
  },
]

const sellerRows = (label: string, number: 'sellerIdCrad' | 'sellerCompCode') =>
  within<Order, 'signSaleVo'>('signSaleVo', [
    { label: '姓名', of: 'sellerName' },
    { label, of: number, copy: true },
    { label: '联系电话', of: 'sellerTel', copy: true },
  ])
const paper = (label: string, fileType: string): Row<Order> => ({
  label,
  fileType,
  of: 'saleFileRespVoList',
  as: 'files',
})

export const sellerInfo: Sections<Order> = [
  {
    title: '卖方信息',
    show: (order) => order.signSaleVo,
    rows: [
      when(
        (order: Order) => isPerson(order.signSaleVo),
        [sellerRows('身份证号', 'sellerIdCrad'), paper('身份证人像面', '143'), paper('身份证国徽面', '144')],
      ),
      when(
        (order: Order) => order.signSaleVo?.sellerTyp === '02',
        [
          sellerRows('统一社会信用代码', 'sellerCompCode'),
          paper('营业执照', '152'),
          paper('法人身份证人像面', '222'),
          paper('法人身份证国徽面', '223'),
        ],
      ),
    ],
  },
]

export const depositInfo: Sections<PrePurcDepositDetail> = [
  {
    title: '费用信息',
    rows: [
      within('expFeeItemVo', [
        { label: '付款金额', of: 'feeAmount', as: 'amount' },
        { label: '申请备注', of: 'payApplyRemarks' },
        { label: '付款依据', of: 'qeltFileRespVos', fileType: VOUCHER, as: 'files' },
      ]),
      { label: '收款人信息', to: (fee) => [PAYEE_DETAIL, fee.recInfoRspVo] },
    ],
  },
]

export const prePurcTemplate: FormTemplateField<QuickEntry>[] = [
  { type: 'to-page', name: 'vinNo', label: '关联车辆', showValueKey: 'vinNo', disabled: true },
  {
    type: 'select',
    name: 'ownerAccProperty',
    label: '交易模式',
    isRequestData: true,
    requestInfo: { requestUrl: '/standard/StandardOrder/selectOwnerAccPropertyList', method: 'get' },
    valueKey: { label: 'desc', value: 'code' },
    clearValueKey: ['brokerId', 'traderId', 'traderName', 'traderTyp'],
  },
  {
    type: 'to-page',
    name: 'traderId',
    label: '交易方',
    placeholder: '请选择',
    showValueKey: 'traderName',
    url: TRADER_URL,
    params: [
      { name: 'type', valueKey: 'ownerAccProperty', required: true },
      { name: 'brokerId', valueKey: 'brokerId' },
    ],
  },
  { type: 'text', name: 'purcPrice', label: '预估采购价（元）', inputType: 'money', errorMsg: '请输入采购价' },
]
