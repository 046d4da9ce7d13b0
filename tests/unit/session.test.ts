/*
 * Follows a signed-in user through loading the profile, counting messages and signing out, with
 * the answers given by hand. Each test starts with fresh stores and a token, and fetch hands its
 * URL to a request that the test answers or fails. That makes it possible to let an answer arrive
 * after the sign-out.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { shownToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useMsgCountStore } from '@/store/modules/msgCount'
import { useUserStore } from '@/store/modules/user'
import { byHand } from '../support/screen'

let asked: ReturnType<typeof byHand<string, object>>['asked']
const info = { user: { userId: 7, nickName: '周启航', compId: 3 }, permissions: ['a:b'] }

beforeEach(() => {
  setActivePinia(createPinia())
  const backEnd = byHand<string, object>()
  asked = backEnd.asked
  vi.stubGlobal('fetch', async (url: string) => {
    const answer = await backEnd.ask(url)
    // A ready Response passes through unchanged, which allows an answer with no body at all.
    return answer instanceof Response ? answer : Response.json(answer)
  })
  useUserStore().SET_TOKEN('token')
})

async function answered<T>(asking: Promise<T>, answer: object | Error) {
  // Both outcomes are handled before the request is answered, so a rejection becomes the word
  // 'failed' and is not left unhandled.
  const outcome = asking.then(
    () => 'done',
    () => 'failed',
  )
  await (answer instanceof Error ? asked.at(-1)!.fail(answer) : asked.at(-1)!.answer(answer))
  return outcome
}

it('takes a user without department or roles, but no answer without a user', async () => {
  const user = useUserStore()
  expect(await answered(user.GetInfo(), info)).toBe('done')
  expect([user.deptNm, user.name, user.roles]).toEqual(['', '', ['ROLE_DEFAULT']])
  expect(await answered(user.GetInfo(), { code: 200 })).toBe('failed')
  // The failed second answer leaves the permissions of the first in place.
  expect([shownToast.value?.text, user.permissions]).toEqual(['获取用户信息失败', ['a:b']])
})

it.each([{ code: 200 }, { code: 401 }, new Response()])(
  'leaves nothing of the user after a sign-out answered with %j',
  async (answer) => {
    const user = useUserStore()
    await answered(user.GetInfo(), info)
    await answered(user.TodoListNum(), { data: { todoListQueryVos: [{ type: 'carEst', num: 3 }] } })
    useMsgCountStore().setCounts({ msg: 4 })
    for (const key of ['lastSelectedList', 'base64List', 'abandonCarIsExistedFlg', 'clientid'] as const)
      void storage.set(key, 'x')
    const late = user.GetInfo().catch(() => {})
    // Taken before LogOut sends its own request, which would then be the newest. Answering this
    // one after the sign-out must not bring the user back.
    const lateQuestion = asked.at(-1)!

    expect(await answered(user.LogOut(), answer)).toBe('done')
    await lateQuestion.answer(info)
    await late
    // clientid outlasts the sign-out, unlike the other three keys.
    expect(Object.keys(localStorage)).toEqual(['clientid'])
    expect([user.token, user.nickName, user.permissions, user.audioTotal]).toEqual(['', '', [], {}])
    expect(useMsgCountStore().counts.msg).toBe(0)
  },
)

it('keeps the first count when the second fails, and leaves the badge', async () => {
  const store = useMsgCountStore()
  store.setCounts({ msg: 9 })
  const counting = store.recount()
  // The two counts are asked one after the other, so the newest request after this answer is the
  // second one.
  await asked.at(-1)!.answer({ data: 3 })
  expect(await answered(counting, new Error('offline'))).toBe('failed')
  expect([store.unread.todos, store.counts.msg]).toEqual([3, 9])
})

it('keeps the session when the sign-out does not get through', async () => {
  const user = useUserStore()
  expect(await answered(user.LogOut(), new Error('offline'))).toBe('failed')
  expect(user.token).toBe('token')
})
