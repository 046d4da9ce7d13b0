/*
 * Prepares an invoice application, states which fields it must have, and sends it. `applicationOf`
 * fills the form from known data, `invoiceRules` checks it, and `applyOnce` sends it and describes
 * how to recognise it among the existing records.
 */
import dayjs from 'dayjs'
import { invoiceApply, queryInvoiceRecordList } from '@/api/services/invoices'
import type { InvoiceApplyRecord, InvoicePrefill, InvoiceRecord } from '@/api/services/invoices'
import { makeOnce } from '@/composables/once'
import type { Rules } from '@/composables/useChecks'
import { refuse } from '@/platform/messages'
import { compareAmounts, money } from '@/utils/money'
import type { Id } from '@/utils/request'

/**
 * Category, heading type and remarks start the same whatever is known. The other fields fall back
 * just on null or undefined, so an empty text or an amount of 0 in the known data is kept.
 */
export const applicationOf = (ordList: string[], known?: Partial<InvoicePrefill> | null): InvoiceApplyRecord => ({
  invoiceCategory: '01',
  headType: 'C',
  compName: known?.compName ?? '',
  socialCreditCode: known?.socialCreditCode ?? '',
  openAccName: known?.openAccName ?? '',
  accountNo: known?.accountNo ?? '',
  detailAddress: known?.detailAddress ?? '',
  compPhone: known?.compPhone ?? '',
  remarks: '',
  invoiceAmount: known?.invoiceAmount ?? 0,
  emailAddress: known?.emailAddress ?? '',
  invoiceContent: known?.invoiceContent ?? '',
  ordList,
})

/**
 * Bank and registration details are demanded for category '01' alone, which is also the one a new
 * application starts with.
 */
const requiredIf = ({ invoiceCategory }: InvoiceApplyRecord) => invoiceCategory === '01'

export const invoiceRules = {
  invoiceCategory: { required: '请选择发票类型' },
  headType: { required: '请选择抬头类型' },
  compName: { required: '请填写发票抬头' },
  socialCreditCode: { required: '请填写单位税号' },
  openAccName: { required: '请填写开户银行', requiredIf },
  accountNo: { required: '请填写银行账户', requiredIf },
  detailAddress: { required: '请填写注册地址', requiredIf },
  compPhone: { required: '请填写注册电话', requiredIf },
  emailAddress: { required: '请填写电子邮箱' },
} satisfies Rules<InvoiceApplyRecord>

/**
 * A row counts as like this one if the amount is equal and it is at most 7 whole days old: 7 days
 * and 23 hours still count as 7, 8 days do not. The negated comparison also lets a row with an
 * unreadable date through.
 */
export const applyOnce = (done: (made?: { id?: Id }) => unknown) =>
  makeOnce({
    of: (_application: InvoiceApplyRecord) => queryInvoiceRecordList({ pageNum: 1, pageSize: 100 }),
    id: (row: InvoiceRecord) => row.id,
    // Services have fixed prices, so older invoices have the same amount.
    like: (row, { invoiceAmount }) =>
      !compareAmounts(row.invoiceAmount, invoiceAmount) && !(dayjs().diff(row.applyTime, 'day') > 7),
    tell: (row) => [money(row.invoiceAmount), row.invoiceContent, row.applyTime],
    send: async (application) => (await invoiceApply(application)) ?? refuse('未收到提交结果，请重试'),
    done,
  })
