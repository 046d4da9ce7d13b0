import type { PackageInstaller } from '@/platform/installer'
import { confirm } from '@/platform/messages'

const STEPS = 20

/** Updating in a browser: the download only takes its time, and the installer is a question. */
export const installerStandIn: PackageInstaller = {
  async download(_url, progress) {
    for (let step = 1; step <= STEPS; step++) {
      await new Promise((done) => setTimeout(done, 80))
      if (!navigator.onLine) throw new Error('no connection')
      progress(step / STEPS)
    }
    return 'browser/update.wgt'
  },
  async install() {
    if (!(await confirm({ title: '安装更新（浏览器模拟）', content: '安装后应用将重新启动', confirmText: '安装' })))
      return
    location.reload()
    // As on a phone, this run ends here.
    await new Promise(() => {})
  },
}
