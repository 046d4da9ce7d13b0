import { device, os } from '@/platform/device'
import { confirm, ignoreReported, refuse, Reported, shownToast, toast } from '@/platform/messages'
import { withQuery } from '@/platform/route'
import { storage } from '@/platform/storage'
import { readRecord } from './json'
import { APP_API_URL, config } from './settings'

export type Id = string | number

/** Who is told the `msg` of a successful answer, which `get` and `post` drop. It stands in a query and is never sent. */
export const HEARS_MSG = Symbol()

export interface PageQuery {
  pageNum: number
  pageSize: number
  [HEARS_MSG]?(msg?: string): void
}

export interface PageResult<T> {
  content?: T[] | null
  totalElements?: number
  msg?: string
}

/** The rows of a page or of a plain list. An empty one may come as null. */
export const rowsOf = <Row>(found: PageResult<Row> | Row[] | null | undefined) =>
  (Array.isArray(found) ? found : found?.content) ?? []

interface Answer {
  code?: number | string
  msg?: string
}

export interface RequestOptions {
  url: string
  method?: 'get' | 'post' | 'put' | 'delete'
  /** The JSON body; for "get" the query. A `FormData` is sent as it is. */
  data?: object
  params?: object
  timeout?: number
  headers?: { isToken?: boolean }
  /** Sent in place of the session's token. */
  token?: string
}

export const NO_CONNECTION = '请检查您的手机网络连接是否正常'
export const SESSION_ENDED = '无效的会话，或者会话已过期，请重新登录。'
const UNKNOWN_FAILURE = '系统未知错误，请反馈给管理员'
const errorCode = new Map([
  ['401', '认证失败，无法访问系统资源'],
  ['403', '当前操作没有权限'],
  ['404', '访问资源不存在'],
])

/** A failed request, already shown to the user. `answer` is there when the back end gave one. */
export class RequestFailure extends Reported {
  constructor(
    message: string,
    readonly answer?: Answer & Record<string, unknown>,
  ) {
    super(message)
  }

  get code() {
    return this.answer?.code
  }
}

/** The back end's code of a failure, for the callers that react to a particular one. */
export const failureCode = (error: unknown) => (error instanceof RequestFailure ? error.code : undefined)

/** Why the back end or the app said no. Nothing where no answer came, or none that can be read. */
export const refusalOf = (error: unknown) =>
  error instanceof Reported && (!(error instanceof RequestFailure) || error.answer) ? error.message : ''

/** The connection has failed. Whatever else came, the back end is there. */
export const isOffline = (error: unknown) => error instanceof RequestFailure && error.message === NO_CONNECTION

export const getToken = () => storage.get('App-Token') ?? ''
export const setToken = (token: string) => storage.set('App-Token', token)
export const removeToken = () => storage.remove('App-Token')

let commonFields = {}
let signOut = async () => {}
let signingOut: Promise<unknown> | undefined

export function setUpRequests(given: { signOut: () => Promise<void> }) {
  signOut = given.signOut
  commonFields = {
    pm: device.brand.toLowerCase() || 'other',
    plat: { android: '1', ios: '2', web: '' }[os],
    ver: config.appInfo.version,
    timestamp: Date.now(),
  }
}

function endSession() {
  signingOut ??= signOut()
    .catch(ignoreReported)
    .finally(() => (signingOut = undefined))
}

async function askBeforeEndingSession() {
  if (await confirm('登录状态已过期，您可以继续留在该页面，或者重新登录?')) endSession()
}

/** How the requests that start now show a failure. */
let show: (message: string) => void = toast

function showingBy<T>(manner: typeof show, ask: () => T) {
  const before = show
  show = manner
  try {
    return ask()
  } finally {
    show = before
  }
}

/** Runs a question that the user didn't ask for: its first request shows no failure. */
export const quietly = <T>(ask: () => T) => showingBy(() => {}, ask)

/** For what shows its failure in its own place: it must not cover a toast that stands then, such as that of a save. */
export const underToast = <T>(ask: () => T) =>
  show === toast ? showingBy((message) => shownToast.value || toast(message), ask) : ask()

