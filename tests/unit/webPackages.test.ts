/*
 * Plays the life of an app update against a simulated phone: offer, signature check, download,
 * switch to the new bundle, and fall back when it does not start. The update code talks to a
 * mocked plugin whose methods read and change one `phone` object, while `get` answers the requests
 * for signature files. Most tests go through `launch`, tap a button of the prompt, and then
 * compare the phone, the storage or the prompt with what is expected. Repeated launches within a
 * test share that state, which `beforeEach` renews. The last test runs the packaging script as a
 * process of its own.
 */
import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import type { LiveUpdatePlugin } from '@capawesome/capacitor-live-update'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import UpdatePrompt from '@/app/UpdatePrompt.vue'
import { offerUpdate } from '@/composables/useUpdateCheck'
import { confirmStart } from '@/platform/installer'
import { shownToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useUpdateStore } from '@/store/modules/update'
import { installPackage } from '@/utils/updatePackage'
import { makePackage } from '../../scripts/package.mjs'
import { makeKeys } from '../../scripts/packageKeys.mjs'
import { settled } from '../support/screen'

/**
 * Hoisted above the imports, because the mock factories below need both objects and the
 * environment must hold a key while the imported modules load. The real key can replace it only
 * later, since `makeKeys` is itself an import.
 */
const { plugin, get } = vi.hoisted(() => {
  vi.stubEnv('VITE_UPDATE_PUBLIC_KEY', 'key')
  return { plugin: {} as LiveUpdatePlugin, get: vi.fn() }
})
vi.mock('@/platform/device', () => ({ isNative: true, os: 'ios', device: {} }))
vi.mock('@capacitor/core', async (original) => ({ ...(await original<object>()), CapacitorHttp: { get } }))
vi.mock('@capawesome/capacitor-live-update', () => ({ LiveUpdate: plugin }))

const PACKAGE = 'https://host/update-2.6.0.wgt'
/**
 * The address carries a query on purpose: the signature is expected at
 * `update-2.6.0.wgt.sig?from=app`, with the suffix before the question mark.
 */
const found = { isUpdate: true, forceUpdate: true, version: '2.6.0', verUrl: `${PACKAGE}?from=app` }
const { privateKey, publicKey } = makeKeys()
vi.stubEnv('VITE_UPDATE_PUBLIC_KEY', publicKey)
const note = (version: string, shell: string) => ({
  status: 200,
  data: makePackage({ folder: 'tests/support', version, shell, privateKey }).note,
})
const signed = note('2.6.0', '2.5.0')

/** A phone with a shell of 2.5.0 that runs 2.5.9: what the plugin's native half does to it. */
function makePhone() {
  const phone = {
    shell: '2.5.0',
    disk: new Set(['2.5.8', '2.5.9']),
    running: '2.5.9' as string | null,
    next: '2.5.9' as string | null,
    blocked: [] as string[],
    takenBack: null as string | null,
    // Mimics a rollback: the failed bundle is remembered for `ready`, and null for both fields
    // means that the web files built into the shell run again.
    isNeverReady() {
      phone.takenBack = phone.running
      phone.running = phone.next = null
    },
  }
  const download = vi.fn<LiveUpdatePlugin['downloadBundle']>(async ({ bundleId }) => void phone.disk.add(bundleId))
  const bundleIds = () => [...phone.disk]
  // Fills the hoisted object instead of replacing it, as the mocked module keeps handing out that
  // same object. Each new phone overwrites the methods of the last one.
  Object.assign(plugin, {
    getVersionName: async () => ({ versionName: phone.shell }),
    getCurrentBundle: async () => ({ bundleId: phone.running }),
    getDownloadedBundles: async () => ({ bundleIds: bundleIds() }),
    getBlockedBundles: async () => ({ bundleIds: phone.blocked }),
    deleteBundle: async ({ bundleId }) => void phone.disk.delete(bundleId),
    downloadBundle: download,
    // Changes only what runs next; `running` follows on `reload`. An id that is not on the disk,
    // null included, is rejected.
    async setNextBundle({ bundleId }) {
      if (!phone.disk.has(bundleId!)) throw new Error('bundle not found.')
      phone.next = bundleId
    },
    reload: async () => void (phone.running = phone.next),
    // Reports a rollback once: `takenBack` is cleared here, so a second call answers `rollback:
    // false`, while the id stays in `blocked`.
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
  // The reset also drops one-time answers that an earlier test queued but did not use.
  get.mockReset().mockResolvedValue(signed)
  for (const key of ['DOWN_FILE_URL', 'UPDATE_REFUSED', 'STARTED_VERSION'] as const) void storage.remove(key)
})

/** What a launch shows of the offered version, and its buttons. */
async function launch() {
  const update = useUpdateStore()
  // Closed first, so that `open` afterwards tells whether this launch opened the prompt. If it did
  // not, `root` stays empty and `tap` would throw.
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
  expect(download).toHaveBeenCalledWith({ url: found.verUrl, bundleId: '2.6.0', signature: signed.data.split('\n')[2] })
  // The phone began with 2.5.8 and 2.5.9 on its disk. 2.5.8 is gone to make room, while 2.5.9
  // stays as the one to fall back to.
  expect([phone.running, ...phone.disk]).toEqual(['2.6.0', '2.5.9', '2.6.0'])
  expect(storage.get('DOWN_FILE_URL')).toBeUndefined()
  await confirmStart('2.6.0')
  expect(phone.running).toBe('2.6.0')
})

