import { reactive, ref } from 'vue'
import { useLoad, type Load } from '@/composables/useLoad'
import { readOutsideFile, Unreadable } from '@/utils/files/outsideFiles'
import { addressRefusal, webAddress } from '@/utils/files/webAddress'

export interface OutsideFile<T> {
  /** Absent when the link is missing or refused. */
  address: URL | undefined
  content: Load<T>
  /** Why there is nothing to show. */
  problem: string
  /** Takes back what is shown, and offers 重试. */
  fail(problem: string): void
}

/** The file that a viewer was opened for. `open` gets its bytes while they are on their way. Draw it in `FileState`. */
export function useOutsideFile<T>(url: string | undefined, open: (bytes: Promise<Uint8Array>) => Promise<T>) {
  const address = webAddress(url)
  const problem = ref('')

  const content = useLoad(async () => {
    try {
      if (!address) throw new Unreadable(addressRefusal(url))
      return await open(readOutsideFile(address))
    } catch (error) {
      problem.value = error instanceof Unreadable ? error.message : '文件加载失败'
      throw new Unreadable(problem.value)
    }
  })

  function fail(reason: string) {
    problem.value = reason
    content.state = 'failed'
  }

  return reactive({ address, content, problem, fail }) as OutsideFile<T>
}
