import { shallowReactive, watch } from 'vue'
import { ignoreReported } from '@/platform/messages'
import { onShow } from '@/platform/page'
import { isOffline, quietly, refusalOf, underToast } from '@/utils/request'

export type LoadState = 'loading' | 'failed' | 'ready'

export interface Load<T> {
  /** The subject's newest answer. It stays while the next is under way, and when that one fails. */
  data: T | undefined
  /** The newest answer that was asked for, and so has been read: a `look` renews `data` alone. */
  shown: T | undefined
  /** Of the subject's first answer: once `ready`, it stays so. */
  state: LoadState
  asking: boolean
  /** `data` answers the newest question. */
  fresh: boolean
  /** A reload has failed, so `data` may be what the back end no longer holds. */
  outdated: boolean
  /** Why the last question was refused; empty for a lost connection. */
  reason: string
  /** The last question had no answer at all. */
  offline: boolean
  /** Why the last question has failed. */
  failure: unknown
  /** The subject as text. */
  subject: string
  /** Ends with the newest question, its own or a later one, and tells whether the record is fresh. */
  reload(): Promise<boolean>
  /** A reload as a precaution: its failure is not shown, and doesn't make the record outdated. */
  look(): Promise<boolean>
  /** Waits for the question under way, or looks if the last has failed. */
  read(): Promise<boolean>
}

export interface LoadOptions {
  reloadOnShow?: boolean
  /** What is loaded, where that changes on the screen. Another subject starts empty and is asked at once. */
  subject?: () => unknown
}

/** One record that a screen shows, asked at once. Only the newest question counts. Draw it in `car-load-state`. */
export function useLoad<T>(load: () => Promise<T>, options: LoadOptions = {}) {
  let questions = 0
  let waiting: ((fresh: boolean) => void)[] = []

  const record: Load<T> = shallowReactive({
    shown: undefined,
    data: undefined,
    state: 'loading',
    asking: false,
    fresh: false,
    outdated: false,
    reason: '',
    offline: false,
    failure: undefined,
    subject: '',
    async reload() {
      const fresh = await answered(() => ask())
      record.outdated = !fresh && record.state === 'ready'
      return fresh
    },
    look: () => answered(() => ask(true)),
    read: async () => record.fresh || answered(() => record.asking || ask(true)),
  })

  const answered = (start: () => unknown) =>
    new Promise<boolean>((resolve) => {
      waiting.push(resolve)
      void start()
    })

  async function ask(isLook = false) {
    const mine = ++questions
    const isRetry = record.state === 'failed'
    Object.assign(record, { asking: true, fresh: false, state: record.state === 'ready' ? 'ready' : 'loading' })
    try {
      const answer = await (isLook ? quietly(load) : isRetry ? load() : underToast(load))
      // What is drawn over an equal record, such as a form that is being filled, stays as it is.
      const data = isLook && JSON.stringify(answer) === JSON.stringify(record.data) ? record.data : answer
      // First, so that whoever watches `data` knows what has brought it.
      const shown = isLook && record.state === 'ready' ? record.shown : data
      if (mine === questions) end({ shown, data, state: 'ready', fresh: true, outdated: false })
    } catch (error) {
      const state = record.state === 'ready' ? 'ready' : 'failed'
      if (mine === questions) end({ state, reason: refusalOf(error), offline: isOffline(error), failure: error })
      ignoreReported(error)
    }
  }

  function end(outcome: Partial<Load<T>>) {
    const told = waiting
    waiting = []
    Object.assign(record, { asking: false, reason: '', offline: false, failure: undefined }, outcome)
    for (const tell of told) tell(!!outcome.fresh)
  }

  // At once: not for a moment may the former record pass for that of the new subject.
  watch(
    () => JSON.stringify(options.subject?.()) ?? '',
    (subject) => {
      Object.assign(record, { subject, state: 'loading', shown: undefined, data: undefined, outdated: false })
      void ask()
    },
    { immediate: true, flush: 'sync' },
  )
  if (options.reloadOnShow) onShow(({ first }) => first || record.reload())
  return record
}