test.each([
  ['is missing', { status: 404, data: '<h1>Not Found</h1>' }],
  ['is locked', { status: 403, data: { code: 'AccessDenied' } }],
  ['is asked for too often', { status: 429, data: '' }],
  ['is answered with a page', { status: 200, data: '<!doctype html>' }],
  ['is that of an older package', note('2.5.8', '2.5.0')],
])('a forced version whose signature file %s is installed from the next start on', async (_, answer) => {
  // Holds for one request only. The second launch gets the valid `signed` answer again, so a bad
  // answer must not be remembered against the version.
  get.mockResolvedValueOnce(answer)
  await launch()
  await (await launch()).tap('立即升级')
  expect(phone.running).toBe('2.6.0')
})

test.each([
  ['Signature verification failed.', '无法通过系统校验'],
  ['Bundle could not be downloaded.', '请检查网络和存储空间'],
  ['write failed: ENOSPC (No space left on device)', '请检查网络和存储空间'],
])('%s: the package is dropped, and even a forced version waits for the next start', async (fault, told) => {
  download.mockRejectedValue(new Error(fault))
  const { tap, update } = await launch()
  await tap('立即升级')
  expect(shownToast.value?.text).toContain(told)
  expect([phone.running, storage.get('DOWN_FILE_URL')]).toEqual(['2.5.9', undefined])
  await tap('稍后再说')
  expect(update.open).toBe(false)
  await launch()
  expect(update.open).toBe(true)
})

test('a version that never gets ready gives way to the one before, and is not offered here again', async () => {
  await (await launch()).tap('立即升级')
  phone.isNeverReady()
  // The shell's own 2.5.0 is running after the rollback, so this first call has to bring 2.5.9
  // back. The second is the start of 2.5.9 itself.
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
  // The confirmed start of 2.6.0 earns one retry: the first rollback leads to 2.6.0 again. That
  // retry is never confirmed, so the second rollback leads to 2.5.9.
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
  ['is an old one, renumbered', { ...signed, data: signed.data.replace('2.6', '2.7') }, '无法通过系统校验'],
  ['would go back to an older version', note('2.5.8', '2.5.0'), '不比当前版本新'],
])('a package that %s is not offered as installable', async (_, answer, reason) => {
  // Unlike a one-time answer, this one stays for every request, so asking again cannot turn the
  // package into an installable one.
  get.mockResolvedValue(answer)
  const { root } = await launch()
  expect(root.textContent).toContain(reason)
  expect(root.textContent).not.toContain('立即升级')
})

test('a waiting package gives way to a shell that came from the store meanwhile', async () => {
  // With the bundle on the disk, `setNextBundle` would accept it. The refusal therefore has to
  // come from the shell, which at 2.7.0 is newer than the package.
  phone.disk.add('2.6.0')
  phone.shell = '2.7.0'
  await expect(installPackage('2.5.0/2.6.0.wgt')).rejects.toThrow('更新包安装失败')
  expect(phone.running).toBe('2.5.9')
})

const API = 'https://host/api'
test.each([
  ['http://host/api', 'VITE_API_URL', publicKey],
  ['', 'VITE_API_URL', publicKey],
  [API, 'VITE_RSA_PUBLIC_KEY', ''],
  [API, 'VITE_RSA_PUBLIC_KEY', '-----BEGIN PUBLIC KEY-----'],
  [API, API, publicKey],
])('for the back end "%s" the command tells of %s', (address, told, key) => {
  const cwd = mkdtempSync(join(tmpdir(), 'package-'))
  // Registered before anything can fail, so the folder is removed even when an expectation breaks.
  onTestFinished(() => rmSync(cwd, { recursive: true }))
  mkdirSync(join(cwd, 'scripts'))
  const files = {
    'index.html': '<p>',
    'package.json': '{ "version": "2.6.0", "dependencies": {} }',
    'scripts/shell.json': '{ "version": "2.5.3", "plugins": [] }',
    'update-key.pem': privateKey,
  }
  for (const [name, text] of Object.entries(files)) writeFileSync(join(cwd, name), text)
  // Becomes the whole environment of the child process, so variables set on the machine cannot
  // fill in a value that a case leaves empty.
  const env = { VITE_API_URL: address, VITE_RSA_PUBLIC_KEY: key, VITE_UPDATE_PUBLIC_KEY: publicKey }
  const { status, stdout, stderr } = spawnSync(process.execPath, [resolve('scripts/package.mjs')], {
    cwd,
    env,
    encoding: 'utf8',
  })
  // The expected text doubles as the marker of success: only the last case expects the address
  // itself, on stdout. The others expect the name of the faulty variable on stderr, a failing exit
  // status and no `updates` folder.
  const isMade = told === API
  expect([status === 0, existsSync(join(cwd, 'updates'))]).toEqual([isMade, isMade])
  expect(isMade ? stdout : stderr).toContain(told)
})
