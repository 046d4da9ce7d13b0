import { expect, test, vi } from 'vitest'
import { loadStorage, storage } from '@/platform/storage'

const disks = vi.hoisted(() => ({ preferences: new Map<string, string>(), secure: new Map<string, string>() }))
vi.mock('@/platform/device', () => ({ isNative: true }))
vi.mock('@capacitor/preferences', () => ({ Preferences: diskOf(disks.preferences) }))
vi.mock('capacitor-secure-storage-plugin', () => ({ SecureStoragePlugin: diskOf(disks.secure) }))

function diskOf(values: Map<string, string>) {
  const known = (key: string) => values.has(key) || Promise.reject(new Error('no such item'))
  return {
    keys: async () => ({ keys: [...values.keys()] }),
    get: async ({ key }: { key: string }) => (await known(key)) && { value: values.get(key) },
    remove: async ({ key }: { key: string }) => (await known(key)) && values.delete(key),
  }
}

test.each([
  ['installed again, drops', [], undefined],
  ['started again, keeps', [['STARTED_VERSION', '"2.5.3"']], 'secret'],
] as const)('an app that is %s the token of its secure store', async (_, preferences, token) => {
  disks.preferences.clear()
  for (const [key, value] of preferences) disks.preferences.set(key, value)
  disks.secure.set('App-Token', '"secret"')
  await loadStorage()
  expect(storage.get('App-Token')).toBe(token)
  expect(disks.secure.has('App-Token')).toBe(!!token)
})
