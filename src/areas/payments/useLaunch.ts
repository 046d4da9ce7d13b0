/*
 * Joins the paying form to a list of payees, so that the payee picked fills in the bank details
 * and may force payment by hand. The two need each other: the form's rules look the payee up in
 * the list, and the list is asked by the loaded order.
 */
import { watch } from 'vue'
import { payeeDropList, type PayeeChoice } from '@/api/audit/payees'
import type { Payable } from '@/api/payments/paying'
import { BY_HAND } from '@/codes/payments'
import { useOptions } from '@/composables/useOptions'
import { isPaidByHand, launchRules } from './launchRules'
import type { PayScreen } from './payRules'
import { usePayForm } from './usePayForm'

/** A further payment towards a main order: the paying form, and the payee that shapes it. */
export function useLaunch(screen: PayScreen) {
  // `payees` is declared further down, because it needs `pay` and `pay` needs this function.
  // Calling it before that declaration has run would throw.
  const payeeOf = ({ recId }: Payable): PayeeChoice | undefined =>
    payees.options.find(({ value }) => value === String(recId))?.row
  const pay = usePayForm(launchRules(payeeOf), screen)

  const payees = useOptions(payeeDropList, {
    value: 'id',
    text: 'bankInfo',
    parent() {
      const order = pay.order.data
      return order && { carOrderNo: order.carOrderNo, jrnType: order.jrnType, bizScene: order.bizScene }
    },
  })

  function choosePayee(payee: PayeeChoice) {
    const { form, data } = pay.order
    // Must be read before the assignment, after which `recId` already names the new payee.
    const wasForced = isPaidByHand(payeeOf(form)) && form.payMode === BY_HAND
    Object.assign(form, { recId: payee.id, receBankAcctNo: payee.acctNo, receBankAcctNm: payee.acctBnk })
    if (isPaidByHand(payee)) pay.chooseMode(BY_HAND)
    // A mode that only the former payee brought goes with him.
    else if (wasForced && !pay.offeredModes.some(({ value }) => value === BY_HAND)) pay.chooseMode(data?.payMode ?? '')
  }

  watch(
    () => payees.options,
    ([only, another]) => only && !another && choosePayee(only.row),
  )

  return { pay, payees, choosePayee }
}
