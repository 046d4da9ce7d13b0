/*
 * Checks the audit area from a row in a task list to the decision on its task. The API modules are
 * replaced by mocks, so a test states the answers it needs, and the real links, task types and
 * screens work on them. The frame tests run useAuditTask on a simulated page and read the offered
 * buttons as one string, while later tests mount whole screens and click. A decision is remembered
 * by its flowTaskId beyond the screen that made it, so tests of the frame must not share that id.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { ordAuditTaskList, purcAudit, purcCheck } from '@/api/audit/decisions'
import { batchSellAudit } from '@/api/audit/details'
import { qryCurrentNodeData } from '@/api/audit/flows'
import type { AuditTaskRef } from '@/api/audit/tasks'
import { ordRemarkParamUpdDetail } from '@/api/forms'
import { decideTask } from '@/areas/audit/decisions'
import { contractLink } from '@/areas/audit/links'
import { PASS, PURCHASER, REJECT, RETURN, type Reading } from '@/areas/audit/taskActions'
import { taskFacts } from '@/areas/audit/taskRow'
import { taskLink, taskTypeOf } from '@/areas/audit/taskTypes'
import { useAuditTask, type AuditScreen } from '@/areas/audit/useAuditTask'
import TaskHost from '@/pages/procurementPayment/index.vue'
import DealList from '@/pages/purcSellAudit/list.vue'
import PurcCheck from '@/pages/purcSellAudit/purcCheck.vue'
import { Reported } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { parseRoute } from '@/platform/route'
import { topPage } from '@/platform/stack'
import { removeToken, setToken } from '@/utils/request'
import { onPage, settled } from '../support/screen'

vi.mock('@/api/audit/flows')
vi.mock('@/api/audit/decisions')
vi.mock('@/api/audit/details')
vi.mock('@/api/audit/tasks')
vi.mock('@/api/forms')
vi.mock('@/areas/reviews/panels', () => ({ panelLoader: () => async () => () => null }))
// Answers and call counts must not pass from one test to the next; after the reset a mocked API
// call returns undefined until a test gives it an answer.
beforeEach(() => void vi.resetAllMocks())

describe('where a row leads', () => {
  const HOST = 'pages/procurementPayment/index'

  // The flag can change the screen, as for type 70, or decide whether there is one at all, as for
  // type 150. An empty path means that the row leads nowhere.
  test.each([
    ['70', '', 'pages/purcSellAudit/purcDetail'],
    ['70', 'Y', HOST],
    ['150', 'Y', HOST],
    ['220', 'N', 'pages/carGroupBuying/index'],
    ['280', '', HOST],
    ['120', '', ''],
    ['150', '', ''],
    ['190', '', ''],
    [undefined, '', ''],
  ])('type %s with replContFlag "%s"', (ordTaskType, replContFlag, path) => {
    expect(parseRoute(taskLink({ ordTaskType, replContFlag }, { type: 'P' })).path).toBe(path)
  })

  test('the query is the reference and nothing else of the row', () => {
    const keys = { ordTaskId: 'T', flowTaskId: 'F', carOrderNo: 'OD', ordTaskType: '100', taskSnapshotId: 'S' }
    // procInsId is the one field added to the row that must not reach the link; the flag has to,
    // because the type of the task depends on it.
    const link = taskLink({ ...keys, procInsId: 'P', replContFlag: 'Y' }, { type: 'P', isMerge: 'Y' })
    expect(parseRoute(link).query).toEqual({ ...keys, replContFlag: 'Y', type: 'P', isMerge: 'Y' })
  })

  test('an agreement has nothing of the loaders and the panel of its type', () => {
    const type = taskTypeOf({ ordTaskType: '100', replContFlag: 'Y' })
    expect([type.panel, type.contact?.phone]).toEqual(['supplementalAgree', 'applyPhone'])
  })

  test('a contract without an address opens nothing', () => expect(() => contractLink('')).toThrow('暂无合同'))
})

// A single car is not counted, so the first card gives the 2 fee items. Daily expenses replace the
// car model as subject and leave out the order number. Blank lines are filtered out before the
// comparison.
test.each([
  [{ carNum: 1, feeItemNum: 2 }, '沐川E5', ['OD1', '拖车费', '申请时间:今天', '发起人:沈若溪', '费用数量: 2']],
  [{ feeTyp: 'DAILY_EXPENSES', carNum: 3 }, '日常费用', ['拖车费 | 申请时间:今天', '发起人:沈若溪', '车辆数量: 3']],
])('the lines of a card, %o', (own, subject, lines) => {
  const row = { carModel: '沐川E5', carOrderNo: 'OD1', feeName: '拖车费', createTime: '今天', startUserName: '沈若溪' }
  const facts = taskFacts({ ordTaskId: 'T', ...row, ...own })
  expect([facts.subject, facts.lines.filter(Boolean)]).toEqual([subject, lines])
})

describe('the frame of a task', () => {
  // Gives each opened task its own flowTaskId. With a repeated id, a task decided in an earlier
  // test could open without its decisions.
  let steps = 0

  async function open(query: AuditTaskRef = {}, screen: Partial<AuditScreen<object>> = {}, linked = false) {
    const load = vi.fn(async () => ({ procInsId: 'P1', carAssessResult: 'TO_AUDIT' }))
    const task = onPage(() => {
      // The query of a test comes last, so an explicit undefined there removes the default type or
      // flowTaskId.
      Object.assign(usePage(), { linked, query: { type: 'P', flowTaskId: `F${++steps}`, ...query } })
      return useAuditTask({
        load,
        contact: () => PURCHASER,
        decisions: () => [REJECT, PASS, RETURN],
        decide: () => {},
        // Only a reader with a copy gets this button, which makes 详情 the sign of a copied task in
        // the tables below.
        footButton: ({ copied }) => copied && '详情',
        ...screen,
      })
    })
    await settled()
    return { task, load, names: () => task.actions.map(({ name }) => name).join(' ') }
  }

  // Covers the task with another page and uncovers it again. Both moves need time to settle, as
  // the reload on return is asynchronous.
  async function leaveAndReturn() {
    void topPage.value!.open('/pages/other')
    await settled()
    topPage.value!.back()
    await settled()
  }

  // Builds operPerms as the server sends it: a JSON string holding a list of keys with their
  // isShow flags, not an object.
  const node = (shown: Record<string, boolean>) =>
    JSON.stringify(Object.entries(shown).map(([key, isShow]) => ({ key, isShow })))
  const USUAL = '审核详情 联系采购员 拒绝 通过 回退'

  // "granted" adds 加签 or 转办 only if the node shows it, but adds both when the permissions are null
  // or cannot be parsed. "notDenied" takes away what is set to false and adds 加签 when a filled
  // list does not mention it; an empty list or null leaves the usual buttons. A false "reject"
  // under "granted", or any permission without a reading, removes nothing.
  test.each<[Reading | undefined, string | null, string]>([
    ['granted', node({ plusSign: true, turnD: false, reject: false }), `${USUAL} 加签`],
    ['granted', node({ pass: true }), USUAL],
    ['granted', '[]', USUAL],
    ['granted', null, `${USUAL} 加签 转办`],
    ['granted', '[{"key":', `${USUAL} 加签 转办`],
    ['notDenied', node({ back: false, turnD: false }), '审核详情 联系采购员 拒绝 通过 加签'],
    ['notDenied', '[]', USUAL],
    ['notDenied', null, USUAL],
    [undefined, node({ plusSign: true, pass: false }), USUAL],
  ])('read as %s, the permissions %s offer %s', async (permissions, operPerms, offered) => {
    vi.mocked(qryCurrentNodeData).mockResolvedValue({ operPerms })
    expect((await open({}, { permissions })).names()).toBe(offered)
  })

  test('each return asks record and node once, and the permissions outlive a failure and an empty answer', async () => {
    // Only this first answer grants turnD. 转办 after the rejected and the empty answer therefore
    // comes from the permissions that were kept.
    vi.mocked(qryCurrentNodeData)
      .mockResolvedValueOnce({ operPerms: node({ turnD: true }) })
      .mockRejectedValueOnce(new Reported())
      .mockResolvedValueOnce({})
    const { load, names } = await open({}, { permissions: 'granted' })
    // The opening itself was the first call of both, so the returns bring the counts to 2 and 3.
    for (const times of [2, 3]) {
      await leaveAndReturn()
      expect(names()).toBe(`${USUAL} 转办`)
      expect([load.mock.calls.length, vi.mocked(qryCurrentNodeData).mock.calls.length]).toEqual([times, times])
    }
  })

  test.each([
    [{ type: 'C' }, '详情'],
    [{ isMerge: 'Y' }, ''],
    [{ type: 'F' }, USUAL],
  ])('opened with %o, a waiting task offers "%s"', async (query, offered) => {
    expect((await open(query)).names()).toBe(offered)
  })

  // The ordTaskId is enough to show the task as a copy, even when the link has no type or step.
  // With neither ordTaskId nor type the task counts as gone, although a flowTaskId is there.
  test.each([
    [{ ordTaskId: 'T' }, '详情'],
    [{ ordTaskId: 'T', flowTaskId: undefined }, '详情'],
    [{ ordTaskId: 'T', type: undefined }, '详情'],
    [{ type: undefined }, undefined],
  ])('who has no step in the task that the link %o names is offered "%s"', async (query, offered) => {
    const { task, names } = await open(query, {}, true)
    expect(task.gone ? undefined : names()).toBe(offered)
  })

  test('only a decision that went through takes the decisions away, and only from its session', async () => {
    await setToken('first user')
    const { task, names } = await open()
    const decision = { auditOpinion: '', flowTaskId: task.reference!.flowTaskId }
    // Fails once only; the same decision sent again below goes through.
    vi.mocked(purcAudit).mockRejectedValueOnce(new Reported())
    await expect(decideTask(decision)).rejects.toThrow(Reported)
    expect(names()).toBe(USUAL)
    await decideTask(decision)
    expect(names()).toBe('审核详情 联系采购员')
    // The record of decided tasks belongs to the session, so the decisions return without a reload
    // once the token is removed.
    await removeToken()
    expect(names()).toBe(USUAL)
  })

  test('an editing panel decides, and keeps its record until the task is decided', async () => {
    const { task, load } = await open()
    const decide = vi.fn()
    // An editor that refuses a reload protects what was typed: the return below must not call load
    // a second time.
    task.editor = { mayReload: () => false, decide }
    await leaveAndReturn()
    expect(load).toHaveBeenCalledTimes(1)
    task.actions.find(({ id }) => id === 'pass')!.handleClick!()
    // The 通过 button hands over the result code "S" and the record on show, and leaves sending to
    // the editor.
    expect(decide).toHaveBeenCalledWith('S', task.shown)

    await decideTask({ auditOpinion: '', flowTaskId: task.reference!.flowTaskId })
    // The editor still answers false to mayReload, but a decided task has nothing left to protect
    // and is loaded again.
    await leaveAndReturn()
    expect(load).toHaveBeenCalledTimes(2)
  })
})

test.each([
  ['350', 'PURC_REMARK_PARM'],
  ['360', 'SELL_REMARK_PARM'],
])('a remark change %s is read in the form %s', async (ordTaskType, bizSceneCode) => {
  // Both types read from the same call, whose answer does not tell them apart; the loader adds the
  // bizSceneCode.
  vi.mocked(ordRemarkParamUpdDetail).mockResolvedValue({ ordRemarkFormParms: { a: '1' } })
  const record = await taskTypeOf({ ordTaskType }).detail!({ ordTaskId: 'T', flowTaskId: 'F' })
  expect(record).toEqual({ ordRemarkFormParms: { a: '1' }, bizSceneCode })
})

test('a batch sale is returned in place of being rejected', async () => {
  vi.mocked(batchSellAudit).mockResolvedValue({ procInsId: 'P1', carAssessResult: 'TO_AUDIT' })
  vi.mocked(qryCurrentNodeData).mockResolvedValue({ operPerms: '[]' })
  // open is replaced so that the click is recorded without leaving the page.
  const page = onPage(
    () => Object.assign(usePage(), { query: { type: 'P', ordTaskType: '450', flowTaskId: 'S1' }, open: vi.fn() }),
    () => h(TaskHost),
  )
  await settled()
  const buttons = [...document.querySelectorAll<HTMLElement>('.bottom-view button')]
  expect(buttons.map((button) => button.textContent.trim())).toEqual(['审核详情', '联系销售员', '回退', '通过'])
  // The third button is 回退. It opens the opinion page with the result already chosen as BACK, and
  // sends no decision itself.
  buttons[2]!.click()
  expect(page.open).toHaveBeenCalledWith('/pages/feeApplyMent/feeCheck?auditFlag=BACK&flowTaskId=S1')
})

test('a maintenance claim is not decided before its correction is saved', async () => {
  const save = vi.fn().mockRejectedValueOnce(new Reported())
  onPage(
    () =>
      Object.assign(usePage(), {
        query: { type: 'S', ordTaskType: '280', ordTaskId: 'T', flowTaskId: 'F280' },
        given: { correction: { amount: '2.00', check: vi.fn(), save } },
      }),
    () => h(PurcCheck),
  )
  vi.mocked(purcCheck).mockRejectedValueOnce(new Reported())
  await settled()

  // The first tap stops at the failed save. The second saves and then fails to decide. The third
  // saves again before deciding, so an earlier successful save is not relied on.
  const counts = []
  for (let tap = 0; tap < 3; tap++) {
    document.querySelector<HTMLElement>('.bottom-view button')!.click()
    await settled()
    counts.push([save, vi.mocked(purcCheck)].map((call) => call.mock.calls.length))
  }
  expect(counts).toEqual([
    [1, 0],
    [2, 1],
    [3, 2],
  ])
})

test.each([
  ['purc', '车商 | OD1', { ordTaskId: 'T1', flowTaskId: 'F1', carOrderNo: 'OD1' }],
  ['sell', '销售员 | OD1', { ordTaskId: 'T1', flowTaskId: 'F1' }],
])(
  'a row of the list "%s" names its party, and leaves the rest to the screen of its task',
  async (type, line, query) => {
    // carOrderNo is passed on by the purchase list but not by the sales list, although both get
    // the same row.
    const row = { ordTaskId: 'T1', flowTaskId: 'F1', carOrderNo: 'OD1', ordTaskType: '70', carAssessResult: 'C' }
    vi.mocked(ordAuditTaskList).mockResolvedValue({ content: [{ ...row, carMercNm: '车商', sellerNm: '销售员' }] })
    const open = onPage(
      () => vi.spyOn(Object.assign(usePage(), { query: { type } }), 'open'),
      () => h(DealList),
    )
    await settled()
    const card = document.querySelector<HTMLElement>('.task-card')!
    expect(card.textContent).toContain(line)
    expect(card.textContent).not.toContain('撤销')
    card.click()
    expect(parseRoute(open.mock.calls[0]![0]).query).toEqual(query)
  },
)
