import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { Hono, type Context } from 'hono'
import { getMimeType } from 'hono/utils/mime'
import type { UploadResult } from '@/utils/files/upload'
import { ok, publicUrl, refused } from './kit/answers'
import { remembered } from './kit/memory'

const LARGEST_BYTES = 100_000_000

/** By stored path, which nobody can guess. */
const uploads = remembered('uploads', () => new Map<string, Uint8Array<ArrayBuffer>>())

function serve(c: Context, path: string, bytes: Uint8Array<ArrayBuffer>) {
  const headers = {
    'Content-Type': getMimeType(path) ?? (/\.mov$/i.test(path) ? 'video/quicktime' : 'application/octet-stream'),
    // An uploaded page must not run as one of the app's own.
    'Content-Security-Policy': 'sandbox',
    'Accept-Ranges': 'bytes',
  }
  // Players ask for a video piece by piece.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '') ?? []
  if (!from) return c.body(bytes, 200, headers)
  const piece = bytes.slice(Number(from), to ? Number(to) + 1 : undefined)
  const range = `bytes ${from}-${Number(from) + piece.length - 1}/${bytes.length}`
  return c.body(piece, 206, { ...headers, 'Content-Range': range })
}

async function bytesOf(filePath: string) {
  if (!/^pictures\/[\w-]+\.\w+$/.test(filePath)) return uploads.get(filePath)
  return readFile(`sample/${filePath}`).then(
    (bytes) => new Uint8Array(bytes),
    () => undefined,
  )
}

export const open = new Hono()
  .get('/uploads/:id/:name', (c) => {
    const filePath = `uploads/${c.req.param('id')}/${c.req.param('name')}`
    const bytes = uploads.get(filePath)
    return bytes ? serve(c, filePath, bytes) : c.notFound()
  })
  // The browser's stand-in for a chat hands out the documents of the share host.
  .get('/chat/:id/:name', (c) => c.redirect(publicUrl(c, `/share/${c.req.param('name')}`)))

export default new Hono()
  .post('/pubbase/file/upload', async (c) => {
    const { file } = await c.req.parseBody()
    if (!(file instanceof File) || !file.size) return refused(c, '上传文件不能为空')
    if (file.size > LARGEST_BYTES) return refused(c, '上传文件不能超过100M')
    const filePath = `uploads/${randomUUID()}/${file.name.replace(/[^\w.-]/g, '_')}`
    uploads.set(filePath, new Uint8Array(await file.arrayBuffer()))
    const url = publicUrl(c, `/${filePath}`)
    return ok<UploadResult['data']>(c, { filePath, picPaths: [`${url}?small`, url] })
  })
  .get('/pubbase/file/download', async (c) => {
    const filePath = c.req.query('filePath') ?? ''
    const bytes = await bytesOf(filePath)
    return bytes ? serve(c, filePath, bytes) : refused(c, '文件不存在')
  })
