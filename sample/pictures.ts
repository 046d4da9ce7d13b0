import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { getMimeType } from 'hono/utils/mime'

export const open = new Hono().get('/pictures/:name{[\\w-]+\\.\\w+}', async (c) => {
  const name = c.req.param('name')
  const bytes = await readFile(`sample/pictures/${name}`).catch(() => undefined)
  return bytes ? c.body(new Uint8Array(bytes), 200, { 'Content-Type': getMimeType(name) ?? '' }) : c.notFound()
})
