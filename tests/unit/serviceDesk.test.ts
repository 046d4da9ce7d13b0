/*
 * Checks what is passed to the service desk when its chat is opened, and that a missing key stops
 * it beforehand. The desk adapter is mocked, so its recorded arguments are the evidence, and a
 * bare object with open stands in for the page.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { openDeskChat } from '@/components/car-service-button/desk'
import type { Page } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'

/**
 * Hoisted so that the address is set before the imports run, for modules that read it while
 * loading.
 */
const desk = vi.hoisted(() => {
  vi.stubEnv('VITE_API_URL', 'https://api.example/api')
  return { deskChat: vi.fn() }
})
vi.mock('@/platform/serviceDesk', () => desk)

const page = { open: vi.fn() }
const openChat = () => openDeskChat(page as unknown as Page)

beforeEach(() => {
  vi.resetAllMocks()
  setActivePinia(createPinia())
})

test('the desk learns of the caller only the entries that have a value', async () => {
  vi.stubEnv('VITE_DESK_APP_KEY', '0123')
  vi.stubEnv('VITE_DESK_SALUTATION', '先生')
  Object.assign(useUserStore(), { compId: 12, userId: 34, nickName: '周启航', phonenumber: '13800001230' })
  desk.deskChat.mockResolvedValue('https://desk.example/chat?of=1')
  await openChat()

  // The uid is company and user joined as text, 12 and 34 giving 1234, not their sum. The further
  // entries travel as one JSON string.
  const [appKey, { data, ...caller }] = desk.deskChat.mock.lastCall!
  expect([appKey, caller]).toEqual(['0123', { uid: '1234', name: '周启航', title: '岫禾澜舟助手' }])
  expect(JSON.parse(data)).toEqual([
    { key: 'real_name', value: '周启航' },
    { key: 'mobile_phone', hidden: true, value: '13800001230' },
    { key: 'sex', label: '性别', index: 1, value: '先生' },
  ])
  // The chat link goes inside another page's address, so it has to be encoded.
  expect(page.open).toHaveBeenCalledWith(expect.stringContaining(encodeURIComponent('https://desk.example/chat?of=1')))
})

test('without a key, a real back end has no desk', async () => {
  vi.stubEnv('VITE_DESK_APP_KEY', '')
  await expect(openChat()).rejects.toThrow('在线客服暂未开通，请拨打 400-000-0000')
  expect(desk.deskChat).not.toHaveBeenCalled()
})
