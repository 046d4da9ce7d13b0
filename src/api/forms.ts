import { post, type Id } from '@/utils/request'

export interface FormConfigEntry {
  name: string
  isShow?: boolean
  isRequired?: boolean
  defaultValue?: unknown
}

export interface FormConfig {
  /** The JSON text of a `FormConfigEntry` list. */
  formJson?: string | null
}

export interface StoredForm {
  /** JSON text; empty when the company defines no form for the scene. */
  formContent?: string | null
}

/** Each company designs its own forms, so the keys are not known here. */
export type FormValues = Record<string, unknown>

export interface OrderScene {
  carOrderNo: string
  bizSceneCode: string
}

export interface RemarkChange {
  oldOrdRemarkFormParms?: FormValues | null
  ordRemarkFormParms?: FormValues | null
  applyPhone?: string
}

/** The applicant knows the flow instance, an approver the flow task. */
type RemarkChangeQuery = { ordTaskId: Id } & ({ instanceId: string } | { flowTaskId: string })

export const getFormConfig = (data: { formTyp: string }) =>
  post<FormConfig | null>('/mng/pubFormConfig/getFormConfig', data)
export const getFormId = (data: { bizSceneCode?: string; templateCode?: string }) =>
  post<StoredForm | null>('/purcSubmit/getFormId', data)

export const ordParamUpdate = (data: OrderScene & { ordRemarkFormParms: FormValues }) =>
  post('/order/mngApp/ordParam/update', data)
export const ordParamDetail = (data: OrderScene) =>
  post<{ ordRemarkParams?: FormValues | null } | null>('/order/mngApp/ordParam/detail', data)
export const ordRemarkParamUpdDetail = (data: RemarkChangeQuery) =>
  post<RemarkChange>('/order/mngApp/ordRemarkParamUpd/detailQuery', data)
