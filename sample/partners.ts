import { Hono } from 'hono'
import type { PartnerUser } from '@/api/staff'
import { ok, refused } from './kit/answers'
import { accountsOf, sessionOf } from './kit/company'

export default new Hono().get('/system/userPartner/:userId{\\d+}', (c) => {
  const account = accountsOf(sessionOf(c).company).find(({ user }) => String(user.userId) === c.req.param('userId'))
  return account ? ok<PartnerUser>(c, account.user) : refused(c, '用户不存在')
})
