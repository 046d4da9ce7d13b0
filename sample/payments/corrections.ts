/*
 * Corrects single payments: replaces the proof of a finished one, or splits a waiting one in two.
 */
import { Hono } from 'hono'
import { BY_HAND, PAY_PROOF } from '@/codes/payments'
import { fromCents, subtractAmounts, toCents } from '@/utils/money'
import { ok, refuse } from '../kit/answers'
import { shownGroups } from '../kit/pictures'
import { addPayment, isPaidInOne, paymentOf } from './ledger'

export default new Hono()
  .post('/manage/vorn/purchase/proofReUpload', async (c) => {
    const { ordNo, proof } = await c.req.json<{ ordNo?: string; proof: string }>()
    const { payment } = paymentOf(c, ordNo)
    if (payment.paySts !== 'OS' || payment.payMode !== BY_HAND) refuse('只有已完成的人工付款可以重新上传凭证')
    // Replaces the earlier proofs instead of adding to them. Empty parts are dropped, so a
    // trailing comma adds no picture.
    payment.qeltFileDtoList = shownGroups(c, [{ fileType: PAY_PROOF, filePathList: proof.split(',').filter(Boolean) }])
    return ok(c)
  })
  .post('/mngApp/vorn/purchase/purcPaySubOrdSplit', async (c) => {
    const { ordNo, splitAmt } = await c.req.json<{ ordNo?: string; splitAmt: string }>()
    const { due, payment } = paymentOf(c, ordNo)
    if (payment.paySts !== 'OU' || isPaidInOne(due)) refuse('该付款单不能拆分')
    // Splitting 5000.00 off 15000.00 leaves 10000.00 here and starts a new sub-order over 5000.00,
    // so the sum stays the same. Splitting off the whole amount leaves 0 and is refused.
    const rest = subtractAmounts(payment.payAmount, splitAmt)
    if (toCents(splitAmt) <= 0 || toCents(rest) <= 0) refuse('拆分金额须大于0且小于原金额')
    payment.payAmount = rest
    addPayment(c, due, fromCents(toCents(splitAmt)))
    return ok(c)
  })
