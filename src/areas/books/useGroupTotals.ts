import { shallowReactive, shallowRef, watch } from 'vue'
import { bookSumDetail, type BookJrnEntry, type BookSum } from '@/api/books/journal'
import { ignoreReported } from '@/platform/messages'
import { refusalOf, underToast } from '@/utils/request'
import { lackingTotals, type Grouping } from './grouping'

/** The totals of a group by its title, unknown until answered. Each is answered once for one `grouping`. */
export function useGroupTotals(rows: () => BookJrnEntry[], grouping: () => Grouping) {
  const noTotals = () => shallowReactive(new Map<string, BookSum | undefined>())
  const totals = shallowRef(noTotals())

  watch([rows, grouping], ([listed, now], [, former]) => {
    // A late answer goes into the map of its own question, which nobody reads any more.
    if (now !== former) totals.value = noTotals()
    const mine = totals.value
    for (const { title, query } of lackingTotals(listed, now, mine)) {
      mine.set(title, undefined)
      underToast(() => bookSumDetail(query)).then(
        (sum) => mine.set(title, sum ?? undefined),
        (error) => {
          // After a lost connection the 重试 of the rows brings it too.
          if (!refusalOf(error)) mine.delete(title)
          ignoreReported(error)
        },
      )
    }
  })

  return (title: string) => totals.value.get(title)
}
