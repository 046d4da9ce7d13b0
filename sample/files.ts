/*
 * Takes uploads into memory and hands files back, either by their stored path or by download
 * request. Downloads also reach the sample pictures on disk. Two routers are exported: one for
 * plain file addresses, one for the upload and download calls.
 */
import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import type { UploadResult } from '@/utils/files/upload'
import { ok, publicUrl, refused } from './kit/answers'
import { serveBytes } from './kit/bytes'
import { remembered } from './kit/memory'

const LARGEST_BYTES = 100_000_000

/** By stored path, which nobody can guess. */
const uploads = remembered('uploads', () => new Map<string, Uint8Array<ArrayBuffer>>())

async function bytesOf(filePath: string) {
  // The pattern allows no further slash, so a path can't lead out of the pictures folder. Anything
  // else is looked up among the uploads.
  if (!/^pictures\/[\w-]+\.\w+$/.test(filePath)) return uploads.get(filePath)
  // A picture that can't be read counts as missing. The path is relative, so the server must run
  // from the folder that holds sample.
  return readFile(`sample/${filePath}`).then(
    (bytes) => new Uint8Array(bytes),
    () => undefined,
  )
}

export const open = new Hono()
  .get('/uploads/:id/:name', (c) => {
    const filePath = `uploads/${c.req.param('id')}/${c.req.param('name')}`
    const bytes = uploads.get(filePath)
    return bytes ? serveBytes(c, filePath, bytes) : c.notFound()
  })
  // The browser's stand-in for a chat hands out the documents of the share host.
  .get('/chat/:id/:name', (c) => c.redirect(publicUrl(c, `/share/${c.req.param('name')}`)))

export default new Hono()
  .post('/pubbase/file/upload', async (c) => {
    const { file } = await c.req.parseBody()
    // A plain text field or an absent one isn't a File, and an empty file is refused as well.
    if (!(file instanceof File) || !file.size) return refused(c, '上传文件不能为空')
    if (file.size > LARGEST_BYTES) return refused(c, '上传文件不能超过100M')
    // Every character but letters, digits, underscore, dot and hyphen becomes an underscore, so
    // the name stays one segment of the route.
    const filePath = `uploads/${randomUUID()}/${file.name.replace(/[^\w.-]/g, '_')}`
    uploads.set(filePath, new Uint8Array(await file.arrayBuffer()))
    const url = publicUrl(c, `/${filePath}`)
    return ok<UploadResult['data']>(c, { filePath, picPaths: [`${url}?small`, url] })
  })
  .get('/pubbase/file/download', async (c) => {
    const filePath = c.req.query('filePath') ?? ''
    const bytes = await bytesOf(filePath)
    return bytes ? serveBytes(c, filePath, bytes) : refused(c, '文件不存在')
  })
