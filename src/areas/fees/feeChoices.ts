import type { FeeGroup } from '@/api/fees/filing'
import type { CompFee } from '@/api/lookups'

// What the two pickers answer: a form field gets a `ToPageReply`, any other opener the fields to merge into its record.

export const NOTHING_CONFIGURED = '暂无数据，可联系管理员进行配置'

export function groupChoice({ id, groupName, expenseGroup }: FeeGroup, toPageKey?: string) {
  const value = { expenseGroupName: groupName, expenseGroupId: String(id ?? ''), expenseGroup }
  return toPageKey ? { toPageKey, value, showValue: groupName } : { ...value, feeId: '', feeNm: '' }
}

/** A form that asks for the fees of one kind of group has that group locked. */
export function feeChoice(fee: CompFee, toPageKey?: string, lockedGroup?: string) {
  const { feeNm, catalogId, formId, expenseGroup, expenseGroupId, expenseGroupName } = fee
  const [id, group] = [String(fee.id ?? ''), { expenseGroupName, expenseGroupId }]
  if (!toPageKey) return { feeNm, feeId: id, catalogId, formId, ...group }
  const own = (expenseGroup || !lockedGroup) && { ...group, expenseGroup }
  return { toPageKey, value: { feeName: feeNm, feeItem: id, ...own }, showValue: feeNm }
}
