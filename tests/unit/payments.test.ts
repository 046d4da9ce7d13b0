/*
 * Checks paying from the choice of a mode to the requests that go out, for single orders, batches
 * and launched payments. `fetch` is replaced by `backEnd`, which answers by endpoint name and
 * records each request, so a test can state which calls were made and in what order. `open` and
 * `launch` mount the real form on a page, as its rows take part in the checks. Closing tests cover
 * where a payment continues, what a main order allows and the text copied for a transfer.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { h } from 'vue'
import type { PayeeChoice } from '@/api/audit/payees'
import type { PayMainOrder } from '@/api/payments/orders'
import type { Payable } from '@/api/payments/paying'
import { batchRules } from '@/areas/payments/batchRules'
import ChoiceRow from '@/areas/payments/ChoiceRow.vue'
import { continuePayment } from '@/areas/payments/followUps'
import { possibleFor } from '@/areas/payments/mainOrderInfo'
import { askPayModes, type ModeQuestion } from '@/areas/payments/payModes'
import PayForm from '@/areas/payments/PayForm.vue'
import { subOrderRules, type PayRules } from '@/areas/payments/payRules'
import { transferText } from '@/areas/payments/subOrderInfo'
import { useLaunch } from '@/areas/payments/useLaunch'
import { usePayForm } from '@/areas/payments/usePayForm'
import { dialogs, ignoreReported, shownToast } from '@/platform/messages'
import { onPage, settled } from '../support/screen'

/** Answers, or what gives them, by the last part of the path; an `Error` is a lost connection. Gives the requests as they are sent. */
function backEnd(answers: Record<string, unknown>) {
  const sent: { name: string; body: Record<string, unknown> }[] = []
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    const name = url.split('?')[0]!.split('/').at(-1)!
    // Recorded before the answer is awaited, so a request that gets lost or hangs still counts as
    // sent.
    sent.push({ name, body: JSON.parse(String(init.body ?? '{}')) })
    const answer = answers[name]
    // A function is called anew for each request, which lets a test change the answer midway; a
    // promise can hold it back. A name without an entry is answered as a success with no data.
    const data = await (typeof answer === 'function' ? answer() : answer)
    if (data instanceof Error) throw data
    return { ok: true, text: async () => JSON.stringify({ code: '000000', data }) }
  })
  return sent
}
afterEach(() => vi.unstubAllGlobals())

const ALL = { compPayConfigs: ['OFFLINE_PAY', 'ELEC_PAY', 'OTHER', 'WPQ_PAY'] }

// An order's mode '06' narrows the choice to itself with purchase type '01', but not with '03'. A
// fixed question turns the order round. 'CUSTOM_PRIV' drops '06' when the company says 'N', and
// keeps it when that query fails, as the last row shows.
test.each<[order: Partial<ModeQuestion>, offered: string[], company?: unknown]>([
  [{}, ['05', '06', '07']],
  [{ payMode: '06', purcTyp: '01' }, ['06']],
  [{ payMode: '06', purcTyp: '03' }, ['05', '06', '07']],
  [{ fixed: true, payMode: '06' }, ['07', '06', '05']],
  [{ ownerAccProperty: 'CUSTOM_PRIV' }, ['05', '07']],
  [{ fixed: true, ownerAccProperty: 'CUSTOM_PRIV' }, ['07', '05']],
  [{ ownerAccProperty: 'CUSTOM_PRIV' }, ['05', '06', '07'], new Error()],
])('the pay modes of %j are %j', async (order, offered, company = { customModeFlag: 'N' }) => {
  backEnd({ payConfigQuery: ALL, qryCompConfigInfo: company })
  expect((await askPayModes({ fixed: false, ...order })).map((mode) => mode.value)).toEqual(offered)
})

