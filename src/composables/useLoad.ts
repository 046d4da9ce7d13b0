import { shallowReactive } from 'vue'
import { ignoreReported } from '@/platform/messages'
import { onShow } from '@/platform/page'

export type LoadState = 'loading' | 'failed' | 'ready'

export interface Load<T> {
  /** The newest answer. It stays while the next is under way, and when that one fails. */
  data: T | undefined
  /** Of the first answer: once `ready`, it stays so. */
  state: LoadState
  reload(): Promise<void>
}

/** One record that a screen shows, asked at once. Only the newest question counts. Draw it in `car-load-state`. */
export function useLoad<T>(load: () => Promise<T>, options: { reloadOnShow?: boolean } = {}) {
  let newest = 0

  const record: Load<T> = shallowReactive({
    data: undefined,
    state: 'loading',
    async reload() {
      const mine = ++newest
      if (record.state === 'failed') record.state = 'loading'
      try {
        const data = await load()
        if (mine === newest) Object.assign(record, { data, state: 'ready' })
      } catch (error) {
        if (mine === newest && record.state === 'loading') record.state = 'failed'
        ignoreReported(error)
      }
    },
  })

  void record.reload()
  if (options.reloadOnShow) onShow(({ first }) => first || record.reload())
  return record
}
