/*
 * Answers how much work is waiting, as one row per badge. `badgesOf` counts afresh on each request
 * from the ledgers, tasks and audits of other modules, and its keys become the `type` of the rows,
 * so renaming a key changes what the client receives.
 */
import { Hono, type Context } from 'hono'
import type { TodoCount } from '@/api/session'
import { collections, waitingChildren } from './collections/ledger'
import { waitingRefunds } from './collections/refunds'
import { merchantsToAudit } from './dealers/merchants'
import { openingsToAudit } from './dealers/openings'
import { registrationsToAudit } from './dealers/registrations'
import { ok } from './kit/answers'
import { assessmentsToClaim } from './offlineTasks/tasks'
import { isOpen, listedDues } from './world/dues'
import { tasks, waitsForUser } from './world/tasks'

/**
 * The list is narrowed by code first and by `isOpen` after, so settled dues don't count.
 * `platToPay` passes no code.
 */
const toPay = (c: Context, jrnBigType = '') => listedDues(c, { type: 'PAY', jrnBigType }).filter(isOpen).length
/**
 * Whether a collection is open is read from its due.
 */
const toCollect = (c: Context) => collections(c).filter(({ due }) => isOpen(due)).length

/**
 * Some helpers return lists, counted by `length`; others already return the number.
 */
const badgesOf = (c: Context) => ({
  auditTotal: tasks(c).filter((task) => waitsForUser(c, task)).length,
  platToPay: toPay(c),
  platToCarPay: toPay(c, '01'),
  platToOtherPay: toPay(c, '02'),
  platToCtrlPay: toPay(c, '03'),
  carSalesNum: listedDues(c, { type: 'INCOME' }).filter(isOpen).length,
  quickReceNum: toCollect(c),
  quickReceProcessNum: toCollect(c),
  subQuickReceWaitNum: waitingChildren(c).length,
  quickReceRefundWaitNum: waitingRefunds(c).length,
  compAuthToAudit: openingsToAudit(c),
  compRegisAuthToAudit: registrationsToAudit(c),
  carEst: assessmentsToClaim(c),
  // The real back end sends some counts as text.
  authNum: String(merchantsToAudit(c)),
})

export default new Hono().post('/pubbase/dataCount/todoListNum/query', (c) =>
  ok(c, { todoListQueryVos: Object.entries(badgesOf(c)).map(([type, num]): TodoCount => ({ type, num })) }),
)
