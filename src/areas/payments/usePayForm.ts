/*
 * Carries one order from loading to an accepted payment, under rules that say which rows, checks
 * and modes apply. The loaded order is first brought into its starting state; entries then change
 * through the returned choosers, which empty whatever depended on the former choice. Submitting
 * involves the checks, a question about duplicate fees, the clearing of an e-account and one of
 * three requests, picked by mode. All of this shares `order.form`, so one entry can reshape the
 * lists and rows.
 */
import { computed, reactive, ref } from 'vue'
import { feeItemWarnPayWarn } from '@/api/fees/claims'
import {
  isBlackAccQur,
  payUpdateInfo,
  purchasePayWpq,
  updSingle,
  verifyElec,
  type Payable,
  type WpqAccount,
} from '@/api/payments/paying'
import { checkDuplicateFees } from '@/areas/fees/duplicateFees'
import { BY_BANK, BY_HAND, payModeClass } from '@/codes/payments'
import { useChecks } from '@/composables/useChecks'
import { useEditForm, type EditForm } from '@/composables/useEditForm'
import { refuse, Reported, toast, withMask } from '@/platform/messages'
import { pathsText } from '@/utils/files/attachments'
import { without } from '@/utils/copy'
import { compareAmounts } from '@/utils/money'
import { dateTime, parseTime } from '@/utils/time'
import { useAccountSwitch } from './accountSwitch'
import { payOnce, type PayRules, type PayScreen } from './payRules'
import { usePayChoices } from './usePayChoices'

const BLACKLISTED = '该电子账户已被加入苏商银行黑名单，如需继续使用电子账户支付请更换收款人账户，或选择人工付款'

/**
 * The steps build on each other: the rules' own start, the forced mode, the clearing of a nameless
 * mode, and last the account. `loaded` stays untouched by the copy, so the final comparison sees
 * the original mode: an order that came with the bank and an account, but is forced to payment by
 * hand, loses that account.
 */
function asItStarts(loaded: Payable, rules: PayRules, now: string) {
  const order = { ...loaded }
  for (const time of ['createDate', 'handleDate', 'updateDate'] as const) order[time] &&= parseTime(order[time])
  // An order that is only read keeps its mode, account and payment time as they came.
  if (!rules.isOpen(order)) return order
  Object.assign(order, rules.start?.(order))
  order.paymentTime ||= now
  if (rules.forcesManual?.(order)) order.payMode = BY_HAND
  // A mode without a name would look like none, and yet pay from the e-account.
  if (!payModeClass.text(order.payMode)) order.payMode = ''
  // The account belongs to the mode with which the order came.
  if (order.accId && order.payMode !== loaded.payMode) order.accId = ''
  return order
}

/** What is entered here. All else is the order's. */
const entryKeys = [
  ...(['payMode', 'accId', 'payId', 'paymentType', 'paymentTime', 'offlinePayforType', 'feeAttribute'] as const),
  ...(['bankDeposit', 'wpqPayId', 'accAvailBal', 'handleRemark', 'qeltFileDtoList'] as const),
]
/** The payee's account, which is completed here where the order lacks a part of it. */
const payeeKeys = [
  ...(['recId', 'receNm', 'receBankAcctNo', 'receBankAcctNm', 'receBankAcctType', 'tel'] as const),
  ...(['accountProvince', 'accountCity', 'selectBankProCity', 'receBankBranchNm', 'receBankBranchCode'] as const),
]

/**
 * A blacklisted payee ends the payment here, before the car order is verified. A failing request
 * does the same, since nothing in here catches it.
 */
async function clearEAccount(body: Payable, rules: PayRules) {
  const payee = rules.asksBlacklist ? await isBlackAccQur({ scene: '02', recId: body.recId }) : undefined
  if (payee?.blackFlag === 'Y') {
    toast(`${payee.recName ?? ''}${BLACKLISTED}`, { duration: 5000 })
    throw new Reported()
  }
  if (rules.verifies(body)) await verifyElec({ carOrderNo: body.carOrderNo, type: '01' })
}

