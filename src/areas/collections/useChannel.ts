import { computed, reactive, shallowRef, watch } from 'vue'
import { ignoreReported } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { refusalOf } from '@/utils/request'

/** A way to move the money, and a tab of its card. */
export interface Channel<Answer> {
  name: string
  value: string
  /** Fetches what `send` needs, such as accounts, each time the tab is opened. `wanted` is false once it is overtaken. */
  prepare?(wanted: () => boolean): unknown
  /** Opens the channel at the back end. Without it, or without a promise, the channel is ready with no answer. */
  send?(): Promise<Answer | null | undefined> | undefined
}

interface ChannelOptions<Answer> {
  /** The first is chosen at the start. */
  channels: readonly Channel<Answer>[]
  /** While the card is hidden, or its page covered, nothing is asked; it catches up afterwards. */
  shown?(): unknown
  /** What the money is for. The first subject and each further one call `begin`, and open the chosen channel. */
  subject(): unknown
  begin?(): unknown
}

export interface Outcome<Answer> {
  state: 'loading' | 'failed' | 'ready'
  answer?: Answer
  /** Why it was refused; empty for a lost connection. */
  reason?: string
}

/**
 * The chosen channel of a card, and its answer. Only the newest request counts, and the answer is emptied when that
 * is made: a code or an account in view always belongs to this channel and to what was last asked.
 */
export function useChannel<Answer>({ channels, shown = () => true, subject, begin }: ChannelOptions<Answer>) {
  const page = usePage()
  const visible = () => page.shown && !!shown()
  const chosen = shallowRef(channels[0]!)
  const outcome = shallowRef<Outcome<Answer>>({ state: 'loading' })

  let requests = 0
  let prepared = false
  let owed = false

  async function request() {
    const mine = ++requests
    const wanted = () => mine === requests
    const channel = chosen.value
    outcome.value = { state: 'loading' }
    try {
      if ((owed = !visible())) return
      if (!prepared) await channel.prepare?.(wanted)
      if (!wanted()) return
      prepared = true
      if ((owed = !visible())) return
      const answer = (await channel.send?.()) ?? undefined
      if (wanted()) outcome.value = { state: 'ready', answer }
    } catch (error) {
      if (wanted()) outcome.value = { state: 'failed', reason: refusalOf(error) }
      ignoreReported(error)
    }
  }

  function open(channel = chosen.value) {
    chosen.value = channel
    prepared = false
    return request()
  }

  let begun = false
  watch(
    [() => JSON.stringify([subject()]), visible],
    ([present, inView], [former]) => {
      // Also while hidden: a subject that has gone and come back starts anew.
      if (present !== former) begun = false
      if (!inView) return
      if (begun) return owed && request()
      begun = true
      begin?.()
      return open()
    },
    { immediate: true },
  )

  return reactive({
    tabs: channels,
    /** The chosen channel's code. */
    value: computed(() => chosen.value.value),
    state: computed(() => outcome.value.state),
    answer: computed(() => outcome.value.answer),
    reason: computed(() => outcome.value.reason),
    /** For a tap on a tab, the chosen one too: prepares and sends. */
    choose: (index: number) => open(channels[index]),
    /** Sends again, as after another amount or account, or for 重试. */
    request,
  })
}
