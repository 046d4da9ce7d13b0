/*
 * Supplies a form template and a car record that fits it, for showing many field types together.
 * The two meet in their keys: an entry named `vinNo` belongs to the record's `vinNo`, while file
 * entries have no name and go by `fileType`. A change to a key, an option's value or a file type
 * therefore concerns both.
 */
import type { CarInfoVo } from '@/api/stock/cars'
import { ownerAccPropertyClass } from '@/codes/cars'
import type { FormTemplateField } from '@/utils/formTemplate'
import { dateTime } from '@/utils/time'
import { samplePdf, samplePhoto } from './sampleFiles'

/**
 * Values count from 1 in the order of the labels: the three fuels get 1, 2 and 3. A label put in
 * the middle shifts those behind it, and the ids in the record's `tagIdList` would then mean other
 * tags.
 */
const choices = (...labels: string[]) => labels.map((label, at) => ({ value: at + 1, label }))
/**
 * Spread into the three entries that depend on the insurance being "Y". Without `as const` both
 * values would widen to plain strings.
 */
const insured = { showBy: 'insured', showAtValue: 'Y' } as const

/**
 * A key of the sample record that `CarInfoVo` lacks has to stand here, or the object literal is
 * refused for an unknown property.
 */
type OwnField =
  | ('purcPrice' | 'payee' | 'deptId' | 'dealTime' | 'acctBnk' | 'accountCity' | 'acctBrBnk')
  | ('insured' | 'insurerPhone' | 'insuredPeriod' | 'qeltFileRespVos')
/**
 * `unknown` takes any value, so the compiler does not check what stands under these extra keys.
 */
export type CarOfAllTypes = Partial<CarInfoVo> & { [Field in OwnField]?: unknown }

/**
 * A `title` entry has no key and heads the entries up to the next title. Some entries name the
 * keys of others: the trade mode lists `traderId` and `traderName` to clear, and the licence photo
 * maps to `vinNo` and `firstLicDt`. Renaming a key means following it through these settings too.
 */
export const formOfAllTypes: FormTemplateField<CarOfAllTypes>[] = [
  { type: 'title', label: '基本信息' },
  { type: 'text', name: 'vinNo', label: 'VIN码', inputType: 'vinNo', required: true },
  {
    type: 'to-page',
    name: 'carModelId',
    showValueKey: 'carBrand',
    label: '品牌车型',
    placeholder: '请选择',
    required: true,
    url: '/pages/gallery?shelf=Form',
    params: [{ name: 'vinNo', valueKey: 'vinNo', required: true }],
    // Passes on the mileage alone: `{ mileage: '3.82', vinNo: 'A' }` becomes `{ mileage: '3.82'
    // }`.
    gives: ({ mileage }) => ({ mileage }),
    disabledIsTo: true,
  },
  { type: 'car-color', name: 'appeColor', label: '车辆颜色', required: true },
  { type: 'date-picker', name: 'firstLicDt', label: '首次上牌日期', required: true },
  { type: 'text', name: 'mileage', label: '表显里程', inputType: 'digit', required: true },
  { type: 'select', name: 'fuelTyp', label: '燃料类型', options: choices('汽油', '纯电', '油电混动') },
  {
    type: 'select-multiple',
    name: 'tagIdList',
    label: '车辆标签',
    options: choices('一手车', '准新车', '原版原漆', '全程4S保养'),
    maxCount: 3,
  },
  { type: 'slot', name: 'carKeyNum', label: '钥匙数量', required: true },
  { type: 'text', name: 'carDescription', label: '车况说明', multiline: true, maxChars: 50, starred: true },

  { type: 'title', label: '价格信息' },
  { type: 'text', name: 'purcPrice', label: '采购价', inputType: 'money', required: true },
  {
    type: 'to-page',
    name: 'payee',
    label: '收款人信息',
    url: '/pages/gallery?shelf=Form',
    clear: true,
  },

  { type: 'title', label: '证件信息' },
  { type: 'aloneFile', label: '车辆照片', fileType: 'OUT', max: 9, required: true },
  {
    type: 'aloneFile',
    label: '行驶证',
    fileType: '142',
    ocrType: 'vehicleLicenseVEH',
    orcMap: [
      { ocrValueKey: 'vinNo', valueKey: 'vinNo' },
      { ocrValueKey: 'registerDate', valueKey: 'firstLicDt' },
    ],
  },
  { type: 'aloneFile', label: '检测报告', fileType: '1622', max: 3, sourceType: 'wx-file' },

  { type: 'title', label: '交易信息' },
  {
    type: 'select',
    name: 'ownerAccProperty',
    label: '交易模式',
    options: ownerAccPropertyClass.options,
    clearValueKey: ['traderId', 'traderName'],
  },
  { type: 'to-trade-page' },
  {
    type: 'select',
    name: 'deptId',
    label: '采购部门',
    isRequestData: true,
    requestInfo: { requestUrl: '/system/dept/treeselect', method: 'get' },
    valueKey: { value: 'id', label: 'label' },
    showValueKey: 'deptName',
  },
  { type: 'time-picker', name: 'dealTime', label: '成交时间', latest: dateTime },
  { type: 'select-bank', name: 'acctBnk', label: '开户银行' },
  { type: 'select-city', name: 'accountCity', label: '开户行城市', requiredBy: 'acctBnk', requiredAtValue: '.' },
  { type: 'select-branch', name: 'acctBrBnk', label: '开户行支行' },
  { type: 'file', label: '发票', fileType: '1042', ocrType: 'invoiceOcr', labelTip: '上传后自动识别' },

  { type: 'title', label: '保险信息' },
  {
    type: 'select',
    name: 'insured',
    label: '商业险',
    defaultValue: 'N',
    options: [
      { value: 'Y', label: '是' },
      { value: 'N', label: '否' },
    ],
  },
  {
    type: 'text',
    name: 'insurerPhone',
    label: '保险公司电话',
    inputType: 'phone',
    required: true,
    isClear: true,
    ...insured,
  },
  { type: 'date-picker', name: 'insuredPeriod', label: '保险期间', isRange: true, ...insured },
  { type: 'file', label: '保单', fileType: '121', max: 3, ...insured },
]

/**
 * Ids stand beside the text shown for them, as `deptId` beside `deptName`. The three tags just
 * reach the field's `maxCount`. Files are grouped by type: two photos under "OUT" and one PDF
 * under "1622"; the other file entries have no group here. `insured` is left out, which leaves
 * room for the template's default.
 */
export const carOfAllTypes: CarOfAllTypes = {
  vinNo: 'LMC3A8B26N0183294',
  carModelId: 5,
  carBrand: '沐川E5 2021款 1.5T 自动旗舰型',
  appeColor: '02',
  firstLicDt: '2021-03-05',
  mileage: '3.82',
  tagIdList: [1, 2, 3],
  purcPrice: '119500.00',
  payee: { receNm: '陆星野' },
  ownerAccProperty: 'PUBLIC',
  traderId: 12,
  traderName: '澜舟二手车经纪有限公司',
  deptId: 99,
  deptName: '城北收车部',
  carKeyNum: '2',
  qeltFileRespVos: [
    { fileType: 'OUT', filePathVoList: [samplePhoto(3), samplePhoto(4)] },
    { fileType: '1622', filePathVoList: [samplePdf] },
  ],
}
