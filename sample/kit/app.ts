import { Hono } from 'hono'
import { findSession } from './company'

// Every file of sample/ is an area. Its default export needs a session; its export `open` does not.
const areas = Object.values(import.meta.glob<{ default?: Hono; open?: Hono }>('../*.ts', { eager: true }))

const app = new Hono().basePath('/api')
for (const { open } of areas) if (open) app.route('/', open)
app.use(async (c, next) => (findSession(c) ? next() : c.json({ code: 401, msg: '认证失败' })))
for (const area of areas) if (area.default) app.route('/', area.default)
app.notFound((c) => c.json({ code: 404 }, 404))

export default app
