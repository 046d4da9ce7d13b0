import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import UpdatePrompt from '@/app/UpdatePrompt.vue'
import { movedTo } from '@/areas/versions/versions'
import { offerUpdate, useUpdateCheck } from '@/composables/useUpdateCheck'
import { inFront } from '@/platform/lifecycle'
import { shownToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useUpdateStore } from '@/store/modules/update'
import { installPackage } from '@/utils/updatePackage'
import { byHand, settled } from '../support/screen'

const { installer, uptQuery } = vi.hoisted(() => ({
  installer: { download: vi.fn(), install: vi.fn() },
  uptQuery: vi.fn(),
}))
vi.mock('@/platform/installer', async (original) => ({
  ...(await original<object>()),
  takesWebPackages: false,
  loadInstaller: async () => installer,
}))
vi.mock('@/api/session', () => ({ uptQuery }))

beforeEach(() => {
  vi.resetAllMocks()
  setActivePinia(createPinia())
  void storage.remove('DOWN_FILE_URL')
  void storage.remove('UPDATE_REFUSED')
})
afterEach(() => vi.useRealTimers())

async function prompt(verUrl: string | undefined, forceUpdate = false) {
  await offerUpdate({ isUpdate: true, forceUpdate, verUrl })
  const root = document.createElement('div')
  createApp(UpdatePrompt, { offered: useUpdateStore().offered! }).mount(root)
  return root
}

async function startDownload(verUrl: string) {
  const host = byHand<string, string>()
  installer.download.mockImplementation(host.ask)
  const [putOff, upgrade] = (await prompt(verUrl)).querySelectorAll('button')
  upgrade!.click()
  upgrade!.click()
  await settled()
  return { downloads: host.asked, putOff: putOff! }
}

test.each([
  ['http://host/app.apk', '更新地址不安全'],
  ['https://host/app-2.6.0.wgt?sign=1', '无法通过系统校验'],
  [undefined, '暂无更新包的下载地址'],
])('%s is neither forced nor downloaded', async (url, reason) => {
  const root = await prompt(url, true)
  expect(root.textContent).toContain(reason)
  for (const button of root.querySelectorAll('button')) button.click()
  await settled()
  expect(useUpdateStore().open).toBe(false)
  expect(installer.download).not.toHaveBeenCalled()
})

test('what cannot be installed is said once a version, and again to a user who asks', async () => {
  const update = useUpdateStore()
  async function isSaid(version: string, asked?: boolean) {
    update.open = false
    await offerUpdate({ isUpdate: true, version, verUrl: 'https://host/app.wgt' }, asked)
    return update.open
  }
  expect([await isSaid('2.6.0'), await isSaid('2.6.0'), await isSaid('2.6.0', true)]).toEqual([true, false, true])
  expect(await isSaid('2.7.0')).toBe(true)
})

test('an update that is put off while it downloads waits for the next start', async () => {
  const { downloads, putOff } = await startDownload('https://host/app.apk')
  expect(downloads).toHaveLength(1)
  putOff.click()
  await downloads[0]!.answer('cache/update.apk')
  expect(storage.get('DOWN_FILE_URL')).toBe('cache/update.apk')
  expect(installer.install).not.toHaveBeenCalled()
})

test('the installer opens only in front, when the package no longer waits; its failure is told', async () => {
  const waitingAtInstall: unknown[] = []
  installer.install.mockImplementation(async () => {
    waitingAtInstall.push(storage.get('DOWN_FILE_URL'))
    throw new Error('not implemented')
  })
  await storage.set('DOWN_FILE_URL', 'cache/update.apk')
  inFront.value = false
  const installing = installPackage('cache/update.apk')
  await settled()
  expect(storage.get('DOWN_FILE_URL')).toBe('cache/update.apk')

  inFront.value = true
  await expect(installing).rejects.toThrow('无法打开系统安装程序')
  expect(waitingAtInstall).toEqual([undefined])
})

test.each([
  [true, false, 2],
  [true, true, 1],
  [false, false, 1],
])('a manual check (freeWhenCurrent %s, newer version %s) asks %i times for two taps', async (free, isUpdate, asks) => {
  vi.useFakeTimers()
  uptQuery.mockResolvedValue({ data: { isUpdate } })
  const check = useUpdateCheck({ freeWhenCurrent: free })
  await check()
  await check()
  expect(uptQuery).toHaveBeenCalledTimes(asks)
  expect(shownToast.value?.text).toBe(asks === 1 ? '系统正在下载更新，请勿频繁点击' : '当前已是最新版本')
  expect(useUpdateStore().open).toBe(isUpdate)

  vi.advanceTimersByTime(3000)
  await check()
  expect(uptQuery).toHaveBeenCalledTimes(asks + 1)
})

test.each([
  ['https://h/1.0.0/app-2.5.3.wgt', 'https://h/1.0.0/app-3.0.1.wgt'],
  ['https://h/app2.5.3.10.wgt?v=1.1.1', 'https://h/app3.0.1.wgt?v=1.1.1'],
  ['https://h/1.0.0/app.wgt', 'https://h/1.0.0/app3.0.1.wgt'],
  ['https://h/app-2.5.3.apk', 'https://h/app-2.5.3.apk'],
  [null, null],
])('moving %s to 3.0.1 gives %s', (verUrl, moved) =>
  expect(movedTo('3.0.1', { version: '2.5.3', verUrl })).toEqual({ version: '3.0.1', verUrl: moved }),
)

// The last one: it loads the modules anew.
test('a browser on a real back end pretends no installation', async () => {
  vi.stubEnv('VITE_API_URL', 'https://real.example/api')
  vi.resetModules()
  vi.doUnmock('@/platform/installer')
  const real = await import('@/utils/updatePackage').finally(vi.unstubAllEnvs)
  expect(await real.updateObstacle('https://host/app.apk')).toContain('浏览器中无法安装')
  await expect(real.installPackage('browser/update.apk')).rejects.toThrow('更新未安装')
})
