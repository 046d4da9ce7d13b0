/*
 * Writes the journal entries that a query selects as CSV text and answers with a link to it. The
 * text waits in a shared map under a random name, where a second router finds it when the link is
 * opened.
 */
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { ok, publicUrl } from '../kit/answers'
import { remembered } from '../kit/memory'
import { rowOf } from './entries'
import { listedEntries } from './journal'

const files = remembered('statements', () => new Map<string, string>())

/** A link is opened on a computer, without a session. */
export const open = new Hono().get('/statements/:name', (c) => {
  const file = files.get(c.req.param('name'))
  return file ? c.body(file, 200, { 'Content-Type': 'text/csv; charset=utf-8' }) : c.notFound()
})

export default new Hono().post('/order/feeManage/bookJrnDownLoad', async (c) => {
  const lines = listedEntries(c, await c.req.json()).map((entry) => {
    const { dealTime, feeTyp, feeNm, feeAmt } = rowOf(c, entry)
    return [dealTime, feeTyp === 'PAY' ? '支出' : '收入', feeNm, feeAmt].join()
  })
  const name = `${randomUUID()}.csv`
  // The leading byte order mark lets spreadsheet programs recognise UTF-8; without it the Chinese
  // headings may come out garbled.
  files.set(name, ['\uFEFF费用发生时间,收支,费用项目,金额', ...lines].join('\r\n'))
  return ok(c, { downLoadUrl: publicUrl(c, `/statements/${name}`) })
})
