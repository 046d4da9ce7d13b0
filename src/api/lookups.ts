import type { Amount } from '@/utils/money'
import { get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface DictEntry {
  dictLabel: string
  dictValue: string
}

export interface DeptNode {
  id: Id
  label: string
}

export interface BankProvince {
  provinceName: string
  cityNms: string[]
}

export interface BankBranchItem {
  unionBankName: string
  unionBankId: string
}

export interface CarBrand {
  brandFirstLetter: string
  carBrandName: string
  carBrandId: Id
  carBrandLogo?: string
}

export interface CarSeries {
  carFctName: string
  carSeriesId: Id
  carBrandId: Id
  seriesName: string
}

export interface CarModel {
  modelYear: string
  carModelId: Id
  modelName: string
}

export interface CarMerchant {
  carMercNo: string
  carMercNm: string
  busLicNo?: string
  applyNm?: string
  mobileNo?: string
}

export interface TradingBody {
  tradeBodyId: Id
  compName: string
}

export interface ContractTemplateQuery {
  contractBusiType: string
  purcTyp: string
  purcPrice: Amount
  ownerAccProperty: string
  tradeBodyId: Id
}

export interface ContractTemplate {
  templateCode: string
  templatename: string
}

export interface SourceQuery {
  sourceType: 'CAR_SOURCE' | 'CUSTOMER_SOURCE'
  deleteFlg?: string
  status?: string
}

export interface Source {
  id: Id
  sourceName: string
}

export const getDicts = (dictType: string) => get<DictEntry[]>(path`/system/dict/data/type/${dictType}`)
export const deptTreeSelect = () => get<DeptNode[]>('/system/dept/treeselect')
export const configQuery = () => post<{ carMercEndorseFlg?: string }>('/vorn/tenant/vornTenant/configQuery')

export const bankName = () => post<string[]>('/pubbase/pc/bankName/listQuery')
export const bankCityNameListQuery = (data: { bankName: string }) =>
  post<{ proCitys?: BankProvince[] | null }>('/pubbase/pc/bankCityName/listQuery', data)
export const brBankListQuery = (data: { bankName: string; provinceName: string; cityName: string }) =>
  post<BankBranchItem[]>('/pubbase/pc/brBank/listQuery', data)

export const carBrand = () => post<CarBrand[]>('/purcSubmit/carBrand/listQuery', { brandFirstLetter: '' })
export const carSerial = (data: { carBrandId: Id }) => post<CarSeries[]>('/purcSubmit/carSerial/listQuery', data)
export const carModel = (data: { carSeriesId: Id; carBrandId: Id }) =>
  post<CarModel[]>('/purcSubmit/carModel/listQuery', data)

export const compMercList = (query: PageQuery) => get<PageResult<CarMerchant>>('/purcSubmit/compMercList', query)
export const compTradingBody = () => post<TradingBody[]>('/customer/compTradingBody/pc/listQuery')
export const contractTmpl = (data: ContractTemplateQuery) =>
  post<ContractTemplate[]>('/purcSubmit/contractTmpl/listQuery', data)
export const sourceConfigList = (query: SourceQuery) => get<Source[]>('/customer/sourceConfig/qryList', query)
