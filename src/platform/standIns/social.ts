import { inFront } from '@/platform/lifecycle'
import { confirm, openDialog } from '@/platform/messages'
import { parseRoute } from '@/platform/route'
import type { SocialPlugin } from '@/platform/social'

// One identity for each run, so that binding can be walked again after a reload.
const code = `browser-${Math.random().toString(36).slice(2)}`

let launchArguments = ''

/** The mini program's file picker, over a chat that holds the sample back end's two documents. */
async function pickFromChat(fileType = '') {
  const answer = await openDialog({
    title: '微信文件（浏览器模拟）',
    content: '请选择聊天中的文件',
    confirmText: '合同.pdf',
    leaveText: '发票.xml',
  }).answer
  if (answer !== 'confirm' && answer !== 'leave') return
  const name = answer === 'confirm' ? 'contract.pdf' : 'invoice.xml'
  const fileUrl = `${location.origin}/api/share/${name}`
  launchArguments = JSON.stringify({ fileType, fileUrl, filePath: `chat/${Date.now()}/${name}` })
}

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
  async launchMiniProgram({ path }) {
    // As on a phone, the app is in the background until the mini program hands back.
    inFront.value = false
    void pickFromChat(parseRoute(path).query.fileType).then(() => (inFront.value = true))
  },
  async takeLaunchArguments() {
    const value = launchArguments
    launchArguments = ''
    return { value }
  },
}
