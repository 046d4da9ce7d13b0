/*
 * Requests the choices and settings that other screens pick from: dictionary entries, departments,
 * people, regions, banks, cars, contract templates, fee items and accounts, plus a summary of
 * payment totals. Each function sends one request and hands on its answer without caching,
 * reshaping or catching errors. Some lookups form chains in which a row of one answer supplies the
 * arguments of the next: brand, series, model for cars, and bank, province with city, branch for
 * banks. The interfaces only inform the compiler; nothing here checks an answer against them.
 */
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

export interface Department {
  deptId: Id
  deptName: string
}

export interface Salesman {
  userId: Id
  nickName: string
}

interface RegionCity {
  cityName: string
  /** The names of its districts. */
  zoneName?: string[] | null
}

export interface RegionProvince {
  provinceName: string
  /**
   * May be null or absent, as may zoneName one level down, so a walk from province to district has
   * to guard both steps.
   */
  cityRespVos?: RegionCity[] | null
}

/**
 * Cities are plain names here, not objects as in RegionProvince. The province's name and one entry
 * of cityNms go into brBankListQuery.
 */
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

/**
 * A row carries its brand's id beside its own, so it alone holds both arguments that carModel asks
 * for.
 */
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

export interface TraderQuery {
  /**
   * The type admits only 'Y', so the condition is lifted by leaving the field out, not by sending
   * 'N'.
   */
  isOpenElec?: 'Y'
  /** A trade mode. */
  type?: string
  brokerId?: Id
}

export interface Trader {
  id: Id
  name: string
}

interface ContractTemplateQuery {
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

export interface FeeQuery extends Partial<PageQuery> {
  /** CAR_FEE and DAILY_FEE hold fee items, PAY_FEE and COLLECTION_FEE the ways to pay and to collect. */
  catalogTyp: string
  /** INCOME or PAY. */
  feeTyp?: string
  /** "Y": only what a new record may choose. "N": also what an old one may still hold. */
  qryFeeStsFlg?: 'Y' | 'N'
  qrySystemFlg?: 'Y'
  isCompFeeConfig?: 'Y'
}

/** A fee item, or a way to pay or to collect. */
export interface CompFee {
  id: Id
  feeNm: string
  feeTyp?: string
  catalogTyp?: string
  catalogId?: Id
  notInProfit?: string
  formId?: Id
  expenseGroup?: string
  expenseGroupId?: Id
  expenseGroupName?: string
}

export interface AccountQuery {
  /** Trading bodies; an empty list means all. */
  acctBizIdList: Id[]
  /** "01" e-account, "02" POS, "03" bank, "04" cash, "05" Alipay, "06" WeChat, "07" bank-direct. */
  accTypList: string[]
  filterSystemAccFlag?: 'Y'
  carOrderNo?: string
}

export interface MoneyAccount {
  id: Id
  accNo?: string
  accName?: string
}

/** A list sends the fields of its filter along. */
export interface PayAmountQuery {
  type: 'PAY' | 'INCOME'
  status?: string
  carInfo?: string
  jrnBigType?: string
  jrnType?: string
  traderId?: Id
}

/** Each total in 元 and, where its name says "Thousand", in 万元. Only income waits for a confirmation. */
export interface PayAmountSummary {
  /**
   * The fields come in pairs that give one total in two units: 25,000 元 here goes with 2.5 in
   * shouldTenThousandAmt. Adding both would mix units.
   */
  shouldPayAmt?: Amount
  shouldTenThousandAmt?: Amount
  notReceivedAmt?: Amount
  notReceivedThousandAmt?: Amount
  alreadyPayAmt?: Amount
  alreadyTenThousandAmt?: Amount
  confirmAmt?: Amount
  confirmThousandAmt?: Amount
}

export const getDicts = (dictType: string) => get<DictEntry[]>(path`/system/dict/data/type/${dictType}`)
export const deptTreeSelect = () => get<DeptNode[]>('/system/dept/treeselect')
/**
 * Without an argument no deptTyp is sent; INTERNAL is the one value a caller can ask for.
 */
export const searchDept = (query?: { deptTyp: 'INTERNAL' }) => get<Department[]>('/system/dept/searchDept', query)
export const salesList = () => post<Salesman[]>('/comp/merc/mngApp/salesList')
export const configQuery = () => post<{ carMercEndorseFlg?: string }>('/vorn/tenant/vornTenant/configQuery')

export const cityNameListQuery = () => post<RegionProvince[]>('/pubbase/pc/cityName/listQuery')
export const bankName = () => post<string[]>('/pubbase/pc/bankName/listQuery')
/**
 * The provinces sit under proCitys, which may be null or absent, whereas the neighbouring bank
 * lookups answer with a bare array.
 */
export const bankCityNameListQuery = (data: { bankName: string }) =>
  post<{ proCitys?: BankProvince[] | null }>('/pubbase/pc/bankCityName/listQuery', data)
/**
 * Matches by names, not ids, and needs all three, so bank, province and city have to be chosen
 * first.
 */
export const brBankListQuery = (data: { bankName: string; provinceName: string; cityName: string }) =>
  post<BankBranchItem[]>('/pubbase/pc/brBank/listQuery', data)

/**
 * brandFirstLetter is fixed, so callers can't narrow the request by letter; each row names its own
 * letter for grouping.
 */
export const carBrand = () => post<CarBrand[]>('/purcSubmit/carBrand/listQuery', { brandFirstLetter: '' })
export const carSerial = (data: { carBrandId: Id }) => post<CarSeries[]>('/purcSubmit/carSerial/listQuery', data)
export const carModel = (data: { carSeriesId: Id; carBrandId: Id }) =>
  post<CarModel[]>('/purcSubmit/carModel/listQuery', data)

export const compMercList = (query: PageQuery) => get<PageResult<CarMerchant>>('/purcSubmit/compMercList', query)
export const compTradingBody = () => post<TradingBody[]>('/customer/compTradingBody/pc/listQuery')
/**
 * One answer holds two separate lists, and either may be null or absent. tradePerson gives a
 * single bare array instead.
 */
export const tradePersonList = (data?: TraderQuery) =>
  post<{ allList?: Trader[] | null; traderBodyList?: Trader[] | null }>('/customer/elecAcc/trader/listQuery', data)
export const tradePerson = () => post<Trader[]>('/customer/elecAcc/tradePerson/listQuery')
/**
 * All five fields are required, so templates can be asked for only once price, owner property and
 * trading body are known.
 */
export const contractTmpl = (data: ContractTemplateQuery) =>
  post<ContractTemplate[]>('/purcSubmit/contractTmpl/listQuery', data)
export const sourceConfigList = (query: SourceQuery) => get<Source[]>('/customer/sourceConfig/qryList', query)

/**
 * Paging fields are optional in FeeQuery, and the answer is a bare array, not a PageResult, so it
 * brings no total count.
 */
export const feeDownList = (data: FeeQuery) => post<CompFee[]>('/order/feeManage/feeDownList', data)
export const accountAllList = (data: AccountQuery) => post<MoneyAccount[]>('/mng/trader/account/allList', data)
/** "Y": the account paid from or into must be named. */
export const switchQry = () => get<{ switchFlag?: string } | null>('/mng/trader/account/switchQry')
export const payAmountSummary = (data: PayAmountQuery) =>
  post<PayAmountSummary | null>('/manage/vorn/payOptimize/payAmountSummary', data)
