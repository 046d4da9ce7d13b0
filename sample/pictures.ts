/*
 * Serves files from sample/pictures by a name with one dot and no slash; one that cannot be read
 * gives not found.
 */
import { readFile } from 'node:fs/promises'
import { Hono } from 'hono'
import { serveBytes } from './kit/bytes'

export const open = new Hono().get('/pictures/:name{[\\w-]+\\.\\w+}', async (c) => {
  const name = c.req.param('name')
  const bytes = await readFile(`sample/pictures/${name}`).catch(() => undefined)
  return bytes ? serveBytes(c, name, new Uint8Array(bytes)) : c.notFound()
})
