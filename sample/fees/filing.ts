/*
 * Serves the form that files an expense claim: the cars to choose from, the fees and fee groups on
 * offer, the workshops, a warning about duplicates, and the filing itself. The choices are
 * filtered afresh from the shared world data on each request. Filing builds the claim first,
 * checks it against the traders, payees, invoices and earlier claims, and only then marks
 * invoices, starts the audit and lists the claim. The duplicate check only warns; filing doesn't
 * call it.
 */
import { Hono, type Context } from 'hono'
import type { ClaimCarFilter, ClaimCarRow, FeeGroup } from '@/api/fees/filing'
import type { DuplicateFeeWarning, FeeApply, FeeApplyInfo } from '@/api/fees/records'
import type { CompFee } from '@/api/lookups'
import { money } from '@/utils/money'
import type { PageQuery } from '@/utils/request'
import { ok, pageOf, refuse } from '../kit/answers'
import { sessionOf } from '../kit/company'
import { shownGroups } from '../kit/pictures'
import { is, mentions, same, withId, within } from '../kit/rows'
import { now, today } from '../kit/time'
import { cars, infoOf, nameOf, pictureOf, type Car } from '../world/cars'
import { feeItems } from '../world/feeItems'
import { CAR } from '../world/lot'
import { traders, tradingBodies, tradingPersons } from '../world/parties'
import { applicationOf, claims, invoicesOf, isRefused, itemsOf, markInvoices, startClaimAudit } from './claims'
import { storedInvoice } from './invoices'
import { listedPayees } from './payees'
import type { Claim } from './seeds'

/**
 * Turns a car into a row of the list. The person named comes from the car's own traderId, while
 * the trader is the broker if there is one, so the two can differ.
 */
function carRow(car: Car): ClaimCarRow {
  // This car trades through a firm that nobody has named yet.
  const unnamed = car.carId === CAR.quickWithoutFiles.carId
  const trader = unnamed ? undefined : withId(traders, car.brokerId ?? car.traderId)
  // Finds something only if the trader is one of the trading bodies, and that decides the type: C
  // for a body, P otherwise. The unnamed firm has no body to find, so it's set to C by hand below.
  const body = withId(tradingBodies, trader?.id)
  return {
    ...infoOf(car),
    carPic: pictureOf(car),
    carColor: car.appeColor,
    tradeBodyName: body?.name,
    tradePersonName: withId(tradingPersons, car.traderId)?.name,
    traderId: trader?.id,
    traderName: trader?.name,
    traderTyp: body || unnamed ? 'C' : 'P',
  }
}

/**
 * A fee without a feeTyp is never offered. The group list passes catalogTyp alone, so this relies
 * on is letting an absent filter through.
 */
const offeredFees = (query: Record<string, string | undefined>) =>
  feeItems.filter(
    (fee) =>
      !fee.system &&
      !fee.retired &&
      fee.feeTyp &&
      (['feeTyp', 'catalogTyp', 'expenseGroupId', 'expenseGroup'] as const).every((key) => is(query[key], fee[key])),
  )

/** The same fee for the same car in another claim that still stands: 钣金喷漆费 for the first car of the lot is one. */
export function duplicatesOf(c: Context, groups: FeeApplyInfo[], ownBatchNo?: string): DuplicateFeeWarning {
  // Without ownBatchNo no claim is left out as the caller's own, which is how the warning route
  // calls this. Refused claims don't count, since their fees may be claimed again.
  const others = claims(c).filter((claim) => claim.taskBatchNo !== ownBatchNo && !isRefused(c, claim))
  // Gives one message for each matching item already claimed, with the amount of that earlier
  // claim and not the new one. Paint for the showpiece car finds the seeded 1356.00 in
  // FY202503001033.
  const warnMsgList = groups.flatMap(({ carOrderNo, carBrand, expFeeItemVos }) =>
    others.flatMap((claim) =>
      claim.feeApplyInfoList
        .filter((group) => same(carOrderNo, group.carOrderNo))
        .flatMap((group) => group.expFeeItemVos ?? [])
        .filter((item) => expFeeItemVos?.some(({ feeItem }) => same(feeItem, item.feeItem)))
        .map(
          (item) =>
            `${carBrand ?? carOrderNo}的${item.feeName}${money(item.feeAmount)}元已在${claim.taskBatchNo}中申请`,
        ),
    ),
  )
  return { warnFlag: warnMsgList.length > 0, warnMsgList }
}

/**
 * Throws through refuse or completes; it returns nothing, so the route answers ok whenever it gets
 * past this call.
 */
