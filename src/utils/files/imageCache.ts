import noImage from '@phosphor-icons/core/regular/image.svg'
import { withQuery } from '@/platform/route'
import { storage } from '@/platform/storage'
import { fetchWithin, getToken } from '@/utils/request'
import { APP_API_URL } from '@/utils/settings'
import { TRANSFER_MS } from './upload'

const MOST_ENTRIES = 50
/** Anything shorter is a failure's text, not a picture. */
const SHORTEST_PICTURE = 1000

const cached = () => new Map(Object.entries(storage.get<Record<string, string>>('base64List') ?? {}))

async function remember(filePath: string, picture: string) {
  let entries = [...cached().set(filePath, picture)].slice(-MOST_ENTRIES)
  // On a full disk the older half goes, until the rest fits.
  while (!(await storage.set('base64List', Object.fromEntries(entries))) && entries.length) {
    entries = entries.slice(Math.ceil(entries.length / 2))
  }
}

async function pictureOf(answer: Response) {
  if (!answer.ok || answer.headers.get('Content-Type')?.includes('json')) return ''
  const bytes = new Uint8Array(await answer.arrayBuffer())
  return `data:image/png;base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`
}

/** A stored picture as a data URL, downloaded once; the placeholder when it can't be had. */
export async function getImage(filePath: string) {
  const known = cached().get(filePath)
  if (known) return known

  const token = getToken()
  const url = withQuery(`${APP_API_URL()}/pubbase/file/download`, { filePath, fileName: '123' })
  const init = { headers: { Authorization: `Bearer ${token}` } }
  const picture = await fetchWithin(TRANSFER_MS, url, init, pictureOf).catch(() => '')
  if (picture.length < SHORTEST_PICTURE) return noImage
  // What arrives after sign-out is not for the next user of the phone.
  if (token === getToken()) await remember(filePath, picture)
  return picture
}
