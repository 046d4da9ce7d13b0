/*
 * Describes the information sheet of a collection as data: sections of rows, each naming a field,
 * how to word it and when to show it. The options choose between the collection's own screen and
 * its appearance elsewhere, and whether the further rows are included. The conditions look at the
 * record, so one description serves collections in different states.
 */
import type { CollectionRecord } from '@/api/collections/records'
import { catalogues } from '@/codes/books'
import { collectionStatus, OFFLINE, payType, POS, PROOF, SCAN, shortPayType } from '@/codes/collections'
import { when, type Row, type Sections } from '@/components/car-record-sheet/rows'

/**
 * Gives the count itself, used as a truth value: no list and an empty list both hide the row.
 */
const hasChildren = (record: CollectionRecord) => record.receChildren?.length

/**
 * Rows that are left out until the sheet is unfolded; they then follow the main ones in the same
 * section.
 */
const foldingRows: Row<CollectionRecord>[] = [
  { label: '收款商户号', of: 'posName', show: (record) => record.payType === POS || record.payType === SCAN },
  { label: '发起人', of: 'applyName' },
  { label: '创建时间', of: 'createTime' },
  { label: '完成时间', of: 'finTime' },
  { label: '取消时间', of: 'updateTime', show: ({ sts }) => sts === 'N' || sts === 'ON' },
  { label: '收款备注', of: 'payRemarks', show: ({ supplyStatus }) => supplyStatus !== '01' },
  { label: '收款凭证', of: 'qeltFileDtoList', fileType: PROOF, as: 'files', show: (one) => one.payType === OFFLINE },
]

export interface InfoOptions {
  title?: string
  /** As the collection's own screen words it. */
  own?: boolean
  /**
   * Adds the folding rows to the first section.
   */
  unfolded?: boolean
}

/**
 * With `own`, the payment way has its full wording, the fee category is left out, and the payee
 * needs a name to be shown. Elsewhere the payee's row stays even without a name.
 */
export const collectionInfo = ({ title, own, unfolded }: InfoOptions): Sections<CollectionRecord> => [
  {
    title,
    rows: [
      { label: '收款单号', of: 'bizNo', copy: true },
      { label: '收款方式', of: 'payType', as: own ? payType : shortPayType },
      { label: '费用类型', of: 'feeTyp', as: catalogues, show: ({ modTyp }) => !own && modTyp === '02' },
      { label: '费用项', of: 'feeName' },
      { label: '本次收款金额', of: 'receAmount', as: 'amount' },
      { label: '待收款金额', of: 'incomeAmt', as: 'amount', show: hasChildren },
      { label: '待确认金额', of: 'confirmAmt', as: 'amount', show: hasChildren },
      { label: '收款状态', of: 'sts', as: collectionStatus },
      when(
        (record) => record.feeTyp === 'CAR_FEE',
        [
          { label: '关联车辆', of: 'carBrand' },
          { label: 'VIN码', of: 'vinNo', as: 'vin', copy: true },
        ],
      ),
      { label: '收款方', of: 'payeeName', show: ({ payeeName }) => !own || payeeName },
      { label: '收款账户', of: 'receAccNm', show: ({ receAccNm }) => receAccNm },
      { label: '收款商户号', of: 'posMercNo', show: ({ posMercNo }) => posMercNo },
      ...(unfolded ? foldingRows : []),
    ],
  },
  {
    title: '收款处理',
    // Only 'ON' has a handler and a reason to show, while the cancel time above also appears for
    // 'N'.
    show: ({ sts }) => sts === 'ON',
    rows: [
      { label: '处理人', of: 'handleNm' },
      { label: '取消原因', of: 'cancelReason' },
    ],
  },
]
