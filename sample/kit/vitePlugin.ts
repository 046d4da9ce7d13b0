import { getRequestListener } from '@hono/node-server'
import type { Hono } from 'hono'
import { runnerImport, type Connect, type Plugin } from 'vite'

const ENTRY = '/sample/kit/app.ts'

interface Sample {
  default: Hono
  faults: Map<string, unknown>
}

function mount(load: () => Promise<Hono>): Connect.NextHandleFunction {
  const answer = getRequestListener(async (request) => (await load()).fetch(request), { overrideGlobalObjects: false })
  return (request, response, next) => (request.url?.startsWith('/api/') ? answer(request, response) : next())
}

/** Serves the sample back end under /api. The development server goes on without a broken file; a preview refuses. */
export function sampleBackEnd(alias: Record<string, string>): Plugin {
  return {
    name: 'sample-back-end',
    configureServer(server) {
      let app: Hono | undefined
      let broken: string[] = []
      let loading: Promise<Hono> | undefined
      async function load() {
        const sample = (await server.ssrLoadModule(ENTRY)) as Sample
        if (sample.default !== app)
          for (const [name, error] of sample.faults) server.config.logger.error(`${name} answers nothing: ${error}`)
        broken = [...sample.faults.keys()]
        return (app = sample.default)
      }
      // A new file may be the import that a broken one lacked.
      server.watcher.on('add', () => {
        const { moduleGraph } = server.environments.ssr
        for (const name of broken) moduleGraph.onFileChange(server.config.root + name)
      })
      // Requests that arrive together wait for one load: a second would be handed the unfinished module.
      server.middlewares.use(mount(() => (loading ??= load().finally(() => (loading = undefined)))))
    },
    async configurePreviewServer(server) {
      const { module } = await runnerImport<Sample>(ENTRY, { root: server.config.root, resolve: { alias } })
      if (module.faults.size) throw new AggregateError(module.faults.values(), `Broken: ${[...module.faults.keys()]}`)
      server.middlewares.use(mount(async () => module.default))
    },
  }
}