describe('the paying form', () => {
  // Gives each opened order a number of its own, because a payment that was sent is remembered by
  // order beyond its screen and would raise questions in a later test.
  let orders = 0
  async function open(order: Payable, answers: Record<string, unknown> = {}, rules: PayRules = subOrderRules) {
    const sent = backEnd({ payConfigQuery: ALL, switchQry: { switchFlag: 'N' }, ...answers })
    const ordNo = `FK0-${++orders}`
    // `order` is spread at each call, so a test that changes the object it passed in changes what
    // the next look finds. Its fields also replace the defaults before it.
    const load = async () => ({ ordNo, paySts: 'OU', paymentType: '02', ...order })
    const pay = onPage(
      () => usePayForm(rules, { load, paid() {} }),
      (of) => h(PayForm, { of }),
    )
    await settled()
    const told: string[] = []
    /** Gives the requests. What is asked or told on the way stands in `told`. */
    async function submit(answer: 'confirm' | 'left' = 'left') {
      // Emptied in place: the stub and the test hold these same arrays, so a new one would no
      // longer be filled.
      sent.length = told.length = 0
      let over = false
      void pay.order.submit().then(() => (over = true))
      // Goes on until the submit has ended and no dialog is left, because a message may still be
      // open after the end.
      for (; !over || dialogs.value.length; await settled()) {
        const dialog = dialogs.value.at(-1)
        if (dialog) told.push(dialog.options.content ?? '')
        dialog?.close(answer)
      }
      return sent.map(({ name }) => name)
    }
    return { pay, sent, submit, told }
  }

  // Account type '00' and a simple payee force '05', even against the '06' of the order. With
  // status 'OS' the stored '06' stands despite type '00', and no payment time is filled in; the
  // others, on the default 'OU', get one.
  test.each<[Payable, string]>([
    [{ payMode: '06', purcTyp: '01' }, '06'],
    [{ payMode: '06', purcTyp: '03' }, ''],
    [{ payMode: '06', purcTyp: '03', recAcctInfoType: 'SIMPLE' }, '05'],
    [{ recAcctType: '00' }, '05'],
    [{ payMode: '01' }, ''],
    [{ payMode: '06', recAcctType: '00', paySts: 'OS' }, '06'],
  ])('%j starts on the mode "%s"', async (order, payMode) => {
    const { pay } = await open(order)
    expect(pay.order.form.payMode).toBe(payMode)
    expect(!!pay.order.form.paymentTime).toBe(!order.paySts)
  })

  const ofClaim = { jrnType: '04', payMode: '06', payChannelSource: '011' }

  // The order of the requests counts. A claim starts with `payWarn` and, with this channel, skips
  // `verifyElec`. A daily expense without a payer stops after the warning; with `payId` 21 it goes
  // through. An order already in a batch sends nothing.
  test.each<[Payable, string[]]>([
    [{ jrnType: '00', payMode: '06' }, ['isBlackAccQur', 'verifyElec', 'payUpdateInfo']],
    [ofClaim, ['payWarn', 'isBlackAccQur', 'payUpdateInfo']],
    [{ ...ofClaim, feeType: 'DAILY_EXPENSES' }, ['payWarn']],
    [{ ...ofClaim, feeType: 'DAILY_EXPENSES', payId: 21 }, ['payWarn', 'isBlackAccQur', 'payUpdateInfo']],
    [{ jrnType: '04', payMode: '02' }, ['isBlackAccQur', 'verifyElec', 'payUpdateInfo']],
    [{ payMode: '05' }, ['updSingle']],
    [{ payMode: '05', batchPayFlg: 'Y' }, []],
  ])('%j is paid through %j', async (order, requests) => {
    const lists = { listQuery: { allList: [{ id: 21, name: '陆景行' }] }, feeDownList: [{ id: 281 }, { id: 282 }] }
    const { submit } = await open({ ordNo: JSON.stringify(order), ...order }, lists)
    expect(await submit()).toEqual(requests)
  })

  const stored = { payMode: '07', bankDeposit: '01', wpqPayId: 81 }

  // The lists are empty here, yet a required field still blocks: having nothing to choose from is
  // no reason to let a payment through. Each case ends without a request and with its message. In
  // the first, 15000 stands against a balance of 1.00.
  test.each<[Payable, string]>([
    [{ ...stored, payAmount: '15000.0000' }, '当前账户可用余额不足'],
    [{ ...stored, wpqPayId: undefined }, '请选择付款账户'],
    [{ payMode: '05', paymentType: '' }, '请选择款项类型'],
    [{ payMode: '05' }, '请选择账户名称'],
    [{ payMode: '06', accId: 51, jrnType: '04', feeType: 'DAILY_EXPENSES' }, '请选择付款方'],
  ])('where nothing can be chosen, %j is held all the same: %s', async (order, message) => {
    const { submit } = await open(order, { switchQry: { switchFlag: 'Y' }, wpqAccBalSyncQur: { accAvailBal: '1.00' } })
    expect([await submit(), shownToast.value?.text]).toEqual([[], message])
  })

  test('a bank account that is picked again is asked for its balance again', async () => {
    const answers = { wpqAccBalSyncQur: { accAvailBal: '1.00' } }
    const { pay, submit } = await open({ ...stored, payAmount: '15000.00' }, answers)
    expect(await submit()).toEqual([])
    // Replaces the stub, so the next balance query gets the new figure. The account id stays 81,
    // which shows that a pick by itself asks again, and that the listed 1.00 does not stand in for
    // the bank's answer.
    backEnd({ wpqAccBalSyncQur: { accAvailBal: '900000.00' } })
    pay.chooseBankAccount({ id: 81, accAvailBal: '1.00' })
    await settled()
    expect(pay.balance.data).toBe('900000.00')
  })

  // The bank's 1.00 stays in force against 15000 until it gives a usable figure for account 81. An
  // empty, zero, missing, lost or pending answer is not one, nor is the listed 90000.00, and a
  // detour over another account or mode does not clear it.
  test.each([
    ['the same account again, whose next answer is empty', [81], { accAvailBal: '' }],
    ['… zero', [81], { accAvailBal: '0.0000' }],
    ['… missing', [81], null],
    ['… lost', [81], new Error()],
    ['… under way', [81], new Promise(() => {})],
    ['another account and back', [82, 81], null],
  ])('a bank that has said too little is believed after picking %s', async (_, picked, next) => {
    let answer: unknown = { accAvailBal: '1.00' }
    const { pay, submit } = await open({ ...stored, payAmount: '15000.00' }, { wpqAccBalSyncQur: () => answer })
    answer = next
    for (const id of picked) {
      pay.chooseBankAccount({ id, accAvailBal: '90000.00' })
      await settled()
    }
    expect([await submit(), shownToast.value?.text]).toEqual([[], '当前账户可用余额不足'])
    pay.chooseMode('05')
    pay.chooseMode('07')
    expect(await submit()).toEqual([])
    // The bank has given no usable figure for account 83, so nothing stops the payment; the listed
    // 0.50 must not.
    pay.chooseBankAccount({ id: 83, accAvailBal: '0.50' })
    await settled()
    expect(await submit(), 'the listed balance is only shown').toEqual(['payWpq'])
  })

  test('a failed check of the e-account pays nothing', async () => {
    const { submit } = await open({ payMode: '06' }, { verifyElec: new Error() })
    // The chain ends at the failed check: `payUpdateInfo` must not follow.
    expect(await submit()).toEqual(['isBlackAccQur', 'verifyElec'])
  })

  // The record is left unchanged, so the memory of the first send alone must raise the question.
  // An accepted payment asks in the modes '05' and '06', a lost one in '06' and '07', while '05'
  // may be repeated after a lost answer without asking.
  test.each([
    ['05', 'accepted', '状态尚未更新'],
    ['06', 'accepted', '状态尚未更新'],
    ['06', 'lost', '未收到结果'],
    ['07', 'lost', '未收到结果'],
    ['05', 'lost', undefined],
  ])('by mode %s and %s, with an order that stands as it did, a second payment asks first: %s', async (...row) => {
    const [payMode, fate, question] = row
    const name = { '05': 'updSingle', '06': 'payUpdateInfo', '07': 'payWpq' }[payMode]!
    const order = { payMode, bankDeposit: '01', wpqPayId: 81 }
    const { submit, told } = await open(order, { [name]: fate === 'lost' ? new Error() : {} })
    expect(await submit()).toContain(name)
    const again = await submit()
    // The second submit leaves its question unanswered, so the endpoint must be absent exactly
    // when a question is expected. The third confirms and must reach it.
    expect([again.includes(name), told]).toEqual([!question, question ? [expect.stringContaining(question)] : []])
    expect(await submit('confirm')).toContain(name)
  })

  test('an e-account payment whose answer was lost is still asked about once the screen was left', async () => {
    // The fixed number makes both screens show the same order. The second back end would accept
    // the payment, so the question can come only from what was kept of the first.
    const order = { ordNo: 'FK2-1', payMode: '06' }
    const first = await open(order, { payUpdateInfo: new Error() })
    expect(await first.submit()).toContain('payUpdateInfo')
    const { submit, told } = await open(order)
    expect([await submit(), told]).toEqual([[], [expect.stringContaining('未收到结果')]])
  })

  test.each<[Payable, string]>([
    [{ payAmount: '400.00' }, '付款金额：900.00 → 400.00'],
    [{ receBankAcctNo: '6202' }, '收款银行卡号：6201 → 6202'],
    [{ paySts: 'PR' }, '付款状态：待处理 → 打款拒绝'],
    [{ batchPayFlg: 'Y' }, '付款状态：待处理 → 批量付款中'],
  ])('a first try that finds %j pays only after the user has seen it', async (change, text) => {
    const order: Payable = { paySts: 'OU', payMode: '05', payAmount: '900.00', receBankAcctNo: '6201' }
    const { pay, submit, sent, told } = await open(order)
    // Changes the very object that `load` spreads, so the form still holds the old values and the
    // look before paying finds the new ones.
    Object.assign(order, change)
    expect([await submit(), told]).toEqual([[], [expect.stringContaining(text)]])
    await submit()
    // The second submit sends the changed value, one request in all, if the order is still open.
    // Refused or taken into a batch, it must send nothing.
    expect(sent).toMatchObject(pay.isOpen ? [{ name: 'updSingle', body: change }] : [])
  })

  test('another account of the payee leaves no branch of the former', async () => {
    const order: Payable = { payMode: '07', bankDeposit: '01', wpqPayId: 81, receBankAcctNo: '6201' }
    const { pay, submit, sent } = await open(order)
    Object.assign(pay.order.form, { receBankBranchNm: '澜江银行南京支行', receBankBranchCode: '901' })
    order.receBankAcctNo = '6202'
    // The first submit only shows the move from 6201 to 6202, the second pays. The branch typed in
    // for 6201 must not go out with 6202, so its code is absent from the body.
    await submit()
    await submit()
    expect(sent.map(({ name }) => name)).toEqual(['payWpq'])
    expect([sent[0]!.body.receBankAcctNo, sent[0]!.body.receBankBranchCode]).toEqual(['6202', undefined])
  })

  test("the payee's city goes out, though his order names none", async () => {
    const places = { accountProvince: null, accountCity: null, selectBankProCity: null }
    const order = { payMode: '07', bankDeposit: '01', wpqPayId: 81, ...places } as unknown as Payable
    const { pay, submit, sent } = await open(order)
    const chosen = { accountProvince: '江苏省', accountCity: '南京市', selectBankProCity: '江苏省--南京市' }
    Object.assign(pay.order.form, chosen)
    // Makes the look bring something new, so the form is brought up to date. The remark has to be
    // taken over while the nulls of the order must not wipe the city the user chose.
    order.payApplyRemarks = '加急'
    await submit()
    expect(sent.at(-1)).toMatchObject({ name: 'payWpq', body: { ...chosen, payApplyRemarks: '加急' } })
  })

  test('an account goes with the mode of its order, though no list holds it, and not with another', async () => {
    const answers = { switchQry: { switchFlag: 'Y' }, allList: [{ id: 51 }, { id: 52 }] }
    const byHand = await open({ payMode: '05', accId: 60 }, answers)
    expect([await byHand.submit(), byHand.sent]).toMatchObject([['updSingle'], [{ body: { accId: 60 } }]])
    // The order names '06' but account type '00' forces '05'. Account 60 belonged to the former
    // mode, so it is dropped and one must be chosen, whereas in the case before, '05' was the
    // order's own mode and 60 went along.
    const forced = await open({ payMode: '06', accId: 60, recAcctType: '00' }, answers)
    expect([await forced.submit(), shownToast.value?.text]).toEqual([[], '请选择账户名称'])
  })

  test('the only account for a payment by hand stays chosen under another owner', async () => {
    const { pay } = await open({ payMode: '05', feeType: 'DAILY_EXPENSES' }, { allList: [{ id: 51 }] })
    pay.chooseOwner(12)
    await settled()
    // The list holds the id as a number and the form as text, hence '51'. The choice survives the
    // new owner, unlike an e-account, which depends on him.
    expect(pay.order.form.accId).toBe('51')
  })

  test.each([
    [{ payMode: '05' }, { payConfigQuery: { compPayConfigs: [] } }, 'updSingle'],
    [
      { payMode: '06', ownerAccProperty: 'CUSTOM_PRIV' },
      { qryCompConfigInfo: { customModeFlag: 'N' } },
      'payUpdateInfo',
    ],
  ])('the mode of %j goes out, though %j leaves none to choose', async (order, answers, endpoint) => {
    const { pay, submit } = await open(order, answers)
    expect(pay.offeredModes).toEqual([])
    expect(await submit()).toContain(endpoint)
  })

  test('nothing is paid while it is unknown whether an account must be named', async () => {
    const { submit } = await open({ payMode: '05' }, { switchQry: new Error() })
    // The switch is asked again at the submit and fails again. Without that answer an account
    // might be required and go unnamed, so nothing further is sent.
    expect(await submit()).toEqual(['switchQry'])
  })

  test('an account switch without an answer holds a payment for a few seconds only', async () => {
    const { pay, sent } = await open({ payMode: '05' }, { switchQry: new Promise(() => {}) })
    vi.useFakeTimers()
    const submitting = pay.order.submit()
    // Ten simulated seconds outlast the wait for a switch that never answers. Silence lets the
    // payment through in the end, while a failed query holds it.
    await vi.advanceTimersByTimeAsync(10_000)
    vi.useRealTimers()
    await submitting
    expect(sent.map(({ name }) => name)).toContain('updSingle')
  })

  test("another owner of a daily fee brings his e-account in place of the former's", async () => {
    const { pay, sent } = await open(
      { payMode: '06', feeType: 'DAILY_EXPENSES', feeAttribute: 11, traderId: 99 },
      { allList: [{ id: 52 }] },
    )
    expect(pay.order.form.accId).toBe('52')
    backEnd({ allList: [{ id: 60 }, { id: 61 }] })
    pay.chooseOwner(12)
    await settled()
    // `sent` belongs to the first stub, so this is the query for owner 11, taken from
    // `feeAttribute` and not from `traderId` 99. Its single account was chosen by itself; the two
    // of owner 12 leave the choice open.
    expect(sent.find(({ name }) => name === 'allList')?.body).toMatchObject({ acctBizIdList: [11], accTypList: ['01'] })
    expect([pay.order.form.accId, pay.accounts.options.length]).toEqual(['', 2])
  })

  test('an order that arrives in the bank mode without a branch number asks for it, also after one is picked', async () => {
    const { pay } = await open({ payMode: '07' })
    // The row is decided by how the order arrived, without a branch number. If it followed the
    // form, it would vanish as soon as a branch was picked.
    pay.order.form.receBankBranchCode = '901'
    expect(pay.rows.payeeBank).toBe(true)
  })

  test('rules can lock a forced mode and choose the first way to pay by hand', async () => {
    const feeDownList = [{ id: 281 }, { id: 282 }]
    const { pay } = await open(
      { recAcctType: '00' },
      { feeDownList },
      { ...subOrderRules, locksManual: true, presets: ['method'] },
    )
    expect([pay.modeLocked, pay.order.form.offlinePayforType]).toEqual([true, '281'])
  })

  const ofBatch = batchRules(() => [{ ordNo: 'FK1-1' }])

  // A batch starts with `payWarn` and makes no `isBlackAccQur` call, and an empty payment type
  // does not hold it. With status 'U' a stored '06' is kept under purchase type '03', while with
  // 'OU' the same pair stops after the warning. A daily expense skips `verifyElec`, and status
  // 'OP' sends nothing.
  test.each<[Payable, string[]]>([
    [{ paySts: 'U', payMode: '06', payId: 21 }, ['payWarn', 'verifyElec', 'payUpdateInfo']],
    [{ paySts: 'F', payMode: '06', payId: 21, feeType: 'DAILY_EXPENSES' }, ['payWarn', 'payUpdateInfo']],
    [{ paySts: 'U', payMode: '06', paymentType: '' }, ['payWarn', 'verifyElec', 'payUpdateInfo']],
    [{ paySts: 'U', payMode: '07', bankDeposit: '01' }, ['payWarn']],
    [{ paySts: 'U', recAcctType: '04' }, ['payWarn', 'updSingle']],
    [{ paySts: 'U', payMode: '06', payId: 21, purcTyp: '03' }, ['payWarn', 'verifyElec', 'payUpdateInfo']],
    [{ paySts: 'OU', payMode: '06', purcTyp: '03' }, ['payWarn']],
    [{ paySts: 'OP', payMode: '05' }, []],
  ])('the batch %j is paid through %j', async (batch, requests) => {
    const { submit } = await open(batch, {}, ofBatch)
    expect(await submit()).toEqual(requests)
  })
})

