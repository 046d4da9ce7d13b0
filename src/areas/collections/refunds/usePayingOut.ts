import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { payOrdDetail, type RefundPayOrder } from '@/api/collections/refunds'
import { accountAllList, type MoneyAccount } from '@/api/lookups'
import { payCnlDetail, type PayChannelAnswer, type PayChannelRequest } from '@/api/payments/paying'
import { useChannel, type Channel } from '@/areas/collections/useChannel'
import { payPageOf, TO_ONLINE_BANKING } from '@/areas/payments/followUps'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import { payOutStatus } from '@/codes/collections'
import { changeOnce } from '@/composables/once'
import { useAction } from '@/composables/useAction'
import { useEditForm } from '@/composables/useEditForm'
import type { Load } from '@/composables/useLoad'
import { refuse, toast } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { money, toCents } from '@/utils/money'
import { isOver } from './rules'

type ManualPayOut = Pick<PayChannelRequest, 'qeltFileDtoList' | 'handleRemark' | 'offlinePayforType'>

const SAME_TAB_PAUSE_MS = 1000
const MOVED_ON = '付款单状态已变化，本次未提交'

/** The three ways to pay out an order. It remembers what it has sent, so it belongs to the screen, not to the card. */
export function usePayingOut(order: Load<RefundPayOrder | null>) {
  const page = usePage()
  const payInfo = computed(() => order.data ?? {})
  /** The order may tell of it only later. */
  const paidByHand = ref(false)
  const payable = computed(() => payInfo.value.paySts === 'U' && !paidByHand.value)

  /** A manual pay-out or a company's transfer has gone to the back end, or may have. */
  let handedIn = false

  /**
   * A code is paid on another phone, a transfer in the online banking, and this screen hears of neither.
   * The answer stays out of `order`: one that merely waits for its link to be used must keep its card.
   */
  async function stopIfPaid() {
    const now = await payOrdDetail({ ordNo: payInfo.value.ordNo })
    const mayBeUnderWay = now?.paySts !== 'U' && (handedIn || !order.fresh || !payable.value)
    if (!isOver(now) && !mayBeUnderWay) return
    await order.reload()
    refuse(MOVED_ON)
  }

  /** Those of the chosen tab; unknown until they have come. */
  const accounts = shallowRef<MoneyAccount[]>()
  const picked = reactive<Record<string, string | undefined>>({})
  const account = computed(
    (): MoneyAccount | undefined =>
      accounts.value?.find(({ accNo }) => accNo === picked[channel.value]) ?? accounts.value?.[0],
  )

  function keysFor(payMode: string): PayChannelRequest {
    const { ordNo, traderId } = payInfo.value
    const accNo = accounts.value ? account.value?.accNo : (picked[payMode] ?? payInfo.value.accNo)
    return { ordNo, payMode, traderId, accNo: accNo ?? '' }
  }

  let openings = 0
  const tab = (name: string, payMode: string, accTypList: string[]): Channel<PayChannelAnswer> => ({
    name,
    value: payMode,
    async prepare(wanted) {
      accounts.value = undefined
      // The account of a manual pay-out is one of its entries, and stays with them.
      picked[BY_BANK] = undefined
      const { traderId } = payInfo.value
      const found = await accountAllList({ accTypList, acctBizIdList: [traderId ?? ''] })
      if (wanted()) accounts.value = found ?? []
    },
    async send() {
      if (payMode === BY_HAND) return
      const mine = ++openings
      await stopIfPaid()
      if (mine !== openings || channel.value !== payMode || !accounts.value) return
      const { data, msg } = await payCnlDetail(keysFor(payMode)).catch((error: unknown) => {
        // Only the answer would have told whether it was a company's transfer.
        if (payMode === BY_BANK) handedIn = true
        throw error
      })
      if (data?.wpqOrderRspVo?.payTradeTyp === 'C') handedIn = true
      return payMode === BY_BANK
        ? { wpqOrderRspVo: data?.wpqOrderRspVo, msg }
        : { elecOrderRspVo: data?.elecOrderRspVo }
    },
  })

  const channel = useChannel<PayChannelAnswer>({
    shown: () => payable.value,
    subject: () => [payInfo.value.ordNo, toCents(payInfo.value.payAmount)],
    channels: [
      tab('线下付款', BY_HAND, ['04', '05', '06', '03']),
      tab('电子账户', BY_E_ACCOUNT, ['01']),
      tab('银企直联', BY_BANK, ['07']),
    ],
  })

  let lastTap = { index: -1, time: 0 }
  function choose(index: number) {
    // Opening a tab makes an order at the back end.
    if (index === lastTap.index && performance.now() - lastTap.time < SAME_TAB_PAUSE_MS) return
    lastTap = { index, time: performance.now() }
    return channel.choose(index)
  }

  function pick(accNo: string) {
    picked[channel.value] = accNo
    if (channel.value === BY_BANK) void channel.request()
  }

  const manual = useEditForm<ManualPayOut>({
    empty: () => ({ handleRemark: '' }),
    async check() {
      if (openings) await stopIfPaid()
      if (!payable.value) refuse(MOVED_ON)
    },
    save: changeOnce({
      of: order,
      insists: true,
      pays: true,
      seen: (now) => ({
        付款金额: money(now?.payAmount),
        付款状态: payOutStatus.text(now?.paySts),
      }),
      mine: (now) => now?.payMode === BY_HAND && ['W', 'P', 'S'].includes(now.paySts ?? ''),
      async send({ qeltFileDtoList, handleRemark, offlinePayforType }) {
        const offlinePayType = payInfo.value.offlinePayforType
        handedIn = true
        await payCnlDetail({ ...keysFor(BY_HAND), offlinePayType, qeltFileDtoList, handleRemark, offlinePayforType })
      },
      async done() {
        toast('提交成功')
        await order.reload()
        paidByHand.value = true
      },
    }),
  })

  const needAccount = () => accounts.value?.length === 0 && refuse('付款方账户不能为空')

  const byEAccount = useAction(
    async () => {
      const { recAcctInfoType, recAcctType } = payInfo.value.recipientInfo ?? {}
      if (recAcctInfoType === 'SIMPLE' || recAcctType === '05') refuse('收款人必须为完整信息才可使用电子账户付款')
      needAccount()
      if (!channel.answer?.elecOrderRspVo?.url) await channel.request()
      if (channel.value !== BY_E_ACCOUNT || channel.state !== 'ready' || !payable.value) return
      needAccount()
      void page.open(payPageOf(channel.answer?.elecOrderRspVo))
    },
    { onlyReads: true },
  )

  /** The bank-direct payment under way. An answer without an amount is none. */
  const transfer = computed(() =>
    channel.answer?.wpqOrderRspVo?.orderAmount ? channel.answer.wpqOrderRspVo : undefined,
  )
  const isPerson = ref(false)
  watch(transfer, (made) => {
    if (made?.payTradeTyp === 'P' || made?.payTradeTyp === 'C') isPerson.value = made.payTradeTyp === 'P'
    if (made && channel.answer?.msg) toast(channel.answer.msg)
  })

  const byBank = useAction(
    () => {
      if (transfer.value && !isPerson.value) return toast(TO_ONLINE_BANKING)
      needAccount()
      return channel.request()
    },
    { onlyReads: true },
  )

  return reactive({
    payInfo,
    payable,
    paidByHand,
    channel,
    choose,
    accounts: computed(() =>
      (accounts.value ?? []).map(({ accNo = '', accName = '' }) => ({ value: accNo, label: accName })),
    ),
    account,
    pick,
    manual,
    transfer,
    isPerson,
    goPay: () => channel.state === 'loading' || (channel.value === BY_BANK ? byBank : byEAccount).run(),
  })
}

export type PayingOut = ReturnType<typeof usePayingOut>
