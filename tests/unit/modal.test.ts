import { expect, test, vi } from 'vitest'
import { useModal } from '@/components/car-modal/useModal'
import { dialogs } from '@/platform/messages'
import { $tab, goBack } from '@/platform/stack'
import { onPage, settled } from '../support/screen'

test('a second question takes the place of the first, and only it is answered, once', async () => {
  const showModal = onPage(useModal)
  const [first, second] = [vi.fn(), vi.fn()]
  showModal({ title: '删除车辆', content: '是否删除？', success: first })
  showModal({ content: '是否取消？', success: second })
  expect(dialogs.value.map(({ options }) => options)).toEqual([{ content: '是否取消？' }])

  const dialog = dialogs.value[0]!
  dialog.close('confirm')
  dialog.close('confirm')
  await settled()
  expect(first).not.toHaveBeenCalled()
  expect(second.mock.calls).toEqual([[{ confirm: true, cancel: false, content: null, errMsg: 'showModal:ok' }]])
})

test.each([
  ['the way back', goBack],
  ['another page', () => $tab.navigateTo('/pages/other')],
])('a question that is left by %s is not cancelled', async (_, leave) => {
  const success = vi.fn()
  onPage(useModal)({ content: '归属方不一致', success })
  leave()
  await settled()
  expect([dialogs.value, success.mock.calls]).toEqual([[], []])
})
