import { Inspector } from '../e2e/everyScreen/inspector'
import { expect, test, type App } from './app'

/** Asks the back end as a colleague of the same company does, without a screen. */
export type Ask = <T>(path: string, body?: object) => Promise<T>

/** Something that must not happen twice, and of which the app says only what it knows. */
export interface SentOnce {
  /** Opens the screen and fills the form, up to the last tap. */
  fill(app: App): Promise<void>
  /** The button that sends, and the answer to its question. */
  button: string
  confirm?: string
  /** The end of the path of the request that carries it out. */
  endpoint: string
  /** How often the back end has done it. */
  booked(ask: Ask): Promise<number>
  /** The ends of the paths that must be answered before it may go out. Whatever else is asked at the tap can fail. */
  needs?: string[]
  /** Opens the form and fills only what takes no choice from a list: it must go out though every list is refused. */
  bare?: { fill(app: App): Promise<void>; record?: string[] }
  /** What a colleague does while the form is open, and what the app then says instead of sending. */
  change?: { by(ask: Ask): Promise<unknown>; says: string | RegExp }
}

const TOOK_EFFECT = /已生效|成功/

export async function colleagueOf(app: App): Promise<Ask> {
  const session = await app.page.request.post(`/api/sample/session/sms@${app.company}`)
  const headers = { Authorization: `Bearer ${await session.text()}` }
  return async (path, body) => {
    const { request } = app.page
    const answer = await (body
      ? request.post(`/api${path}`, { headers, data: body })
      : request.get(`/api${path}`, { headers }))
    const { data, code, msg } = await answer.json()
    expect([200, '000000'], `${path}: ${msg}`).toContain(code)
    return data
  }
}

/** Fills the form, and gives what the steps of a case need. */
async function begin(app: App, { fill, button, confirm, endpoint, booked }: SentOnce) {
  const inspector = new Inspector(app)
  await inspector.watch()
  await fill(app)
  await inspector.rest()
  const ask = await colleagueOf(app)
  const start = await booked(ask)
  const sent = app.sent(endpoint)
  // The button goes on turning while a question is open.
  const rest = () => inspector.rest(() => false)
  const dialogs: string[] = []

  /** Answers each dialog that comes: its own question, and "是" when the app asks whether a booking is the user's. */
  async function answerAll(): Promise<void> {
    for (await rest(); await app.dialog.isVisible(); await rest()) {
      dialogs.push(await app.dialog.innerText())
      const names = [confirm, '是', '知道了'].filter((name) => name !== undefined)
      const answers = names.map((name) => app.dialog.getByRole('button', { name, exact: true }))
      for (const answer of answers) if (await answer.isVisible()) return answer.click().then(answerAll)
      return
    }
  }

  return {
    ask,
    done: async () => (await booked(ask)) - start,
    /** Taps the last button, and tells how many requests went out and all that was said. */
    async send() {
      const before = sent.length
      dialogs.length = 0
      inspector.takeHeard()
      await app.button(button).click()
      await answerAll()
      return { sent: sent.length - before, said: [...inspector.takeHeard(), ...dialogs].join('\n') }
    },
  }
}

/** Each action is refused, lost on its way, lost on its way back, overtaken by a colleague, and left without all else. */
export function holdOutcomes(table: Record<string, SentOnce>) {
  for (const [name, action] of Object.entries(table)) {
    const { button, endpoint, needs = [], bare, change } = action

    test(`${name}: done once, whatever is lost, and said truly`, async ({ app }) => {
      const { done, send } = await begin(app, action)
      const fates = [
        ['refused', () => app.reply(endpoint, { code: 500, msg: '系统繁忙' }), 0],
        ['lost before', () => app.lose(endpoint), 0],
        ['lost after', () => app.loseAnswer(endpoint), 1],
      ] as const
      for (const [fate, befalls, times] of fates) {
        await befalls()
        const { sent, said } = await send()
        expect([fate, sent, await done()]).toEqual([fate, 1, times])
        expect(said, fate).not.toMatch(TOOK_EFFECT)
      }
      // A screen that has looked again, and no longer offers it, is as good as one that finds it at the next tap.
      if (await app.button(button).isVisible()) expect((await send()).sent, 'after a lost answer').toBe(0)
      expect(await done(), 'in the end').toBe(1)
    })

    if (change)
      test(`${name}: a colleague’s change is told, and nothing is sent on that tap`, async ({ app }) => {
        const { ask, done, send } = await begin(app, action)
        await change.by(ask)
        const before = await done()
        const { sent, said } = await send()
        expect([sent, await done()]).toEqual([0, before])
        expect(said).toMatch(change.says)
      })

    test(`${name}: goes out whatever side request fails`, async ({ app }) => {
      const { done, send } = await begin(app, action)
      await failAllBut([endpoint, ...needs], app, { status: 500, json: { error: 'Internal Server Error' } })
      await send()
      expect(await done()).toBe(1)
    })

    if (bare)
      test(`${name}: goes out though every list is refused`, async ({ app }) => {
        await app.start()
        await failAllBut([endpoint, ...needs, ...(bare.record ?? [])], app, { json: { code: 403 } })
        const { done, send } = await begin(app, { ...action, fill: bare.fill })
        await send()
        expect(await done()).toBe(1)
      })
  }
}

async function failAllBut(endings: string[], app: App, answer: { status?: number; json: object }) {
  await app.page.route(
    ({ pathname }) => pathname.startsWith('/api/') && !endings.some((ending) => pathname.endsWith(ending)),
    (route) => route.fulfill(answer),
  )
}
