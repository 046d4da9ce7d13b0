import type { FeeInvoiceInfo } from '@/api/recognition'
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import type { Id } from '@/utils/request'

// A claim is a tree: the claim, a group for each car or one for all daily fees, and the groups' fee items.

/** What a payee record shares with a claim, into which it is flattened. */
export interface PayeeFacts {
  recAcctInfoType?: string
  recName?: string
  recPhone?: string
  recIdCardNo?: string
  recIdCardStDate?: string
  /** A day, or 长期. */
  recIdCardEdDate?: string
  recCardNo?: string
  recBnkNm?: string
  /** "pos" and "opp" are the sides of the ID card, "173" holds payment codes. */
  qeltFileRespVos?: FileSlot[] | null
}

export interface FeeRecInfo extends PayeeFacts {
  /** Null while a claim has no payee. */
  id?: Id | null
  defaultFlg?: string
  qeltFileDtoList?: FileSlotSubmit[] | null
}

/** What a group takes over from the item that it is made of. */
interface Placement {
  carOrderNo?: string
  /** Brand and model, else the VIN. */
  carBrand?: string
  vinNo?: string
  /** The car's trading party, not the claim's payee. */
  payeeId?: Id
  traderName?: string
  traderTyp?: string
  catalogTyp?: string
  feeTyp?: string
  expenseGroup?: string
  /** The maintenance company. */
  mtCompNm?: string | null
}

export interface ExpFeeItem extends Placement {
  expenseGroupId?: Id
  expenseGroupName?: string
  groupSubType?: string | null
  /** The id of a `CompFee`, as text. */
  feeItem?: string
  feeName?: string | null
  feeAmount?: Amount
  payApplyBeginTime?: string
  payApplyEndTime?: string
  payApplyRemarks?: string
  qeltFileRespVos?: FileSlot[] | null
  qeltFileDtoList?: FileSlotSubmit[] | null
  feeApplyInvoiceInfoVoList?: FeeInvoiceInfo[] | null
  /** The cars that the claim held when the item was entered. */
  selectedCarList?: string[]
  /** The place of an item that comes back from editing. */
  carIndex?: number
  feeIndex?: number

  // Only in answers.
  showMtCompNm?: string
  showExpenseGroupName?: string
  /** The vouchers once more: the claim card reads this one, the item's own screen the plural. */
  qeltFileRespVo?: FileSlot[] | null
}

export interface FeeApplyInfo extends Placement {
  expFeeItemVos?: ExpFeeItem[] | null

  // Only in answers.
  carId?: Id
  compName?: string
  carPic?: string
  carPicUrl?: string
  ordCrtTm?: string
}

export interface FeeApply extends PayeeFacts {
  feeTyp?: string
  settleType?: string
  /** The owner of the fee. */
  traderId?: Id
  traderName?: string
  recInfoId?: Id | null
  feeApplyInfoList?: FeeApplyInfo[] | null
  feeInvoiceInfoVos?: FeeInvoiceInfo[] | null
  applyFileDtoList?: FileSlotSubmit[] | null
  applyFileRespVos?: FileSlot[] | null
  applyRemarks?: string
  /** The batch that this one replaces. */
  lastBatchNo?: string
  /** Only in a draft: the payee as it was chosen. */
  collInfo?: FeeRecInfo

  // No screen shows these; they travel along, into new items too.
  carBrand?: string
  feeItem?: string
  expenseGroup?: string
  mtCompNm?: string | null
  payAmount?: string

  // Only in answers. A claim that is submitted again carries them back.
  taskBatchNo?: string
  ordTaskId?: string
  procInsId?: string
  carOrderNo?: string
  feeAmount?: Amount
  applyName?: string
  deptName?: string
  createTime?: string
  carAssessResult?: string
  payStatus?: string
  paySubOrdNo?: string
  refuseReason?: string
  lastRefuseReason?: string
  /** "1" while it may still be submitted again. */
  validFlg?: string
  auditOpinion?: string
  /** A supplementary agreement. */
  replContractId?: Id
  replContractName?: string
  replContractPath?: string
  /** The groups, in an answer without `feeApplyInfoList`. */
  purchaseOrdCarRspVoList?: FeeApplyInfo[] | null
}

export interface DuplicateFeeWarning {
  warnFlag?: boolean
  warnMsgList?: string[] | null
}
