import type { Thresholds, WarningSetItem } from '@/api/dashboard/warnings'
import { refuse } from '@/platform/messages'
import { isEmpty } from '@/utils/formTemplate'

/** The two values of `configCategory`. */
export const [COMPANY, SALESMAN] = ['06', '07']

export interface ThresholdSection {
  title: string
  list: WarningSetItem[]
}

export const sectionsOf = (answer?: Thresholds | null): ThresholdSection[] =>
  [
    { title: '业务员预警', list: answer?.saleManWarningList ?? [] },
    { title: '车辆信息预警', list: answer?.carWarningList ?? [] },
    { title: '经销商预警', list: answer?.compWarningList ?? [] },
  ].filter(({ list }) => list.length)

export const itemsOf = (sections: ThresholdSection[]) => sections.flatMap(({ list }) => list)

export const thresholdValue = (typed: string) => typed.replace(/\D/g, '').replace(/^0$/, '')

export function checkThresholds(sections: ThresholdSection[]) {
  const lacking = itemsOf(sections).find(({ warningValue }) => isEmpty(warningValue))
  if (lacking) refuse(`请设置【${lacking.warningName ?? ''}】预警值`)
}
