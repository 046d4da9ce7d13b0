/*
 * Holds the customers who showed interest in a car, shows one of them and marks one as contacted.
 * Both routes find the customer through `askedCustomer`, and the list lives per company. The
 * shared page of a car is exported as a router of its own, `open`.
 */
import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { Customer, InterestedCustomer } from '@/api/stock/customers'
import { ok, publicUrl, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { same } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { webPage } from '../kit/webPage'
import { CAR } from '../world/lot'

export const customers = perCompany('interested customers', (c): (InterestedCustomer & Customer)[] => [
  {
    userId: 501,
    carId: CAR.showpiece.carId,
    userName: '苏念安',
    phone: '13800005501',
    nickName: '念安',
    belongUsrNm: '沈若溪',
    userRemark: '周六上午来看车，想分期',
    userOrigin: 'h5',
    flowerSts: '01',
    flowerTime: daysAgo(3, '20:14:00'),
    userUrl: publicUrl(c, '/shop/cars/1'),
    userUrlRemark: '沐川E5 微店分享页',
  },
  {
    userId: 502,
    carId: CAR.showpiece.carId,
    userName: '程牧之',
    phone: '13800005502',
    belongUsrNm: '周启航',
    userOrigin: 'wxxcx',
    flowerSts: '02',
    flowerTime: daysAgo(11, '12:02:00'),
  },
])

/**
 * Returns the stored object and not a copy, which is what lets a caller change it in place.
 */
async function askedCustomer(c: Context) {
  const { userId } = await c.req.json()
  return customers(c).find((customer) => same(userId, customer.userId)) ?? refuse('客户不存在')
}

/**
 * The path has to match the `userUrl` of the first customer above, which links here.
 */
export const open = new Hono().get('/shop/cars/1', (c) =>
  webPage(
    c,
    '沐川E5 2021款 1.5T 自动旗舰型',
    html`
      <img src="/api/pictures/car-detail.webp" width="100%" alt="" />
      <p>一手车，原版原漆，欢迎到岫禾澜舟城东店看车。</p>
    `,
  ),
)

export default new Hono()
  .post('/mng/share/user/userDetail', async (c) => ok<Customer>(c, await askedCustomer(c)))
  .post('/mng/share/user/updateContacted', async (c) => {
    const customer = await askedCustomer(c)
    // Customer 501 goes from '01' to '02'; repeating the request changes nothing, and `flowerTime`
    // stays as it was.
    customer.flowerSts = '02'
    return ok(c)
  })
