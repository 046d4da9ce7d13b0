/*
 * Manages the payees that claims are paid to: list, default, detail, add, update and delete.
 * Deleting only notes the id in a set, and each lookup by request goes through the list without
 * those ids. The full list keeps its length, which the numbering of new payees needs.
 */
import { Hono, type Context } from 'hono'
import type { FeeRecInfo } from '@/api/fees/records'
import type { Id } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { mentions, withId } from '../kit/rows'
import { payees, type Payee } from '../world/parties'

/** They leave the list only: earlier claims and payments still name them. */
const deleted = perCompany('deleted payees', () => new Set<Id>())

export const listedPayees = (c: Context) => payees(c).filter(({ id }) => !deleted(c).has(id))
/**
 * A deleted payee counts as unknown here, so it can't be opened, changed, made the default or
 * deleted again.
 */
const askedPayee = async (c: Context) => withId(listedPayees(c), (await c.req.json()).id) ?? refuse('收款人不存在')

/** The groups that a request carries take the place of all that the payee had. */
async function sentFacts(c: Context) {
  // The id and the default flag are taken out, so an update can't renumber a payee or make a
  // second default.
  const { id: _id, defaultFlg: _default, qeltFileDtoList, ...facts } = await c.req.json<FeeRecInfo>()
  return { ...facts, qeltFileRespVos: shownGroups(c, qeltFileDtoList) } as Omit<Payee, 'id'>
}

export default new Hono()
  .get('/mng/feeRecInfo/recList/query', (c) => {
    const found = listedPayees(c).filter(({ recName }) => mentions(c.req.query('recName'), recName))
    return ok(c, pageOf(found, c.req.query()))
  })
  .post('/mng/feeRecInfo/defaultRec/query', (c) =>
    ok(c, listedPayees(c).find((payee) => payee.defaultFlg === 'Y') ?? null),
  )
  .post('/mng/feeRecInfo/detailQuery', async (c) => ok(c, await askedPayee(c)))
  .post('/mng/feeRecInfo/add', async (c) => {
    const facts = await sentFacts(c)
    // Deleted payees still count in the length, so no id is given twice.
    payees(c).unshift({ ...facts, id: 6001 + payees(c).length })
    return ok(c)
  })
  .post('/mng/feeRecInfo/update', async (c) => {
    // The payee is looked up first, so an unknown id changes nothing. Both calls read the body,
    // which Hono keeps after the first read. Fields not sent stay as they were, except the file
    // groups.
    Object.assign(await askedPayee(c), await sentFacts(c))
    return ok(c)
  })
  .post('/mng/feeRecInfo/defaultFlg/update', async (c) => {
    const chosen = await askedPayee(c)
    // Runs over deleted payees as well, so that exactly one of all has Y.
    for (const payee of payees(c)) payee.defaultFlg = payee === chosen ? 'Y' : 'N'
    return ok(c)
  })
  .post('/mng/feeRecInfo/delete', async (c) => {
    // Stores the id of the payee found, not the one sent: the set compares strictly, and a text
    // "6001" would never match the number 6001. If the default payee goes, the default query
    // answers null.
    deleted(c).add((await askedPayee(c)).id)
    return ok(c)
  })
