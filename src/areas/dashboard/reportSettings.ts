import {
  reportDataConfigDetail,
  reportDataConfigSet,
  type ReportData,
  type ReportScope,
} from '@/api/dashboard/settings'
import { Reported } from '@/platform/messages'
import type { FormRecord } from '@/utils/formTemplate'
import { businessViews, reportTemplates } from './reportTemplates'

const SCOPE_KEYS = ['dataTyp', 'deptId', 'userId']

/** The stored pairs as the values of a form, those that no field shows too. */
export async function loadReportSettings(scope: ReportScope): Promise<FormRecord> {
  const pairs = (await reportDataConfigDetail(scope))?.reportDataList ?? []
  return Object.fromEntries(pairs.filter((pair) => pair?.dataKey).map((pair) => [pair.dataKey, pair.dataValue]))
}

/** Rejects unless they were saved. A target or view that was never set is listed without a value. */
export async function saveReportSettings(scope: ReportScope, form: FormRecord) {
  const known = [
    ...reportTemplates[scope.dataTyp].flatMap(({ name }) => name ?? []),
    ...businessViews[scope.dataTyp].map(({ key }) => key),
  ]
  const values = { ...Object.fromEntries(known.map((key) => [key, undefined])), ...form } as Record<
    string,
    ReportData['dataValue']
  >
  for (const key of SCOPE_KEYS) delete values[key]

  const reportDataList = Object.entries(values).map(([dataKey, dataValue]) => ({ dataKey, dataValue }))
  const { code } = await reportDataConfigSet({ ...values, reportDataList, ...scope })
  if (code !== '000000') throw new Reported()
}
