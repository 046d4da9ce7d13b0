import { describe, expect, test, vi } from 'vitest'
import { h, nextTick, type VNode } from 'vue'
import { ordFeeApplyDetail } from '@/api/fees/claims'
import type { FeeApply } from '@/api/fees/records'
import type { PaySubOrder } from '@/api/payments/orders'
import BaseCarFee from '@/areas/fees/BaseCarFee.vue'
import FeeDetailCrad from '@/areas/fees/FeeDetailCrad.vue'
import InvoiceCard from '@/areas/fees/InvoiceCard.vue'
import { payeeInfo, payeeListInfo } from '@/areas/fees/payeeInfo'
import { paymentInfo } from '@/areas/fees/paymentInfo'
import { completePayeeRules, simplePayeeRules } from '@/areas/fees/rules'
import { canResubmit, canRevoke } from '@/codes/fees'
import { sheetsOf, type Sections } from '@/components/car-record-sheet/rows'
import { ruleFault } from '@/composables/useChecks'
import ClaimDetail from '@/pages/procurementPayment/payCheck/detail.vue'
import { usePage } from '@/platform/page'
import { onPage, settled } from '../support/screen'

vi.mock('@/api/fees/claims')

function draw(part: VNode) {
  onPage(
    () => {},
    () => part,
  )
  return document.body
}
const namesOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map((one) => one.getAttribute('aria-label'))

/** Titles and labels, top down; a row of files with their number. */
const outline = <T>(sections: Sections<T>, record: T) =>
  sections
    .flatMap((section) => sheetsOf(section, record))
    .flatMap((sheet) => [
      sheet.title,
      ...sheet.lines().map((line) => {
        if (line.kind === 'files') return `${line.label}(${line.group.filePathVoList?.length})`
        return 'label' in line ? line.label : ''
      }),
    ])

const files = (fileType: string) => [{ fileType, filePathVoList: [{ filePath: 'a.jpg', ossFilePathList: ['/a.jpg'] }] }]

test.each<[FeeApply, string]>([
  [{ carAssessResult: 'TO_AUDIT', payStatus: 'TO_PAY', validFlg: '1' }, 'revoke'],
  [{ carAssessResult: 'F', validFlg: '1' }, 'resubmit'],
  [{ carAssessResult: 'C', validFlg: '1' }, 'resubmit'],
  [{ carAssessResult: 'S', payStatus: 'PAY_REFUSE', validFlg: '1' }, 'resubmit'],
  [{ carAssessResult: 'S', payStatus: 'PAY_REFUSE' }, ''],
  [{ carAssessResult: 'F', validFlg: '0' }, ''],
  [{ carAssessResult: 'S', payStatus: 'PAY_SUCC', validFlg: '1' }, ''],
])('%j offers "%s"', (claim, offered) => {
  expect([canRevoke(claim) && 'revoke', canResubmit(claim) && 'resubmit'].filter(Boolean).join()).toBe(offered)
})

test.each([
  ['', undefined, '请输入VIN码'],
  ['LMC', '请输入正确的VIN码', '请输入正确的VIN码'],
  ['LMC3A8B26N0183294', undefined, undefined],
])('the VIN "%s" of a simple and of a complete payee', (vinNo, ...faults) => {
  expect([simplePayeeRules, completePayeeRules].map((rules) => ruleFault(rules, 'vinNo', { vinNo }))).toEqual(faults)
})

describe('where a claim leads', () => {
  const claim: FeeApply = {
    ordTaskId: 'T2',
    procInsId: 'F2',
    carAssessResult: 'F',
    validFlg: '1',
    feeApplyInfoList: [{ carOrderNo: 'OD7', compName: 'A', carId: 7, carBrand: '沐川' }],
    replContractId: '1',
    replContractName: '补充协议',
    replContractPath: '/a.pdf?b=1&c=2',
  }
  const ofRow = { ordTaskId: 'T1', flowInstanceId: 'F1' }
  const FORM = '/pages/procurementPayment/payCheck/addFeeApply'

  test.each([
    [ofRow, '重新提交', `${FORM}?flowInstanceId=F1&ordTaskId=T1`],
    [{ batchNo: 'FY1' }, '重新提交', `${FORM}?flowInstanceId=F2&ordTaskId=T2`],
    [ofRow, '审核状态', '/pages/purcSellAudit/checkflow?procInsId=F1'],
    [ofRow, '沐川', '/pages/viewDetails/index?carOrderNo=OD7&compName=A&carId=7'],
    [ofRow, '补充协议', '/pages/agreement/index?url=%2Fa.pdf%3Fb%3D1%26c%3D2'],
  ])('opened with %j, %s leads to %s', async (query, words, url) => {
    vi.mocked(ordFeeApplyDetail).mockResolvedValue(claim)
    const go = vi.fn()
    onPage(
      () => Object.assign(usePage(), { query, open: go, redirect: go }),
      () => h(ClaimDetail),
    )
    await settled()
    const targets = [...document.querySelectorAll<HTMLElement>('button, [role=group]')]
    targets.find((target) => target.textContent.includes(words))!.click()
    await settled()
    expect(go.mock.calls).toEqual([[url]])
  })
})

