import type { LiveUpdatePlugin } from '@capawesome/capacitor-live-update'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import UpdatePrompt from '@/app/UpdatePrompt.vue'
import { offerUpdate } from '@/composables/useUpdateCheck'
import { confirmStart } from '@/platform/installer'
import { shownToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useUpdateStore } from '@/store/modules/update'
import { installPackage } from '@/utils/updatePackage'
import { settled } from '../support/screen'

const { plugin, get } = vi.hoisted(() => {
  vi.stubEnv('VITE_UPDATE_PUBLIC_KEY', 'key')
  return { plugin: {} as LiveUpdatePlugin, get: vi.fn() }
})
vi.mock('@/platform/device', () => ({ isNative: true, os: 'ios', device: {} }))
vi.mock('@capacitor/core', async (original) => ({ ...(await original<object>()), CapacitorHttp: { get } }))
vi.mock('@capawesome/capacitor-live-update', () => ({ LiveUpdate: plugin }))

const PACKAGE = 'https://host/update-2.6.0.wgt'
const found = { isUpdate: true, forceUpdate: true, version: '2.6.0', verUrl: `${PACKAGE}?from=app` }
const note = (version: string, shell: string) => ({ status: 200, data: `${version}\n${shell}\nc2lnbmVk\n` })

/** A phone with a shell of 2.5.0 that runs 2.5.9: what the plugin's native half does to it. */
function makePhone() {
  const phone = {
    shell: '2.5.0',
    disk: new Set(['2.5.8', '2.5.9']),
    running: '2.5.9' as string | null,
    next: '2.5.9' as string | null,
    blocked: [] as string[],
    takenBack: null as string | null,
    isNeverReady() {
      phone.takenBack = phone.running
      phone.running = phone.next = null
    },
  }
  const download = vi.fn<LiveUpdatePlugin['downloadBundle']>(async ({ bundleId }) => void phone.disk.add(bundleId))
  const bundleIds = () => [...phone.disk]
  Object.assign(plugin, {
    getVersionName: async () => ({ versionName: phone.shell }),
    getCurrentBundle: async () => ({ bundleId: phone.running }),
    getDownloadedBundles: async () => ({ bundleIds: bundleIds() }),
    getBlockedBundles: async () => ({ bundleIds: phone.blocked }),
    deleteBundle: async ({ bundleId }) => void phone.disk.delete(bundleId),
    downloadBundle: download,
    async setNextBundle({ bundleId }) {
      if (!phone.disk.has(bundleId!)) throw new Error('bundle not found.')
      phone.next = bundleId
    },
    reload: async () => void (phone.running = phone.next),
    async ready() {
      const previousBundleId = phone.takenBack
      phone.takenBack = null
      if (previousBundleId) phone.blocked.push(previousBundleId)
      return { currentBundleId: phone.running, previousBundleId, rollback: !!previousBundleId }
    },
    addListener: async () => ({ remove: async () => {} }),
  } satisfies Partial<LiveUpdatePlugin>)
  return { phone, download }
}

let { phone, download } = makePhone()

beforeEach(() => {
  setActivePinia(createPinia())
  ;({ phone, download } = makePhone())
  get.mockReset().mockResolvedValue(note('2.6.0', '2.5.0'))
  for (const key of ['DOWN_FILE_URL', 'UPDATE_REFUSED', 'STARTED_VERSION'] as const) void storage.remove(key)
})

/** What a launch shows of the offered version, and its buttons. */
async function launch() {
  const update = useUpdateStore()
  update.open = false
  await offerUpdate(found)
  const root = document.createElement('div')
  if (update.open) createApp(UpdatePrompt, { offered: update.offered! }).mount(root)
  const tap = async (name: string) => {
    const button = [...root.querySelectorAll('button')].find(({ textContent }) => textContent?.includes(name))
    button!.click()
    await settled()
    await settled()
  }
  return { root, tap, update }
}

test('a forced version is downloaded with its signature, makes room, and runs after the restart', async () => {
  const { root, tap } = await launch()
  expect(root.querySelectorAll('button')).toHaveLength(1)
  await tap('立即升级')
  expect(get).toHaveBeenLastCalledWith(expect.objectContaining({ url: `${PACKAGE}.sig?from=app` }))
  expect(download).toHaveBeenCalledWith({ url: found.verUrl, bundleId: '2.6.0', signature: 'c2lnbmVk' })
  expect([phone.running, ...phone.disk]).toEqual(['2.6.0', '2.5.9', '2.6.0'])
  expect(storage.get('DOWN_FILE_URL')).toBeUndefined()
  await confirmStart('2.6.0')
  expect(phone.running).toBe('2.6.0')
})

test('an old package that came under a newer name is never confirmed', async () => {
  const ready = vi.spyOn(plugin, 'ready')
  await (await launch()).tap('立即升级')
  await confirmStart('2.4.0')
  expect(ready).not.toHaveBeenCalled()
})

test.each([
  ['Signature verification failed.', '无法通过系统校验', false],
  ['Bundle could not be downloaded.', '请检查网络和存储空间', true],
  ['write failed: ENOSPC (No space left on device)', '请检查网络和存储空间', true],
])('%s: the package is dropped, and the user goes on even without a forced version', async (fault, told, again) => {
  download.mockRejectedValue(new Error(fault))
  const { tap, update } = await launch()
  await tap('立即升级')
  expect(shownToast.value?.text).toContain(told)
  expect([phone.running, storage.get('DOWN_FILE_URL')]).toEqual(['2.5.9', undefined])
  await tap('稍后再说')
  expect(update.open).toBe(false)
  await launch()
  expect(update.open).toBe(again)
})

test('a version that never gets ready gives way to the one before, and is not offered here again', async () => {
  await (await launch()).tap('立即升级')
  phone.isNeverReady()
  await confirmStart('2.5.0')
  await confirmStart('2.5.9')
  expect([phone.running, ...phone.disk]).toEqual(['2.5.9', '2.5.9'])

  const { root, tap, update } = await launch()
  expect(root.textContent).toContain('未能在本机启动')
  await tap('继续使用')
  await launch()
  expect(update.open).toBe(false)
})

test('a version that has started before gets one more try after a start that was too slow', async () => {
  await (await launch()).tap('立即升级')
  await confirmStart('2.6.0')
  for (const next of ['2.6.0', '2.5.9']) {
    phone.isNeverReady()
    await confirmStart('2.5.0')
    expect(phone.running).toBe(next)
  }
})

test.each([
  ['has no signature', { status: 404, data: '<h1>Not Found</h1>' }, '无法通过系统校验'],
  ['needs a newer shell', note('2.6.0', '2.5.10'), '需要先安装新的App安装包'],
  ['holds the running version', note('2.5.9', '2.5.0'), '不比当前版本新'],
  ['would go back to an older version', note('2.5.8', '2.5.0'), '不比当前版本新'],
])('a package that %s is not offered as installable', async (_, answer, reason) => {
  get.mockResolvedValue(answer)
  const { root } = await launch()
  expect(root.textContent).toContain(reason)
  expect(root.textContent).not.toContain('立即升级')
})

test('a waiting package gives way to a shell that came from the store meanwhile', async () => {
  phone.disk.add('2.6.0')
  phone.shell = '2.7.0'
  await expect(installPackage('2.5.0/2.6.0.wgt')).rejects.toThrow('更新包安装失败')
  expect(phone.running).toBe('2.5.9')
})
