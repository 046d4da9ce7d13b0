import type { ReportLogVo } from '@/api/stock/reports'
import { filesOf, type FileSlot } from '@/utils/files/attachments'

/** By the `type` in a link to the list. The back end knows a kind as `reportType`, but in an upload as `cnlTyp`. */
export const reportKinds = {
  mnt: {
    listTitle: '维保记录',
    reportType: 'MNT',
    cnlTyp: '03',
    imageType: '155',
    pdfType: '1552',
    uploadPage: 'pages/carMent/mance/index',
    emptyPdfText: '添加文件',
    linkHint: '将车辆维保记录的链接粘贴到此处，便于您后续查看',
  },
  ins: {
    listTitle: '出险记录',
    reportType: 'INS',
    cnlTyp: '04',
    imageType: '156',
    pdfType: '1562',
    uploadPage: 'pages/carMent/indanger/index',
    emptyPdfText: '添加图片',
    linkHint: '将车辆出险记录的链接粘贴到此处，便于您后续查看',
  },
  Offline: {
    listTitle: '线下检测记录',
    reportType: 'OFF_DETECT',
    cnlTyp: 'OFFL',
    imageType: '162',
    pdfType: '1622',
    uploadPage: 'pages/carMent/offlineTestReport/index',
    emptyPdfText: '添加图片',
    linkHint: '将线下检测报告的链接粘贴到此处，便于您后续查看',
  },
} as const

export type ReportKindName = keyof typeof reportKinds

export const MOST_REPORT_PICTURES = 30

export const reportKindOf = (type: string | undefined) =>
  reportKinds[type === 'mnt' || type === 'ins' ? type : 'Offline']

/** A report from a query channel: it is only its PDF, and can't be deleted. */
export const isBought = ({ logType }: ReportLogVo) => logType === 'CHNL'

/** A report's pictures and then its PDF, as one group; none for a report of an unknown kind. */
export function reportFiles({ reportType, qeltFileDtoList }: ReportLogVo): FileSlot | undefined {
  const kind = Object.values(reportKinds).find((known) => known.reportType === reportType)
  if (!kind) return undefined
  const files = [kind.imageType, kind.pdfType].flatMap((fileType) => filesOf(qeltFileDtoList, fileType))
  return { fileType: kind.imageType, filePathVoList: files }
}
