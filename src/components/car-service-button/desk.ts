import { refuse } from '@/platform/messages'
import { ServiceDesk } from '@/platform/serviceDesk'
import { useUserStore } from '@/store/modules/user'
import { config, deskSettings } from '@/utils/settings'

let started: Promise<void> | undefined

/** Once in a run; after a failure the next call tries again. */
export function startDesk() {
  const { appKey, appName, pkCerName } = deskSettings()
  return (started ??= ServiceDesk.initSdk({ appKey, appName, pkCerName }).catch(() => (started = undefined)))
}

async function introduceCaller() {
  const user = useUserStore()
  const { caller } = deskSettings()
  const entries = [
    { key: 'real_name', value: user.nickName },
    { key: 'mobile_phone', hidden: true, value: user.phonenumber },
    { key: 'email', value: caller.email },
    { key: 'account', label: '账号', index: 0, value: caller.account, href: caller.accountUrl || undefined },
    { key: 'sex', label: '性别', index: 1, value: caller.salutation },
    { key: 'reg_date', label: '注册日期', index: 5, value: caller.registered },
    { key: 'last_login', label: '上次登录时间', index: 6, value: caller.lastSignIn },
  ]
  const data = JSON.stringify(entries.filter(({ value }) => value))
  return (await ServiceDesk.setUserInfo({ userId: `${user.compId}${user.userId}`, data })).code === 200
}

async function reachDesk() {
  await startDesk()
  // The desk refuses a caller while it still holds the one before.
  const known = (await introduceCaller()) || ((await ServiceDesk.logout()).success === 1 && (await introduceCaller()))
  if (!known) return false
  const { groupId } = deskSettings()
  await ServiceDesk.openServiceActivity({
    title: config.appInfo.name,
    source: { title: '岫禾澜舟', vipLevel: 1, openRobotInShuntMode: false, groupId, ios_sendProduct: false },
    openMode: 'push',
  })
  return true
}

export async function openDeskChat() {
  if (!(await reachDesk().catch(() => false))) refuse(`暂时无法连接在线客服，请拨打 ${config.hotline}`)
}
