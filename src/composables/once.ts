import { hasInjectionContext, inject, nextTick } from 'vue'
import { openDialog, refuse, Reported, type DialogOptions } from '@/platform/messages'
import { pageKey, route } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'
import { quietly, RequestFailure, rowsOf, type PageResult } from '@/utils/request'
import { lookAt, told, tellOfDoubt } from './pageRecords'
import type { Load } from './useLoad'

/** What a record must tell of itself. */
export type Asked<State> = Pick<Load<State>, 'data' | 'shown' | 'subject' | 'asking' | 'failure' | 'look' | 'read'>

interface Sending<State, Answer, Sent> {
  /** Where the outcome shows: a record (the form's own), or a question, which is asked only after a lost answer. */
  of?: Asked<State> | ((sent: Sent) => Promise<State>)
  /** What the user relies on, as texts by their labels. What is otherwise than he has read it is told, and not sent. */
  seen?(record: State | undefined): Record<string, string | number | null | undefined>
  /** Without a look at the record nothing is sent. */
  insists?: boolean
  /** Money leaves with it: after a success too the app asks before it sends again, until the record has followed. */
  pays?: boolean
  /** What an attempt is remembered by, where that is not the page's link. */
  name?(record: State | undefined): string | undefined
  send(sent: Sent): Promise<Answer>
}

interface Change<State, Answer, Sent> extends Sending<State, Answer, Sent> {
  /**
   * The record holds what was `sent`: told by amount, account …, and by a state only if this very request leads to it.
   * 'unknown' where the record may only follow later.
   */
  mine?(record: State, sent: Sent, before: State | undefined, succeeded?: boolean): unknown
  /** It can't be done twice, so whoever has corrected the form after a lost answer is only told that this differs. */
  ends?: boolean
  /** Follows a success, also one that is found out later, and then without an answer. */
  done(answer: Answer | undefined, sent: Sent): unknown
}

/** Of a page or of a plain list. */
type RowOf<State> = NonNullable<State> extends PageResult<infer Row> | (infer Row)[] ? Row : unknown

interface Making<State, Answer, Sent, Row> extends Sending<State, Answer, Sent> {
  /** The rows among which a new one would stand, where they are not the list that was asked for. */
  rows?(found: State): Row[] | null | undefined
  id(row: Row): unknown
  /** The row may have come of what was `sent`. It only leads to a question, so in doubt it has. */
  like(row: Row, sent: Sent): boolean
  /** By what the user can tell whether it is theirs: amount, time, name. */
  tell(row: Row): unknown[]
  /** Follows a success, with the answer, or with the row that was found later. */
  done(made: Answer | Row | undefined, sent: Sent): unknown
}

export interface Tap {
  /** The user has left the page. */
  left(): unknown
  /** All that he has entered, as text. */
  entered(): string
  /** The form's own record. */
  own?: Asked<unknown>
  /** Only a draft is to be saved. */
  isDraft?: boolean
}

/** What `useAction` and `useEditForm` run in place of a plain function. */
export interface Once<Sent> {
  /** Ends the action if an earlier request was booked, or the user has read something else. */
  begin(tap: Tap): Promise<void>
  /** Sends, and does what follows. */
  run(sent: Sent): Promise<void>
}

interface Attempt<State, Sent> {
  sent: Sent
  /** On which screen, and what. */
  entered: string
  before?: State
  succeeded?: boolean
  /** What stood on the screen when the user had answered for it. */
  answered?: string
  /** The back end may still be at it, so that it isn't found proves nothing. */
  timedOut?: boolean
  /** Tells it from an equal one that stands in the list. */
  time: string
}

/** `rows` of which the user must say whether one is his; none where it is certain. */
type Found<Row> = { rows: Row[]; text: string } | 'unknown' | undefined

const LONG_SILENCE_MS = 9000