describe('a launched payment', () => {
  const usual: PayeeChoice = { id: 1, acctNo: '6201' }
  const firm: PayeeChoice = { id: 2, acctNo: '6202', recAcctType: '00' }
  const simple: PayeeChoice = { id: 3, recAcctInfoType: 'SIMPLE' }

  async function launch(order: Payable, answers: Record<string, unknown>) {
    const sent = backEnd({ payConfigQuery: ALL, ...answers })
    const load = async () => ({ payOpenElecFlag: true, ...order })
    // The payee row is placed inside the form so that its check on `recId` takes part in the
    // submit.
    const screen = onPage(
      () => useLaunch({ load, paid() {} }),
      ({ pay, payees }) =>
        h(PayForm, { of: pay }, () => h(ChoiceRow, { label: '收款人', from: payees, check: pay.checks.row('recId') })),
    )
    await settled()
    const modes = () => [screen.pay.order.form.payMode, screen.pay.offeredModes.map(({ value }) => value).join()]
    return { ...screen, sent, modes }
  }

  // A single payee is chosen by itself, two are not: with both, the order's '06' stands alone, and
  // with the usual one '07' joins it. A firm or a simple payee moves the form to '05' and adds
  // that mode, so the outcome depends on two answers.
  test.each<[Payable, PayeeChoice[], string, string]>([
    [{ payMode: '06' }, [usual, firm], '06', '06'],
    [{ payMode: '06' }, [usual], '06', '06,07'],
    [{ payMode: '06' }, [firm], '05', '06,05,07'],
    [{ payMode: '06' }, [simple], '05', '06,05'],
    [{ payMode: '06', purcTyp: '03' }, [usual], '', '05,06,07'],
    [{ payMode: '06', recAcctType: '04' }, [usual], '05', '05,06,07'],
    [{ payOpenElecFlag: false }, [simple], '05', '05,06'],
  ])('of %j to %j is on "%s" among %s, whichever answer is the last', async (order, payees, mode, offered) => {
    const answers: Record<string, unknown> = { payConfigQuery: ALL, payeeDropList: payees }
    // Holds back one answer at a time until the others have settled. The result must be the same
    // whichever comes last, so nothing may be fixed for good on the first answer.
    for (const last of Object.keys(answers)) {
      let answer!: (value: unknown) => void
      const { modes } = await launch(order, { ...answers, [last]: new Promise((resolve) => (answer = resolve)) })
      answer(answers[last])
      await settled()
      expect(modes()).toEqual([mode, offered])
    }
  })

  test.each([{ payeeDropList: new Error() }, { payeeDropList: [] }])(
    'without payees, as after %j, nobody is paid',
    async (answers) => {
      const { pay, sent } = await launch({ payMode: '05', paymentType: '05', totalPayAmount: 9 }, answers)
      sent.length = 0
      await pay.order.submit()
      expect([sent, shownToast.value?.text]).toEqual([[], '请选择收款人'])
    },
  )

  test('a payee adds no mode while it is unknown what the company allows', async () => {
    const { modes } = await launch({ payMode: '06' }, { payeeDropList: [firm], payConfigQuery: new Error() })
    expect(modes()).toEqual(['05', ''])
  })

  test('paying by hand goes with the payee who brought it', async () => {
    const { choosePayee, modes } = await launch({ payMode: '06' }, { payeeDropList: [usual, simple] })
    choosePayee(simple)
    choosePayee(usual)
    // The simple payee had added '05' and switched to it. With the usual one both the added mode
    // and the switch must be undone, giving '06' among '06,07'.
    expect(modes()).toEqual(['06', '06,07'])
  })

  test('a payee that came with the order but is not on the screen is not paid', async () => {
    // Payee 9 comes from the order but is in neither entry of the list, so the user could not see
    // who is paid; the submit stops and asks for one.
    const { pay, sent } = await launch({ recId: 9, payMode: '05', paymentType: '05' }, { payeeDropList: [usual, firm] })
    sent.length = 0
    await pay.order.submit()
    expect([sent, shownToast.value?.text]).toEqual([[], '请选择收款人'])
  })

  test('a payee that was picked stays, whatever the order then says of its own', async () => {
    const order: Payable = { payMode: '05', receBankAcctNo: '6200' }
    const { pay, choosePayee } = await launch(order, { payeeDropList: [usual, firm] })
    choosePayee(firm)
    // The order's own account changes from 6200 to 6299, but the picked payee brought 6202, and a
    // fresh look must not replace it.
    order.receBankAcctNo = '6299'
    await pay.order.look()
    expect(pay.order.form).toMatchObject({ recId: 2, receBankAcctNo: '6202' })
  })

  test('sends the exact rest with the first manual method, and an e-account only after its checks', async () => {
    // 1000.1 less 333.2 has to go out as the text '666.90', two places and no binary remainder.
    // The method is the first of the list, sent as a number.
    const order = { totalPayAmount: 1000.1, paidAmount: 333.2, payMode: '06', paymentType: '05' }
    const { pay, sent } = await launch(order, { payeeDropList: [usual], feeDownList: [{ id: 281 }, { id: 282 }] })
    sent.length = 0
    await pay.order.submit()
    expect(sent).toMatchObject([
      { name: 'isBlackAccQur', body: { scene: '02', recId: 1 } },
      { name: 'verifyElec' },
      { name: 'payUpdateInfo', body: { payAmount: '666.90', offlinePayforType: 281, receBankAcctNo: '6201' } },
    ])
  })
})

