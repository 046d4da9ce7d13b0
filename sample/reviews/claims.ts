/*
 * Seeds maintenance claims as tasks of kind 280, lets their approver correct them, and turns a
 * passed claim into debts. A claim's fees live in task.change as groups, one for each company's
 * work, and summaryOf derives the list row from them, so a correction through editInfo has to
 * replace both together. A decision of 'S' reads the groups as they stand then. The auditWarn
 * route starts from a fee claim instead, and looks for its fees in other fee claims and in the
 * maintenance claims.
 */
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import type { DuplicateFeeWarning } from '@/api/fees/records'
import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { VOUCHER } from '@/codes/fees'
import type { FormTemplateField } from '@/utils/formTemplate'
import { readRecord } from '@/utils/json'
import { money, sumAmounts } from '@/utils/money'
import { claimOf, itemsOf, shownGroup } from '../fees/claims'
import { duplicatesOf } from '../fees/filing'
import { ok, refuse } from '../kit/answers'
import { shownGroups, storedPicture } from '../kit/pictures'
import { daysAgo, now } from '../kit/time'
import { carOf, infoOf, nameOf } from '../world/cars'
import { dueKind, type Debt } from '../world/dues'
import { FEE } from '../world/feeItems'
import { CAR, type CarName } from '../world/lot'
import { findEmployee, findPayee, PAYEE } from '../world/parties'
import { detailOf, taskKind, taskOf, waitsForUser, type Application, type Task, type TaskSeed } from '../world/tasks'

// Maintenance claims, which their approver may correct, and the check of a fee claim for duplicates.

type Groups = MaintenanceFeeGroup[]
type Item = [fee: keyof typeof FEE, groupSubType: string, feeAmount: string, remark: string]
/**
 * One company's work as a compact tuple: a null payeeId means that no payee is given, and whatever
 * follows the first two places is a fee.
 */
type Work = [company: string, payeeId: number | null, ...items: Item[]]

/** The number of each, the same in every company: for tests and links. */
export const MAINTENANCE = {
  twoCompanies: 'ZB202503000104',
  withTemplate: 'ZB202503000103',
  withoutAdding: 'ZB202503000102',
  passed: 'ZB202503000101',
}

const [WORKSHOP, VALET, TYRES] = ['临澜市顺途汽车养护有限公司', '苏州净驰汽车美容有限公司', '禾丰路轮胎服务站']
const USUAL = ['pass', 'reject', 'turnD', 'plusSign']

const amountOnly: FormTemplateField<MaintenanceFeeItem>[] = [
  { type: 'text', name: 'feeName', label: '费用项', disabled: true },
  { type: 'text', inputType: 'money', name: 'feeAmount', label: '核定金额', required: true },
  { type: 'text', inputType: 'textarea', multiline: true, name: 'payApplyRemarks', label: '核定说明' },
]

/**
 * Missing groups and a group without fees both count as no fees, so callers can count and add
 * without a check of their own.
 */
const feesIn = (groups: Groups = []) => groups.flatMap((group) => group.expFeeItemVos ?? [])

/**
 * The row counts fees, not companies, and names a fee once however often it occurs. The
 * twoCompanies claim has three fees, and 1280.10 + 360.20 + 1960.00 gives 3600.30 for the summary.
 */
const summaryOf = (groups: Groups) => ({
  feeTyp: 'CAR_EXPENSES',
  feeName: [...new Set(feesIn(groups).map((item) => item.feeName))].join('、'),
  feeItemNum: feesIn(groups).length,
  taskSummarize: `整备费用${money(sumAmounts(feesIn(groups).map((item) => item.feeAmount)))}元`,
})

/** Real answers hold more of a fee than the app reads: here the time of its last change, and a key of each answer. */
const changedAt = <Fee extends object>(updateTime: string, fee: Fee) => ({ ...fee, updateTime })
/**
 * Groups and fees are copied, so the new key stays out of the stored task. It follows the spread,
 * so a key that came back with a correction and was stored is replaced.
 */
const answered = (groups: Groups = []): Groups =>
  groups.map((group) => ({
    ...group,
    expFeeItemVos: feesIn([group]).map((fee) => ({ ...fee, answerKey: randomUUID() })),
  }))

