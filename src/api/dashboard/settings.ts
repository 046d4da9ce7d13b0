import { post, request, type Id } from '@/utils/request'

export interface ReportData {
  dataKey: string
  dataValue?: string | null
}

export type ReportScope = { dataTyp: 'BIZ' } | { dataTyp: 'DEPT'; deptId?: Id } | { dataTyp: 'USER'; userId?: Id }

export const bizTipDetail = () => post<{ bizSetFlg?: unknown } | null>('/mngApp/reportDataConfig/bizTipDetail/query')
export const bizTipSet = (data: { isIgnoreSetFlg: 'Y' }) => post('/mngApp/reportDataConfig/bizTip/set', data)

export const reportDataConfigDetail = (data: ReportScope) =>
  post<{ reportDataList?: ReportData[] | null } | null>('/mngApp/reportDataConfig/detail/query', data)
/** Each pair is sent flat as well. It gives the whole answer, since only the code "000000" means saved. */
export const reportDataConfigSet = (data: ReportScope & { reportDataList: ReportData[]; [dataKey: string]: unknown }) =>
  request({ url: '/mngApp/reportDataConfig/set', method: 'post', data })
