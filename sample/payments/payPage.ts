/*
 * Provides the page on which a reviewed payment is confirmed. payPageUrl stores the order with its
 * pay callback under a random key and returns the address; GET shows payee and amount, POST runs
 * the callback. The order is shared with the caller, so both see its current status.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { money, type Amount } from '@/utils/money'
import { publicUrl } from '../kit/answers'
import { remembered } from '../kit/memory'
import { webPage } from '../kit/webPage'

interface PayPage {
  /** A sub-order or a batch. */
  order: { paySts?: string }
  payee?: string
  payAmount?: Amount
  pay(): void
}

/** By the key in the address of a pay page, which is asked without a session. */
const payPages = remembered('pay pages', () => new Map<string, PayPage>())

export function payPageUrl(c: Context, page: PayPage) {
  const key = randomUUID()
  payPages.set(key, page)
  return publicUrl(c, `/paying/${key}`)
}

export const open = new Hono()
  .get('/paying/:key', (c) => {
    const page = payPages.get(c.req.param('key'))
    if (!page) return c.notFound()
    const body = html`
      <p>收款人：${page.payee}</p>
      <p>付款金额：${money(page.payAmount)}元</p>
      <p>本页面仅用于演示，不会发生真实的资金往来。</p>
      <form method="post"><button>确认付款</button></form>
    `
    return webPage(c, '收银台', body)
  })
  .post('/paying/:key', (c) => {
    const page = payPages.get(c.req.param('key'))
    if (!page) return c.notFound()
    // Only an order at OC is paid, so sending the form twice books once. The title below reads the
    // status again, after pay() may have changed it.
    if (page.order.paySts === 'OC') page.pay()
    const body = html`
      <script>
        parent.postMessage('paid', '*')
      </script>
    `
    return webPage(c, ['OS', 'S'].includes(page.order.paySts ?? '') ? '付款完成' : '付款单已失效', body)
  })
