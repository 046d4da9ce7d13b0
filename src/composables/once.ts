import { nextTick, watch } from 'vue'
import { openDialog, refuse, Reported, toast, type DialogOptions } from '@/platform/messages'
import { getToken, NO_CONNECTION, quietly, refusalOf } from '@/utils/request'
import { tellOfDoubt } from './pageRecords'
import type { Load } from './useLoad'

type Asked<State> = Pick<Load<State>, 'data' | 'subject' | 'reason' | 'look'>

interface Sending<State, Answer, Sent> {
  /**
   * Where the outcome shows: a record, or a question for the rows among which a new one would stand. Without it, the
   * form's own record.
   */
  of?: Asked<State> | ((sent: Sent) => Promise<State>)
  /**
   * What the user relies on, as texts by their labels. Once one of them is otherwise, the app tells the new one and
   * sends nothing on this tap.
   */
  seen?(record: State | undefined): Record<string, string | number | null | undefined>
  /** A look that is refused forbids the sending too. */
  insists?: boolean
  /** Names what must not happen twice even if the user leaves after a lost answer, and comes back to do it again. */
  name?(record: State | undefined): string | undefined
  send(sent: Sent): Promise<Answer>
}

interface Change<State, Answer, Sent> extends Sending<State, Answer, Sent> {
  /**
   * The record holds what was `sent`: told by amount, account, way of paying …, and by a state only if it is the one to
   * which this very request leads. 'unknown' where the record may only follow later. After a refusal it counts for
   * nothing, since then somebody else has done it. Without it, `seen` tells the new state.
   */
  mine?(record: State, sent: Sent, before: State | undefined): unknown
  /** Follows a success, also one that is found out later, and then without an answer. */
  done(answer: Answer | undefined, sent: Sent): unknown
}

interface Making<State, Answer, Sent, Row> extends Sending<State, Answer, Sent> {
  /** Nothing where the answer doesn't tell. */
  rows(found: State): Row[] | null | undefined
  id(row: Row): unknown
  /** The row may have come of what was `sent`. */
  like(row: Row, sent: Sent): boolean | Promise<boolean>
  /** By what the user can tell whether it is theirs: amount, time, name. */
  tell(row: Row): unknown[]
  /** No colleague can have made its like. */
  sure?(row: Row, sent: Sent): unknown
  /** Follows a success, with the answer, or with the row that was found later. */
  done(made: Answer | Row | undefined, sent: Sent): unknown
}

interface Attempt<State, Sent> {
  sent: Sent
  before?: State
  fate: 'lost' | 'refused' | 'done'
  /** The back end may still be at it, so that it isn't found proves nothing. */
  timedOut?: boolean
}

type Found<Row> = { made?: Row; like?: { text: string; deny(): void } }

/** What `useAction` and `useEditForm` run in place of a plain function. */
export interface Once<Sent> {
  /**
   * At the tap. It ends the action if an earlier request was booked, or the user has read something else. `next` gives
   * what would be sent.
   */
  begin(left: () => unknown, next: () => Sent, own?: Asked<unknown>): Promise<void>
  /** Sends, unless something has come in between, and does what follows. */
  run(sent: Sent): Promise<void>
}

const LONG_SILENCE_MS = 9000

const BOOKED = '上次提交已生效，本次未重复提交'
const MOVED = '状态已变化，本次未提交'
const UNKNOWN = '上次提交未收到结果，可能已经生效。请核实后再继续，是否重新提交？'
const CORRECTED = '上次提交已生效，但与现在填写的内容不同。是否将现在的内容另行提交？'
const PENDING = '上次提交已受理，但状态尚未更新，可能仍在处理中。请核实后再继续，是否重新提交？'

/** By name. They outlive their screen. */
const named = new Map<string, Set<unknown>>()
// What the next user of the phone sends is his own.
watch(getToken, () => named.clear())

