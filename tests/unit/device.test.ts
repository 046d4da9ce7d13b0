import { expect, test, vi } from 'vitest'
import { device, readDevice } from '@/platform/device'
import { shownToast } from '@/platform/messages'
import { callPhone } from '@/utils/sharing'

/**
 * vi.mock is moved above the imports, so the function that its factory uses has to be hoisted as
 * well.
 */
const read = vi.hoisted(() => vi.fn())
vi.mock('@capacitor/core', () => ({
  Capacitor: { isNativePlatform: () => true, getPlatform: () => 'android' },
  registerPlugin: () => ({ read }),
}))
vi.mock('@capacitor/device', () => ({ Device: { getInfo: async () => ({ manufacturer: 'Maker' }) } }))

test.each([
  ['Label', async () => ({ brand: 'Label' })],
  ['Maker', () => Promise.reject(new Error('not implemented'))],
])('the manufacturer stands in only for a brand that the phone does not tell: %s', async (brand, answer) => {
  // The first answer gives the brand directly; the second rejects, and the manufacturer 'Maker' is
  // used.
  read.mockImplementation(answer)
  await readDevice()
  expect(device.brand).toBe(brand)
})

test('a person without a number is not called, and the app says so', async () => {
  expect([await callPhone(null), shownToast.value?.text]).toEqual([false, '暂无联系电话'])
})
