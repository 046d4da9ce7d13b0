import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { post, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface ReportLogVo {
  reportLogNo: string
  /** How the report came; "CHNL" is one that was bought. */
  logType?: string
  /** What a bought report was asked for. */
  qryTyp?: string
  reportType?: string
  vinNo?: string
  carQryOrdNo?: string
  reportSuccTime?: string
  createTime?: string
  /** The PDF that the back end made of the report, once there is one. */
  reportFileUrl?: string
  /** The link that was entered. */
  reportUrl?: string
  qeltFileDtoList?: FileSlot[] | null
}

export interface ReportQuery extends PageQuery {
  vinNo?: string
  compId?: Id
  reportType: string
}

export interface ReportUpload {
  carOrderNo?: string
  cnlTyp: string
  reportUrl: string
  qeltFileDtoList: FileSlotSubmit[]
  repoertLogType: string
}

type ReportKey = Pick<ReportLogVo, 'reportLogNo'>

export const reportQueryList = (data: ReportQuery) =>
  post<PageResult<ReportLogVo>>('/mng/chnlReportLog/report/queryList', data)
export const reportDetailQuery = (data: ReportKey) =>
  post<ReportLogVo | null>('/mng/chnlReportLog/report/detailQuery', data)
export const removeReport = (data: ReportKey) => post('/mng/chnlReportLog/report/remove', data)
export const saveManceLink = (data: ReportUpload) => post('/order/file/mntInsUrl/add', data)
