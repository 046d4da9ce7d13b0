import { computed, reactive } from 'vue'
import { processGroupList } from '@/api/audit/tasks'
import { useLoad } from '@/composables/useLoad'
import { onPullDownRefresh } from '@/platform/page'
import { builtInName } from './taskTypes'

export const ALL_GROUPS = '0'

/** The types of task that the company has. Once they have come, a type that is not among them has no name. */
export function useProcessGroups() {
  const groups = useLoad(processGroupList)
  onPullDownRefresh(() => groups.state === 'failed' && groups.reload())

  const own = computed(() =>
    groups.data?.map((group) => ({ value: String(group.groupTyp), text: group.groupName ?? '' })),
  )
  return reactive({
    options: computed(() => (own.value ? [{ value: ALL_GROUPS, text: '全部' }, ...own.value] : [])),
    nameOf: (type?: string) =>
      (own.value ? own.value.find(({ value }) => value === type)?.text : builtInName(type)) ?? '',
  })
}
