import { salesList, searchDept } from '@/api/lookups'
import { useOptions } from '@/composables/useOptions'

const rising = <T>(rows: T[] | null, id: keyof T) => [...(rows ?? [])].sort((a, b) => Number(a[id]) - Number(b[id]))

/** For a picker, by rising id. They are not asked for unless `wanted`. */
export const useSalesmen = (wanted = true) =>
  useOptions(async () => (wanted ? rising(await salesList(), 'userId') : []), { value: 'userId', text: 'nickName' })

export const useDepartments = (query?: Parameters<typeof searchDept>[0]) =>
  useOptions(async () => rising(await searchDept(query), 'deptId'), { value: 'deptId', text: 'deptName' })
