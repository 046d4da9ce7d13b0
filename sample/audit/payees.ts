/*
 * Lists the payees to choose from for an order: with a `bizScene` the choice is left to
 * `payeesToPay`, otherwise it is the client the car was bought from, if one is found.
 */
import { Hono } from 'hono'
import type { PayeeChoice, PayeeQuery } from '@/api/audit/payees'
import { ok } from '../kit/answers'
import { payeesToPay } from '../payments/payees'
import { carOf } from '../world/cars'
import { findPayee } from '../world/parties'

export default new Hono().post('/order/OrdRecipientInfo/payeeDropList', async (c) => {
  const query = await c.req.json<PayeeQuery>()
  if (query.bizScene) return ok(c, payeesToPay(c, query))
  const seller = findPayee(c, carOf(c, query).purchase?.clientId)
  if (!seller) return ok(c, [])
  // Shows the last four digits of the card, as in 'name bank(1234)'.
  const { id, recName, recBnkNm, recCardNo } = seller
  return ok<PayeeChoice[]>(c, [{ id, bankInfo: `${recName} ${recBnkNm}(${recCardNo?.slice(-4)})` }])
})
