import type { Rule } from '@/composables/useChecks'

const MOST_DAYS = 1000

export function cleanDays(typed: string) {
  const days = Math.min(Number(typed.replace(/\D/g, '')), MOST_DAYS)
  return days ? String(days) : ''
}

/** A reminder lies beyond the days that the car has been in stock. */
export const reminderRule: Rule<{ inventoryDays: string; inventoryReminderCycle: string }> = {
  required: '库龄提醒天数不能为空',
  pattern: [/^[1-9]\d*$/, '请输入正整数'],
  fault: ({ inventoryDays, inventoryReminderCycle }) =>
    Number(inventoryDays) >= Number(inventoryReminderCycle) && '库龄提醒天数不允许低于当前库存天数',
}
