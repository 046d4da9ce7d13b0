import type { AuditTaskRow } from '@/api/audit/tasks'

const both = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' | ')
const several = (label: string, count?: number) => Number(count) > 1 && `${label}: ${count}`
const originOf = (row: AuditTaskRow) => [
  `申请时间:${row.createTime ?? ''}`,
  `发起人:${both(row.startUserName, row.flowTaskName)}`,
]

/** What a `TaskCard` says of a task in the lists of all types. */
export function taskFacts(row: AuditTaskRow) {
  const daily = row.feeTyp === 'DAILY_EXPENSES'
  const [applied, applicant] = originOf(row)
  return {
    number: row.ordTaskNo,
    picture: row.carPicUrl || row.carPicUrlList?.[0],
    vin: row.vinNo,
    subject: daily ? '日常费用' : row.carModel,
    lines: [
      ...(daily ? [both(row.feeName, applied)] : [row.carOrderNo, row.feeName, applied]),
      applicant,
      row.taskSummarize,
      several('车辆数量', row.carNum),
      several('费用数量', row.feeItemNum),
    ],
  }
}

/** The same in the list of fee claims, where a daily one has the company's logo. */
export function claimFacts(row: AuditTaskRow) {
  const [applied, applicant] = originOf(row)
  const { ordTaskNo: number, feeName } = row
  if (row.feeTyp === 'DAILY_EXPENSES')
    return { number, picture: row.compLogoUrl, subject: '日常费用', lines: [both(feeName, applied), applicant] }
  return { number, picture: row.carPicUrl, vin: row.vinNo, subject: row.carModel, lines: [feeName, applied, applicant] }
}

/** The same in the list of purchases or of sales, which names the other party. */
export const dealFacts = (row: AuditTaskRow, party?: string) => ({
  number: row.ordTaskNo,
  picture: row.carPicUrl,
  subject: row.carModel,
  lines: [both(party, row.carOrderNo), `申请时间：${row.createTime ?? ''}`],
  footnote: row.flowTaskName,
})
