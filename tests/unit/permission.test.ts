/*
 * Runs the permission store against plugins whose answers the tests give by hand. That keeps a
 * request pending long enough to see the explanation shown beside it, before the answer settles
 * the result. The phone's platform and the current set of pending questions are shared with the
 * mocks and start afresh before each test.
 */
import type { PermissionState } from '@capacitor/core'
import { createPinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { dialogs } from '@/platform/messages'
import { usePermissionStore } from '@/store/modules/permission'
import { byHand, settled } from '../support/screen'

/**
 * Hoisted because the mock factory below runs before ordinary constants of this module exist. The
 * factory returns this very object, so later changes to it reach the code that reads the device.
 */
const phone = vi.hoisted(() => ({ os: 'android', device: { androidSdk: 0 } }))
vi.mock('@/platform/device', () => phone)

/**
 * The plugin mocks read this variable at call time, so replacing it before a test is enough to
 * redirect them.
 */
let system = byHand<string, PermissionState>()
const openSettings = vi.fn()
vi.mock('@capacitor/camera', () => ({
  Camera: { requestPermissions: async () => ({ camera: await system.ask('camera') }) },
}))
vi.mock('@capacitor/filesystem', () => ({
  Filesystem: { requestPermissions: async () => ({ publicStorage: await system.ask('storage') }) },
}))
vi.mock('capacitor-native-settings', async (original) => ({
  ...(await original<object>()),
  NativeSettings: { open: openSettings },
}))

beforeEach(() => {
  // On SDK 29 a storage request does reach the system, unlike on 33, so tests that set nothing
  // themselves can wait for a question.
  Object.assign(phone, { os: 'android', device: { androidSdk: 29 } })
  system = byHand()
  dialogs.value = []
})

test.each([
  ['ios', 0, 'CAMERA'],
  ['web', 0, 'CAMERA'],
  ['android', 33, 'WRITE_EXTERNAL_STORAGE'],
  ['android', 29, 'CALL_PHONE'],
] as const)('%s %i is not asked for %s', async (os, androidSdk, name) => {
  Object.assign(phone, { os, device: { androidSdk } })
  const permission = usePermissionStore(createPinia())
  const result = permission.requestPermissions(name)
  // Checked before awaiting, while an explanation for an open request would still be visible.
  expect(permission.explanation).toBeUndefined()
  expect(await result).toBe(1)
})

test.each([
  ['granted', 1, false],
  ['prompt-with-rationale', 0, true],
  ['denied', -1, false],
] as const)('the answer %s gives %i; explained again: %s', async (state, code, explainsAgain) => {
  const permission = usePermissionStore(createPinia())
  const result = permission.requestPermissions('WRITE_EXTERNAL_STORAGE')
  await vi.waitUntil(() => system.asked[0])
  expect(permission.explanation?.title).toContain('存储空间')

  await system.asked[0]!.answer(state)
  expect(await result).toBe(code)
  expect(permission.explanation).toBeUndefined()
  expect(dialogs.value).toHaveLength(code === -1 ? 1 : 0)

  // The second request is never answered. Only its immediate effect counts: after
  // prompt-with-rationale the explanation returns, after granted or denied it does not.
  void permission.requestPermissions('WRITE_EXTERNAL_STORAGE')
  expect(!!permission.explanation).toBe(explainsAgain)
  await settled()
})

test('a request that the system fails counts as refused, and offers the settings', async () => {
  const result = usePermissionStore(createPinia()).requestPermissions('CAMERA')
  // A rejected plugin call must end in -1, the same result as denied, instead of rejecting the
  // caller's promise.
  await (await vi.waitUntil(() => system.asked[0])).fail(new Error('not implemented'))
  expect(await result).toBe(-1)
  dialogs.value[0]!.close('confirm')
  await vi.waitFor(() => expect(openSettings).toHaveBeenCalledOnce())
})
