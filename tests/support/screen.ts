import { createPinia } from 'pinia'
import { onTestFinished } from 'vitest'
import { createApp, h, provide, type Component } from 'vue'
import { pageKey } from '@/platform/page'
import { setUpPages, startAt, topPage } from '@/platform/stack'

/** Runs `setup` as the screen of a fresh stack's only page, and gives what it returns. `pages/other` can be opened. */
export function onPage<T>(setup: () => T, render: (state: T) => ReturnType<typeof h> | null = () => null) {
  const rows = { 'pages/test': {}, 'pages/other': {} }
  setUpPages({ rows, defaultTitle: '', guard: () => undefined, load: async () => ({}) })
  startAt('/pages/test')

  const root = document.body.appendChild(document.createElement('div'))
  const page = topPage.value!
  for (const place of ['bar', 'head', 'foot', 'layer'] as const) {
    page.places[place] = document.body.appendChild(document.createElement('div'))
  }

  let state!: T
  const screen: Component = {
    setup() {
      state = setup()
      return () => render(state)
    },
  }
  const app = createApp({
    setup() {
      provide(pageKey, page)
      return () => h(screen)
    },
  })
  app.use(createPinia()).mount(root)
  onTestFinished(() => {
    app.unmount()
    document.body.replaceChildren()
  })
  return state
}

/** A back end whose answers the test gives by hand, in any order. */
export function byHand<Question, Answer>() {
  const asked: { question: Question; answer(value: Answer): Promise<void>; fail(error: Error): Promise<void> }[] = []
  const ask = (question: Question) =>
    new Promise<Answer>((resolve, reject) =>
      asked.push({
        question,
        answer: (value) => (resolve(value), settled()),
        fail: (error) => (reject(error), settled()),
      }),
    )
  return { asked, ask }
}

/** Waits until everything that is ready to run has run. */
export const settled = () => new Promise<void>((done) => setTimeout(done))
