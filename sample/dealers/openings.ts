/*
 * Follows a dealer's opening order from filing through audit and two signatures to its completion.
 * The usual path of the status is 'P', 'TO_SIGN', 'ACCRE_TO_SIGN', 'S', with ways back for orders
 * returned or cancelled. Handlers find the stored order, check its state where the step depends on
 * it, and change it in place. The signing pages form a router of their own and reach the same
 * orders through a key, so a signature there shows in the lists at once.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { Sent } from '@/api/dealers/company'
import type { DealerOpeningOrder, WorkOrder } from '@/api/dealers/opening'
import type { AuditedOpening, OpeningAuditDecision, OpeningAuditQuery } from '@/api/dealers/openingAudit'
import { filesOf, thumbnailOf } from '@/utils/files/attachments'
import type { PageQuery } from '@/utils/request'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { remembered } from '../kit/memory'
import { shownGroups } from '../kit/pictures'
import { among, is, mentions, same } from '../kit/rows'
import { now } from '../kit/time'
import { pageToSign, signedPage } from '../kit/webPage'
import { findDepartment, findEmployee, STAFF } from '../world/parties'
import { orderNumber, seedOpenings, type Opening } from './seeds'

const openings = perCompany('dealer openings', seedOpenings)
export const openingsToAudit = (c: Context) => openings(c).filter(({ order }) => order.status === 'P').length

/** A signing page is opened without a session, so it finds its order by the key in its address. */
const signings = remembered('dealer signings', () => new Map<string, Opening>())

/**
 * The key is made on first use and then kept, so both papers share it and links given out earlier
 * go on working. The map holds the opening itself, not a copy, which is how signing reaches the
 * company's order.
 */
function signingUrl(c: Context, opening: Opening, paper: 'agreement' | 'letter') {
  signings.set((opening.key ??= randomUUID()), opening)
  return publicUrl(c, `/dealerSigning/${opening.key}/${paper}`)
}

/** The agreement is signed first, then the letter. */
const papers: Record<string, { title: string; from: string; to: string }> = {
  agreement: { title: '经销商合作协议', from: 'TO_SIGN', to: 'ACCRE_TO_SIGN' },
  letter: { title: '操作授权书', from: 'ACCRE_TO_SIGN', to: 'S' },
}

/**
 * States passed in limit what the caller may act on. The audit passes 'P', for example, so
 * auditing the same order twice ends in a refusal instead of overwriting the first result.
 */
function openingOf(c: Context, { authId }: { authId?: string }, ...states: string[]) {
  const opening = openings(c).find(({ order }) => same(authId, order.authId)) ?? refuse('工单不存在')
  return among(states, opening.order.status) ? opening : refuse('工单状态已变更，请刷新后重试')
}

function rowOf({ order, filedBy }: Opening): WorkOrder {
  // Takes the file lists out of the row, as a table needs just the logo's thumbnail. Without a
  // file of type '1001' logoUrl stays undefined.
  const { qeltFileDtoList, compAuthContractFiles: _letter, ...fields } = order
  const [logo] = filesOf(qeltFileDtoList, '1001')
  const toker = findEmployee(order.tokerSalesman)
  return {
    ...fields,
    logoUrl: logo && thumbnailOf(logo),
    parentDeptName: findDepartment(filedBy.deptId)?.deptName,
    salesmanNickName: filedBy.nickName,
    salesmanPhone: filedBy.phonenumber,
    tokerSalesmanName: toker?.nickName,
    tokerSalesmanPhone: toker?.phonenumber,
  }
}

async function listed(c: Context) {
  const query = await c.req.json<Partial<OpeningAuditQuery> & PageQuery & { status?: string }>()
  const texts = ['compName', 'socialCreditCode', 'authId', 'authName', 'authMobileNo'] as const
  // An order must pass all the filters. The salesmen and departments compared are those of the
  // employee who filed the order, not of the tokerSalesman.
  const found = openings(c).filter(
    ({ order, filedBy }) =>
      is(query.status, order.status) &&
      texts.every((name) => mentions(query[name], order[name])) &&
      among(query.salesmanList, filedBy.userId) &&
      among(query.deptIdList, filedBy.deptId),
  )
  return ok(c, pageOf(found.map(rowOf), query))
}

export const open = new Hono().on(['GET', 'POST'], '/dealerSigning/:key/:paper{agreement|letter}', (c) => {
  const order = signings.get(c.req.param('key'))?.order
  const paper = papers[c.req.param('paper')]
  if (!order || !paper) return c.notFound()
  // Signing moves the status only from the paper's own starting state, so sending the form twice
  // does nothing more, and the letter can't be signed before the agreement.
  if (c.req.method === 'POST' && order.status === paper.from) order.status = paper.to
  // Read after the change above: a POST that signs the agreement moves 'TO_SIGN' to
  // 'ACCRE_TO_SIGN' and so gets the signed page.
  return order.status === paper.from ? pageToSign(c, paper.title, order.compName) : signedPage(c)
})

