import { Hono } from 'hono'
import { findSession } from './company'

/** The default export of a sample file needs a session; its export `open` does not. It may have neither. */
interface SampleFile {
  default?: Hono
  open?: Hono
}

/** The files that could not be loaded, each with its error. The app answers without them. */
export const faults = new Map<string, unknown>()
const open = new Hono()
const guarded = new Hono()

// All are loaded before the first answer, since loading declares an area's kinds to the world.
for (const [name, load] of Object.entries(import.meta.glob<SampleFile>(['/sample/**/*.ts', '!/sample/kit/**']))) {
  try {
    const file = await load()
    if (file.open) open.route('/', file.open)
    if (file.default) guarded.route('/', file.default)
  } catch (error) {
    faults.set(name, error)
  }
}

export default new Hono()
  .basePath('/api')
  .route('/', open)
  .use(async (c, next) => (findSession(c) ? next() : c.json({ code: 401, msg: '认证失败' })))
  .route('/', guarded)
  .notFound((c) => c.json({ code: 404 }, 404))
