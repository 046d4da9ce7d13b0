import { reactive, ref } from 'vue'
import { ordAuditTaskList, type AuditTaskFilter } from '@/api/audit/tasks'
import { usePagedList } from '@/composables/usePagedList'
import { route, usePage } from '@/platform/page'
import { ALL_GROUPS, useProcessGroups } from './useProcessGroups'

export const emptyTaskFilter = (): AuditTaskFilter => ({
  ordTaskId: '',
  carBrand: '',
  vinNo: '',
  carOrderNo: '',
  personId: '',
  tradePersonIdList: [],
  traderId: '',
  tradeIdList: [],
  initiatorNickname: '',
  feeTypList: [],
  createTimeBegin: '',
  createTimeEnd: '',
})

/** The user's tasks of one status, narrowed by process group and filter. `TaskSearchBar` is its head. */
export function useTaskSearch(status: () => string, news?: string) {
  const page = usePage()
  const group = ref(ALL_GROUPS)
  const filter = ref(emptyTaskFilter())

  const list = usePagedList({
    load: ordAuditTaskList,
    key: 'flowTaskId',
    news,
    criteria: () => ({
      bizType: status() === 'C' ? 'CC' : '',
      ordTaskStatus: status(),
      ordTaskTypeList: group.value === ALL_GROUPS ? [] : [group.value],
      ...filter.value,
    }),
  })

  function chooseGroup(groupTyp: string) {
    group.value = groupTyp
    return list.reload()
  }

  /** The filter screen works on a copy, and answers with it. */
  async function openFilter() {
    const chosen = await page.open<AuditTaskFilter>(route('pages/procurementPayment/queryPages'), filter.value)
    if (!chosen) return
    filter.value = chosen
    await list.reload()
  }

  return reactive({ list, groups: useProcessGroups(), group, chooseGroup, openFilter })
}

export type TaskSearch = ReturnType<typeof useTaskSearch>