function file(c: Context, sent: FeeApply) {
  // Only these fields and the two lists read below are taken from the request. The batch number,
  // applicant and time are set here, whatever was sent.
  const { feeTyp, settleType, traderId, recInfoId, lastBatchNo, applyRemarks, feeInvoiceInfoVos } = sent
  // The number is counted from the claims held: with the 33 seeded ones it ends in 001034, right
  // after the newest seed. It stays unique only as long as claims are never removed from the list.
  // Groups without items are dropped here, so the check for items below sees what would really be
  // stored.
  const claim: Claim = {
    feeTyp,
    settleType,
    traderId,
    recInfoId,
    lastBatchNo,
    applyRemarks,
    feeInvoiceInfoVos,
    taskBatchNo: `FY${today().slice(0, 6)}${String(1001 + claims(c).length).padStart(6, '0')}`,
    feeApplyInfoList: (sent.feeApplyInfoList ?? []).filter((group) => group.expFeeItemVos?.length),
    applyFileRespVos: shownGroups(c, sent.applyFileDtoList),
    applicantId: sessionOf(c).account.user.userId!,
    createTime: now(),
  }
  if (!withId(traders, traderId)) refuse('请选择费用归属方')
  if (!itemsOf(claim).length) refuse('请添加费用项')
  if (!withId(listedPayees(c), recInfoId)) refuse('请选择收款人')
  // A claim can be followed up once only: a second one that names the same lastBatchNo is refused.
  if (lastBatchNo && claims(c).some((other) => other.lastBatchNo === lastBatchNo)) refuse('该申请已重新提交')
  // Invoices of the claim being filed again may come along even if they aren't back at INIT. With
  // no lastBatchNo no claim matches, and nothing is released.
  const released = invoicesOf(claims(c).find((other) => other.taskBatchNo === lastBatchNo))
  for (const invoice of invoicesOf(claim)) {
    // The status is read from the stored invoice, not from the copy in the request, which may be
    // out of date. An unknown applyNo is refused inside storedInvoice.
    const free = storedInvoice(c, invoice).invoiceStatus === 'INIT'
    if (!free && !released.some(({ applyNo }) => applyNo === invoice.applyNo))
      refuse(`发票${invoice.applyNo}已在报销中`)
  }

  // Changes start only after the whole loop has passed. Marking inside it would leave the first
  // invoices taken when a later one is refused.
  markInvoices(c, claim, 'PROCESSING')
  startClaimAudit(c, applicationOf(c, claim))
  claims(c).unshift(claim)
}

const workshops = ['临澜市顺途汽车养护有限公司', '苏州净驰汽车美容有限公司', '禾丰路轮胎服务站']

export default new Hono()
  .post('/qelt/mng/feeApply/ordList', async (c) => {
    const query = await c.req.json<PageQuery & ClaimCarFilter & { carBrand?: string }>()
    // Every filter has to hold, and the text for the brand may match either the car's name or its
    // VIN.
    const found = cars(c).filter((car) =>
      [
        mentions(query.carBrand, nameOf(car), car.vinNo),
        mentions(query.purcerNickNm, car.purcerNickNm),
        mentions(query.sellerNickNm, car.sellerNickNm),
        is(query.carStatus, car.carStatus),
        within(car.purcCompleteTime, query.purcCompleteBeginTime, query.purcCompleteEndTime),
        within(car.sellCompleteTime, query.sellCompleteBeginTime, query.sellCompleteEndTime),
      ].every(Boolean),
    )
    return ok(c, pageOf(found.map(carRow), query))
  })
  .post('/mng/feeGroup/qryCompFeeGroupList', async (c) => {
    const groups = offeredFees({ catalogTyp: (await c.req.json()).catalogTyp }).map((fee): FeeGroup => ({
      id: fee.expenseGroupId!,
      groupName: fee.expenseGroupName!,
      expenseGroup: fee.expenseGroup,
    }))
    // Several fees share a group, so the map keeps one entry per id, in the order in which the
    // groups first turn up.
    return ok(c, { feeGroupRspVoList: [...new Map(groups.map((group) => [group.id, group])).values()] })
  })
  .get('/customer/compFee/query/feeList', (c) => ok<CompFee[]>(c, offeredFees(c.req.query())))
  .get('/customer/maintainComp/getMaintainComp/list', (c) =>
    ok(
      c,
      workshops.map((text) => ({ text })),
    ),
  )
  .post('/qelt/mng/feeItemApplyWarn', async (c) => ok(c, duplicatesOf(c, (await c.req.json()).feeApplyInfoList ?? [])))
  .post('/qelt/mng/feeApply', async (c) => {
    file(c, await c.req.json())
    return ok(c)
  })
