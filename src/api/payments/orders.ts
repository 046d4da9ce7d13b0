import type { FileSlot } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, path, post, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** What main orders, sub-orders and batches all say of themselves. */
export interface PayFacts {
  ordNo?: string
  carOrderNo?: string
  paySts?: string
  /** "00" purchase, "01" commission, "04" other fees, "05" maintenance; a batch may be "06". */
  jrnType?: string
  /** "01" an ordinary payment, "02" that of a group purchase. */
  bizScene?: string
  payChannelSource?: string
  /** The number of a daily expense, which has no car order. */
  payChannelNo?: string
  feeType?: string
  settleType?: string
  purcTyp?: string
  ownerAccProperty?: string
  traderId?: Id
  traderName?: string
  brokerName?: string
  /** The trading body that a daily fee is booked to. */
  feeAttributeName?: string
  vinNo?: string
  carBrand?: string
  purcPriceRisk?: string
  sellPriceRisk?: string
  recAcctType?: string
  createDate?: string
}

/** What the paying form writes into an order before it is sent back whole. */
interface PayEntries {
  /** "05" by hand, "06" e-account, "07" bank-direct. */
  payMode?: string
  payAmount?: Amount
  handleRemark?: string
  paymentType?: string
  /** The way of a payment by hand, from the catalogue PAY_FEE. */
  offlinePayforType?: Id
  paymentTime?: string
  /** Stored paths, joined by commas. */
  proof?: string
  /** "173" holds the payee's code, "1003" the proof of a payment by hand or the grounds of another. */
  qeltFileDtoList?: FileSlot[] | null
  feeAttribute?: Id
  accId?: Id
  /** The trader whose e-account pays a fee. */
  payId?: Id
  bankDeposit?: string
  wpqPayId?: Id
  accAvailBal?: Amount
  recId?: Id
  receBankAcctNo?: string
  /** The payee's bank. */
  receBankAcctNm?: string
  receBankBranchNm?: string
  receBankBranchCode?: string
  accountProvince?: string
  accountCity?: string
  selectBankProCity?: string
  /** These two belong to the former mode "02". */
  receBankAcctType?: string
  tel?: string
}

/** One payment towards a payment order. */
export interface PaySubOrder extends PayFacts, PayEntries {
  /** "Y": it is paid with its batch, never alone. */
  batchPayFlg?: string
  feeItemTyp?: string
  /** For its claimant the fee item of a "04" payment; for the cashier the way of a payment by hand. */
  dictLabel?: string
  tradeBodyName?: string
  tradePersonName?: string
  createBy?: string
  payApplyRemarks?: string
  /** "0101" holds what came with the application. */
  payApplyQeltFileDtoList?: FileSlot[] | null
  receNm?: string
  recAcctInfoType?: string
  handlerNm?: string
  handleDate?: string
  wpqBankCode?: string
  /** The name of the account that paid. */
  payNm?: string
  payBankAcctNo?: string
  /** The paying bank and the serial number of a payment by hand. */
  payBankName?: string
  payNo?: string
  /** The serial number of any other. */
  outTradeNo?: string
  updateBy?: string
  updateDate?: string
  reviewResults?: string
  /** The reason of a refusal, or the opinion of a review. */
  remarks?: string
}

/** What is owed for a purchase, a commission or a claim. */
export interface PayMainOrder extends PayFacts {
  feeCode?: string
  leftFrontPic?: string
  purcCarReplaceFlg?: string
  purcPrice?: Amount
  purcReplaceCarVinNo?: string
  replaceCarPurcDdtAmt?: Amount
  totalPayAmount?: Amount
  paidAmount?: Amount
  unpaidAmount?: Amount
  payRefundAmt?: Amount
  payRefundSts?: string
  replContractId?: Id
  replContractName?: string
  replContractPath?: string
  payOpenElecFlag?: boolean
  orderTime?: string
  recInfo?: string
  feeCollectStr?: string
  children?: PaySubOrder[] | null
}

/** A main order as its claim sees it. */
export interface FeeApplyPayView extends Pick<
  PayMainOrder,
  'jrnType' | 'totalPayAmount' | 'unpaidAmount' | 'payRefundAmt' | 'payRefundSts' | 'children'
> {
  feeBatchNo?: string
}

export interface PayListQuery {
  jrnType?: string
  batchPay?: string
  settleType?: string
  createBy?: string
  payRefundStsList?: string[]
  feeType?: string
  receNm?: string
  /** These two bound the day of the application. */
  latestUpdateDateStart?: string
  latestUpdateDateEnd?: string
  traderId?: Id
  startPaymentTime?: string
  endPaymentTime?: string
  feeId?: Id
  feeNm?: string
  refundFeeId?: Id
  refundFeeName?: string
  formId?: Id
}

export interface PayBackRow {
  /** The id of the collection that takes the money in. */
  pidOrdId?: Id
  bizNo?: string
  outTradeNo?: string
  sts?: string
  totalAmount?: Amount
  feeName?: string
}

export interface PayBackRequest {
  ordNo?: string
  carOrderNo?: string
  feeCode?: string
  feeTyp: 'CAR_FEE'
  payMode: '07'
  payAmount?: Amount
  payeeId?: Id
  feeNm?: string
  feeId?: Id
  payRemarks?: string
}

export const mobilePayInfo = (
  query: PayListQuery & PageQuery & { paySts: string; carInfo: string; jrnBigType: string },
) =>
  get<PageResult<PayMainOrder> | null>('/manage/vorn/purchase/mobilePayInfo', {
    ...query,
    payRefundStsList: query.payRefundStsList?.join(','),
  })

/** A main order or a sub-order, as the number says. */
export const purchaseInfo = <Order extends PayMainOrder | PaySubOrder>(ordNo?: string) =>
  get<Order | null>(path`/manage/vorn/purchase/${ordNo}`)
export const purchaseNewFeeApply = (ordNo?: string) =>
  get<FeeApplyPayView | null>(path`/manage/vorn/purchase/newFeeApply/${ordNo}`)

export const cancelPay = (data: { carOrderNo?: string; ordNo?: string }) =>
  submit('/manage/vorn/purchase/cancelPay', data)
export const purcPaySubOrdSplit = (data: { ordNo?: string; splitAmt: Amount }) =>
  submit('/mngApp/vorn/purchase/purcPaySubOrdSplit', data)

/** `payType`: "02" a sale's receipt, "07" a bank-direct payment, "03" any other. Several files are joined by commas. */
export const downloadProof = (data: { ordNo?: string; payType: '02' | '03' | '07' }) =>
  post<{ fileUrl?: string; filePath?: string } | null>('/manage/payProof/download', data)
export const proofReUpload = (data: { ordNo?: string; proof: string }) =>
  post('/manage/vorn/purchase/proofReUpload', data)

export const payRefundList = (data: PageQuery & { jrnNo: string }) =>
  post<PageResult<PayBackRow> | null>('/manage/vorn/standard/payRefundList', data)
export const createPayRefundOrd = (data: PayBackRequest) =>
  submit<{ id?: Id; prBizNo?: string } | null>('/manage/vorn/standard/createPayRefundOrd', data)
