/*
 * Opens the online customer service chat in a webview page. `openDeskChat` asks `deskChat` for the
 * URL, handing over the app key and what `describeCaller` gathers from the user store and the desk
 * settings. Without a key, a build that uses samples calls `greetCaller` instead.
 */
import { usesSample } from '@/platform/build'
import { refuse } from '@/platform/messages'
import { route, type Page } from '@/platform/page'
import { deskChat } from '@/platform/serviceDesk'
import { useUserStore } from '@/store/modules/user'
import { config, deskSettings } from '@/utils/settings'

function describeCaller() {
  const user = useUserStore()
  const { caller, groupId } = deskSettings()
  // Entries with a falsy value are left out of `data`, and the others keep their `index`: without
  // a salutation, 0, 5 and 6 remain.
  const entries = [
    { key: 'real_name', value: user.nickName },
    { key: 'mobile_phone', hidden: true, value: user.phonenumber },
    { key: 'email', value: caller.email },
    { key: 'account', label: '账号', index: 0, value: caller.account, href: caller.accountUrl || undefined },
    { key: 'sex', label: '性别', index: 1, value: caller.salutation },
    { key: 'reg_date', label: '注册日期', index: 5, value: caller.registered },
    { key: 'last_login', label: '上次登录时间', index: 6, value: caller.lastSignIn },
  ]
  return {
    uid: `${user.compId}${user.userId}`,
    name: user.nickName,
    data: JSON.stringify(entries.filter(({ value }) => value)),
    groupid: groupId,
    title: config.appInfo.name,
  }
}

export async function openDeskChat(page: Page) {
  const { appKey } = deskSettings()
  if (!appKey && usesSample) {
    const { greetCaller } = await import('@/platform/standIns/serviceDesk')
    return greetCaller(useUserStore().nickName)
  }
  if (!appKey) refuse(`在线客服暂未开通，请拨打 ${config.hotline}`)
  const url = await deskChat(appKey, describeCaller()).catch(() =>
    refuse(`暂时无法连接在线客服，请拨打 ${config.hotline}`),
  )
  void page.open(route('pages/common/webview/index', { url, title: '在线客服' }))
}
