import type { DuplicateFeeWarning } from '@/api/fees/records'
import { confirm, Reported, withMask } from '@/platform/messages'

/**
 * For an action's `check`: asks for fees that may have been claimed before, and ends the action unless there are none
 * or the user goes on. Under its mask nothing can be changed that the question was about.
 */
export async function checkDuplicateFees(
  ask: () => Promise<DuplicateFeeWarning | null | undefined>,
  confirmText = '继续提交',
) {
  const warning = await withMask('', ask)
  if (!warning?.warnFlag) return
  const lines = (warning.warnMsgList ?? []).map((text, at) => `${at + 1}. ${text ?? ''}`)
  const content = ['以下车辆费用可能重复报销，请核实后继续操作：', ...lines].join('\n\n')
  const question = { title: '提示', content, cancelText: '我再看看', confirmText, closeOnShade: true }
  if (!(await confirm({ ...question, textAlign: 'left' }))) throw new Reported()
}
