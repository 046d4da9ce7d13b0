import { expect, test, vi } from 'vitest'
import { registry } from '@/app/registry'
import sample from '../../sample/kit/app'
import { foundInSources } from '../../scripts/sources'

test('every route that the app names is registered', () => {
  const named = foundInSources(/['"`]\/?(pages\/[\w/]+)(?=['"`?])/g)
  // A page of the mini program, the mark of a field that picks its trader in place, and the developer's gallery.
  const noScreens = ['pages/applet/fileUpload', 'pages/carProcurement/selectDeal', 'pages/gallery']
  expect(named.filter((route) => !noScreens.includes(route))).toEqual(Object.keys(registry).sort())
})

/** Whether the sample has a route for what an endpoint function asks when it is given `id`. */
async function isAnswered(endpoint: (id: string) => unknown, id: string) {
  let answered = false
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit) => {
    const path = new URL(url, location.href).pathname
    // A route with a parameter is no answer to a plain path that happens to fit it.
    answered = sample.router
      .match(method!, path)[0]
      .some(([[, route]]) => route.method === method && (path.endsWith(`/${id}`) || route.path === path))
    return Response.json({ code: '000000', data: {} })
  })
  await endpoint(id)
  return answered
}

test('the sample answers every endpoint that the app calls', async () => {
  const files = import.meta.glob<Record<string, unknown>>('/src/api/**/*.ts', { eager: true })
  const imports = foundInSources(/import ((?:\{[^}]*\}|\* as \w+) from '@\/api\/[\w/]+)'/g)
  const members = foundInSources(/\bapi\.(\w+)/g)
  const called = imports.flatMap((line) => {
    const [names, file] = line.split(" from '@") as [string, string]
    return Object.entries(files[`/src${file}.ts`]!).filter(
      ([name, value]) =>
        typeof value === 'function' && (names[0] === '*' ? members : names.split(/\W+/)).includes(name),
    ) as [string, (id: string) => unknown][]
  })
  expect(new Map(called).size).toBeGreaterThan(350)

  const unanswered = []
  for (const [name, endpoint] of called) {
    // An id is a number or a text, and each dictionary has a route of its own.
    const answers = []
    for (const id of ['7', 'A7', 'sys_user_type']) answers.push(await isAnswered(endpoint, id))
    if (!answers.includes(true)) unanswered.push(name)
  }
  expect(unanswered).toEqual([])
})
