import type { ExpFeeItem, FeeApply } from '@/api/fees/records'
import { openDialog } from '@/platform/messages'
import { route, usePage } from '@/platform/page'
import { throttle } from '@/utils/tapGuards'
import {
  groupsIn,
  invoicesIn,
  itemForCar,
  itemToEdit,
  newItem,
  ownerCheck,
  readyForItem,
  withItem,
  withoutCar,
  withoutItem,
  withOwnerOf,
  type ItemOpening,
} from './claimForm'

/** Adds, edits and removes the cars and fee items of a claim form. */
export function useClaimItems(claim: { form: FeeApply }) {
  const page = usePage()
  const silence = { text: '不再提醒', checked: false, change: (checked: boolean) => (silence.checked = checked) }

  const askAboutOwner = ({ traderName }: ExpFeeItem) =>
    openDialog({
      title: '离开费用申请',
      content: `所选车辆的交易方【${traderName ?? ''}】与费用归属方【${claim.form.traderName ?? ''}】不一致， 请谨慎选择`,
      cancelText: '取消选择',
      confirmText: '修改归属方',
      leaveText: '继续提交',
      leaveColor: 'var(--red)',
      tick: silence,
    }).answer

  async function enter(data: ExpFeeItem) {
    const opening: ItemOpening = { data, heldInvoices: invoicesIn(claim.form, data) }
    const item = await page.open<ExpFeeItem>(route('pages/procurementPayment/payCheck/addChargeItem'), opening)
    if (!item) return

    const check = silence.checked ? 'keep' : ownerCheck(claim.form, item)
    // Only the button drops what was typed: a question that is left keeps both the item and the owner.
    const answer = check === 'ask' && (await askAboutOwner(item))
    if (answer === 'cancel') return
    if (check === 'take' || answer === 'confirm') claim.form = withOwnerOf(claim.form, item)
    claim.form = withItem(claim.form, item)
  }

  // Nothing is asked, and the next row moves in under the second tap of a double tap.
  const shrink = throttle((smaller: FeeApply) => (claim.form = smaller), 400)

  return {
    add() {
      claim.form = readyForItem(claim.form)
      return enter(newItem(claim.form))
    },
    addToCar: (carIndex: number) => enter(itemForCar(groupsIn(claim.form)[carIndex]!)),
    edit: (carIndex: number, feeIndex: number) => enter(itemToEdit(claim.form, carIndex, feeIndex)),
    deleteFeeItem: (carIndex: number, feeIndex: number) => shrink(withoutItem(claim.form, carIndex, feeIndex)),
    deleteCar: (carIndex: number) => shrink(withoutCar(claim.form, carIndex)),
  }
}
