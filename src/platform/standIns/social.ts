import { confirm } from '@/platform/messages'
import type { SocialPlugin } from '@/platform/social'

// One identity for each run, so that binding can be walked again after a reload.
const code = `browser-${Math.random().toString(36).slice(2)}`

/** The social platform in a browser: each step that the other app would show is a question. */
export const socialStandIn: SocialPlugin = {
  isInstalled: async () => ({ installed: true }),
  async authorize() {
    if (!(await confirm({ title: '微信授权（浏览器模拟）', content: '允许使用微信身份登录？', confirmText: '允许' }))) {
      throw new Error('cancelled')
    }
    return { code }
  },
  async sharePage({ title, href }) {
    await confirm({ title: '微信分享（浏览器模拟）', content: `${title}\n${href}`, showCancel: false })
  },
  async launchMiniProgram() {
    throw new Error('no mini program in a browser')
  },
  takeLaunchArguments: async () => ({ value: '' }),
}
