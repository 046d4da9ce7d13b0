/*
 * Keeps who is signed in and what the back end says of them. Login stores a token unless a further
 * check is due, and GetInfo then fills the profile fields, which read and write storage directly.
 * Requests for session data pass through `inSession`, so that an answer to an earlier token writes
 * nothing. LogOut tells the back end first and then clears this phone, while `forget` does only
 * the clearing.
 */
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getInfo, login, logout, queryConfigList, todoListNum, type Credentials } from '@/api/session'
import { ignoreReported, refuse, Reported } from '@/platform/messages'
import { storage, type StorageKey } from '@/platform/storage'
import defaultAvatar from '@/static/avatar.svg'
import { failureCode, getToken, removeToken, setToken, underToast, type Id } from '@/utils/request'
import { config } from '@/utils/settings'
import { useMsgCountStore } from './msgCount'

export const PARTNER = '03'

/** The session. All but the to-do counts is on disk, so a restarted app shows the last one at once. */
export const useUserStore = defineStore('user', () => {
  /** What the next user of the phone must not meet. */
  const ownKeys: StorageKey[] = ['lastSelectedList', 'base64List', 'abandonCarIsExistedFlg']

  // Creating a field also enters its key in `ownKeys`, so `forget` clears it without further code.
  // A read falls back to `empty` only for null or undefined; a stored '' or 0 stands. Writes are
  // not awaited.
  function persisted<T>(key: StorageKey, empty: T) {
    ownKeys.push(key)
    return computed({ get: () => storage.get<T>(key) ?? empty, set: (value) => void storage.set(key, value) })
  }

  const token = computed(getToken)
  const name = persisted('sess_name', '')
  const nickName = persisted('sess_nick_name', '')
  const avatar = persisted('sess_avatar', '')
  const roles = persisted<string[]>('sess_roles', [])
  const permissions = persisted<string[]>('sess_permissions', [])
  const userType = persisted('sess_user_type', '')
  const deptId = persisted<Id>('sess_dept_Id', '')
  const deptNm = persisted('sess_dept_nm', '')
  const userId = persisted<Id>('sess_user_Id', '')
  const compId = persisted<Id>('sess_comp_Id', '')
  const phonenumber = persisted('sess_phonenumber', '')
  const compConfig = persisted<Partial<Record<string, string>>>('sess_compConfig', {})
  /** To-do counts by key; a zero is the empty text. */
  const audioTotal = ref<Partial<Record<string, number | string>>>({})

  /** Drops an answer that arrives after its session has ended. */
  async function inSession<T>(asking: Promise<T>) {
    // Read before the wait, since the token may change during it. Signing out and in again gives
    // another token, so that answer is dropped too. A request that fails passes its own error on.
    const asker = token.value
    const answer = await asking
    if (asker !== token.value) throw new Reported('the session has ended')
    return answer
  }

  /** Begins a session. */
  function SET_TOKEN(value: string | undefined) {
    if (!value) refuse('登录失败，请重试')
    void setToken(value)
    // Cleared here as well as in `forget`, because a new token can be set without a sign-out
    // before it.
    void storage.remove('lastSelectedList')
  }

  /** An answer that asks for the SMS check begins no session: a restart would skip the check. */
  async function Login(credentials: Credentials) {
    // Only the user name loses its outer spaces; " li " is sent as "li", and the other credentials
    // go as typed.
    const answer = await login({ ...credentials, username: credentials.username.trim() })
    // With the flag set, the caller gets the answer but no token is stored, so SET_TOKEN has to be
    // called once the check is passed.
    if (!answer.vornRiskFlg) SET_TOKEN(answer.token)
    return answer
  }

  /** Takes the path that the back end keeps. */
  function SET_AVATAR(path: string | null | undefined) {
    // The base URL is put in front of any path that is not empty, so a full URL must not be passed
    // in.
    avatar.value = path ? config.baseUrl + path : defaultAvatar
  }

  async function GetInfo() {
    const info = await inSession(getInfo())
    // Comes before the first write, so an answer without a user leaves the stored profile as it
    // was.
    const user = info.user ?? refuse('获取用户信息失败')
    permissions.value = info.permissions ?? []
    // Null and an empty list both become the default role, so `roles` is never empty after this.
    roles.value = info.roles?.length ? info.roles : ['ROLE_DEFAULT']
    name.value = user.userName ?? ''
    nickName.value = user.nickName ?? ''
    SET_AVATAR(user.avatar)
    userType.value = user.userType ?? ''
    userId.value = user.userId ?? ''
    compId.value = user.compId ?? ''
    phonenumber.value = user.phonenumber ?? ''
    // A missing department is written as the empty text, or the department of an earlier answer
    // would remain.
    deptId.value = user.dept?.deptId ?? ''
    deptNm.value = user.dept?.deptName ?? ''
    return { ...info, user }
  }

  async function endSession() {
    try {
      await logout()
    } catch (error) {
      // A 401 means that the back end no longer accepts the session, so the phone is cleared as
      // after a normal sign-out. Any other failure is thrown on before `forget`, and the user
      // stays signed in.
      if (failureCode(error) !== 401) throw error
    }
    forget()
  }

  /** Ends the session on this phone alone. */
  function forget() {
    void removeToken()
    for (const key of ownKeys) void storage.remove(key)
    // Lives in memory only, so removing the keys does not reach it.
    audioTotal.value = {}
    useMsgCountStore().reset()
  }

  let signingOut: Promise<void> | undefined
  // Calls made while a sign-out is running share its promise, so two quick taps send one request.
  // It is reset on success and on failure alike, which lets a failed sign-out be tried again.
  const LogOut = () => (signingOut ??= endSession().finally(() => (signingOut = undefined)))

  async function TodoListNum() {
    const rows = (await inSession(underToast(todoListNum)))?.todoListQueryVos ?? []
    // Rows of type a with 0 and b with 5 give { a: '', b: 5 }. The text "0" counts as zero too.
    // The whole object is replaced, so a type that is absent from the answer loses its old count.
    audioTotal.value = Object.fromEntries(rows.map(({ type, num }) => [type, Number(num) === 0 ? '' : num]))
  }

  function getCompConfig() {
    // Not awaited: callers go on at once and see `compConfig` change later. A failed request, or
    // an answer after the session's end, goes to `ignoreReported` and leaves the old settings.
    // Where a name comes twice, the last row wins.
    inSession(underToast(queryConfigList)).then((rows) => {
      compConfig.value = Object.fromEntries((rows ?? []).map((row) => [row.typNm, row.configVal]))
    }, ignoreReported)
  }

  return {
    token,
    name,
    nickName,
    avatar,
    roles,
    permissions,
    userType,
    deptId,
    deptNm,
    userId,
    compId,
    phonenumber,
    compConfig,
    audioTotal,
    SET_TOKEN,
    SET_AVATAR,
    Login,
    GetInfo,
    LogOut,
    forget,
    TodoListNum,
    getCompConfig,
  }
})