// Trade type 'P' leads to the bank screen even when there is a link; other types open the link,
// encoded, in the preview. A batch goes on under its `finCoreBizNo` with a type parameter, and has
// nowhere to go with type 'X'.
test.each<[string, object, 'batch' | undefined, string | undefined]>([
  ['07', { payTradeTyp: 'X', url: 'https://a.example/' }, undefined, 'previewFile?src=https%3A%2F%2Fa.example%2F'],
  ['07', { payTradeTyp: 'P', url: 'https://a.example/' }, 'batch', 'bankPay?ordNo=FIN1&type=fin'],
  ['07', { payTradeTyp: 'X', url: 'https://a.example/' }, 'batch', undefined],
  ['07', { payTradeTyp: 'P' }, undefined, 'bankPay?ordNo=FK1'],
  ['07', {}, undefined, undefined],
  ['06', { payTradeTyp: 'C', url: 'https://a.example/' }, undefined, 'previewFile?src=https%3A%2F%2Fa.example%2F'],
])('mode %s with the link %j (%s) goes on at %s', async (payMode, link, kind, screen) => {
  // The same link is served in both shapes, bare and wrapped, so the table need not know which
  // endpoint a mode asks.
  backEnd({ yunDetail: link, stdPayDetails: { wpqOrderRspVo: link } })
  const next = await continuePayment({ ordNo: 'FK1', finCoreBizNo: 'FIN1', payMode }, kind).catch(ignoreReported)
  expect(next?.replace('/pages/paymentManagement/', '')).toBe(screen)
})

