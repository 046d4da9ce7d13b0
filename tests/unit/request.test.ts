/*
 * Exercises the request wrappers against a stubbed global fetch. answerWith installs an answer and
 * returns a reader of the last call, so a test can check both what the caller gets and what went
 * out. The toast, the sign-out mock and the token outlive a single test, so they are put back
 * before each one. The last group answers with the numeric code 401 and follows when the session
 * is ended.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { dialogs, shownToast } from '@/platform/messages'
import {
  get,
  NO_CONNECTION,
  path,
  post,
  request,
  requestLongTimeout,
  requestNotoken,
  setToken,
  setUpRequests,
} from '@/utils/request'
import { byHand, settled } from '../support/screen'

const signOut = vi.fn<() => Promise<void>>()

/**
 * A string goes out as it is, so that HTML or a bare 'null' can be answered; anything else becomes
 * JSON. The returned function looks up the last call when it is invoked, so one stub serves
 * several requests in a row.
 */
function answerWith(body: unknown, status = 200) {
  const text = typeof body === 'string' ? body : JSON.stringify(body)
  // Builds a new Response for each call, because the body of a Response can be read only once.
  const fetch = vi.fn(async (_url: string, _init: RequestInit) => new Response(text, { status }))
  vi.stubGlobal('fetch', fetch)
  return () => {
    const [url, init] = fetch.mock.lastCall!
    // new URL throws on a relative address, so a request has to go out with a full one. A request
    // without a body leaves body undefined.
    return { url: new URL(url), headers: init.headers, body: init.body && JSON.parse(init.body as string) }
  }
}

beforeEach(() => {
  shownToast.value = undefined
  // mockReset also drops an implementation that an earlier test put in, such as the sign-out
  // answered by hand.
  signOut.mockReset().mockResolvedValue()
  setUpRequests({ signOut })
  void setToken('first')
})

describe('answers', () => {
  // An answer without any code counts as a success, too.
  it.each([[{ code: '000000' }], [{ code: 200 }], [{ code: 0 }], [{}]])('%j succeeds', async (body) => {
    answerWith({ ...body, data: 7 })
    expect(await get('/x')).toBe(7)
    expect(shownToast.value).toBeUndefined()
  })

  // The type of the code matters: the text '200' is a failure, and the text '401' is reported like
  // other errors without ending the session, unlike the number 401 further down. A body that isn't
  // a JSON object fails even with status 200.
  it.each([
    [{ code: '200', msg: '文字的200' }, 200, '文字的200'],
    [{ code: 500, msg: '余额不足' }, 200, '余额不足'],
    [{ code: 403, msg: 'ignored' }, 200, '当前操作没有权限'],
    [{ code: '401' }, 200, '认证失败，无法访问系统资源'],
    [{ code: 'X1' }, 200, '系统未知错误，请反馈给管理员'],
    [{ error: 'Bad Gateway' }, 502, '系统接口502异常'],
    ['<html>Gateway</html>', 504, '系统接口504异常'],
    ['<html>Sign in to this Wi-Fi</html>', 200, '系统接口200异常'],
    ['null', 200, '系统接口200异常'],
    ['[]', 200, '系统接口200异常'],
  ])('%j with status %i fails with %s', async (body, status, text) => {
    answerWith(body, status)
    await expect(post('/x')).rejects.toThrow(text)
    expect(shownToast.value?.text).toBe(text)
    expect(signOut).not.toHaveBeenCalled()
  })

  it('hands the whole answer to a caller that reacts to a code', async () => {
    answerWith({ code: 'FEE_ERR_10001', errorMsg: '重复' })
    await expect(post('/x')).rejects.toMatchObject({ code: 'FEE_ERR_10001', answer: { errorMsg: '重复' } })
  })

  // The stub stays pending until its signal is aborted and then rejects with the abort event; the
  // caller must see NO_CONNECTION instead of that event.
  it('gives up at the time-out', async () => {
    vi.stubGlobal(
      'fetch',
      (_url: string, { signal }: RequestInit) => new Promise((_done, fail) => (signal!.onabort = fail)),
    )
    await expect(get('/x', {}, { timeout: 5 })).rejects.toThrow(NO_CONNECTION)
  })

  // This promise never settles, so passing a signal to fetch isn't enough: the wait itself has to
  // end after the 5 ms.
  it('gives up in a shell too, whose fetch ignores the signal', async () => {
    vi.stubGlobal('fetch', () => new Promise(() => {}))
    await expect(post('/x', {}, { timeout: 5 })).rejects.toThrow(NO_CONNECTION)
  })
})