const BOOKED = '上次提交已生效，本次未重复提交'
const DIFFERS = '上次提交已生效，但与现在填写的内容不同'
const UNKNOWN = '上次提交未收到结果，可能已经生效。'
const PENDING = '上次提交已受理，但状态尚未更新，可能仍在处理中。'
const ALSO = ['是否将现在的内容另行提交？', '另行提交'] as const
const ANEW = ['是否按现在的内容重新提交？', '重新提交'] as const
const AGAIN = ['请核实后再继续，是否重新提交？', '重新提交'] as const

let screens = 0

/** By user and name: new records, and money that leaves. They outlive their screen. */
const kept = new Map<string, unknown>()

function sendOnce<Sent, State, Answer, Row>(
  options: Sending<State, Answer, Sent> & { ends?: boolean; done(made: Answer | Row | undefined, sent: Sent): unknown },
  isKept: boolean | undefined,
  find: (now: State, attempt: Attempt<State, Sent>) => Found<Row>,
): Once<Sent> {
  const { of } = options
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const me = ++screens
  const attempts = (isKept ? kept : new Map()) as Map<string, Attempt<State, Sent> | undefined>
  let record: Asked<State> | undefined
  let subject: string | undefined
  let name: string
  let tap: Tap
  /** What the user has read. Names may have come since then, so only what no record tells is kept as text. */
  let read: () => ReturnType<typeof textsOf>

  const entered = () => `${me} ${tap.entered()}`
  const textsOf = (state: State | undefined) => (record && state === undefined ? {} : (options.seen?.(state) ?? {}))

  function readingOf(state: State | undefined) {
    const texts = textsOf(state)
    return () => (record ? textsOf(state) : texts)
  }

  function changes() {
    const [before, now] = [read(), textsOf(record?.data)]
    const labels = Object.keys(before).filter((label) => String(now[label] ?? '') !== String(before[label] ?? ''))
    return labels.map((label) => `${label}：${before[label] || '无'} → ${now[label] || '无'}`)
  }

  /** The user has been told. */
  function accept() {
    if (record) record.shown = record.data
    read = readingOf(record?.data)
  }

  function stopIfChanged() {
    if (tap.left() || record?.subject !== subject) refuse('已离开页面，本次未提交')
    const lines = changes()
    if (!lines.length) return
    const content = [...lines, `${attempts.get(name) ? '上次提交可能已生效。' : ''}本次未提交，请核对后再操作`].join(
      '\n',
    )
    void openDialog({ title: '内容已变化', content, showCancel: false, confirmText: '知道了' })
    accept()
    tellOfDoubt()
    throw new Reported()
  }

  /** Asks with all that has changed, which the user has read then. */
  async function ask([text, question]: string[], buttons: Pick<DialogOptions, 'title' | 'confirmText' | 'cancelText'>) {
    if (tap.left()) throw new Reported()
    const content = [text, ...changes(), question].join('\n')
    const answer = await openDialog({ content, ...buttons }).answer
    if (answer === 'left') throw new Reported()
    accept()
    return answer === 'confirm'
  }

  /** Learns what became of the last attempt, or asks the user, who can find out. It returns if this one is to go out. */
  async function lookBack(attempt: Attempt<State, Sent>, now?: { state: State }) {
    if (attempt.answered === entered()) return
    const found = now ? find(now.state, attempt) : 'unknown'
    const isFound = typeof found === 'object'
    const isSame = attempt.entered === entered()
    const hasFollowed =
      found !== 'unknown' && JSON.stringify(textsOf(attempt.before)) !== JSON.stringify(textsOf(now?.state))
    if (attempt.succeeded ? isFound || hasFollowed : !found && !attempt.timedOut) return
    if (tap.isDraft && !(isFound && isSame)) return

    // Who has answered isn't asked again; but money that has left may still show.
    const settle = () => void (options.pays || (attempt.answered = entered()))
    const title = isFound ? `${attempt.time}的提交可能已生效` : undefined
    if (!isFound || (!isSame && !options.ends)) {
      const text = isFound ? found.text || DIFFERS : attempt.succeeded ? PENDING : UNKNOWN
      const [question, confirmText] = isSame || attempt.succeeded ? AGAIN : isKept ? ALSO : ANEW
      if (!(await ask([text, question], { title, confirmText }))) throw new Reported()
      return settle()
    }
    const buttons = { title, confirmText: '是', cancelText: tap.isDraft ? '不是，保存草稿' : '不是，重新提交' }
    if (found.rows.length && !(await ask([found.text, '这是您上次提交的吗？'], buttons))) return settle()
    attempts.delete(name)
    await options.done(found.rows[1] ? undefined : found.rows[0], attempt.sent)
    refuse(isSame ? BOOKED : DIFFERS)
  }

  return {
    async begin(now) {
      tap = now
      record = typeof of === 'function' ? undefined : (of ?? (tap.own as Asked<State>))
      subject = record?.subject
      name = `${useUserStore().userId} ${options.name?.(record?.data) ?? (page && route(page.path, page.query))} ${subject}`
      read = readingOf(record?.shown)
      // One that the user has seen is over.
      const isSeen = (former: Attempt<State, Sent>) =>
        !isKept && record?.shown !== undefined && typeof find(record.shown, former) === 'object'
      const former = attempts.get(name)
      const attempt = former && !isSeen(former) ? former : undefined
      // A question that is under way may be older than the booking of the last attempt.
      const question =
        typeof of === 'function' ? attempt && (() => quietly(() => of(attempt.sent))) : () => lookAt(record!, !!attempt)
      const answer = question && (await told(question, options.insists))
      // What follows from the record, such as an amount still to be paid, follows with the next tick.
      await nextTick()
      if (attempt) await lookBack(attempt, answer)
      stopIfChanged()
    },

    async run(sent) {
      stopIfChanged()
      const former = attempts.get(name)
      const attempt: Attempt<State, Sent> = {
        sent,
        entered: entered(),
        before: record?.data,
        time: new Date().toTimeString().slice(0, 8),
      }
      attempts.set(name, attempt)
      const start = performance.now()
      let answer: Answer
      try {
        answer = await options.send(sent)
      } catch (error) {
        attempt.timedOut = performance.now() - start > LONG_SILENCE_MS
        // The back end has said no, to this one only.
        if (error instanceof RequestFailure && error.answer) attempts.set(name, former)
        throw error
      }
      attempt.succeeded = true
      if (!options.pays) attempts.delete(name)
      await options.done(answer, sent)
    },
  }
}