/** `fetch` with a time-out that also covers the reading of the body. */
export async function fetchWithin<T>(ms: number, url: string, init: RequestInit, read: (got: Response) => Promise<T>) {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), ms)
  // The shells' own `fetch` ignores the signal of a request that has a body.
  const late = new Promise<never>((_, reject) => limit.signal.addEventListener('abort', reject))
  try {
    return await Promise.race([fetch(url, { ...init, signal: limit.signal }).then(read), late])
  } finally {
    clearTimeout(timer)
  }
}

function wrapper(manner: { timeout: number; withToken: boolean; withCommonFields: boolean }) {
  return async <T = object>(options: RequestOptions): Promise<Answer & T> => {
    const { url, method = 'get', params } = options
    const tell = show
    function fail(message: string, answer?: RequestFailure['answer']): never {
      tell(message)
      throw new RequestFailure(message, answer)
    }

    const token = manner.withToken && options.headers?.isToken !== false ? (options.token ?? getToken()) : ''
    const asItIs = Array.isArray(options.data) || options.data instanceof FormData || !manner.withCommonFields
    const data = asItIs ? options.data : { ...options.data, ...commonFields }

    const headers: Record<string, string> = token ? { Authorization: `Bearer ${token}` } : {}
    let body: string | FormData | undefined
    if (data instanceof FormData) body = data
    else if (data && method !== 'get') {
      headers['Content-Type'] = 'application/json'
      body = JSON.stringify(data)
    }

    const address = withQuery(APP_API_URL() + url, method === 'get' ? { ...params, ...data } : params)
    const init: RequestInit = { method: method.toUpperCase(), headers, body, cache: 'no-store' }
    const { ok, status, answer } = await fetchWithin(options.timeout ?? manner.timeout, address, init, async (got) => ({
      ok: got.ok,
      status: got.status,
      // A success without a word must not keep anybody signed in.
      answer: readRecord<NonNullable<RequestFailure['answer']>>((await got.text()) || (url === '/logout' ? '{}' : '')),
    })).catch(() => fail(NO_CONNECTION))

    if (!answer || (!ok && !answer.code)) fail(`系统接口${status}异常`)
    const code = answer.code || 200
    if (code === 200 || code === '000000') {
      const asked: Partial<PageQuery> | undefined = options.data ?? params
      asked?.[HEARS_MSG]?.(answer.msg)
      return answer as Answer & T
    }
    if (code !== 401) fail(errorCode.get(String(code)) ?? (answer.msg || UNKNOWN_FAILURE), answer)

    if (!manner.withToken) void askBeforeEndingSession()
    // A request without a session has none to end, and nothing else would tell the user.
    else if (options.token !== undefined || options.headers?.isToken === false) toast(SESSION_ENDED)
    // The late answer to a former session must not end the present one.
    else if (token === getToken() && url !== '/logout') endSession()
    throw new RequestFailure(SESSION_ENDED, answer)
  }
}

/** Resolves with the whole answer, for the few endpoints whose results stand beside `code`. */
export const request = wrapper({ timeout: 30_000, withToken: true, withCommonFields: true })
export const requestNotoken = wrapper({ timeout: 10_000, withToken: false, withCommonFields: true })
export const requestLongTimeout = wrapper({ timeout: 60_000, withToken: true, withCommonFields: false })

const dataOf =
  (method: RequestOptions['method']) =>
  async <T = void>(url: string, data?: object, options?: Omit<RequestOptions, 'url' | 'method' | 'data'>) =>
    (await request<{ data: T }>({ ...options, url, method, data })).data

export const get = dataOf('get')
export const post = dataOf('post')
export const put = dataOf('put')
export const del = dataOf('delete')

/**
 * A request that has succeeded only with "000000". Any other answer is shown, and leaves open what became of it, as a lost
 * one does.
 */
export async function submit<T = void>(url: string, data?: object, method: RequestOptions['method'] = 'post') {
  const { code, msg, data: made } = await request<{ data: T }>({ url, method, data })
  if (code === '000000') return made
  const message = msg || '提交结果未知，请核实后再操作'
  toast(message)
  throw new RequestFailure(message)
}

/** path`/user/${id}`: encodes each value, and refuses one that would name another endpoint. */
export function path(texts: TemplateStringsArray, ...segments: (Id | null | undefined)[]) {
  return texts.reduce((url, text, index) => {
    const segment = String(segments[index - 1] ?? '')
    if (/^\.{0,2}$/.test(segment)) refuse('缺少必要的参数')
    return url + encodeURIComponent(segment) + text
  })
}
