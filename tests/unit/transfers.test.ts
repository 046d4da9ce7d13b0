import { beforeEach, describe, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { ordAuditTaskList } from '@/api/audit/tasks'
import { getFormConfig, type FormConfigEntry } from '@/api/forms'
import type { TransferAuditDetail, TransferInfo } from '@/api/transfers'
import { NoAuditTask } from '@/areas/audit/auditParams'
import { findTask } from '@/areas/transfers/findTask'
import { BUY_IN, SELL_OUT, type TransferKind } from '@/areas/transfers/kinds'
import { orderActions } from '@/areas/transfers/orderActions'
import TransferForm from '@/areas/transfers/TransferForm.vue'
import { sheetsOf, type Sections } from '@/components/car-record-sheet/rows'
import { tellOfDoubt } from '@/composables/pageRecords'
import { visibleActions } from '@/composables/useActionTaps'
import { refuse, Reported } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { NO_AMOUNT } from '@/utils/amountEntry'
import { RequestFailure } from '@/utils/request'
import { onPage, settled } from '../support/screen'

vi.mock('@/api/forms')
vi.mock('@/api/audit/tasks')
vi.mock('@/platform/messages', { spy: true })
beforeEach(() => void vi.clearAllMocks())

const photos = (...types: string[]) =>
  types.map((fileType) => ({ fileType, filePathVoList: [{ filePath: 'a.jpg', ossFilePathList: ['data:,'] }] }))

test.each([
  [BUY_IN, 'F', '联系车商 联系购车人 提交买入过户信息'],
  [SELL_OUT, 'TO_COMMIT', '联系车商 联系购车人 提交卖出过户信息'],
  [BUY_IN, 'S', '重新提交 查看买入过户信息'],
  [SELL_OUT, 'S', '重新提交 查看卖出过户信息'],
  [BUY_IN, 'PASS', '查看买入过户信息'],
  [SELL_OUT, 'PASS', ''],
  [BUY_IN, 'BACK', ''],
])('the actions of an order, case %#', (kind, carAssessResult, names) => {
  const other = { carAssessResult: 'TO_AUDIT' }
  const order = { endorseInfoRspVo: other, carTransRspVo: other, [kind.record]: { carAssessResult } }
  expect(
    visibleActions(orderActions(kind, order, {}))
      .map(({ name }) => name)
      .join(' '),
  ).toBe(names)
})

describe('rows', () => {
  const labels = <T>(sections: Sections<T>, record: T) =>
    sections
      .flatMap((section) => sheetsOf(section, record).flatMap((sheet) => sheet.lines()))
      .flatMap((line) => (line.kind === 'tiles' ? line.tiles.map(({ label }) => label) : line.label))

  test.each([
    ['https://files.example/a.pdf', true],
    ['', false],
    [null, false],
  ])('a contract at %j is a row, or else its photos are', (contractPath, online) => {
    const record = { sellerInfoRspVo: { contractPath } }
    expect(labels(BUY_IN.orderSections, record).includes('电子采购合同')).toBe(online)
    const audit = labels(BUY_IN.auditSections, record)
    expect([audit.includes('电子采购合同'), audit.includes('采购合同照片')]).toEqual([online, !online])
  })

  test('each kind finds in its own place whether there is a dealer to name', () => {
    const own: TransferAuditDetail[] = [{ carInfoRspVo: { carMercType: 'Z' } }, { carMercType: 'Z' }]
    const named = ({ auditSections }: TransferKind) => own.map((task) => labels(auditSections, task).includes('发起人'))
    expect([named(BUY_IN), named(SELL_OUT)]).toEqual([
      [false, true],
      [true, false],
    ])
    const head = (carMercType: string) =>
      labels(SELL_OUT.orderSections.slice(0, 1), { carMercInfoRspVo: { carMercType } })
    expect([head('Z'), head('C')]).toEqual([
      ['交易方', '销售员姓名'],
      ['交易方', '车商名称', '授权人姓名'],
    ])
  })
})

test('a row of another task, which the search brings, is no step in this one', async () => {
  vi.mocked(ordAuditTaskList).mockResolvedValue({ content: [{ ordTaskId: '71', flowTaskId: 'f' }] })
  await expect(findTask({ ordTaskId: '7' }, '50')).rejects.toThrow(NoAuditTask)
})

describe('the form under a company’s configuration', () => {
  const complete: TransferInfo = {
    endorseCdtDesc: '好',
    transferOwnerDesc: '好',
    carNo: '苏E1',
    carVehicleType: '轿车',
    vehicleLicenseOwner: '陆',
    qeltFileDtoList: photos('114', '122', '116', '117'),
  }

  type Answer = TransferInfo | RequestFailure | null | 'empty'

  async function open(kind: TransferKind, entries: FormConfigEntry[] | 'lost', saved: Answer | Answer[], query = {}) {
    vi.mocked(getFormConfig).mockImplementation(async () => {
      if (entries === 'lost') throw new Reported()
      return { formJson: JSON.stringify(entries) }
    })
    const submit = vi.fn()
    const answers = [saved].flat()
    async function loadSaved() {
      const answer = answers.length > 1 ? answers.shift()! : answers[0]!
      if (answer instanceof RequestFailure) throw answer
      return answer === 'empty' ? {} : answer && { ...complete, ...answer }
    }
    const given = { ...kind, submit, loadSaved }
    onPage(
      () => Object.assign(usePage().query, query),
      () => h(TransferForm, { kind: given }),
    )
    await settled()
    return submit
  }

  async function confirm() {
    document.querySelector<HTMLElement>('.bottom-view button')!.click()
    await settled()
  }

  const asks = (name: string, isShow = true, defaultValue?: string) => [
    { name, isShow, isRequired: true, defaultValue },
  ]

  test.each<[TransferKind, FormConfigEntry[] | 'lost', TransferInfo, string?]>([
    [BUY_IN, 'lost', { carNo: '' }],
    [SELL_OUT, 'lost', { carNo: '' }, '请输入车牌号码'],
    [BUY_IN, [{ name: 'endorseCdtDesc', isRequired: false }], { endorseCdtDesc: '' }],
    [BUY_IN, asks('endorseTime'), {}, '请输入买入过户时间'],
    [BUY_IN, asks('endorseTime', false), {}],
    [BUY_IN, asks('sale_trans_pic'), { endorseCdtDesc: '' }, '请上传过户意愿图片'],
    [BUY_IN, asks('sale_trans_video'), {}, '请上传过户意愿视频'],
    [BUY_IN, asks('sale_trans_video', false), {}],
    [SELL_OUT, asks('transOwnerFee'), {}, '请输入过户费用'],
    [SELL_OUT, asks('transOwnerFee'), { transOwnerFee: 0 }],
    [SELL_OUT, [], { transOwnerFee: '3,50' }, NO_AMOUNT],
    [SELL_OUT, [], { transOwnerFee: '680.0000' }],
    [SELL_OUT, [], { carNo: '', qeltFileDtoList: null }, '请完善图片信息'],
  ])('stops a submission or lets it go, case %#', async (kind, entries, saved, message) => {
    const submit = await open(kind, entries, saved)
    await confirm()
    expect(vi.mocked(refuse).mock.calls.flat()).toEqual(message ? [message] : [])
    expect(submit).toHaveBeenCalledTimes(message ? 0 : 1)
  })

  test.each([
    ['CAR10021', {}, true],
    [601, {}, true],
    ['CAR10021', { flag: '1' }, false],
    [403, {}, false],
    ['500', {}, false],
    [undefined, {}, false],
  ])('saved papers that are refused with %s, opened with %o: there is a form: %s', async (code, query, isThere) => {
    await open(BUY_IN, [], new RequestFailure('暂无过户信息', code ? { code } : undefined), query)
    expect(!!document.querySelector('[aria-label=情况说明]')).toBe(isThere)
  })

  const refused = new RequestFailure('暂无过户信息', { code: 'CAR10021' })

  test.each([
    ['stay', 'though they are refused', [{}, refused, refused], undefined],
    ['stay', 'though nothing is answered', [{}, null, refused], undefined],
    ['stay', 'though an empty record is answered', [{}, 'empty', refused], undefined],
    ['come with their texts', 'after a refusal', [refused, { registrationNo: '330' }, refused], '330'],
  ])('saved papers %s %s when they are handed in', async (_, __, answers, registrationNo) => {
    const submit = await open(BUY_IN, [], answers)
    // As after any failed request on the page, the papers are asked anew.
    tellOfDoubt()
    await settled()
    await confirm()
    const sent = submit.mock.lastCall?.[0]
    expect(sent).toMatchObject({ endorseCdtDesc: '好', carNo: '苏E1' })
    expect(sent.registrationNo).toBe(registrationNo)
    expect(sent.qeltFileDtoList).toContainEqual({ fileType: '114', filePathList: ['a.jpg'] })
  })

  const defaults = [...asks('transOwnerAddr', true, '苏州'), ...asks('transOwnerFee', true, '500')]

  test('a default fills what is empty, and a fee of zero is not', async () => {
    const submit = await open(SELL_OUT, defaults, { transOwnerAddr: '', transOwnerFee: 0 })
    await confirm()
    expect(submit.mock.lastCall?.[0]).toMatchObject({ transOwnerAddr: '苏州', transOwnerFee: 0 })
  })

  test('a reader sees no default', async () => {
    await open(SELL_OUT, defaults, {}, { flag: '1' })
    expect(document.querySelector<HTMLTextAreaElement>('[aria-label=过户地] textarea')!.value).toBe('')
  })
})