describe('what is sent', () => {
  it('lays the common fields over a copy of the body', async () => {
    const sent = answerWith({})
    const data = { amount: '1.00', ver: 'mine' }
    await post('/x', data)
    expect(sent().body).toEqual({ amount: '1.00', ver: '2.5.3', pm: 'other', plat: '', timestamp: expect.any(Number) })
    expect(data).toEqual({ amount: '1.00', ver: 'mine' })
  })

  it('leaves arrays, and the bodies of the long wrapper, as they are', async () => {
    const sent = answerWith({})
    await post('/x', [1, 2])
    expect(sent().body).toEqual([1, 2])
    await requestLongTimeout({ url: '/x', method: 'post', data: { ver: '9' } })
    expect(sent().body).toEqual({ ver: '9' })
  })

  it('encodes queries and path segments, and refuses a segment that names another endpoint', async () => {
    const sent = answerWith({})
    await request({ url: path`/user/${'a/b?c'}`, params: { 'a&b': '1&x=2 #+', none: undefined, empty: '' } })
    expect(sent().url.pathname).toBe('/api/user/a%2Fb%3Fc')
    // Only the first three are compared, because further common fields follow the caller's own. An
    // undefined parameter is left out, while an empty one is sent.
    expect([...sent().url.searchParams].slice(0, 3)).toEqual([
      ['a&b', '1&x=2 #+'],
      ['empty', ''],
      ['pm', 'other'],
    ])
    // An empty segment or '..' would change which path the address resolves to, so the tag throws
    // before anything is sent.
    for (const id of ['', undefined, '..']) expect(() => path`/user/${id}`).toThrow('缺少必要的参数')
  })

  // The calls are wrapped in functions because the table is built before the stub and the token
  // are in place.
  it.each([
    [() => get('/x'), 'Bearer first'],
    [() => get('/x', {}, { token: 'once' }), 'Bearer once'],
    [() => get('/x', {}, { headers: { isToken: false } }), undefined],
    [() => requestNotoken({ url: '/x' }), undefined],
  ])('sends the right token (%#)', async (send, header) => {
    const sent = answerWith({})
    await send()
    expect((sent().headers as Record<string, string>).Authorization).toBe(header)
  })
})

describe('an expired session', () => {
  // Vitest runs a function returned by beforeEach as a clean-up, so void keeps the reader of
  // answerWith from being returned.
  beforeEach(() => void answerWith({ code: 401 }))

  it('is ended once for many answers, and again when that failed to end it', async () => {
    const { asked, ask } = byHand<void, void>()
    signOut.mockImplementation(ask)
    // All three fail with 401 while the first sign-out is still unanswered, so they have to share
    // it.
    await Promise.allSettled([get('/a'), get('/b'), requestLongTimeout({ url: '/c' })])
    expect(asked).toHaveLength(1)
    expect(shownToast.value).toBeUndefined()
    // The sign-out finishes but the token is still there, so the next 401 has to ask for another
    // one.
    await asked[0]!.answer()
    await expect(get('/a')).rejects.toThrow('会话已过期')
    expect(asked).toHaveLength(2)
    await asked[1]!.answer()
  })

  it('does not end the session that followed it', async () => {
    // Goes out under the token 'first', which is replaced before the 401 arrives; that answer says
    // nothing about the second session.
    const late = get('/x')
    void setToken('second')
    await expect(late).rejects.toThrow('会话已过期')
    expect(signOut).not.toHaveBeenCalled()
  })

  it.each([
    ['cancel', 0],
    ['confirm', 1],
  ] as const)('asks first in the version check: %s', async (answer, signOuts) => {
    // The request fails before the dialog is answered, so its caller doesn't wait for the user's
    // choice.
    await expect(requestNotoken({ url: '/x' })).rejects.toThrow('会话已过期')
    dialogs.value[0]!.close(answer)
    await settled()
    expect(signOut).toHaveBeenCalledTimes(signOuts)
  })
})
