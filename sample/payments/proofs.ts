/*
 * Supplies the proof for a payment. One made by hand returns the files uploaded with it; for
 * others a PDF is made from journal entries, stored under a random name and served by the open
 * route.
 */
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { BY_HAND, PAY_PROOF } from '@/codes/payments'
import { filesOf, fullUrlOf } from '@/utils/files/attachments'
import { money } from '@/utils/money'
import { ok, publicUrl, refuse } from '../kit/answers'
import { remembered } from '../kit/memory'
import { pdfOf } from '../kit/pdf'
import { withId } from '../kit/rows'
import { journal } from '../world/journal'
import { accounts, traders } from '../world/parties'
import { findBatch } from './batches'
import { findOrder, paymentOf } from './ledger'

/** By a name that nobody can guess: the viewer asks without a session. */
const proofs = remembered('proofs', () => new Map<string, string>())

export const open = new Hono().get('/proofs/:name', (c) => {
  const pdf = proofs.get(c.req.param('name'))
  return pdf ? c.body(pdf, 200, { 'Content-Type': 'application/pdf' }) : c.notFound()
})

export default new Hono().post('/manage/payProof/download', async (c) => {
  const { ordNo = '' } = await c.req.json<{ ordNo?: string }>()
  // Cutting the trailing hyphen and digits gives the main order's number, so X-2 is looked up as
  // X. paymentOf runs only if that order exists, which lets batch and journal numbers fall through
  // to the journal.
  const payment = findOrder(c, ordNo.replace(/-\d+$/, '')) && paymentOf(c, ordNo).payment
  if (payment?.payMode === BY_HAND) {
    const files = filesOf(payment.qeltFileDtoList, PAY_PROOF)
    return ok(c, { filePath: files.map((file) => file.filePath).join(), fileUrl: files.map(fullUrlOf).join() })
  }
  // A batch gives one page per member, in member order; a single member without a journal entry
  // refuses the whole download.
  const entries = (findBatch(c, ordNo)?.members ?? [ordNo]).map(
    (id) => withId(journal(c), id) ?? refuse('暂无电子回单'),
  )
  const name = `${randomUUID()}.pdf`
  const pages = entries.map((entry): [string, ...string[]] => [
    '电子回单',
    `回单编号：${entry.id}`,
    `本方户名：${withId(traders, entry.feeAttribute)?.name ?? ''}`,
    `本方账号：${withId(accounts, entry.accId)?.accNo ?? ''}`,
    `对方户名：${entry.correlateName ?? ''}`,
    `对方账号：${entry.correlateAcctNo ?? ''}`,
    `交易金额：${money(entry.feeAmt)}元`,
    `交易时间：${entry.dealTime}`,
  ])
  proofs.set(name, pdfOf(pages))
  return ok(c, { filePath: `proofs/${name}`, fileUrl: publicUrl(c, `/proofs/${name}`) })
})