function claimFor(c: Context, car: CarName, ...works: Work[]) {
  const { carOrderNo } = CAR[car]
  const place = { carOrderNo, carBrand: nameOf(carOf(c, CAR[car])), catalogTyp: 'CAR_FEE', feeTyp: 'CAR_EXPENSES' }
  const change = works.map(([mtCompNm, recInfoId, ...items]): MaintenanceFeeGroup => {
    // A payee lends the group its fields except id and defaultFlg; the group points to it by
    // recInfoId instead. With no payee found, the company's name is all the group says of it.
    const { id: _id, defaultFlg: _default, ...payee } = findPayee(c, recInfoId ?? undefined) ?? {}
    const expFeeItemVos = items.map(([fee, groupSubType, feeAmount, payApplyRemarks]) =>
      changedAt(daysAgo(20), {
        feeItem: String(FEE[fee].id),
        feeName: FEE[fee].feeNm,
        groupSubType,
        feeAmount,
        payApplyRemarks,
        qeltFileRespVos: [{ fileType: VOUCHER, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }],
      }),
    )
    return { ...place, ...payee, mtCompNm, recInfoId, expFeeItemVos }
  })
  return { carOrderNo, change, row: summaryOf(change) }
}

const seed = (c: Context): TaskSeed<Groups>[] => [
  {
    bizNo: MAINTENANCE.twoCompanies,
    createTime: daysAgo(12, '15:08:41'),
    flow: [{ activityName: '整备主管审核', grants: [...USUAL, 'addFee'] }],
    ...claimFor(
      c,
      'inWorkshop',
      [
        WORKSHOP,
        PAYEE.workshop,
        ['paint', 'REPAIR', '1280.10', '前保险杠补漆'],
        ['valet', 'BEAUTY', '360.20', '内饰清洗'],
      ],
      [TYRES, null, ['repair', 'PART', '1960.00', '更换两条前轮轮胎']],
    ),
  },
  {
    bizNo: MAINTENANCE.withTemplate,
    createTime: daysAgo(13, '10:26:03'),
    flow: [{ activityName: '财务核价', grants: [...USUAL, 'addFee'], fieldPerms: JSON.stringify(amountOnly) }],
    ...claimFor(c, 'consigned', [WORKSHOP, PAYEE.workshop, ['repair', 'TECH', '2680.00', '更换正时皮带']]),
  },
  {
    // Both fees stand in the newest fee claim once more.
    bizNo: MAINTENANCE.withoutAdding,
    createTime: daysAgo(14, '17:45:19'),
    flow: [{ activityName: '店长审核', grants: USUAL }],
    ...claimFor(
      c,
      'showpiece',
      [WORKSHOP, PAYEE.workshop, ['paint', 'REPAIR', '1356.00', '右前门划痕补漆']],
      [VALET, PAYEE.valet, ['valet', 'BEAUTY', '280.50', '上架前精洗']],
    ),
  },
  {
    bizNo: MAINTENANCE.passed,
    createTime: daysAgo(20, '09:12:55'),
    result: 'S',
    ...claimFor(c, 'sold', [VALET, PAYEE.valet, ['valet', 'BEAUTY', '680.00', '全车抛光镀膜']]),
  },
]

/** Each company is owed for its own work. */
const debtsOf = ({ bizNo, carOrderNo, applicantId, change = [] }: Application<Groups>) =>
  change
    .filter((group) => feesIn([group]).length)
    .map((group, at): Debt => {
      const lines = feesIn([group]).map((item) => ({
        carOrderNo,
        feeId: item.feeItem!,
        feeAmt: item.feeAmount!,
        remarks: item.payApplyRemarks ?? undefined,
      }))
      // The debt goes under the fee of its first line, while its amount covers all its lines.
      // Groups without fees were filtered out above, so lines[0] exists.
      const owed = { amount: sumAmounts(lines.map(({ feeAmt }) => feeAmt)), feeId: lines[0]!.feeId, lines }
      // The claim's number gets the place of the group among those with fees, counted from 1,
      // which keeps the debts of one claim apart. The twoCompanies claim as seeded would owe
      // 1640.30 under suffix 1 and 1960.00 under suffix 2, the latter without a payee.
      return { ...owed, bizNo: `${bizNo}${at + 1}`, carOrderNo, applicantId, payeeId: group.recInfoId ?? undefined }
    })

