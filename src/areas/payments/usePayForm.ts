import { computed, nextTick, reactive, ref, watch } from 'vue'
import { feeItemWarnPayWarn } from '@/api/fees/claims'
import { switchQry } from '@/api/lookups'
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
import { BY_BANK, BY_E_ACCOUNT, BY_HAND, payModeClass } from '@/codes/payments'
import { useChecks } from '@/composables/useChecks'
import { useEditForm, type EditForm } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { refuse, Reported, toast, withMask } from '@/platform/messages'
import { notify } from '@/platform/page'
import { pathsText } from '@/utils/files/attachments'
import { compareAmounts, toCents } from '@/utils/money'
import { dateTime, parseTime } from '@/utils/time'
import type { PayRules, PayScreen } from './payRules'
import { usePayChoices } from './usePayChoices'

const BLACKLISTED = '该电子账户已被加入苏商银行黑名单，如需继续使用电子账户支付请更换收款人账户，或选择人工付款'

function asItStarts(loaded: Payable, rules: PayRules, now: string) {
  const order = { ...loaded }
  for (const time of ['createDate', 'handleDate', 'updateDate'] as const) order[time] &&= parseTime(order[time])
  if (!rules.isOpen(order)) return order
  Object.assign(order, rules.start?.(order))
  order.paymentTime ||= now
  if (rules.forcesManual?.(order)) order.payMode = BY_HAND
  // A mode without a name would look like none, and yet pay from the e-account.
  if (!payModeClass.text(order.payMode)) order.payMode = ''
  return order
}

async function clearEAccount(body: Payable, rules: PayRules) {
  const payee = rules.asksBlacklist ? await isBlackAccQur({ scene: '02', recId: body.recId }) : undefined
  if (payee?.blackFlag === 'Y') {
    toast(`${payee.recName ?? ''}${BLACKLISTED}`, { duration: 5000 })
    throw new Reported()
  }
  if (rules.verifies(body)) await verifyElec({ carOrderNo: body.carOrderNo, type: '01' })
}

/** How much goes to whom. */
const termsOf = ({ payAmount, recId, receNm, receBankAcctNo, receBankBranchCode }: Payable = {}) =>
  JSON.stringify([toCents(payAmount), recId, receNm, receBankAcctNo, receBankBranchCode])