function sendOnce<Sent, State, Answer, Row>(
  options: Sending<State, Answer, Sent> & { done(made: Answer | Row | undefined, sent: Sent): unknown },
  find: (now: State, attempt: Attempt<State, Sent>) => Promise<Found<Row> | 'unknown' | undefined>,
): Once<Sent> {
  const { of } = options
  type Try = Attempt<State, Sent>
  const bySubject = new Map<string, Set<Try>>()
  let record: Asked<State> | undefined
  let subject: string
  /** Those of which the user doesn't know yet what became. */
  let attempts: Set<Try>
  let next: () => Sent
  let atTap: ReturnType<NonNullable<typeof options.seen>>
  let left: () => unknown

  const seen = () => (record?.data === undefined && record ? {} : (options.seen?.(record?.data) ?? {}))

  async function ask(question: DialogOptions) {
    if (left()) throw new Reported()
    const answer = await openDialog(question).answer
    if (answer === 'left') throw new Reported()
    return answer === 'confirm'
  }

  function stopIfChanged() {
    if (left() || (record && record.subject !== subject)) throw new Reported()
    const now = seen()
    const changed = Object.keys(atTap).filter((label) => String(now[label] ?? '') !== String(atTap[label] ?? ''))
    if (!changed.length) return
    const lines = changed.map((label) => `${label}：${atTap[label] || '无'} → ${now[label] || '无'}`)
    const content = [...lines, '本次未提交，请核对后再操作'].join('\n')
    void openDialog({ title: '内容已变化', content, showCancel: false, confirmText: '知道了' })
    tellOfDoubt()
    throw new Reported()
  }

  /** Nothing, where the back end refuses to tell. */
  async function look(sent?: Sent): Promise<{ state: State } | undefined> {
    try {
      if (typeof of === 'function') return { state: await quietly(() => of(sent!)) }
      if (await record!.look()) return { state: record!.data as State }
      throw new Reported(record!.reason)
    } catch (error) {
      const refusal = refusalOf(error)
      if (options.insists || !refusal) refuse(refusal || NO_CONNECTION)
    }
  }

  /** An earlier request was booked. It returns if the user wants what was typed since then sent as well. */
  async function goOn(now: State, attempt: Try, made?: Row) {
    if (left()) throw new Reported()
    const isCorrected = !(await find(now, { ...attempt, sent: next() }))
    const sendsToo = isCorrected && (await ask({ content: CORRECTED, confirmText: '另行提交', cancelText: '不再提交' }))
    attempts.delete(attempt)
    if (sendsToo) return
    await options.done(made, attempt.sent)
    toast(BOOKED)
    throw new Reported()
  }

  /** Ends the action if this is what became of the attempt. */
  async function claim(now: State, attempt: Try, { made, like }: Found<Row>) {
    if (like) {
      const content = `${like.text}\n这是您上次提交的吗？`
      const question = { title: '上次提交可能已生效', content, confirmText: '是', cancelText: '不是，重新提交' }
      if (await ask(question)) await goOn(now, attempt, made)
      return like.deny()
    }
    if (attempt.fate === 'lost') return goOn(now, attempt, made)
    // It was refused, so somebody else has done it.
    attempts.delete(attempt)
    refuse(MOVED)
  }

  async function sendAgain(attempt: Try, content: string) {
    if (!(await ask({ content, confirmText: '重新提交' }))) throw new Reported()
    attempts.delete(attempt)
  }

  /** The record has followed the success, or nothing in it would tell. */
  function hasFollowed({ before }: Try, now?: { state: State }) {
    const texts = [before, now?.state].map((state) => JSON.stringify(options.seen?.(state)))
    return !texts[0] || (!!now && texts[0] !== texts[1])
  }

  /** Learns what became of the earlier requests, or asks the user, who can find out. */
  async function lookBack(stateFor: (sent: Sent) => Promise<{ state: State } | undefined>) {
    for (const attempt of attempts) {
      const now = await stateFor(attempt.sent)
      const search = async () =>
        now ? ((await find(now.state, attempt)) ?? (attempt.timedOut && 'unknown')) : 'unknown'
      let found = await search()
      if (attempt.fate === 'done') {
        if ((found && found !== 'unknown') || hasFollowed(attempt, now)) attempts.delete(attempt)
        else await sendAgain(attempt, PENDING)
      } else if (found === 'unknown') {
        if (attempt.fate === 'lost') await sendAgain(attempt, UNKNOWN)
      } else {
        for (; found && found !== 'unknown' && attempts.has(attempt); found = await search())
          await claim(now!.state, attempt, found)
      }
    }
  }

  return {
    async begin(hasLeft, toSend, own) {
      left = hasLeft
      next = toSend
      record = typeof of === 'function' ? undefined : (of ?? (own as Asked<State>))
      subject = record?.subject ?? ''
      const name = options.name?.(record?.data)
      const known = name ? (named as typeof bySubject) : bySubject
      attempts = known.get(name || subject) ?? new Set()
      known.set(name || subject, attempts)
      atTap = seen()
      const now = record && (await look())
      // What follows from the record, such as an amount still to be paid, follows with the next tick.
      await nextTick()
      await lookBack(record ? async () => now : look)
      stopIfChanged()
    },

    async run(sent) {
      // A reload during check and question may have brought a booking after all.
      if (record?.data !== undefined) await lookBack(async () => ({ state: record!.data as State }))
      stopIfChanged()
      const before = record ? record.data : (await look(sent))?.state
      stopIfChanged()
      const attempt: Try = { sent, before, fate: 'lost' }
      attempts.add(attempt)
      const start = performance.now()
      let answer: Answer
      try {
        answer = await options.send(sent)
      } catch (error) {
        if (refusalOf(error)) attempt.fate = 'refused'
        else attempt.timedOut = performance.now() - start > LONG_SILENCE_MS
        throw error
      }
      attempt.fate = 'done'
      // The earlier ones have been looked up. Another new record is the user's wish, another change may be a mistake.
      attempts.clear()
      if (!('rows' in options)) attempts.add(attempt)
      await options.done(answer, sent)
    },
  }
}

/** Changes a record that is there, once, and on the terms that the user has read. */
export const changeOnce = <Sent, State = Sent, Answer = unknown>(options: Change<State, Answer, Sent>) =>
  sendOnce<Sent, State, Answer, never>(options, async (now, { sent, before }) => {
    const mine = options.mine?.(now, sent, before)
    return mine === 'unknown' ? mine : mine ? {} : undefined
  })

/** Makes a new record, once. It has no number yet to be asked by when the answer is lost, so it is looked for. */
export function makeOnce<Sent, State, Answer, Row>(options: Making<State, Answer, Sent, Row>) {
  const { rows, id, like, tell, sure } = options
  const others = new Set<unknown>()

  return sendOnce<Sent, State, Answer, Row>(options, async (now, { sent, before, fate }) => {
    const known = before && rows(before)?.map(id)
    const found = rows(now)
    if (!found) return 'unknown'
    for (const row of found) {
      if (known?.includes(id(row)) || others.has(id(row)) || !(await like(row, sent))) continue
      if (known && fate === 'lost' && sure?.(row, sent)) return { made: row }
      const text = tell(row).filter(Boolean).join('　')
      return { made: row, like: { text, deny: () => others.add(id(row)) } }
    }
  })
}
