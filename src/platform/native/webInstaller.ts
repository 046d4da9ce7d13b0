import { CapacitorHttp } from '@capacitor/core'
import { LiveUpdate } from '@capawesome/capacitor-live-update'
import { JSEncrypt } from 'jsencrypt'
import type { PackageFault, PackageInstaller } from '@/platform/installer'
import { storage } from '@/platform/storage'

const PATIENCE = { connectTimeout: 5000, readTimeout: 5000 }

/** The note of `scripts/package.mjs` lies beside the package, so that any file server will do. */
async function readNote(packageUrl: string) {
  const url = packageUrl.replace(/(?=[?#]|$)/, '.sig')
  const { status, data } = await CapacitorHttp.get({ url, responseType: 'text', ...PATIENCE })
  if (status === 429 || status >= 500) throw new Error('the server is busy or out of order')
  const [version = '', shell = '', signature = '', ofNote = ''] = String(data).split(/\s+/)
  const key = new JSEncrypt()
  key.setPublicKey(import.meta.env.VITE_UPDATE_PUBLIC_KEY)
  // Else an old package could take the number of a coming version, and keep that one off this phone.
  const isSigned = key.verifySha256([version, shell, signature].join('\n'), ofNote)
  return isSigned ? { version, shell, signature } : undefined
}

/** `running` is null while the shell runs its own files. */
async function readPhone() {
  const [{ versionName: shell }, { bundleId: running }] = await Promise.all([
    LiveUpdate.getVersionName(),
    LiveUpdate.getCurrentBundle(),
  ])
  return { shell, running }
}

const isNewer = (version: string, than: string) => version.localeCompare(than, 'en', { numeric: true }) > 0

async function faultOf(note: Awaited<ReturnType<typeof readNote>>): Promise<PackageFault | undefined> {
  if (!note) return 'unsigned'
  const { shell, running } = await readPhone()
  if (!isNewer(note.version, running ?? shell)) return 'not newer'
  if ((await LiveUpdate.getBlockedBundles()).bundleIds.includes(note.version)) return 'did not start'
  if (isNewer(note.shell, shell)) return 'old shell'
}

export const webInstaller: PackageInstaller = {
  findFault: async (url) => faultOf(await readNote(url)),

  async download(url, progress) {
    const note = await readNote(url)
    const fault = await faultOf(note)
    if (fault || !note) throw new Error(fault)

    // The running version stays, to come back to; all others make room.
    const { shell, running } = await readPhone()
    const { bundleIds } = await LiveUpdate.getDownloadedBundles()
    for (const bundleId of bundleIds) if (bundleId !== running) await LiveUpdate.deleteBundle({ bundleId })

    const listener = await LiveUpdate.addListener('downloadBundleProgress', ({ downloadedBytes, totalBytes }) => {
      if (totalBytes > 0) progress(downloadedBytes / totalBytes)
    })
    try {
      await LiveUpdate.downloadBundle({ url, bundleId: note.version, signature: note.signature })
    } catch (error) {
      throw /signature|public key/i.test(String(error)) ? new Error('unsigned' satisfies PackageFault) : error
    } finally {
      await listener.remove()
    }
    return `${shell}/${note.version}.wgt`
  },

  async install(path) {
    const [madeFor, name = ''] = path.split('/')
    const { shell } = await readPhone()
    // Its own web files are newer than a package that waited while the store exchanged the shell.
    if (madeFor !== shell) throw new Error('the package is for a former shell')
    await LiveUpdate.setNextBundle({ bundleId: name.replace('.wgt', '') })
    await LiveUpdate.reload()
    // This run ends here.
    await new Promise(() => {})
  },
}

export async function confirmStart(version: string) {
  const { rollback, previousBundleId: failed } = await LiveUpdate.ready()
  if (!rollback || !failed) return void (await storage.set('STARTED_VERSION', version))

  // The shell has gone back to its own files, which may be much older than the version before. One that has started
  // here before was only slow, or was left too soon, and gets a second try.
  const onlySlow = storage.get('STARTED_VERSION') === failed
  await storage.remove('STARTED_VERSION')
  if (!onlySlow) await LiveUpdate.deleteBundle({ bundleId: failed })
  const [before] = onlySlow ? [failed] : (await LiveUpdate.getDownloadedBundles()).bundleIds
  if (!before) return
  await LiveUpdate.setNextBundle({ bundleId: before })
  await LiveUpdate.reload()
}