const oweMaintenance = dueKind('maintenance', 'out')

const maintenanceClaims = taskKind<Groups>('280', {
  seed,
  decided(c, task) {
    if (task.result === 'S') for (const debt of debtsOf(task)) oweMaintenance(c, debt)
  },
  detail(c, task): MaintenanceClaim {
    const { vinNo, carBrand, traderName, brokerName } = infoOf(carOf(c, task))
    const application = { applyName: findEmployee(task.applicantId)?.nickName, createTime: task.createTime }
    const fees = { settleType: 'MONTH_SETTLE', feeApplyRecInfoRspVoList: answered(task.change) }
    return { vinNo, carBrand, traderName, brokerName, ...application, ...fees }
  },
})

/** Once saved, an added item is the claim's own. */
function storedItem(c: Context, sent: MaintenanceFeeItem): MaintenanceFeeItem {
  const { type: _type, carIndex: _group, feeIndex: _place, qeltFileDtoList, ...item } = sent
  // Files sent anew take the place of those the item had, even when the list sent is empty;
  // without such a list the item keeps its qeltFileRespVos.
  return changedAt(now(), qeltFileDtoList ? { ...item, qeltFileRespVos: shownGroups(c, qeltFileDtoList) } : item)
}

function correct(c: Context, task: Task, jsonStr: string) {
  // Tasks of other kinds hold something else in change, which fee groups must not overwrite. A
  // task that no longer waits for this user is turned away too.
  if (task.ordTaskType !== '280' || !waitsForUser(c, task)) refuse('当前任务已被处理')
  const sent = readRecord<MaintenanceClaim>(jsonStr)?.feeApplyRecInfoRspVoList ?? refuse('费用信息有误')
  const change = sent.map(({ type: _type, ...group }) => ({
    ...group,
    expFeeItemVos: feesIn([group]).map((item) => storedItem(c, item)),
  }))
  // The stored task itself is altered, so later details and a later decision work with the
  // corrected fees.
  Object.assign(task, { change, row: summaryOf(change) })
}

/** Against the other fee claims, and the maintenance claims that still stand. */
function suspectsIn(c: Context, taskBatchNo: string): DuplicateFeeWarning {
  const claim = claimOf(c, taskBatchNo)
  const groups = claim.feeApplyInfoList.map((group) => shownGroup(c, group))
  // A fee is suspect when its car order and its fee item both match one of the claim's own; the
  // amounts are not compared. It gives one warning, however many of the claim's own items it
  // matches.
  const inMaintenance = maintenanceClaims
    .all(c)
    .filter(({ result }) => result === 'TO_AUDIT' || result === 'S')
    .flatMap((task) =>
      feesIn(task.change)
        .filter((fee) =>
          itemsOf(claim).some((own) => own.carOrderNo === task.carOrderNo && own.feeItem === fee.feeItem),
        )
        .map((fee) => `${nameOf(carOf(c, task))}的${fee.feeName}${money(fee.feeAmount)}元已在${task.bizNo}中申请`),
    )
  const warnMsgList = [...duplicatesOf(c, groups, taskBatchNo).warnMsgList!, ...inMaintenance]
  return { warnFlag: warnMsgList.length > 0, warnMsgList }
}

export default new Hono()
  .post('/order/mngApp/carMaintenceApply/detailNew', async (c) => ok(c, detailOf(c, taskOf(c, await c.req.json()))))
  .post('/order/mngApp/audit/editInfo', async (c) => {
    const { ordTaskId, jsonStr } = await c.req.json()
    correct(c, taskOf(c, { ordTaskId }), jsonStr)
    return ok(c)
  })
  .post('/mngApp/feeItemWarn/auditWarn', async (c) => ok(c, suspectsIn(c, (await c.req.json()).taskBatchNo)))
