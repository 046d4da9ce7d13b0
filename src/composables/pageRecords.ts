import { nextTick, onScopeDispose, shallowReactive } from 'vue'
import { refuse, Reported } from '@/platform/messages'
import { notify, onNotify, onShow, usePage, type Page } from '@/platform/page'
import { isOffline, NO_CONNECTION, RequestFailure } from '@/utils/request'
import type { Load, LoadState } from './useLoad'

export type PageRecord = Omit<Load<unknown>, 'data' | 'shown' | 'state' | 'subject' | 'reload'> & {
  data?: unknown
  state: LoadState | 'saving'
}

const pageRecords = shallowReactive(new Map<() => PageRecord, Page>())

export const recordsOn = (page: Page) => [...pageRecords].flatMap(([record, on]) => (on === page ? [record()] : []))

/**
 * The news that a request has failed. Only its answer may be lost, or a colleague was faster, so whatever shows a
 * record or a list looks again: at once on the page in front, and on return on those beneath.
 */
export const IN_DOUBT = 'inDoubt'
export const tellOfDoubt = () => notify(IN_DOUBT)

const isDrawn = ({ state }: PageRecord) => state === 'ready' || state === 'saving'

/** Names a record that the page's actions act on. `car-load-state` does it. */
export function useAsPageRecord(record: () => PageRecord) {
  pageRecords.set(record, usePage())
  onScopeDispose(() => pageRecords.delete(record))
}

/** Asks the record anew after a failed request. */
export function useLookAgain(record: () => PageRecord) {
  const page = usePage()
  const lookAgain = () => page.shown && isDrawn(record()) && !record().fresh && record().look()
  onNotify(IN_DOUBT, () => {
    record().fresh = false
    void lookAgain()
  })
  onShow(({ first }) => first || record().asking || lookAgain())
}

/** The records of a page that are being asked anew, or ought to be. */
export const staleOn = (page: Page) => recordsOn(page).filter((record) => isDrawn(record) && !record.fresh)

let offers = () => true

/** Runs the handler of a button, whose action may have to wait for a record that no longer offers it. */
export function whileOffered<T>(isOffered: () => boolean, handler: () => T) {
  offers = isOffered
  try {
    return handler()
  } finally {
    offers = () => true
  }
}

const LONGEST_LOOK_MS = 8000

/**
 * What the back end says before something is sent. Only a missing connection, and the app's own word that there is no
 * such record, end the action. Without an answer it goes on, unless it `insists`.
 */
export async function told<T>(question: () => Promise<T>, insists = false): Promise<{ state: T } | undefined> {
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, LONGEST_LOOK_MS))
  try {
    const answer = await Promise.race([question().then((state) => ({ state })), late])
    return answer ?? (insists ? refuse(NO_CONNECTION) : undefined)
  } catch (error) {
    const { message = '' } = error instanceof Reported ? error : {}
    if (insists || isOffline(error) || (message && !(error instanceof RequestFailure))) refuse(message)
  }
}

/** The record as it is now; a question that is under way will do, unless it must be asked `anew`. */
export async function lookAt<T>(
  record: Pick<Load<T>, 'asking' | 'failure' | 'look' | 'read'> & { data?: T },
  anew = false,
) {
  if (await (record.asking && !anew ? record.read() : record.look())) return record.data as T
  throw record.failure
}

/** Waits for stale records. Called at the tap, it ends an action that they no longer offer. */
export async function readFresh(stale: PageRecord[]) {
  const isOffered = offers
  await Promise.all(stale.map((record) => told(() => lookAt(record))))
  await nextTick()
  if (!isOffered()) refuse('状态已变化，请核对后再操作')
}
