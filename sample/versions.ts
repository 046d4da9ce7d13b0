/*
 * Tells the app whether a newer version is out, and lists and edits the update packages of a
 * company. The check depends on nothing but an environment variable, while the package routes
 * share the rows that `packages` keeps, so an edit shows in the next list.
 */
import { Hono } from 'hono'
import type { VersionCheck } from '@/api/session'
import type { AppVersionRow } from '@/api/versions'
import { phoneManufacturer, SILENT_UPDATE } from '@/codes/versions'
import { ok, pageOf, refused } from './kit/answers'
import { perCompany } from './kit/company'

const DOWNLOADS = 'https://download.example.com'

// SAMPLE_UPDATE=optional or SAMPLE_UPDATE=forced before `npm start` makes the sample offer a newer version.
const offer = process.env.SAMPLE_UPDATE
/**
 * Any non-empty setting offers this version, but just "forced" makes it compulsory. The variable
 * is read once, when the module loads.
 */
const newer: VersionCheck = {
  isUpdate: true,
  forceUpdate: offer === 'forced',
  version: '2.6.0',
  verDesc: '1. 库存列表加载更快\n2. 修复了弱网下照片上传失败的问题',
  verUrl: `${DOWNLOADS}/mng/update-2.6.0.wgt`,
}

export const open = new Hono().post('/mngApp/pub/appVer/uptQuery', (c) =>
  ok<VersionCheck>(c, offer ? newer : { isUpdate: false }),
)

/**
 * Makes one row per app type and phone manufacturer. The id joins the two, which keeps it unique
 * and lets an edit find its row.
 */
const packages = perCompany('update packages', (): (AppVersionRow & { id: string })[] =>
  (['car', 'mng'] as const).flatMap((appType) => {
    const version = appType === 'car' ? '3.1.8' : '2.5.3'
    return phoneManufacturer.options.map(({ value }) => ({
      id: `${appType}-${value}`,
      appType,
      version,
      verType: SILENT_UPDATE,
      phoneManufacturer: value,
      verUrl: `${DOWNLOADS}/${appType}/${value}/update-${version}.wgt`,
    }))
  }),
)

export default new Hono()
  .get('/pubbase/appVersion/list', (c) => {
    const { appType, verType, pageNum, pagesize } = c.req.query()
    // Query values are text, hence the `String` around `verType`. Both filters are required:
    // leaving one out matches no row.
    const rows = packages(c).filter((row) => row.appType === appType && String(row.verType) === verType)
    return ok(c, pageOf(rows, { pageNum, pageSize: pagesize }))
  })
  .put('/pubbase/appVersion', async (c) => {
    const changed = await c.req.json()
    const row = packages(c).find(({ id }) => id === changed.id)
    if (!row) return refused(c, '版本记录不存在')
    // Changes the kept row in place; fields that were not sent stay as they were.
    Object.assign(row, changed)
    return ok(c)
  })
