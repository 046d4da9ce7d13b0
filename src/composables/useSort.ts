import { computed, reactive, ref } from 'vue'

interface Entry {
  name: string
  value: string
}

const orders: Entry[] = [
  { name: '升序', value: 'ASC' },
  { name: '降序', value: 'DESC' },
]

/** The order of a list: `chosen` goes into its criteria, `menu` is bound to its `car-sort-drop-down`. */
export function useSort(keys: readonly Entry[], start: { sortBy: string; sortOrder: string }, changed: () => unknown) {
  const chosen = reactive({ ...start })
  const isOpen = ref(false)

  function choose(choice: Partial<typeof start>) {
    Object.assign(chosen, choice)
    isOpen.value = false
    return changed()
  }

  const menu = computed(() => ({
    isOpen: isOpen.value,
    sortByClass: keys,
    sortOrderClass: orders,
    selectedSortBy: chosen.sortBy,
    selectedSortOrder: chosen.sortOrder,
    onSelectsortBy: ({ value }: Entry) => choose({ sortBy: value }),
    onSelectsortOrder: ({ value }: Entry) => choose({ sortOrder: value }),
    onClose: () => (isOpen.value = false),
  }))
  return reactive({ chosen, menu, open: () => (isOpen.value = true) })
}
