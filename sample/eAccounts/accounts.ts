/*
 * Serves the e-account holders, trading bodies and persons, with one set of handlers that
 * `answersOf` builds for each kind. A new holder starts in state '04' with an unsigned letter;
 * signing the letter allows `openAccount` to move it to '02', and the wallet page moves it on to
 * '01'. Handlers and pages change the same stored objects, so a signature given on a page shows in
 * the next answer. The pages have no session and depend on keys that an earlier answer put into
 * `byKey`.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { ElecAcctEntry, Saved, SentHolder, TradeBodyInfo, TradePersonInfo } from '@/api/eAccounts'
import type { Id } from '@/utils/request'
import { ok, publicUrl, refuse } from '../kit/answers'
import { remembered } from '../kit/memory'
import { shownGroups } from '../kit/pictures'
import { same } from '../kit/rows'
import { pageToSign, signedPage, webPage } from '../kit/webPage'
import { bodies, customerId, holdersOf, persons, signedLetter } from './seeds'

type Holder = TradeBodyInfo & TradePersonInfo

const nameOf = (holder: Holder) => holder.compName ?? holder.name
/**
 * The two kinds keep their state in different fields, and tradeBodyId tells them apart. Read and
 * write the state through this key, or a person would gain a body's field.
 */
const stateKey = (holder: Holder) => (holder.tradeBodyId ? 'incomeSts' : 'elecSts')
const stateOf = (holder: Holder) => holder[stateKey(holder)]

/** The outside pages are opened without a session, so they find their holder by the key in their address. */
const byKey = remembered('e-account pages', () => new Map<string, Holder>())

function pageUrl(c: Context, holder: Holder, page: 'letter' | 'wallet') {
  // The holder is matched by identity, so pass the stored object and not a copy. Reusing its key
  // keeps links handed out earlier working.
  const key = [...byKey].find(([, known]) => known === holder)?.[0] ?? randomUUID()
  byKey.set(key, holder)
  return publicUrl(c, `/eAccountPages/${key}/${page}`)
}

/**
 * Voids any earlier signature: the letter goes back to 'P' and its path is cleared until the page
 * is posted.
 */
function askToSign(c: Context, holder: Holder): Saved {
  Object.assign(holder, { contractSignStatus: 'P', authContractPath: '' })
  return { isSignFLg: 'Y', contractSignUrl: pageUrl(c, holder, 'letter') }
}

interface Kind {
  all(c: Context): Holder[]
  idKey: 'tradeBodyId' | 'id'
  /** No two holders share it. */
  paper: 'socialCreditCode' | 'idCard'
  /**
   * Put into the refusal messages, as in 交易人不存在.
   */
  noun: string
}

/** What bodies and persons answer alike. */
function answersOf({ all, idKey, paper, noun }: Kind) {
  const find = (c: Context, id?: Id) => all(c).find((holder) => same(id, holder[idKey])) ?? refuse(`${noun}不存在`)

  async function sent(c: Context): Promise<Holder> {
    const fields = await c.req.json<SentHolder<Holder>>()
    return { ...fields, qeltFileDtoList: shownGroups(c, fields.qeltFileDtoList) }
  }

  /** The holder that the request names, with what was sent. Its states are the back end's own business. */
  async function changed(c: Context, ...states: string[]) {
    // Takes the states out of the request under unused names, so that `fields` cannot overwrite
    // them. Moving a holder to another state is left to the handlers.
    const {
      incomeSts: _body,
      elecSts: _person,
      status: _status,
      contractSignStatus: _letter,
      ...fields
    } = await sent(c)
    const holder = find(c, fields[idKey])
    // Without `states` any state will do; `settle` is the caller that demands '01'. The check
    // stands before the write, so a refused request changes nothing.
    if (states.length && !states.includes(stateOf(holder)!)) refuse('账户状态已变更，请刷新后重试')
    return Object.assign(holder, fields)
  }

  return {
    detail(c: Context) {
      const holder = find(c, c.req.param('id'))
      const signing = holder.contractSignStatus === 'P'
      // The page address is added to a copy for the answer and is given just while the letter
      // awaits its signature.
      return ok(c, { ...holder, contractSignUrl: signing ? pageUrl(c, holder, 'letter') : '' })
    },
    async add(c: Context) {
      // The id must be set before `stateKey` is asked below, since a body is recognised by its
      // tradeBodyId. Counting from the list's length gives fresh ids as long as no row is removed:
      // six rows lead to 5007.
      const holder: Holder = { ...(await sent(c)), [idKey]: 5001 + all(c).length, elecCustId: '', status: '1' }
      // Runs before the push, otherwise the holder would find itself as its own duplicate.
      if (all(c).some((other) => other[paper] === holder[paper])) refuse(`该${noun}已存在`)
      all(c).push(Object.assign(holder, { [stateKey(holder)]: '04' }, holder.tradeBodyId && { isCompFlg: 'N' }))
      return ok(c, askToSign(c, holder))
    },
    async update(c: Context) {
      const holder = await changed(c)
      // Back to '04', the one state from which `openAccount` accepts a holder. A signed letter
      // stays valid through an update.
      if (stateOf(holder) === '03') holder[stateKey(holder)] = '04'
      return ok<Saved>(c, holder.contractSignStatus === 'S' ? { isSignFLg: 'N' } : askToSign(c, holder))
    },
    // Needs an account in '01' and asks for a new signature each time, while the state itself
    // stays '01'.
    settle: async (c: Context) => ok(c, askToSign(c, await changed(c, '01'))),
    async reopen(c: Context) {
      const holder = await changed(c)
      // Goes straight to '02' without passing through `openAccount` again, so the customer number
      // is left as it was.
      if (stateOf(holder) === '03') holder[stateKey(holder)] = '02'
      return ok(c)
    },
    async switchTo(c: Context) {
      const { [idKey]: id, status } = await c.req.json()
      find(c, id).status = status
      return ok(c)
    },
    async openAccount(c: Context) {
      const holder = find(c, (await c.req.json())[idKey])
      // Both conditions must hold before the write. Once it is done the state is '02', so sending
      // the request again ends at the second refusal.
      if (holder.contractSignStatus !== 'S') refuse('请先签署操作授权函')
      if (stateOf(holder) !== '04') refuse('已提交开户，请勿重复操作')
      Object.assign(holder, { [stateKey(holder)]: '02', elecCustId: customerId(holder[idKey]) })
      return ok(c)
    },
  }
}

