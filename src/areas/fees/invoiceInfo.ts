/*
 * Describes how an invoice is uploaded and how its data is displayed. The upload template copies
 * the answer of the reading into the form under unchanged keys. The section lists then show the
 * reading in a short or a full form, and the facts of the upload separately. The short and full
 * forms share their row objects, so a change to a shared row shows in both.
 */
import type { FeeInvoiceInfo, InvoiceReading } from '@/api/recognition'
import { INVOICE_FILE, invoiceCheckClass, invoiceStatusClass } from '@/codes/fees'
import { eachSection, type Row, type Sections } from '@/components/car-record-sheet/rows'
import type { FormTemplateField } from '@/utils/formTemplate'
import { formatTime } from '@/utils/time'

/** What the invoice screen answers: the invoice, and why its last reading was refused, if it was. */
export interface ReadInvoice extends FeeInvoiceInfo {
  errCode?: string
  errMsg?: string
}

/**
 * Used as both source and target key in `uploadTemplate`, so a field missing here is not mapped
 * into the form. `errCode` and `errMsg` are not among them.
 */
const readKeys: (keyof FeeInvoiceInfo)[] = [
  'uploadUserName',
  'uploadTime',
  'qeltFileRespVos',
  'applyNo',
  'ocrInvoiceInfoRspVo',
  'invoiceStatus',
  'invoiceCheckStatus',
]

export const uploadTemplate: FormTemplateField<ReadInvoice>[] = [
  {
    type: 'aloneFile',
    label: '上传发票信息',
    fileType: INVOICE_FILE,
    required: true,
    sourceType: 'camera,album,wx-file',
    ocrType: 'invoiceOcr',
    orcMap: readKeys.map((key) => ({ ocrValueKey: key, valueKey: key })),
  },
]

const buyer: Row<InvoiceReading>[] = [
  { label: '购买方名称', of: 'invoiceBcompany' },
  { label: '购买方纳税人识别号', of: 'invoiceBcode', copy: true },
]
/**
 * Kept as a single row, apart from `buyer`, because the full reading puts the seller's rows
 * between the two.
 */
const code: Row<InvoiceReading> = { label: '发票代码', of: 'invoiceId', copy: true }
const total: Row<InvoiceReading> = { label: '价税合计', of: 'invoiceTotalamountlower' }

export const shortReading: Sections<InvoiceReading> = [{ title: '发票信息', rows: [...buyer, code, total] }]

/**
 * The first section covers the invoice as a whole. The second entry builds a section for the
 * entries of `invoiceDetailInfoRspVos`, with the number in the title to tell them apart. The date
 * row takes a function because its value has to go through `formatTime` first.
 */
export const fullReading: Sections<InvoiceReading> = [
  {
    title: '发票信息',
    rows: [
      ...buyer,
      { label: '购买方地址电话', of: 'invoiceBaddress', copy: true },
      { label: '购买方开户行及账号', of: 'invoiceBaccount', copy: true },
      { label: '销售方名称', of: 'invoiceScompany' },
      { label: '销售方纳税人识别号', of: 'invoiceScode', copy: true },
      { label: '销售方地址电话', of: 'invoiceSaddress', copy: true },
      { label: '销售方开户及账号', of: 'invoiceSaccount', copy: true },
      { label: '校验码', of: 'invoiceVcode', copy: true },
      code,
      { label: '发票号码', of: 'invoiceNumber', copy: true },
      { label: '开票日期', of: (reading) => formatTime(reading.invoiceDate) },
      total,
      { label: '税额', of: 'invoiceTotaltax' },
    ],
  },
  eachSection('invoiceDetailInfoRspVos', (number) => ({
    title: `项目${number}`,
    rows: [
      { label: '项目明细', of: 'detailName' },
      { label: '规格型号', of: 'detailType' },
      { label: '数量', of: 'detailCount' },
      { label: '金额', of: 'detailAmount' },
      { label: '税率', of: 'detailRate' },
      { label: '税额', of: 'detailtax' },
    ],
  })),
]

/**
 * These rows read the upload record itself, not the reading inside it, hence the different type
 * from the lists above.
 */
export const uploadInfo: Sections<FeeInvoiceInfo> = [
  {
    title: '上传信息',
    rows: [
      { label: '发票文件', of: 'qeltFileRespVos', fileType: INVOICE_FILE, as: 'files' },
      { label: '上传人', of: 'uploadUserName' },
      { label: '上传时间', of: 'uploadTime' },
      { label: '发票状态', of: 'invoiceStatus', as: invoiceStatusClass },
      { label: '发票校验', of: 'invoiceCheckStatus', as: invoiceCheckClass },
    ],
  },
]
