/*
 * Tests an update package from both ends. The first test builds one from dist, checks its note and
 * signature, unpacks it and answers the browser's requests from the unpacked files, so that
 * signing in runs on what the package holds; addresses under /api/ are left alone. The second
 * imitates the native shell around the page and follows the calls the app makes to it across a
 * reload.
 */
import { verify } from 'node:crypto'
import { existsSync } from 'node:fs'
import { mkdir, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { inflateRawSync } from 'node:zlib'
import { makePackage } from '../../scripts/package.mjs'
import { makeKeys } from '../../scripts/packageKeys.mjs'
import { expect, test } from '../support/app'
import { fillSignIn } from '../support/signIn'

/** Reads it as phones do: by the directory at its end. */
async function unpack(zip: Buffer, folder: string) {
  // The ZIP end record is 22 bytes long only without an archive comment. It holds the number of
  // entries at offset 10 and the start of the directory at offset 16.
  const end = zip.length - 22
  let entry = zip.readUInt32LE(end + 16)
  for (let left = zip.readUInt16LE(end + 10); left > 0; left--) {
    const nameEnd = entry + 46 + zip.readUInt16LE(entry + 28)
    const file = join(folder, zip.toString('utf8', entry + 46, nameEnd))
    // A local header takes 30 bytes and the name. Neither here nor in the step to the next entry
    // is an extra field counted, so the package must write none.
    const start = zip.readUInt32LE(entry + 42) + 30 + zip.readUInt16LE(entry + 28)
    await mkdir(dirname(file), { recursive: true })
    await writeFile(file, inflateRawSync(zip.subarray(start, start + zip.readUInt32LE(entry + 20))))
    entry = nameEnd
  }
}

test('an update package fits its key, and what it holds starts and signs in', async ({ app, page }, info) => {
  test.skip(!existsSync('dist/index.html'), 'A package is made from the production build.')
  const { privateKey, publicKey } = makeKeys()
  const { bytes, note } = makePackage({ folder: 'dist', version: '2.6.0', shell: '2.5.3', privateKey })
  const [version, shell, signature] = note.split('\n')
  expect([version, shell]).toEqual(['2.6.0', '2.5.3'])
  const key = { key: Buffer.from(publicKey, 'base64'), format: 'der', type: 'spki' } as const
  expect(verify('sha256', bytes, key, Buffer.from(signature!, 'base64'))).toBe(true)

  const folder = info.outputPath('unpacked')
  await unpack(bytes, folder)
  await page.route(
    ({ pathname }) => !pathname.startsWith('/api/'),
    (route) => {
      const { pathname } = new URL(route.request().url())
      return route.fulfill({ path: join(folder, pathname === '/' ? 'index.html' : pathname) })
    },
  )
  await page.goto('/')
  await fillSignIn(app, 'admin')
  await app.button('登录').click()
  await app.isOn('pages/work/index')
})

test('in a shell a waiting package runs from the next start on, and each start is confirmed', async ({ app, page }) => {
  // Lives in the test, not in the page, so a key the app removes is still gone after the reload.
  const disk = new Map([['DOWN_FILE_URL', '"2.5.3/2.6.0.wgt"']])
  const calls: string[] = []
  const shell: Record<string, (options: { key: string }) => unknown> = {
    'Preferences.keys': () => ({ keys: [...disk.keys()] }),
    'Preferences.get': ({ key }) => ({ value: disk.get(key) }),
    'Preferences.remove': ({ key }) => disk.delete(key),
    'LiveUpdate.getVersionName': () => ({ versionName: '2.5.3' }),
    'LiveUpdate.reload': () => void page.reload(),
  }
  await page.exposeFunction('toShell', (call: string, options: { key: string }) => {
    // Cuts off the 11 characters of "LiveUpdate.", so "LiveUpdate.ready" is noted as "ready".
    // Calls that begin with "get" are answered but not noted.
    if (/^LiveUpdate\.(?!get)/.test(call)) calls.push(call.slice(11))
    return shell[call]?.(options) ?? {}
  })
  // What the native bridge leaves in the page: it knows every plugin, and hands on each call.
  await page.addInitScript(() => {
    const everyMethod = { find: () => ({ rtype: 'promise' }) }
    const Capacitor = {
      PluginHeaders: { find: () => ({ methods: everyMethod }) },
      nativePromise: (plugin: string, method: string, options = {}) =>
        Reflect.get(window, 'toShell')(`${plugin}.${method}`, options),
    }
    Object.assign(window, { androidBridge: {}, Capacitor })
  })

  await page.goto('/')
  await app.isOn('pages/login')
  // The first "ready" belongs to the start that finds the package, the second to the start after
  // the reload.
  await expect.poll(() => calls).toEqual(['ready', 'setNextBundle', 'reload', 'ready'])
  expect(disk.has('DOWN_FILE_URL')).toBe(false)
})
