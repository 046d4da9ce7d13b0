import { computed } from 'vue'
import { ignoreReported, toast } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { $auth } from '@/store/auth'
import type { IconName } from '@/styles/icons'
import { recordsOn, whileOffered } from './pageRecords'

export type ButtonRole = 'primary' | 'normal' | 'error' | 'reset' | 'cancel'

/** An action of the bottom bar or of the top-right menu. */
export interface BottomBarAction {
  id?: string
  /** The label, unique within one bar. */
  name: string
  type?: 'icon' | 'button'
  icon?: IconName
  image?: string
  /** Of a button its role, of an icon a colour. */
  color?: ButtonRole | (string & {})
  url?: string
  handleClick?: () => unknown
  /** The permission that it needs. */
  pCode?: string
  /** When the field is there at all, the action shows only while it is truthy. */
  show?: unknown
  loading?: boolean
  /** Greys a button; taps still go through. */
  disabled?: boolean
  msgCount?: number | string
}

export const visibleActions = (actions: BottomBarAction[]) =>
  actions.filter((action) => (!action.pCode || $auth.hasPermi(action.pCode)) && (!('show' in action) || action.show))

export const MORE: BottomBarAction = { name: '更多', icon: 'more-circle' }

/** At most `limit` entries, the last of them 更多 when there are more. */
export function fold(actions: BottomBarAction[], limit: number) {
  if (actions.length <= limit) return { shown: actions, folded: [] }
  return { shown: [...actions.slice(0, limit - 1), MORE], folded: actions.slice(limit - 1) }
}

/** Why the page's actions can't be taken now, if so. */
export function useRecordLack(host: { standalone?: boolean; inline?: boolean }) {
  const page = usePage()
  return computed(() => {
    if (host.standalone || host.inline) return undefined
    const records = recordsOn(page)
    if (records.some(({ state }) => state === 'loading' || state === 'failed')) return 'absent'
    return records.some(({ outdated, offline }) => outdated && offline) ? 'outdated' : undefined
  })
}

/** What a tap on an action does. While its handler runs, that action takes no second tap. */
export function useActionTaps(host: {
  actions?: BottomBarAction[]
  disabled?: boolean
  loading?: boolean
  busy?: boolean
  standalone?: boolean
  inline?: boolean
  onHandleClick?: (action: BottomBarAction) => unknown
}) {
  const page = usePage()
  const lack = useRecordLack(host)
  const running = new Set<string>()

  return async (action: BottomBarAction) => {
    if (host.disabled || host.loading || host.busy || action.loading || running.has(action.name)) return
    if (lack.value) return toast(lack.value === 'absent' ? '内容尚未加载' : '内容可能已过期，请先点击重试')
    if (action.url) return void page.open(action.url)
    running.add(action.name)
    try {
      const isOffered = () =>
        !host.actions?.length || visibleActions(host.actions).some(({ name }) => name === action.name)
      await whileOffered(isOffered, () => (action.handleClick ? action.handleClick() : host.onHandleClick?.(action)))
    } catch (error) {
      ignoreReported(error)
    } finally {
      running.delete(action.name)
    }
  }
}
