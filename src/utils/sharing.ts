import { copyText, dial } from '@/platform/device'
import { confirm, toast } from '@/platform/messages'
import { Social, socialInstalled, type SharedPage } from '@/platform/social'
import { APP_API_SHARE_URL } from './settings'

export async function parseCopy(text: string) {
  toast((await copyText(text)) ? '复制成功' : '复制失败，请重试')
}

/** Tells whether the dialler took the number, not whether a call was made. */
export async function callPhone(number: string | number | null | undefined) {
  if (number) return dial(String(number))
  toast('暂无联系电话')
  return false
}

export const tellNoSocial = () => confirm({ content: '当前环境不支持微信操作!', showCancel: false })

/** Shares a link as a card with the app's logo. The outcome is not reported. */
export async function sharePage(card: Pick<SharedPage, 'href' | 'title'> & Partial<SharedPage>) {
  if (!(await socialInstalled())) return void tellNoSocial()
  const imageUrl = `${APP_API_SHARE_URL()}/saasapk/logo.png`
  await Social.sharePage({ scene: 'WXSceneSession', imageUrl, ...card }).catch(() => {})
}

/** Shares the template of the authorisation letter. */
export const shareFile = () =>
  sharePage({ href: `${APP_API_SHARE_URL()}/saasapk/shouquanTmp.docx`, title: '操作授权书', summary: '' })