/** An order and the paying of it, once. Draw `order` in `car-load-state`, and the entries with `PayForm`. */
export function usePayForm(rules: PayRules, screen: PayScreen) {
  // Taken once, so loading the order again doesn't move the payment time that is filled in for the
  // user.
  const openedAt = dateTime()
  const startedMode = ref('')
  const order: EditForm<Payable> = useEditForm<Payable>({
    empty: () => ({}),
    load: async () => asItStarts((await screen.load()) ?? refuse('付款单不存在'), rules, openedAt),
    locked: (loaded) => !rules.isOpen(loaded),
    follows(now) {
      const keys = payeeKeys.filter((key) => !rules.entries?.includes(key))
      // If all these keys are unchanged, none is handed over, and a branch completed here
      // survives. If one differs, say a new card number, all of them are, the missing ones as
      // undefined.
      const isSamePayee = keys.every((key) => now[key] === order.shown?.[key])
      // What the new one lacks must not stay from the former.
      const payee = isSamePayee ? {} : Object.fromEntries(keys.map((key) => [key, now[key]]))
      return { ...without(now, ...entryKeys, ...(rules.entries ?? []), ...payeeKeys), ...payee }
    },
    async check(body) {
      if (body.payMode !== BY_HAND && body.payMode !== BY_BANK) await withMask('', () => clearEAccount(body, rules))
    },
    as: asSent,
    save: (rules.once ?? payOnce)({
      // Only bank and hand are named; any other mode goes out as an e-account payment, just as
      // `check` above clears any other mode as one. A further mode would need its own branch in
      // both places.
      send(body) {
        if (body.payMode === BY_BANK) return purchasePayWpq(body)
        return body.payMode === BY_HAND ? updSingle(body) : payUpdateInfo(body)
      },
      // The mode is recorded before the screen is told, so it is already set while `paid` runs and
      // remains if that fails.
      async done(link, body) {
        startedMode.value = body.payMode ?? ''
        await screen.paid(link, body)
      },
    }),
  })

  // Hoisted, so it can be passed to `useEditForm` above, yet it reads `choices`, which is declared
  // only below. It therefore must not run during the set-up.
  function asSent(entered: Payable) {
    // New photos travel as `proof` alone.
    const body = { ...entered, qeltFileDtoList: order.data?.qeltFileDtoList }
    // The form may hold an id as text where the list had a number: '12' is sent as 12 if it was
    // listed so. An id that isn't in the list goes as entered.
    const key = rules.listedId
    if (key) {
      const { options } = key === 'accId' ? choices.accounts : choices.methods
      body[key] = options.find(({ value }) => value === body[key])?.id ?? body[key]
    }
    if (body.payMode === BY_HAND) body.proof = pathsText(entered.qeltFileDtoList, rules.proofType)
    return body
  }

  const choices = usePayChoices(order, rules)
  const accountSwitch = useAccountSwitch()
  const isOpen = computed(() => !!order.data && rules.isOpen(order.data))
  // Narrows the rows the rules want by the account switch and by the branch code. The code is read
  // from the loaded order, not from the form, so the bank rows don't vanish while the user is
  // completing the branch.
  const rows = computed(() => {
    const wanted = rules.rows(order.form)
    return {
      ...wanted,
      accId: accountSwitch.on && wanted.accId,
      payeeBank: wanted.payeeBank && !order.data?.receBankBranchCode,
    }
  })

  // Drops empty numbers, so undefined and 'A1' leave just 'A1'. An empty result means that no
  // duplicate is asked about.
  const duplicable = () => (rules.duplicatesAmong?.(order.form) ?? []).flatMap((ordNo) => ordNo || [])

  async function warnOfDuplicates() {
    const paySubOrdNoList = duplicable()
    if (paySubOrdNoList.length) await checkDuplicateFees(() => feeItemWarnPayWarn({ paySubOrdNoList }), '继续付款')
  }

  // An unknown balance raises no fault, as the bank may not have answered. A known 100 against a
  // payment of 120 does, while an equal amount passes.
  function balanceFault({ wpqPayId, payAmount }: Payable) {
    const known = choices.balanceOf(wpqPayId)
    return !!known && compareAmounts(known, payAmount) < 0 && '当前账户可用余额不足'
  }

  const readonly = () => !isOpen.value
  // A getter, so the checks read whatever object `order.form` is at the time instead of the one it
  // was at set-up.
  const form = {
    get form() {
      return order.form
    },
  }
  const checks = useChecks(
    form,
    {
      ...rules.checks,
      payMode: { required: '请选择付款方式' },
      accId: { required: '请选择账户名称' },
    },
    { readonly },
  )
  const bankChecks = useChecks(
    form,
    {
      bankDeposit: { required: '请选择开户银行' },
      wpqPayId: { required: '请选择付款账户', fault: balanceFault },
    },
    { readonly },
  )

  function checkEntries() {
    checks.run()
    bankChecks.run()
  }

  order.attach({
    // A possible duplicate is told before anything that is missing.
    check: () => duplicable().length || checkEntries(),
    // The order may have been closed since the form was drawn, so that is tested first. The
    // entries are checked after `learn`, which settles whether the account row is wanted.
    async ask() {
      if (!isOpen.value) refuse('付款单状态已变化，本次未提交')
      await warnOfDuplicates()
      await accountSwitch.learn()
      checkEntries()
    },
  })

  /** Another choice empties what was chosen under the former one. */
  function choose<Key extends keyof Payable>(key: Key, value: Payable[Key], following: Payable) {
    // Picking the same value again leaves the dependent entries alone. Both sides are compared as
    // text, so 5 and '5' count as the same choice.
    if (String(value) !== String(order.form[key])) Object.assign(order.form, { [key]: value }, following)
  }

  // `reactive` unwraps the refs inside, which is why others read `pay.rows.accId` without
  // `.value`. Destructuring `rows` or `isOpen` would take a value that no longer follows.
  return reactive({
    order,
    ...choices,
    isOpen,
    /** How the last payment was accepted, whatever the status says so far. */
    startedMode,
    rows,
    checks,
    bankChecks,
    proofType: rules.proofType,
    modeLocked: computed(() => !isOpen.value || !!(rules.locksManual && rules.forcesManual?.(order.form))),
    chooseMode: (payMode: string) => choose('payMode', payMode, { accId: '' }),
    chooseOwner: (id: Payable['feeAttribute']) => choose('feeAttribute', id, { accId: '' }),
    // The account and its balance belong to the former bank, so both go with it.
    chooseBank: (code: string) => choose('bankDeposit', code, { wpqPayId: '', accAvailBal: '' }),
    chooseBankAccount({ id, accAvailBal }: WpqAccount) {
      // Compared before the assignment, which would make the two ids equal. A different id changes
      // the subject of `balance`; the same id doesn't, hence the explicit reload.
      const isSame = String(id) === String(order.form.wpqPayId)
      Object.assign(order.form, { wpqPayId: String(id), accAvailBal })
      // Each pick asks the bank.
      if (isSame) void choices.balance.reload()
    },
  })
}

export type Paying = ReturnType<typeof usePayForm>