const children = (...states: string[]) => states.map((paySts) => ({ paySts }))

// What is possible depends on the parts as well as the whole: one part 'OS' and one 'OU' allow
// paying back, launching and cancelling together. With a view given, its children count, and an
// empty list allows nothing, although no part in it stands in the way.
test.each<[PayMainOrder, PayMainOrder | undefined, string[]]>([
  [{ paySts: 'U', jrnType: '00' }, undefined, ['launch']],
  [{ paySts: 'P', jrnType: '00', children: children('D', 'OS') }, undefined, ['payBack']],
  [{ paySts: 'P', jrnType: '01', children: children('OS', 'OU') }, undefined, ['payBack', 'launch', 'cancel']],
  [{ paySts: 'S', jrnType: '00', payRefundSts: '04' }, undefined, []],
  [{ paySts: 'N', jrnType: '01' }, undefined, []],
  [{ paySts: 'P', jrnType: '04', feeType: 'DAILY_EXPENSES' }, { children: children('OU', 'OU') }, ['process']],
  [{ paySts: 'U', jrnType: '05' }, { children: children('OU', 'OS') }, []],
  [{ paySts: 'U', jrnType: '05' }, { children: [] }, []],
])('the main order %j with the view %j allows %j', (order, view, allowed) => {
  const possible = Object.entries(possibleFor(order, view)).flatMap(([name, can]) => (can ? name : []))
  expect(possible).toEqual(allowed)
})

test('what is copied for a transfer leaves out what is unknown', () => {
  // An amount of 0 counts as unknown and leaves the unit alone. Each label keeps its line even
  // without a value, and the lines are joined with \r\n.
  expect(transferText({ vinNo: 'V1', payAmount: 0, receNm: '罗小满', receBankAcctNo: '62' })).toBe(
    '车型：\r\n车架号：V1\r\n交易方：\r\n本次打款金额：元\r\n收款人：罗小满\r\n卡号：62\r\n开户行：',
  )
})
