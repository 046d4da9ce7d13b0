import { watch } from 'vue'
import { os } from '@/platform/device'
import {
  hasInstaller,
  isWebPackage,
  loadInstaller,
  takesWebPackages,
  type PackageFault,
  type PackageInstaller,
} from '@/platform/installer'
import { inFront } from '@/platform/lifecycle'
import { refuse } from '@/platform/messages'
import { storage } from '@/platform/storage'

const CANNOT_BE_CHECKED = '该更新包无法通过系统校验，未予安装，请联系客服'
const ofFault: Record<PackageFault, string> = {
  unsigned: CANNOT_BE_CHECKED,
  'old shell': '新版本需要先安装新的App安装包，请前往应用商店升级或联系客服',
  'did not start': '该版本未能在本机启动，已恢复原版本，请等待后续版本',
  'not newer': '更新包不比当前版本新，未予安装，请联系客服',
}

/** Why this phone won't install a package, as far as can be told before the download. */
export async function updateObstacle(url: string) {
  if (!url) return '暂无更新包的下载地址，请联系客服'
  if (!/^https:\/\//i.test(url)) return '更新地址不安全，未予下载，请联系客服'
  if (!hasInstaller) return '浏览器中无法安装更新，请在手机App中升级'
  if (isWebPackage(url) ? !takesWebPackages : os === 'ios' && /\.apk([?#]|$)/i.test(url)) return CANNOT_BE_CHECKED
  if (leadsToStore(url)) return
  // Where the server doesn't answer, the download will tell.
  const fault = await loadInstaller(url)
    .then((installer) => installer.findFault?.(url))
    .catch(() => undefined)
  return fault && ofFault[fault]
}

/** An iPhone gets its shell from the store alone. */
export const leadsToStore = (url: string) => os === 'ios' && !isWebPackage(url)

export async function openInStore(url: string) {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const opened = await AppLauncher.openUrl({ url }).catch(() => undefined)
  if (!opened?.completed) refuse('无法打开应用商店，请手动前往更新')
}

/** Leaves the package waiting under `DOWN_FILE_URL`, and gives its path. */
export async function downloadPackage(url: string, progress: Parameters<PackageInstaller['download']>[1]) {
  // The download overwrites a package that is waiting.
  await storage.remove('DOWN_FILE_URL')
  const path = await loadInstaller(url)
    .then((installer) => installer.download(url, progress))
    .catch(({ message }: Error) =>
      refuse(ofFault[message as PackageFault] ?? '更新包下载失败，请检查网络和存储空间后重试'),
    )
  await storage.set('DOWN_FILE_URL', path)
  return path
}

export async function installPackage(path: string) {
  // From the background the system opens no installer.
  if (!inFront.value) await new Promise((done) => watch(inFront, done, { once: true }))
  // First, or a package that is turned down or broken would come back at every start.
  await storage.remove('DOWN_FILE_URL')
  await loadInstaller(path)
    .then((installer) => installer.install(path))
    .catch(() => refuse(isWebPackage(path) ? '更新包安装失败，请重新下载' : '无法打开系统安装程序，更新未安装'))
}