/** An order and the paying of it, once. Draw `order` in `car-load-state`, and the entries with `PayForm`. */
export function usePayForm(rules: PayRules, screen: PayScreen) {
  const openedAt = dateTime()
  const sent = ref(false)
  const booked = ref(false)
  const order: EditForm<Payable> = useEditForm<Payable>({
    empty: () => ({}),
    load: async () => asItStarts((await screen.load()) ?? {}, rules, openedAt),
    keepWhile: (loaded, former) => rules.isOpen(loaded) && rules.isOpen(former),
    recheck: { mark: rules.mark, moved: screen.moved },
    async check(body) {
      if (body.payMode !== BY_HAND && body.payMode !== BY_BANK) await withMask('', () => clearEAccount(body, rules))
    },
    async save(body) {
      sent.value = true
      const link = await send(body)
      booked.value = true
      notify('queryParams')
      await screen.paid(body, link)
    },
  })

  function send(entered: Payable) {
    // New photos travel as `proof` alone.
    const body = { ...entered, qeltFileDtoList: order.data?.qeltFileDtoList }
    const key = rules.listedId
    if (key) {
      const { options } = key === 'accId' ? choices.accounts : choices.methods
      body[key] = options.find(({ value }) => value === body[key])?.id ?? body[key]
    }
    if (body.payMode === BY_BANK) return purchasePayWpq(body)
    if (body.payMode !== BY_HAND) return payUpdateInfo(body)
    return updSingle({ ...body, proof: pathsText(entered.qeltFileDtoList, rules.proofType) })
  }

  const choices = usePayChoices(order, rules)
  const accountSwitch = useLoad(switchQry)
  const isOpen = computed(() => !!order.data && rules.isOpen(order.data))
  const namesAccounts = computed(() => accountSwitch.data?.switchFlag === 'Y')
  const rows = computed(() => {
    const wanted = rules.rows(order.form)
    return {
      ...wanted,
      accId: namesAccounts.value && wanted.accId,
      payeeBank: wanted.payeeBank && !order.data?.receBankBranchCode,
    }
  })

  let termsAtTap: string
  watch(
    () => order.busy,
    () => (termsAtTap = termsOf(order.data)),
    { flush: 'sync' },
  )

  /** The tap has loaded the order anew, and only what the user saw may be paid. */
  function checkUnchanged() {
    // The status may follow a payment with a delay.
    if (booked.value) refuse('上次提交已生效，本次未重复提交')
    if (!isOpen.value) refuse('付款单状态已变化，本次未提交')
    if (termsOf(order.data) !== termsAtTap) refuse('付款金额或收款账户已变化，请核对后重新提交')
  }

  async function warnOfDuplicates() {
    const paySubOrdNoList = (rules.duplicatesAmong?.(order.form) ?? []).flatMap((ordNo) => ordNo || [])
    if (paySubOrdNoList.length) await checkDuplicateFees(() => feeItemWarnPayWarn({ paySubOrdNoList }), '继续付款')
  }

  /** A slow or lost answer must not let through what it would have forbidden. */
  async function learnRestrictions() {
    if (!accountSwitch.fresh && !(await accountSwitch.reload())) throw new Reported()
    const mayBeWithdrawn = order.form.payMode === BY_E_ACCOUNT && order.form.ownerAccProperty === 'CUSTOM_PRIV'
    if (mayBeWithdrawn && choices.modes.state !== 'ready' && !(await choices.modes.reload())) throw new Reported()
    await nextTick()
  }

  function checkBalance() {
    const known = choices.balance.data
    if (toCents(known) && compareAmounts(known, order.form.payAmount) < 0) refuse('当前账户可用余额不足')
  }

  // The checks run in the order in which they are attached.
  order.attach({ check: checkUnchanged })
  order.attach({ check: warnOfDuplicates })
  order.attach({ check: learnRestrictions })
  const readonly = () => !isOpen.value
  const checks = useChecks(
    order,
    {
      ...rules.checks,
      payMode: { required: '请选择付款方式' },
      paymentType: { required: '请选择款项类型', requiredIf: () => rows.value.paymentType === 'checked' },
      accId: { required: '请选择账户名称', requiredIf: () => rows.value.accId === 'checked' },
      payId: { required: '请选择付款方', requiredIf: () => rows.value.payId === 'checked' },
    },
    { readonly },
  )
  order.attach({ check: checkBalance })
  const bankChecks = useChecks(
    order,
    { bankDeposit: { required: '请选择开户银行' }, wpqPayId: { required: '请选择付款账户' } },
    { readonly },
  )

  /** Another choice empties what was chosen under the former one. */
  function choose<Key extends keyof Payable>(key: Key, value: Payable[Key], following: Payable) {
    if (String(value) !== String(order.form[key])) Object.assign(order.form, { [key]: value }, following)
  }

  return reactive({
    order,
    ...choices,
    isOpen,
    /** A paying request has left, whatever became of it. */
    sent,
    /** It has succeeded, whatever the status says so far. */
    booked,
    rows,
    checks,
    bankChecks,
    proofType: rules.proofType,
    modeLocked: computed(() => !isOpen.value || !!(rules.locksManual && rules.forcesManual?.(order.form))),
    chooseMode: (payMode: string) => choose('payMode', payMode, { accId: '' }),
    chooseOwner: (id: Payable['feeAttribute']) => choose('feeAttribute', id, { accId: '' }),
    chooseBank: (code: string) => choose('bankDeposit', code, { wpqPayId: '', accAvailBal: '' }),
    chooseBankAccount: ({ id, accAvailBal }: WpqAccount) => choose('wpqPayId', String(id), { accAvailBal }),
  })
}

export type Paying = ReturnType<typeof usePayForm>
