import type { Context } from 'hono'
import { getMimeType } from 'hono/utils/mime'

/** Answers with a file, or with the piece of it that a player of videos asks for: an iPhone plays nothing else. */
export function serveBytes(c: Context, name: string, bytes: Uint8Array<ArrayBuffer>) {
  const headers = {
    'Content-Type': getMimeType(name) ?? (/\.mov$/i.test(name) ? 'video/quicktime' : 'application/octet-stream'),
    // An uploaded page must not run as one of the app's own.
    'Content-Security-Policy': 'sandbox',
    'Accept-Ranges': 'bytes',
  }
  const size = bytes.length
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(c.req.header('Range') ?? '') ?? []
  if (!first && !last) return c.body(bytes, 200, headers)
  // Without a first byte, the last ones are counted from the end.
  const from = first ? Number(first) : Math.max(0, size - Number(last))
  const to = first && last ? Math.min(Number(last), size - 1) : size - 1
  if (from > to) return c.body(null, 416, { ...headers, 'Content-Range': `bytes */${size}` })
  return c.body(bytes.slice(from, to + 1), 206, { ...headers, 'Content-Range': `bytes ${from}-${to}/${size}` })
}
