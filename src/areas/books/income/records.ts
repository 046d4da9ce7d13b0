import type { AddIncomeQuery, AddIncomeRecord } from '@/api/books/income'
import { dateTime } from '@/utils/time'

/** Without the list's search text. */
export const emptyIncomeQuery = (): AddIncomeQuery => ({
  carIncomeList: [],
  statusList: [],
  feeAmtBegin: '',
  feeAmtEnd: '',
  carBrand: '',
  vinNo: '',
  startTime: '',
  endTime: '',
})

/** Nothing fills these, but a new record is expected to have them. */
const unused = { payAmount: '', feeItem: '', traderName: '', traderId: '', mtCompNm: '' }

export const newIncome = (): AddIncomeRecord => ({
  ...unused,
  feeTyp: 'CAR_EXPENSES',
  expenseGroup: 'NOT_GROUP',
  expenseGroupName: '',
  expenseGroupId: '',
  feeId: '',
  feeNm: '',
  formId: '',
  feeDetailForm: '',
  carOrderNo: '',
  carBrand: '',
  feeAmt: '',
  feeAttribute: '',
  incomeModId: '',
  dealTime: dateTime(),
  remarks: '',
  qeltFileDtoList: [],
})
