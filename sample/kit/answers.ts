import type { Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import type { PageResult } from '@/utils/request'

export const ok = <T>(c: Context, data?: T) => c.json({ code: '000000', msg: '操作成功', data } as object)
export const refused = (c: Context, msg: string, code: string | number = 500) => c.json({ code, msg })

/** Ends the request with a refusal, from however deep. */
export function refuse(msg: string): never {
  throw new HTTPException(200, { res: Response.json({ code: 500, msg }) })
}

/** The page of `rows` that a query asks for. */
export function pageOf<T>(rows: T[], query: { pageNum?: number | string; pageSize?: number | string }) {
  const size = Number(query.pageSize ?? 10)
  const start = (Number(query.pageNum ?? 1) - 1) * size
  return { content: rows.slice(start, start + size), totalElements: rows.length } satisfies PageResult<T>
}

/** The full address of something that the sample serves; `path` is the part after /api. */
export const publicUrl = (c: Context, path: string) => `${new URL(c.req.url).origin}/api${path}`
