import { path, requestLongTimeout, type Id, type PageResult } from '@/utils/request'

/** `car` is the dealers' app, `mng` this one. */
export type AppType = 'car' | 'mng'

/** One update package. It has further fields, which a change sends back as they came. */
export interface AppVersionRow {
  version?: string
  verType?: number | string
  phoneManufacturer?: string
  verUrl?: string | null
  appType?: AppType
}

const url = '/pubbase/appVersion'

// The back end spells `pagesize` so here.
export const listAppVersion = (params: { pageNum: number; pagesize: number; verType: number; appType: AppType }) =>
  requestLongTimeout<{ data?: PageResult<AppVersionRow> }>({ url: `${url}/list`, params })
export const updateAppVersion = (data: AppVersionRow) => requestLongTimeout({ url, method: 'put', data })
export const addAppVersion = (data: AppVersionRow) => requestLongTimeout({ url, method: 'post', data })
export const getAppVersion = (id: Id) => requestLongTimeout<{ data?: AppVersionRow }>({ url: url + path`/${id}` })
export const delAppVersion = (id: Id) => requestLongTimeout({ url: url + path`/${id}`, method: 'delete' })
export const pushMsgAppVersion = (params: object) => requestLongTimeout({ url: `${url}/pushMsg`, params })
