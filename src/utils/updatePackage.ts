import { watch } from 'vue'
import { os } from '@/platform/device'
import { hasInstaller, loadInstaller } from '@/platform/installer'
import { inFront } from '@/platform/lifecycle'
import { refuse } from '@/platform/messages'
import { storage } from '@/platform/storage'

const CANNOT_BE_CHECKED = '该更新包无法通过系统校验，未予安装，请联系客服'

/** Why this client won't install a package: it could be changed on its way, or the system can't check its signature. */
export function updateObstacle(url: string) {
  if (!url) return '暂无更新包的下载地址，请联系客服'
  if (!/^https:\/\//i.test(url)) return '更新地址不安全，未予下载，请联系客服'
  const foreign = os === 'ios' ? /\.(wgt|apk)([?#]|$)/i : /\.wgt([?#]|$)/i
  if (foreign.test(url)) return CANNOT_BE_CHECKED
  if (!hasInstaller) return '浏览器中无法安装更新，请在手机App中升级'
}

export async function openInStore(url: string) {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const opened = await AppLauncher.openUrl({ url }).catch(() => undefined)
  if (!opened?.completed) refuse('无法打开应用商店，请手动前往更新')
}

/** Leaves the package waiting under `DOWN_FILE_URL`, and gives its path. */
export async function downloadPackage(url: string, progress: (share: number) => void) {
  // The download overwrites a package that is waiting.
  await storage.remove('DOWN_FILE_URL')
  const path = await loadInstaller()
    .then((installer) => installer.download(url, progress))
    .catch(() => refuse('更新包下载失败，请检查网络后重试'))
  await storage.set('DOWN_FILE_URL', path)
  return path
}

export async function installPackage(path: string) {
  // From the background the system opens no installer.
  if (!inFront.value) await new Promise((done) => watch(inFront, done, { once: true }))
  // First, or a package that is turned down or broken would come back at every start.
  await storage.remove('DOWN_FILE_URL')
  if (!path.endsWith('.apk')) refuse(CANNOT_BE_CHECKED)
  await loadInstaller()
    .then((installer) => installer.install(path))
    .catch(() => refuse('无法打开系统安装程序，更新未安装'))
}
