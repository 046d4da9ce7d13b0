import { getRequestListener } from '@hono/node-server'
import type { Hono } from 'hono'
import { runnerImport, type Connect, type Plugin } from 'vite'

const ENTRY = '/sample/kit/app.ts'

function mount(load: () => Promise<Hono>): Connect.NextHandleFunction {
  const answer = getRequestListener(async (request) => (await load()).fetch(request), { overrideGlobalObjects: false })
  return (request, response, next) => (request.url?.startsWith('/api/') ? answer(request, response) : next())
}

/** Serves the sample back end under /api, in the development server and in the preview of a build. */
export function sampleBackEnd(alias: Record<string, string>): Plugin {
  return {
    name: 'sample-back-end',
    configureServer(server) {
      server.middlewares.use(mount(async () => (await server.ssrLoadModule(ENTRY)).default))
    },
    async configurePreviewServer(server) {
      const { module } = await runnerImport<{ default: Hono }>(ENTRY, { resolve: { alias } })
      server.middlewares.use(mount(async () => module.default))
    },
  }
}
