import { expect, test, vi } from 'vitest'
import { useModal } from '@/components/car-modal/useModal'
import { dialogs } from '@/platform/messages'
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