export default new Hono()
  .post('/comp/mng/queryPage', listed)
  .post('/mng/compAuth/queryPage', listed)
  .post('/customer/compAuth/queryCompAuthInfo', async (c) => ok(c, openingOf(c, await c.req.json()).order))
  .post('/comp/mng/queryCompAuthInfo', async (c) => {
    const opening = openingOf(c, await c.req.json())
    // Making these addresses also registers the order for signing; until then its signing page
    // isn't found.
    return ok<WorkOrder>(c, {
      ...rowOf(opening),
      contractUrl: signingUrl(c, opening, 'agreement'),
      accreditContractUrl: `${signingUrl(c, opening, 'letter')}?from=app`,
      accreditContractSmsUrl: signingUrl(c, opening, 'letter'),
    })
  })
  .post('/mng/compAuth/queryCompAuthInfo', async (c) => {
    const opening = openingOf(c, await c.req.json())
    const { status, compAuthContractFiles } = opening.order
    const contract = publicUrl(c, '/share/contract.pdf')
    // Spreading the order after the row puts back the file lists that rowOf took out. The
    // agreement shows once it is signed, the letter only when it was signed online, since a paper
    // letter comes with files of its own.
    return ok<AuditedOpening>(c, {
      ...rowOf(opening),
      ...opening.order,
      contractPath: status === 'S' || status === 'ACCRE_TO_SIGN' ? contract : '',
      compAuthContractOssUrl: status === 'S' && !compAuthContractFiles ? contract : '',
    })
  })
  .post('/comp/mng/compOpenApply', async (c) => {
    const sent = await c.req.json<Sent<DealerOpeningOrder>>()
    // The status stands last, so one sent by the client can't replace 'P'.
    const order = { ...sent, qeltFileDtoList: shownGroups(c, sent.qeltFileDtoList), status: 'P' }
    if (sent.authId) {
      // An order sent again keeps its number and goes back to audit. One that is under audit,
      // waiting for its letter or complete is refused.
      Object.assign(openingOf(c, sent, 'BACK', 'F', 'CANCEL', 'TO_SIGN', 'TO_SUBMIT').order, order)
      return ok(c)
    }
    const all = openings(c)
    // One open order per credit code; a cancelled one doesn't block a new try.
    if (all.some(({ order }) => order.socialCreditCode === sent.socialCreditCode && order.status !== 'CANCEL'))
      refuse('该经销商已有开通工单')
    // Numbers come from the length of the list. That works because cancelling changes the status
    // and removes nothing, so the length only grows. With 4 orders present the new compId is 605.
    const keys = { authId: orderNumber(all.length), compId: 601 + all.length }
    all.unshift({
      order: { ...order, ...keys, workOrderType: 'CREATE', createTime: now() },
      filedBy: findEmployee(sessionOf(c).account.user.userId) ?? STAFF.admin,
    })
    return ok(c)
  })
  .post('/comp/mng/compOpenCancel', async (c) => {
    const { order } = openingOf(c, await c.req.json())
    if (order.status === 'S') refuse('已开通的工单不能取消')
    order.status = 'CANCEL'
    return ok(c)
  })
  .post('/mng/compAuth/sign/accreditContractPaper', async (c) => {
    const body = await c.req.json()
    // The way round the online letter: uploading the signed paper completes the order, but only
    // after the agreement has been signed.
    const { order } = openingOf(c, body, 'ACCRE_TO_SIGN')
    Object.assign(order, { status: 'S', compAuthContractFiles: shownGroups(c, body.qeltFileDtoList) })
    return ok(c)
  })
  .post('/comp/mng/editPackageType', async (c) => {
    const { compId, packageType } = await c.req.json()
    const { order } = openings(c).find(({ order }) => same(compId, order.compId)) ?? refuse('经销商不存在')
    // Changing the package sends the order back to the start of signing, so both papers have to be
    // signed again.
    Object.assign(order, { packageType, status: 'TO_SIGN', workOrderType: 'EDIT' })
    return ok(c)
  })
  .post('/mng/compAuth/compAuthAudit', async (c) => {
    const { authId, status = '', auditRemark, tokerSalesman } = await c.req.json<OpeningAuditDecision>()
    const { order } = openingOf(c, { authId }, 'P')
    // 'TO_SIGN' passes the order on to signing, while 'BACK' and 'F' let it be sent in again.
    if (!['TO_SIGN', 'BACK', 'F'].includes(status)) refuse('审核结果不正确')
    const auditPerson = sessionOf(c).account.user.nickName
    // Object.assign skips a missing last argument, so an audit that names no tokerSalesman leaves
    // the earlier one in place.
    Object.assign(order, { status, auditRemark, auditPerson, auditTime: now() }, tokerSalesman && { tokerSalesman })
    return ok(c)
  })
