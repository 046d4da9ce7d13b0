import { Hono } from 'hono'
import type { PayeeChoice } from '@/api/audit/payees'
import { ok } from '../kit/answers'
import { carOf } from '../world/cars'
import { findPayee } from '../world/parties'

export default new Hono().post('/order/OrdRecipientInfo/payeeDropList', async (c) => {
  const seller = findPayee(c, carOf(c, await c.req.json()).purchase?.clientId)
  if (!seller) return ok(c, [])
  const { id, recName, recBnkNm, recCardNo } = seller
  return ok<PayeeChoice[]>(c, [{ id, bankInfo: `${recName} ${recBnkNm}(${recCardNo?.slice(-4)})` }])
})
