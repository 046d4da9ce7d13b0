import type { FeeGroup } from '@/api/fees/filing'
import type { CompFee } from '@/api/lookups'
import { isFilled } from '@/utils/blanks'

// What the two pickers answer: a form field gets a `ToPageReply`, any other opener the fields to merge into its record.

export const NOTHING_CONFIGURED = '暂无数据，可联系管理员进行配置'

export function groupChoice({ id, groupName, expenseGroup }: FeeGroup, toPageKey?: string) {
  const value = { expenseGroupName: groupName, expenseGroupId: String(id ?? ''), expenseGroup }
  return toPageKey ? { toPageKey, value, showValue: groupName } : { ...value, feeId: '', feeNm: '' }
}

export function feeChoice(fee: CompFee, toPageKey?: string) {
  const { feeNm, catalogId, formId, expenseGroup, expenseGroupId, expenseGroupName } = fee
  const [id, group] = [String(fee.id ?? ''), { expenseGroupName, expenseGroupId }]
  if (!toPageKey) return { feeNm, feeId: id, catalogId, formId, ...group }
  // A fee without a group leaves the form's own as it is.
  const known = Object.entries({ ...group, expenseGroup }).filter(([, value]) => isFilled(value))
  return { toPageKey, value: { feeName: feeNm, feeItem: id, ...Object.fromEntries(known) }, showValue: feeNm }
}
