/*
 * Answers the requests for parked form drafts: list, open, save and delete. The handlers work on
 * one list per company, with new drafts put at its front. A draft carries its form as a JSON
 * string, so the seeds serialise whole forms, except one whose text stops midway and can't be
 * parsed. The last route is separate: it turns a stored file path into picture addresses.
 */
import { Hono, type Context } from 'hono'
import type { Draft } from '@/api/fees/drafts'
import type { FeeApply } from '@/api/fees/records'
import { VOUCHER } from '@/codes/fees'
import { readRecord } from '@/utils/json'
import { parkedOpening } from '../dealers/seeds'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { is, same, withId } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { findPayee, PAYEE, tradingBodies } from '../world/parties'
import { shownGroup } from './claims'
import { groupsOf } from './seeds'

const MOST_DRAFTS = 100

function parkedClaim(c: Context): FeeApply {
  // One item for one car makes exactly one group, so the first element is there to take.
  const [group] = groupsOf([['haulage', '450.00', 'brandNew']], 'CAR_EXPENSES')
  return {
    feeTyp: 'CAR_EXPENSES',
    settleType: 'CASH_SETTLE',
    traderId: tradingBodies[0]!.id,
    traderName: tradingBodies[0]!.name,
    feeApplyInfoList: [shownGroup(c, group!)],
    feeInvoiceInfoVos: [],
    applyFileRespVos: [{ fileType: VOUCHER, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }],
    applyRemarks: '发票下周补',
    collInfo: findPayee(c, PAYEE.simple),
  }
}

/** Of every kind, newest first. */
const drafts = perCompany('drafts', (c): Draft[] => [
  {
    id: 3,
    draftTyp: '06',
    draftTitle: '苏州远航汽车销售有限公司,标准版',
    jsonStr: JSON.stringify(parkedOpening(c)),
    createTime: daysAgo(1),
  },
  { id: 2, draftTyp: '09', draftTitle: '费用申请', jsonStr: JSON.stringify(parkedClaim(c)), createTime: daysAgo(2) },
  { id: 1, draftTyp: '09', draftTitle: '费用申请,差旅费', jsonStr: '{"feeTyp":"DAILY_', createTime: daysAgo(20) },
])
/**
 * Counts up apart from the list, so a deleted draft's id isn't given out again. The first saved
 * draft gets 101, clear of the seeded 1 to 3.
 */
const lastDraft = perCompany('last draft', () => ({ id: 100 }))

/** The names that a form's data holds. */
const titleOf = (jsonStr?: string) =>
  Object.entries(readRecord(jsonStr) ?? {})
    .flatMap(([key, value]) => (/(Name|Nm)$/.test(key) && typeof value === 'string' && value) || [])
    .slice(0, 3)
    .join()

export default new Hono()
  .get('/mng/pubbase/draft/draftList', (c) => {
    const ofKind = drafts(c).filter((draft) => is(c.req.query('draftTyp'), draft.draftTyp))
    return ok(c, pageOf(ofKind, c.req.query()))
  })
  .post('/mng/pubbase/draft/draftDetail', async (c) =>
    ok(c, withId(drafts(c), (await c.req.json()).id) ?? refuse('草稿不存在')),
  )
  .post('/mng/pubbase/draft/saveDraft', async (c) => {
    const { draftTyp, jsonStr } = await c.req.json<Draft>()
    // Nothing returns here, so the limit holds only because refuse ends the request. With 100
    // drafts held, the next is turned away before an id is used up.
    if (drafts(c).length >= MOST_DRAFTS) refuse('草稿箱已满')
    // The title is made from the sent form: up to three non-empty texts whose keys end in Name or
    // Nm, joined by commas.
    drafts(c).unshift({ id: ++lastDraft(c).id, draftTyp, jsonStr, draftTitle: titleOf(jsonStr), createTime: now() })
    return ok(c)
  })
  .post('/mng/pubbase/draft/draftDelete', async (c) => {
    const { id } = await c.req.json<Draft>()
    const at = drafts(c).findIndex((draft) => same(id, draft.id))
    // An unknown id gives -1, and splice would then drop the last draft. Such a request changes
    // nothing and is still answered with ok.
    if (at >= 0) drafts(c).splice(at, 1)
    return ok(c)
  })
  .post('/mngApp/file/getOssPath', async (c) => {
    // Drops every folder after chat: chat/ab/contract.pdf becomes /share/contract.pdf. Other paths
    // only gain the leading slash.
    const url = publicUrl(c, `/${(await c.req.json()).filePath}`.replace(/^\/chat\/(.*\/)?/, '/share/'))
    return ok(c, { picPaths: [`${url}?small`, url] })
  })
