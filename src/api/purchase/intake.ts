import type { FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { FormValues } from '@/api/forms'

export interface AgentSeller {
  sellerTyp: string
  sellerName: string
  sellerIdCrad: string
  sellerCompCode: string
  sellerTel: string
  sellerAddress: string
  legalSignFlg: string
  legalNm: string
  legalIdCard: string
  legalPhone: string
  ownerFlg: string
  ownerNm: string
  ownerIdCard: string
  sellerRecAcctType: string
  sellerRecName: string
  sellerRecIdCardNo: string
  sellerRecIdCardStDate: string
  sellerRecIdCardEdDate: string
  sellerRecAcct: string
  sellerRecBank: string
  sellerRecPhone: string
  selectBankProCity: string
  settleAccountProvince: string
  settleAccountCity: string
  sellerRecBrBank: string
  sellerRecBrBankNo: string
  selectSubbranchBank: string
  sellerCarNo: string
  carConditionDamageAmt: string
  carAccidentDamageAmt: string
  carConditionInfos: string
}

export interface AgentApply {
  carMercNo?: string
  carMercNm?: string
  busLicNo?: string
  applyNm?: string
  mobileNo?: string
  tradeBodyId: Id
  purcTyp: string
  ownerAccProperty: string
  purcPrice: Amount | null
  actualPurcPrice?: Amount | null
  otherPurcFee: string
  vinNo: string
  carBrandModel: string
  carNo: string
  carVehicleType: string
  registrationNo: string
  carBrand: string
  carModelId: Id
  appeColor: string
  mileage: string
  firstLicDt: string
  carProp: string
  truckFlg: string
  fuelTyp: string
  engineNo: string
  templateCode: string
  contractFormParms: FormValues | ''
  qeltFileDtoList: FileSlotSubmit[]
  signSaleVo: AgentSeller
  ordCnlQryVos: { cnlTyp: string; cnlOrdNo: string }[]
  compName?: string
}

export interface AgentOrderRow {
  carOrderNo: string
  carBrand?: string
  vinNo?: string
  carMercNm?: string
  compName?: string
}

export const loanApply = (data: AgentApply) => submit('/purcSubmit/agentApply', data)
export const ordlistQuery = (query: PageQuery) =>
  get<{ queryRespVoPage?: PageResult<AgentOrderRow> | null }>('/purcSubmit/ordlistQuery', query)
