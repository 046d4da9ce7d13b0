import { Hono } from 'hono'
import type { VersionCheck } from '@/api/session'
import { ok } from './kit/answers'

export const open = new Hono().post('/mngApp/pub/appVer/uptQuery', (c) => ok<VersionCheck>(c, { isUpdate: false }))