describe('the claim card', () => {
  test.each<[string | undefined, FeeApply, string[]]>([
    [undefined, {}, []],
    [undefined, { refuseReason: 'a', lastRefuseReason: 'b' }, ['拒绝原因', '本次拒绝原因', '上次拒绝原因']],
    ['check', { refuseReason: 'a', lastRefuseReason: 'b' }, ['拒绝原因', '上次拒绝原因']],
    ['check', { refuseReason: 'a' }, []],
  ])('of type %s shows of %j: %j', (type, formData, shown) => {
    draw(h(FeeDetailCrad, { formData, type }))
    expect(namesOf('[aria-label$=拒绝原因]')).toEqual(shown)
  })

  const groups = [{ expFeeItemVos: [{ feeName: '差旅费' }] }]

  test.each<[FeeApply, boolean, string]>([
    [{ feeApplyInfoList: groups, replContractId: '1' }, false, ''],
    [{ feeApplyInfoList: groups, feeTyp: 'DAILY_EXPENSES' }, true, '费用信息 收款人信息 申请凭据及备注 费用申请发票'],
    [
      { purchaseOrdCarRspVoList: groups, replContractPath: '/a' },
      true,
      '关联车辆1 收款人信息 申请凭据及备注 费用申请发票',
    ],
    [{ replContractId: '1' }, true, '收款人信息 申请凭据及备注 费用申请发票 关联补充协议'],
  ])('%j, starting open: %s, has under its facts "%s"', (formData, defaultShowFeeInfo, sections) => {
    draw(h(FeeDetailCrad, { formData, defaultShowFeeInfo }))
    expect(namesOf('section').slice(1).join(' ')).toBe(sections)
  })

  test.each([
    [{ qeltFileRespVo: files('1041') }, 1],
    [{ qeltFileRespVos: files('1041') }, 0],
    [{ qeltFileRespVo: [...files('1042'), { fileType: '1041', filePathVoList: [] }] }, 0],
  ])('the item %j has %i rows of vouchers', (item, count) => {
    draw(h(FeeDetailCrad, { formData: { feeApplyInfoList: [{ expFeeItemVos: [item] }] } }))
    expect(namesOf('[aria-label=费用项凭据]')).toHaveLength(count)
  })
})

test.each([
  ['', '已取消'],
  ['REFUSE', '已取消'],
  ['P', '审核中'],
  ['TO_PAY', '待打款'],
  ['S', '打款成功'],
])('under the tab "%s" a revoked claim of no amount reads %s', (ordSts, badge) => {
  const card = draw(h(BaseCarFee, { item: { feeStatus: 'AUDIOT_CANCEL', taskBatchAmt: '0.00' }, ordSts }))
  expect(card.querySelector('[class^=status-]')?.textContent).toBe(badge)
  expect(card.textContent).not.toContain('¥')
})

test('a row that is there to be chosen ticks and does not open', async () => {
  const [onClick, onCheckChange] = [vi.fn(), vi.fn()]
  const card = draw(h(BaseCarFee, { item: { carOrderNo: 'OD7' }, selectMode: true, onClick, onCheckChange }))
  for (const value of [true, false]) {
    card.querySelector('button')!.click()
    await nextTick()
    expect(onCheckChange).toHaveBeenLastCalledWith({ name: 'OD7', value })
  }
  expect(onClick).not.toHaveBeenCalled()
})

test.each([false, true])('an invoice card that is disabled: %s', (disabled) => {
  const onDelInvoiceInfo = vi.fn()
  const card = draw(h(InvoiceCard, { invoiceInfo: { applyNo: 'FP1' }, disabled, onDelInvoiceInfo }))
  card.querySelector<HTMLElement>('[aria-label=删除发票]')?.click()
  expect(onDelInvoiceInfo).toHaveBeenCalledTimes(disabled ? 0 : 1)
})

test.each<[PaySubOrder, string]>([
  [{ paySts: 'OU', payAmount: '0.00', jrnType: '05', dictLabel: '维修' }, '付款状态'],
  [{ tradeBodyName: '甲', feeAttributeName: '乙', jrnType: '04', dictLabel: '差旅' }, '交易主体 交易主体 具体费用项'],
  [{ paySts: 'PR', payMode: '06' }, '付款状态 付款处理 拒绝原因'],
  [{ paySts: 'OS', payMode: '05', qeltFileDtoList: files('1003') }, '付款状态 付款处理 处理备注 付款凭证(1) 付款时间'],
  [{ paySts: 'OS', payMode: '07', payAmount: '0.01' }, '付款状态 付款金额 付款处理 处理备注 电子回单'],
])('the payment %j shows %s', (payment, shown) => {
  expect(outline(paymentInfo, payment).slice(1).join(' ')).toBe(shown)
})

test('a payee alone has empty picture slots; listed ones have none, or those of either key', () => {
  const pictures = (lines: unknown[]) => lines.filter((line) => /信息|面|码照/.test(`${line}`)).join(' ')
  expect(pictures(outline(payeeInfo, {}))).toBe('收款人信息 收款人身份证人像面(0) 收款人身份证国徽面(0)')

  const both = { qeltFileRespVos: [...files('pos'), ...files('173')], qeltFileDtoList: files('opp') }
  expect(pictures(outline(payeeListInfo, [{}, both]))).toBe(
    '收款人信息1 收款人身份证人像面 收款人身份证国徽面 收款人信息2 收款人身份证人像面(1) 收款人身份证国徽面(1) 收款码照片(1)',
  )
  expect(outline(payeeListInfo, [])).toEqual([])
})
