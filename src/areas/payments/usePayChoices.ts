/*
 * Keeps the lists and the bank balance behind the paying form in step with the entries. Each
 * dependent list has a `parent` function that gives undefined while the list isn't wanted. The
 * modes are asked from the order as loaded, whereas accounts, payers and bank accounts follow the
 * form. An effect at the end writes back into the form, filling in what the rules want preset.
 */
import { computed, shallowReactive, watchEffect } from 'vue'
import { accountAllList, tradePersonList, type AccountQuery } from '@/api/lookups'
import { listWpqAcc, wpqAccBalSyncQur, type Payable } from '@/api/payments/paying'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import type { EditForm } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { useOptions } from '@/composables/useOptions'
import { toCents, type Amount } from '@/utils/money'
import { useManualWays } from './manualWays'
import { askPayModes, type ModeQuestion } from './payModes'
import type { PayRules } from './payRules'

/**
 * By hand, accounts are asked without an owner; by e-account, those of one owner. Bank and an
 * empty mode give undefined. A missing owner leaves the id list empty but still makes a query.
 */
function accountQuery(form: Payable, { eAccountOwner }: PayRules): AccountQuery | undefined {
  const { payMode, traderId } = form
  if (payMode === BY_HAND) return { acctBizIdList: [], accTypList: ['03', '04', '05', '06'], filterSystemAccFlag: 'Y' }
  if (payMode !== BY_E_ACCOUNT) return undefined
  const owner = eAccountOwner ? eAccountOwner(form) : traderId
  return { acctBizIdList: owner ? [owner] : [], accTypList: ['01'], filterSystemAccFlag: 'Y' }
}

/** What the pickers of the paying form offer. Each list follows the entries that it depends on. */
export function usePayChoices(order: EditForm<Payable>, rules: PayRules) {
  const isOpen = () => !!order.data && rules.isOpen(order.data)
  const byBank = () => isOpen() && order.form.payMode === BY_BANK

  // Reads the loaded order, not the form, so picking another mode doesn't ask for the modes again.
  // `isOpen` has already ruled out missing data, which is what the `!` relies on.
  function modeQuestion(): ModeQuestion | undefined {
    if (!isOpen()) return undefined
    const { carOrderNo, jrnType, purcTyp, payMode, ownerAccProperty } = order.data!
    const fixed = !!rules.fixedModes?.(order.data!)
    return { fixed, carOrderNo: rules.carOrderNo ?? carOrderNo, jrnType, purcTyp, payMode, ownerAccProperty }
  }

  const modes = useOptions(askPayModes, { value: 'value', text: 'label', parent: modeQuestion })
  const offeredModes = computed(() =>
    rules.offer && modes.state === 'ready' ? rules.offer(modes.options, order.form) : modes.options,
  )

  const methods = useManualWays('PAY_FEE')
  const accounts = useOptions(accountAllList, {
    value: 'id',
    text: 'accName',
    parent: () => (rules.rows(order.form).accId ? accountQuery(order.form, rules) : undefined),
  })
  const payers = useOptions(async () => (await tradePersonList({ isOpenElec: 'Y' }))?.allList, {
    value: 'id',
    text: 'name',
    parent: () => (isOpen() && !!rules.rows(order.form).payId) || undefined,
  })
  const bankAccounts = useOptions((wpqBankCode: string) => listWpqAcc({ wpqBankCode }), {
    value: 'id',
    text: 'accNm',
    parent: () => (byBank() ? order.form.bankDeposit : undefined),
  })

  const bankAccountId = () => (byBank() && order.form.wpqPayId) || undefined
  /** By account, what the bank has last said of it. An empty answer, zero and a failure tell nothing. */
  const balances = shallowReactive(new Map<string, { amount: Amount; question: number }>())
  let questions = 0
  const balance = useLoad(
    async () => {
      const id = bankAccountId()
      if (!id) return
      // Numbered before the wait. If an account is asked as 1 and then as 2, and 2 answers first,
      // the late answer fails 1 > 2 and can't replace the newer amount.
      const question = ++questions
      const amount = (await wpqAccBalSyncQur({ id }))?.accAvailBal
      const isNewest = question > (balances.get(String(id))?.question ?? 0)
      if (amount && toCents(amount) && isNewest) balances.set(String(id), { amount, question })
      return amount
    },
    { subject: () => String(bankAccountId() ?? '') },
  )

  watchEffect(() => {
    if (!isOpen()) return
    const { form } = order
    const [account, another] = accounts.options
    const [method] = methods.options
    // An empty list has no `account`, and two or more have `another`, so this is set for exactly
    // one account.
    const only = rules.presets?.includes('account') && !another && account
    if (only && form.accId !== only.value) form.accId = only.value
    // `||=` fills only an empty choice, so a way picked by the user stays. The sole account above,
    // by contrast, replaces whatever the form holds.
    if (rules.presets?.includes('method') && method) form.offlinePayforType ||= method.value
  })

  return {
    modes,
    offeredModes,
    methods,
    accounts,
    payers,
    bankAccounts,
    balance,
    // Keys are texts, so the ids 7 and '7' find the same balance.
    balanceOf: (account: Payable['wpqPayId']) => balances.get(String(account))?.amount,
  }
}
