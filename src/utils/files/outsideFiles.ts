import { CapacitorHttp } from '@capacitor/core'
import { isNative } from '@/platform/device'
import { Reported } from '@/platform/messages'
import { fetchWithin, NO_CONNECTION } from '@/utils/request'
import { isForeign } from './webAddress'

const DOWNLOAD_MS = 60_000
const PROBE_MS = 30_000

export const HOST_FORBIDS = '文件所在的网站不允许在浏览器内预览，请在新窗口或手机App中打开'

/** A file that can't be shown. The viewer puts the message in its place. */
export class Unreadable extends Reported {}

/** Tells whether the host gives any answer at all. It asks for the root, as a pay link may be good for one visit. */
export const hostAnswers = (address: URL) =>
  fetchWithin(PROBE_MS, address.origin, { method: 'HEAD', mode: 'no-cors', cache: 'no-store' }, async () => true).catch(
    () => false,
  )

async function downloadInShell(address: URL) {
  const { status, data } = await CapacitorHttp.get({
    url: address.href,
    responseType: 'arraybuffer',
    connectTimeout: DOWNLOAD_MS,
    readTimeout: DOWNLOAD_MS,
  })
  // Only a file arrives in Base64: an error page comes as text, and JSON as an object.
  const isFile = status >= 200 && status < 300 && typeof data === 'string'
  return { status, bytes: isFile ? Uint8Array.from(atob(data), (byte) => byte.charCodeAt(0)) : undefined }
}

const downloadInBrowser = (address: URL) =>
  fetchWithin(DOWNLOAD_MS, address.href, {}, async (got) => ({
    status: got.status,
    bytes: got.ok ? new Uint8Array(await got.arrayBuffer()) : undefined,
  }))

/** The bytes of a file on any host, asked without the session. Rejects with `Unreadable`. */
export async function readOutsideFile(address: URL) {
  const { status, bytes } = await (isNative ? downloadInShell : downloadInBrowser)(address).catch(async (error) => {
    // A browser reports a host's refusal just as it does a lost connection.
    const forbidden = !isNative && isForeign(address) && error instanceof TypeError && (await hostAnswers(address))
    throw new Unreadable(forbidden ? HOST_FORBIDS : NO_CONNECTION)
  })
  if (!bytes) throw new Unreadable([403, 404, 410].includes(status) ? '文件不存在或链接已失效' : '文件加载失败')
  return bytes
}
