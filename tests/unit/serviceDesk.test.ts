import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { openDeskChat } from '@/components/car-service-button/desk'
import { useUserStore } from '@/store/modules/user'

const desk = vi.hoisted(() => ({
  initSdk: async () => {},
  setUserInfo: vi.fn(),
  logout: vi.fn(),
  openServiceActivity: vi.fn(),
}))
vi.mock('@/platform/serviceDesk', () => ({ ServiceDesk: desk }))

beforeEach(() => {
  vi.resetAllMocks()
  vi.unstubAllEnvs()
  setActivePinia(createPinia())
  desk.logout.mockResolvedValue({ success: 1 })
})

test('a refused caller is logged out and set again, with only the entries that have a value', async () => {
  vi.stubEnv('VITE_DESK_SALUTATION', '先生')
  Object.assign(useUserStore(), { compId: 12, userId: 34, nickName: '周启航', phonenumber: '13800001230' })
  desk.setUserInfo.mockResolvedValueOnce({ code: 414 }).mockResolvedValue({ code: 200 })
  await openDeskChat()

  const { userId, data } = desk.setUserInfo.mock.lastCall![0]
  expect(userId).toBe('1234')
  expect(JSON.parse(data)).toEqual([
    { key: 'real_name', value: '周启航' },
    { key: 'mobile_phone', hidden: true, value: '13800001230' },
    { key: 'sex', label: '性别', index: 1, value: '先生' },
  ])
  expect(desk.openServiceActivity).toHaveBeenCalledOnce()
})

test.each([
  ['keeps refusing', async () => ({ code: 414 }), 2],
  ['has no native part', () => Promise.reject(new Error('not implemented')), 1],
])('a desk that %s ends in a message', async (_, answer, tries) => {
  desk.setUserInfo.mockImplementation(answer)
  await expect(openDeskChat()).rejects.toThrow('暂时无法连接在线客服')
  expect(desk.setUserInfo).toHaveBeenCalledTimes(tries)
  expect(desk.openServiceActivity).not.toHaveBeenCalled()
})
