import { refuse } from '@/platform/messages'
import { refusalOf, type Id } from '@/utils/request'
import type { Recheck } from './useAction'
import { useLoad } from './useLoad'

/** Gives what an attempt has made, or tells whether it has. It rejects where that stays unknown. */
type Look<Made> = () => Promise<Made | undefined>

/**
 * Sends what makes a new record, which has no number yet to be asked by when the answer is lost.
 * `watchFor` notes how things stand before a body's first attempt, and gives the look for it, if there can be one.
 */
export function useAttempts<Body, Made, Answer>(
  send: (body: Body) => Promise<Answer>,
  watchFor: (body: Body) => Promise<Look<Made> | undefined>,
) {
  const looks = new Map<string, Look<Made> | undefined>()

  const made = useLoad(async () => {
    for (const look of looks.values()) {
      const found = await look?.()
      if (found) return found
    }
  })

  async function make(body: Body) {
    const key = JSON.stringify(body)
    if (!looks.get(key)) looks.set(key, await watchFor(body))
    return send(body)
  }

  /** The `recheck` of the action that calls `make`. */
  const ifMade = (moved: (found?: Made) => unknown): Recheck<unknown> => ({
    record: made,
    mark: Boolean,
    moved: () => moved(made.data),
  })

  return { made, make, ifMade }
}

/** For a look whose answer doesn't tell: nothing is sent. */
export const unknownOutcome = () => refuse('无法确认上次提交的结果，请稍后重试')

/** A list that is refused must not make sending impossible. */
export const unlessRefused = <T>(asking: Promise<T>) =>
  asking.catch((error: unknown) => {
    if (!refusalOf(error)) throw error
    return undefined
  })

/** How a new record is sent, and how it is found in its list when the answer is lost. */
export interface Making<Body, Row, Answer> {
  send(body: Body): Promise<Answer>
  /** The rows among which it would stand. */
  newest(body: Body): Promise<Row[]>
  idOf(row: Row): Id | undefined
  cameOf(row: Row, body: Body): boolean | Promise<boolean>
  /** Nothing is sent while the list is refused. */
  needsList?: boolean
}

/** Attempts at a record that is a row of a list. Its like may stand there already, so only a new row counts. */
export const useMaking = <Body, Row, Answer>({ send, newest, idOf, cameOf, needsList }: Making<Body, Row, Answer>) =>
  useAttempts(send, async (body) => {
    const before = (await (needsList ? newest(body) : unlessRefused(newest(body))))?.map(idOf)
    if (!before) return
    return async () => {
      for (const row of await newest(body)) if (!before.includes(idOf(row)) && (await cameOf(row, body))) return row
    }
  })