const body = answersOf({ all: bodies, idKey: 'tradeBodyId', paper: 'socialCreditCode', noun: '交易主体' })
const person = answersOf({ all: persons, idKey: 'id', paper: 'idCard', noun: '交易人' })

/**
 * Gives bodies and persons one shape for the common list; incomSts takes the state from whichever
 * field the kind uses.
 */
const entryOf = (holder: Holder): ElecAcctEntry => ({
  elecType: holder.tradeBodyId ? 'BODY' : 'PERSON',
  elecName: nameOf(holder),
  elecCustId: holder.elecCustId,
  tradeBodyId: holder.tradeBodyId,
  id: holder.id,
  status: holder.status,
  incomSts: stateOf(holder),
  contractSignStatus: holder.contractSignStatus,
})

export const open = new Hono()
  .on(['GET', 'POST'], '/eAccountPages/:key/letter', (c) => {
    const holder = byKey.get(c.req.param('key'))
    if (!holder) return c.notFound()
    // After a post the letter is 'S', so the same response already shows the signed page. Opening
    // the address again later leads there too.
    if (c.req.method === 'POST') Object.assign(holder, signedLetter(c))
    return holder.contractSignStatus === 'P' ? pageToSign(c, '操作授权函', nameOf(holder)) : signedPage(c)
  })
  .on(['GET', 'POST'], '/eAccountPages/:key/wallet', (c) => {
    const holder = byKey.get(c.req.param('key'))
    if (!holder) return c.notFound()
    // Acts on '02' alone, so a repeated post has no effect.
    if (c.req.method === 'POST' && stateOf(holder) === '02') holder[stateKey(holder)] = '01'
    // The content depends on the state, so a browser must not show a stored copy from before the
    // activation.
    c.header('Cache-Control', 'no-store')
    const next =
      stateOf(holder) === '02'
        ? html`
            <form method="post"><button>激活账户</button></form>
          `
        : '账户状态：正常'
    // The html helper escapes plain strings such as the name, while a fragment made with html goes
    // in as markup.
    const account = html`
      <p>户名：${nameOf(holder)}</p>
      <p>账号：${holder.elecCustId}</p>
      ${next}
    `
    return webPage(c, '电子账户', account)
  })

export default new Hono()
  .post('/compTrading/mng/acctList', (c) => {
    // Called without a compId, this leaves out the holders that belong to dealers.
    const own = holdersOf(c)
    return ok(c, { content: [...own.bodies, ...own.persons].map(entryOf) })
  })
  .post('/compTrading/mng/qryAppWallet', async (c) => {
    const { elecCustId } = await c.req.json()
    // Looks through the holders of dealers as well, unlike the list above.
    const holder = [...bodies(c), ...persons(c)].find((row) => same(elecCustId, row.elecCustId))
    return ok(c, { url: pageUrl(c, holder ?? refuse('电子账户不存在'), 'wallet') })
  })
  .get('/compTrading/mng/:id', body.detail)
  .post('/compTrading/mng/add', body.add)
  .post('/compTrading/mng/update', body.update)
  .post('/compTrading/mng/updateOpenAcct', body.settle)
  .post('/compTrading/mng/settleAcctSubmit', body.reopen)
  .post('/compTrading/mng/tradeBody/statusUpt', body.switchTo)
  .post('/compTrading/mng/accountPlat', body.openAccount)
  .get('/tradePerson/mng/elecAcc/:id', person.detail)
  .post('/tradePerson/mng/add', person.add)
  .post('/tradePerson/mng/update', person.update)
  .post('/tradePerson/mng/editOpenAcct', person.settle)
  .post('/tradePerson/mng/statusUpt', person.switchTo)
  .post('/tradePerson/mng/accountPrivate', person.openAccount)