/** Changes a record that is there, once, and on the terms that the user has read. */
export const changeOnce = <Sent, State = Sent, Answer = unknown>(options: Change<State, Answer, Sent>) =>
  sendOnce<Sent, State, Answer, never>(options, options.pays, (now, { sent, before, succeeded }) => {
    const mine = options.mine?.(now, sent, before, succeeded)
    return mine === 'unknown' ? mine : mine ? { rows: [], text: '' } : undefined
  })

/** Makes a new record, once. It has no number yet to be asked by when the answer is lost, so it is looked for. */
export const makeOnce = <Sent, State, Answer, Row = RowOf<State>>(options: Making<State, Answer, Sent, Row>) =>
  sendOnce<Sent, State, Answer, Row>(options, true, (now, { sent, before, succeeded }) => {
    const rowsIn = (state: State): Row[] => options.rows?.(state) ?? rowsOf(state as PageResult<Row>)
    const known = before ? rowsIn(before).map(options.id) : []
    const rows = rowsIn(now).filter((row) => !known.includes(options.id(row)) && options.like(row, sent))
    if (rows.length) return { rows, text: rows.map((row) => options.tell(row).filter(Boolean).join('　')).join('\n') }
    return succeeded || ((now as PageResult<Row>)?.totalElements ?? 0) > rowsIn(now).length ? 'unknown' : undefined
  })
