import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { money } from '@/utils/money'
import { ok, publicUrl, refuse } from '../kit/answers'
import { remembered } from '../kit/memory'
import { pdfOf } from '../kit/pdf'
import { withId } from '../kit/rows'
import { journal } from '../world/journal'
import { accounts, traders } from '../world/parties'

/** By a name that nobody can guess: the viewer asks without a session. */
const proofs = remembered('proofs', () => new Map<string, string>())

export const open = new Hono().get('/proofs/:name', (c) => {
  const pdf = proofs.get(c.req.param('name'))
  return pdf ? c.body(pdf, 200, { 'Content-Type': 'application/pdf' }) : c.notFound()
})

export default new Hono().post('/manage/payProof/download', async (c) => {
  const entry = withId(journal(c), (await c.req.json()).ordNo) ?? refuse('暂无电子回单')
  const name = `${randomUUID()}.pdf`
  const lines = [
    `回单编号：${entry.id}`,
    `本方户名：${withId(traders, entry.feeAttribute)?.name ?? ''}`,
    `本方账号：${withId(accounts, entry.accId)?.accNo ?? ''}`,
    `对方户名：${entry.correlateName ?? ''}`,
    `对方账号：${entry.correlateAcctNo ?? ''}`,
    `交易金额：${money(entry.feeAmt)}元`,
    `交易时间：${entry.dealTime}`,
  ]
  proofs.set(name, pdfOf([['电子回单', ...lines]]))
  return ok(c, { filePath: `proofs/${name}`, fileUrl: publicUrl(c, `/proofs/${name}`) })
})
