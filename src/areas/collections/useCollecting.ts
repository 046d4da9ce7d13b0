import { computed, reactive, ref, watch } from 'vue'
import { posList, qryReceList, stdreceDetails, tradeWpqAllList } from '@/api/collections/channels'
import type { ChannelAnswer, ChannelRequest } from '@/api/collections/channels'
import type { CollectionRecord } from '@/api/collections/records'
import { accountAllList } from '@/api/lookups'
import { BANK_DIRECT, E_ACCOUNT, OFFLINE, POS, SCAN } from '@/codes/collections'
import { useOptions, type OptionsSource } from '@/composables/useOptions'
import { Reported } from '@/platform/messages'
import { useUserStore } from '@/store/modules/user'
import { compareAmounts, toCents, type Amount } from '@/utils/money'
import type { Id } from '@/utils/request'
import { capped } from './rules'
import { useChannel } from './useChannel'

/** Waits for choices that are under way, and asks again for those that didn't come. */
async function answered(list: OptionsSource) {
  if (list.state === 'failed' || list.state === 'refused') void list.reload()
  if (list.state === 'loading') await new Promise((done) => watch(() => list.state, done, { once: true }))
  return list.state
}

/** Choices that didn't come must not pass for a company that has none. */
async function need(list: OptionsSource) {
  if ((await answered(list)) !== 'ready') throw new Reported()
}

/** One of a list's options: the first, until another is picked. */
function choiceOf<List extends { options: { value: string }[] }>(list: List) {
  const key = ref<string>()
  const option = computed<List['options'][number] | undefined>(
    () => list.options.find(({ value }) => value === key.value) ?? list.options[0],
  )
  return {
    list,
    pick: (picked?: string) => void (key.value = picked),
    get option() {
      return option.value
    },
  }
}

/** The five channels of a collection: what the user has chosen for each, and what each sends. */
export function useCollecting(info: () => CollectionRecord, shown: () => boolean) {
  const user = useUserStore()
  const amount = ref<Amount>()
  let typed = false
  const payeeId = ref<Id>()
  /** How many amounts due the card has shown. Before the first, none of its lists is asked for. */
  const round = ref(0)
  const once = () => (round.value ? 1 : undefined)
  const eachRound = () => round.value || undefined

  const payees = useOptions(() => qryReceList({ incomeSuccFlag: 'Y' }), {
    value: 'bodyId',
    text: 'bodyName',
    parent: once,
  })
  const merchants = useOptions(() => posList(), { value: 'posMercNo', text: 'mercRemarks', parent: once })
  const bankAccounts = useOptions(() => tradeWpqAllList({ attributeId: info().payeeId }), {
    value: 'id',
    text: 'accAndBankNm',
    parent: eachRound,
  })
  const accounts = useOptions(() => accountAllList({ acctBizIdList: [], accTypList: ['03', '04', '05', '06'] }), {
    value: 'accNo',
    text: 'accName',
    parent: once,
  })
  const [pos, scan, bank, offline] = [
    choiceOf(merchants),
    choiceOf(merchants),
    choiceOf(bankAccounts),
    choiceOf(accounts),
  ]
  const payee = {
    list: payees,
    pick: (key?: string) => void (payeeId.value = payees.options.find(({ value }) => value === key)?.id),
    get option() {
      return payees.options.find(({ value }) => value === String(payeeId.value))
    },
  }

  const scannable = (wanted?: Amount) => capped(wanted, user.compConfig.POS_RECEIVE_LIMIT)
  const open = (payType: string, own: Partial<ChannelRequest>) =>
    stdreceDetails({
      bizNo: info().bizNo,
      id: info().id,
      payType,
      posMercNo: scan.option?.value ?? '',
      payeeId: payeeId.value,
      incomeAmt: amount.value,
      accNo: '',
      ...own,
    })

  const channel = useChannel<ChannelAnswer>({
    shown,
    subject: () => [info().id, toCents(info().incomeAmt)],
    begin() {
      // An arrival that is being entered stays as it was typed, while the customer pays by another channel.
      const entering = !!round.value && channel.value === OFFLINE
      if (!entering) offline.pick()
      if (!entering || !typed || compareAmounts(amount.value, info().incomeAmt) > 0) {
        amount.value = info().incomeAmt
        typed = false
      }
      payeeId.value = info().payeeId
      bank.pick()
      // A failure keeps those that are there, and the one that was picked.
      if (round.value) void accounts.reload()
      round.value++
    },
    channels: [
      {
        name: '电子账户',
        value: E_ACCOUNT,
        prepare: () => answered(merchants),
        send: () => open(E_ACCOUNT, { incomeAmt: info().totalAmount }),
      },
      {
        name: 'POS收款',
        value: POS,
        prepare: () => need(merchants),
        send: () => pos.option && open(POS, { posMercNo: pos.option.value }),
      },
      {
        name: '扫码收款',
        value: SCAN,
        prepare: () => need(merchants),
        send: () => scan.option && open(SCAN, { incomeAmt: scannable(amount.value) }),
      },
      // What has arrived can be told without an account.
      { name: '线下收款', value: OFFLINE, prepare: () => void answered(accounts) },
      {
        name: '银企直联',
        value: BANK_DIRECT,
        prepare: () => Promise.all([need(bankAccounts), answered(merchants)]),
        send: () =>
          bank.option && open(BANK_DIRECT, { payeeId: bank.option.id, accNo: bank.option.row.finCoreAccNo ?? '' }),
      },
    ],
  })

  // A limit that arrives late changes the amount above the code.
  watch(
    () => user.compConfig.POS_RECEIVE_LIMIT,
    () => channel.value === SCAN && channel.request(),
  )

  const pickers = {
    [E_ACCOUNT]: { text: '更换收款电子账户', of: payee },
    [POS]: { text: '更换收款商户', of: pos },
    [SCAN]: { text: '更换收款商户', of: scan },
    [OFFLINE]: { text: '更换收款账户', of: offline },
    [BANK_DIRECT]: { text: '更换收款账户', of: bank },
  }
  const picker = computed(() => pickers[channel.value as keyof typeof pickers])
  const onThisTab = (wanted?: Amount) => (channel.value === SCAN ? scannable(wanted) : wanted)

  return reactive({
    channel,
    round,
    picker,
    recvProduct: computed(() => bank.option?.row.recvProduct),
    /** What the chosen channel collects, and the most that it may. */
    amount: computed(() => onThisTab(amount.value)),
    maxAmount: computed(() => onThisTab(info().incomeAmt)),
    pick(key: string) {
      picker.value.of.pick(key)
      return channel.request()
    },
    changeAmount(text: string) {
      amount.value = Number(text)
      typed = channel.value === OFFLINE
      return channel.request()
    },
  })
}
