import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { AuditTaskDetail, TaskIds } from './audit/details'
import type { OrdRecipientInfo } from './audit/payees'
import type { FormValues } from './forms'
import type { SignSaleVo } from './orders/sides'

interface WithFiles {
  qeltFileRespVos?: FileSlot[] | null
}

export interface CarCtrlSellerInfo extends SignSaleVo, WithFiles {}

export interface CarCtrlRecInfo extends OrdRecipientInfo, WithFiles {}

export interface CarCtrlCarInfo extends WithFiles {
  carOrderNo?: string
  /** "SG" is one car with its papers, "BT" a batch of `carNum` like cars. */
  carInputMethod?: string
  carNum?: number | string
  /** Of one car, also in a batch. */
  purcPrice?: Amount
  carCatetory?: string
  purcRemarkFormParms?: FormValues | null
  vinNo?: string
  carBrandModel?: string
  carNo?: string
  carVehicleType?: string
  registrationNo?: string
  firstLicDt?: string
  carProp?: string
  engineNo?: string
  carBrand?: string
  carPic?: string
  appeColor?: string
  /** In 10,000 km. */
  mileage?: string
  fuelTyp?: string
  carBodyType?: string
  carDescription?: string
  carOpention?: string
  /** Only in a change of VINs. */
  newVinNo?: string
}

export interface CarCtrlPurcOrder extends WithFiles, AuditTaskDetail {
  carCtrlOrdNo?: string
  carCtrlSts?: string
  /** Its car orders have been generated. */
  ctrlCarInputFlg?: boolean | null
  ownerAccProperty?: string
  traderId?: Id
  traderName?: string
  brokerId?: Id
  brokerName?: string
  signMod?: string
  /** Of a changed purchase. With "N" the contract that was signed stays in force. */
  reSignContractFlg?: string
  carCtrlPurcRemarkFormParms?: FormValues | null
  sellerInfo?: CarCtrlSellerInfo | null
  recInfoList?: CarCtrlRecInfo[] | null
  carInfoList?: CarCtrlCarInfo[] | null
  sumPurcPrice?: Amount
  contractName?: string
  eqbFileDownloadUrl?: string
  previewContractOssUrlMap?: Record<string, string> | null
  contractFormParms?: FormValues | null
  templateCode?: string
  ordTaskId?: string
}

export interface CarCtrlPurcRow {
  carCtrlOrdNo?: string
  carCtrlOrdSts?: string
  ownerAccProperty?: string
  carCtrlCarNum?: number
  carCtrlCarPrice?: Amount
  carCtrlCreateTime?: string
  carCtrlPurcUsrName?: string
  carStatus?: string
  /** "N" until its car orders are generated. */
  inputCarFlg?: string
}

export interface CarCtrlPurcFilter {
  ownerAccPropertyList: string[]
  carCtrlStsList: string[]
  sumPurcCarBegin: string
  sumPurcCarEnd: string
  sumPurcPriceBegin: string
  sumPurcPriceEnd: string
  carBrandStr: string
  vinNoStr: string
  createTimeBegin: string
  createTimeEnd: string
  finTimeBegin: string
  finTimeEnd: string
  // Only a link to the list sets these.
  modTypList?: string[]
  supplyStatusList?: string[]
  relatedContractFlgList?: string[]
  vinNo?: string
}
export type CarCtrlPurcQuery = CarCtrlPurcFilter & PageQuery & { carInfo: string }

/** It also carries whatever the link to its screen did: that is how the back end knows what is paid. */
export interface CarCtrlPurcPayment {
  carCtrlOrdNo?: string
  payAmount: string
  /** The way of paying, in words. */
  sss: string
  offlinePayforType?: Id
  paymentTime: string
  handleRemark?: string
  qeltFileRespVos: FileSlot[]
  qeltFileDtoList: FileSlotSubmit[]
  /** The stored paths of the vouchers, joined by commas. */
  proof: string
}

export interface CarCtrlReplContract {
  ordTaskId?: string
  contractId?: Id
  carAssessResult?: string
  signMethod?: string
  contractFileName?: string
  contractTitle?: string
  replContSignStatus?: string
}

interface ReplSignerUrl {
  signerType?: string
  signerTypeName?: string
  signSealUrl?: string
  signStatus?: string
}

export interface CarCtrlReplContractDetail extends WithFiles {
  signMethod?: string
  replContSignStatus?: string
  contractPath?: string
  templateCode?: string
  contractFormParms?: FormValues | null
  procInsId?: string
  ordTaskId?: string
  signerUrlList?: ReplSignerUrl[] | null
}

type Numbered = { carCtrlOrdNo?: string }

export const carCtrlPurcList = (data: CarCtrlPurcQuery) =>
  post<PageResult<CarCtrlPurcRow> | null>('/mng/carCtrlPurc/pageList', data)
export const carCtrlPurcdetailNew = (carCtrlOrdNo?: string) =>
  get<CarCtrlPurcOrder | null>(path`/mng/carCtrlPurc/detailNew/${carCtrlOrdNo}`)
export const carCtrlPurcDetail = (data: TaskIds) => post<CarCtrlPurcOrder | null>('/mng/carCtrlPurc/detail', data)
/** Generates the car orders. */
export const carInfoHandle = (data: Numbered) => post('/mngApp/ctrlPurcPay/carInfo/handle', data)
export const editVin = (data: Numbered & { carInfoList: CarCtrlCarInfo[] }) => post('/mngApp/carCtrlPurc/editVin', data)
export const purcPaySubmit = (data: CarCtrlPurcPayment) => post('/mng/carCtrlPurc/purcPaySubmit', data)

export const replContractList = (data: Numbered) =>
  get<CarCtrlReplContract[] | null>('/mngApp/ctrlPurc/qryReplContract/list', data)
/** Not the audit centre's function of this name, which reads an agreement on a car order. */
export const replContractDetail = (data: { ordTaskId?: string; contractId?: string }) =>
  post<CarCtrlReplContractDetail | null>('/mngApp/ctrlPurc/replContract/qryDetail', data)
