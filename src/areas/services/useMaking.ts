import { useLoad } from '@/composables/useLoad'
import { refusalOf, type Id } from '@/utils/request'

/** How a new record is sent, and how it is found in its list when the answer is lost. */
export interface Making<Body, Row, Answer> {
  send(body: Body): Promise<Answer>
  /** The rows among which it would stand. */
  newest(body: Body): Promise<Row[]>
  idOf(row: Row): Id | undefined
  cameOf(row: Row, body: Body): boolean | Promise<boolean>
}

/** `made` is the record for a `recheck`: the id of what an earlier attempt has made. */
export function useMaking<Body, Row, Answer>({ send, newest, idOf, cameOf }: Making<Body, Row, Answer>) {
  /** By body, the ids that were there before its first attempt: the like may have been ordered already. */
  const attempts = new Map<string, { body: Body; before: (Id | undefined)[] }>()

  const made = useLoad(async () => {
    for (const { body, before } of attempts.values()) {
      for (const row of await newest(body)) {
        if (!before.includes(idOf(row)) && (await cameOf(row, body))) return idOf(row)
      }
    }
  })

  async function make(body: Body) {
    const key = JSON.stringify(body)
    try {
      if (!attempts.has(key)) attempts.set(key, { body, before: (await newest(body)).map(idOf) })
    } catch (error) {
      // A list that is refused must not make sending impossible.
      if (!refusalOf(error)) throw error
    }
    return send(body)
  }

  return { made, make }
}
