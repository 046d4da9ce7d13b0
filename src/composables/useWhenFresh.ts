import { useAction } from './useAction'
import type { Load } from './useLoad'

/** Opens a form that replaces what is stored: it must not start from what the record held before the last change. */
export const useWhenFresh = <T>(load: Load<T>, open: (record: NonNullable<T>) => unknown) =>
  useAction(
    async () => {
      const record = (load.fresh || (await load.reload())) && load.data
      if (record) await open(record)
    },
    { onlyReads: true },
  )
