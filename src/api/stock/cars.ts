/*
 * Reads one car's full record and changes the parts that belong to the car itself, such as its
 * facts, entry time, stock age and shop state. `inventoryDetailQuery` comes first: its `carInfoVo`
 * yields the `carId` and `carOrderNo` that the other calls need. The price and key types declared
 * here are also the base for the neighbouring stock modules, so a changed field reaches them too.
 * None of the writers is typed to return the car, and a caller that wants the new state must query
 * the detail again.
 */
import type { FormValues } from '@/api/forms'
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, submit, type Id } from '@/utils/request'
import type { InterestedCustomer } from './customers'
import type { CarMemoVo } from './memos'

/** What the list's row and the car's own record say alike. */
export interface CarFacts {
  carId: Id
  /** A quickly entered car has one too, though it belongs to no order. */
  carOrderNo: string
  /** "N" for a quickly entered car. */
  hasOrdFlag?: string
  vinNo?: string
  carCustomCode?: string
  carStatus?: string
  ordSts?: string
  /** 万元 */
  networkPrice?: Amount
  firstLicDt?: string
  /** 万公里 */
  mileage?: Amount
  inventorySts?: string
  inventoryLocation?: string
  inventoryDays?: number | string
  ownerAccProperty?: string
  brokerName?: string
  traderName?: string
  purcerNickNm?: string
  sellerNickNm?: string
  purcCarSourceName?: string
  sellCustomerSourceName?: string
}

/**
 * Used both in the car's inner prices and in the price marks, so the mixed units follow into both.
 * One 万元 is 10,000 元: divide the fees by 10,000 before adding them to the price.
 */
export interface StockCosts {
  /** 万元; the three fees are in 元. */
  inventPurcPrice?: Amount
  inventMtFee?: Amount
  inventTaxFee?: Amount
  inventServFee?: Amount
}

export interface CarInfoVo extends CarFacts {
  compId?: Id
  carNo?: string
  /** Brand, series and model in one text. */
  carBrand?: string
  carModelId?: Id
  productCode?: string
  ordStage?: string
  microStoreSts?: string
  /**
   * Carries names for display, while `tagIdList` holds bare ids; a change to one does not update
   * the other.
   */
  tagList?: { tagId: Id; tagName: string }[] | null
  tagIdList?: Id[] | null
  carBrandModel?: string
  carVehicleType?: string
  vehicleLicenseOwner?: string
  vehicleLicAddr?: string
  registrationNo?: string
  carProp?: string
  engineNo?: string
  appeColor?: string
  fuelTyp?: string
  carBodyType?: string
  carCatetory?: string
  carDescription?: string
  carOpention?: string
  carTransNum?: number | string
  carKeyNum?: number | string
  carCompulsoryInsureFlg?: string
  carCompulsoryInsureDueDt?: string
  carBusinessInsureFlg?: string
  carBusinessInsureDueDt?: string
  carBusinessInsureAmt?: Amount
  carAnnualInspectDueDt?: string
  carPositionId?: Id
  carPositionOperator?: string
  inventoryStsRemark?: string
  inventoryStsFileDtoList?: FileSlot[] | null
  /**
   * Optional here, yet `enterTimeUpt` requires it as a text, so check that it is present before
   * passing it on.
   */
  enterTime?: string
  inventoryReminderCycle?: number | string
  firstMarkEnterTime?: string
  firstMarkOutTime?: string
  brokerId?: Id
  brokerTyp?: string
  traderId?: Id
  templateCode?: string
  contractFormParms?: FormValues | null
  deptName?: string
  sellDeptName?: string
  purcCarSourceRemark?: string
  sellCustomerSourceRemark?: string
  ordCarFiles?: FileSlot[] | null
}

/** 万元 */
export interface ListPrices {
  /**
   * The unit holds for the three prices in this type and carries over to the types that extend it;
   * a price of 128,000 元 is written 12.8.
   */
  exhibitionPrice?: Amount
  wholesalePrice?: Amount
  salesBasePrice?: Amount
}

/** Its own four amounts are in 元. */
export interface InnerPriceVo extends ListPrices, StockCosts {
  /**
   * To set this against `inventPurcPrice`, multiply that one by 10,000 first: 12.5 there equals
   * 125,000 here.
   */
  purcPrice?: Amount
  sellPrice?: Amount
  carFeeCost?: Amount
  totalCost?: Amount
}

export interface EstGroProfitInfo {
  estGroProfit?: Amount
  saleGroProfit?: Amount
  /** "05": there is no figure to show. */
  estGroProfitTyp?: string
  /** What the estimate rests on; absent or 0 until the car's price is marked. */
  markPrice?: Amount
}

/**
 * The sections apart from `carInfoVo` may be null or missing, so guard each one separately before
 * reading into it.
 */
export interface CarDetail {
  carInfoVo: CarInfoVo
  innerPriceVo?: InnerPriceVo | null
  estGroProfitInfo?: EstGroProfitInfo | null
  intensionCustomerVos?: InterestedCustomer[] | null
  carMemoVos?: CarMemoVo[] | null
  firstPageCarPicVos?: FileSlot[] | null
  inventoryRemarkFormParms?: FormValues | null
}

/**
 * Sibling modules import this type while this one imports types from `./customers`. The circle
 * does no harm because `import type` is erased at compile time; a value import in its place could
 * make the load order matter.
 */
export type OfCar = { carId: Id }
export type OfOrder = { carOrderNo: string }

export const inventoryDetailQuery = (data: OfCar) =>
  post<CarDetail>('/mng/inventory/carInfo/inventoryDetailQuery', data)
export const wechatStoreSts = (data: OfCar & { microStoreSts: 'PUTAWAY' | 'SOLDOUT' }) =>
  submit('/mng/inventory/update/storeSts', data)
export const quickEnterDelete = (data: OfOrder) => post('/mng/quickEnter/delete', data)
/**
 * `Partial` allows sending the changed fields alone, but it also makes `carId` and `carOrderNo`
 * optional, so the caller has to see to it that the car is named.
 */
export const carInfoUpt = (data: Partial<CarInfoVo> & { qeltFileDtoList?: FileSlotSubmit[] }) =>
  post('/mng/inventory/carInfoUpdate', data)
export const enterTimeUpt = (data: OfCar & OfOrder & { enterTime: string }) =>
  post('/mng/inventory/enterTimeUpdate', data)
/**
 * The body may omit the time, the days or the cycle, though never the two keys.
 */
export const inventoryAgeUpt = (
  data: Pick<CarInfoVo, 'carOrderNo' | 'carId' | 'enterTime' | 'inventoryDays' | 'inventoryReminderCycle'>,
) => post('/mng/inventory/inventoryReminderCycleUpdate', data)
