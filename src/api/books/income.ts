import type { FormValues, StoredForm } from '@/api/forms'
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** An extra income on a car, such as a lender's rebate. */
export interface AddIncomeRecord {
  id?: Id
  /** "N" unfinished, "S" waiting for its confirmation, "Y" confirmed. */
  status?: string
  ordTaskNo?: string
  feeTyp?: string
  expenseGroup?: string
  expenseGroupId?: Id
  expenseGroupName?: string
  feeId?: Id
  feeNm?: string
  catalogId?: Id
  /** The fee item's detail form, if it has one. */
  formId?: Id
  /** That form's values; an empty text until it is filled. */
  feeDetailForm?: FormValues | string | null
  carOrderNo?: string
  carBrand?: string
  vinNo?: string
  feeAmt?: Amount
  /** The body that collects it. */
  feeAttribute?: Id
  incomeModId?: Id
  dealTime?: string
  remarks?: string
  qeltFileRespVos?: FileSlot[] | null
  qeltFileDtoList?: FileSlotSubmit[] | null
  /** The back end's texts for a row of the list. */
  feeName?: string
  formFirstNm?: string
}

export interface AddIncomeQuery {
  carIncomeList: Id[]
  statusList: string[]
  feeAmtBegin: string
  feeAmtEnd: string
  carBrand: string
  vinNo: string
  startTime: string
  endTime: string
  /** The list's search text. */
  carBrandAndVin?: string
}

export const addIncomeList = (data: AddIncomeQuery & PageQuery) =>
  post<PageResult<AddIncomeRecord> | null>('/order/feeManage/addIncomeList', data)
export const addIncomeDetail = (data: { id: Id }) =>
  post<AddIncomeRecord | null>('/order/feeManage/addIncome/detail', data)
export const addIncomeCommint = (data: AddIncomeRecord) => post('/order/feeManage/addIncome/commint', data)
export const addIncomeVerify = (data: AddIncomeRecord) => post('/order/feeManage/addIncome/verify', data)
export const addIncomeDelete = (data: { id?: Id }) => post('/order/feeManage/addIncome/delete', data)
export const formInfo = (data: { formId: Id }) => post<StoredForm | null>('/order/feeManage/query/formInfo', data)
