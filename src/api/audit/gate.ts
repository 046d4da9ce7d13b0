import { post, type Id } from '@/utils/request'

export interface FlowGateResult {
  /** The back end also sends the text "null". */
  isEnd?: boolean | number | string | null
  procInsId?: string
  ordTaskId?: Id
}

export const queryFlowProDefId = (data: { carOrderNo?: string; ordTaskType: string }) =>
  post<FlowGateResult | null>('/order/mngApp/queryFlow/proDefId', data)
