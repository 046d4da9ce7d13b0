/*
 * Reads and changes a company's stock of cars: counts, the filtered list, one car's record with
 * its prices, memos, tags and interested customers, and its storage location. The usual path runs
 * from `inventoryListQuery` to `inventoryDetailQuery`, and the `carId` and `carOrderNo` found
 * there identify the car in the writing calls. Some writers want one of the two and some want
 * both, so a screen does well to keep the pair. No writer is typed to answer with the updated car,
 * so the caller must read again to see the outcome. Amounts come in 元 and in 万元, and mixing them
 * is the easiest mistake to make here.
 */
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { del, get, path, post, put, type Id, type PageQuery, type PageResult } from '@/utils/request'
import type { FormValues } from './forms'

/** What the list's row and the car's own record say alike. */
interface CarFacts {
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
 * Bring the units together before adding. A purchase price of 12.5 is 125,000 元; with fees of
 * 1,000, 500 and 500 元 the sum is 127,000 元, or 12.7 万元. Adding the raw figures would give
 * 2,012.5, which means nothing.
 */
export interface StockCosts {
  /** 万元; the three fees are in 元. */
  inventPurcPrice?: Amount
  inventMtFee?: Amount
  inventTaxFee?: Amount
  inventServFee?: Amount
}

/**
 * Serves both as the record that is read and as the body of `carInfoUpt`. Beyond `carId` and
 * `carOrderNo` the fields are optional, so leaving one out raises no type error.
 */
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
   * The id is called `tagId` here but `id` in `CarTag`, which the list's rows use; that is why
   * `tagList` cannot move up into `CarFacts`.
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
interface ListPrices {
  exhibitionPrice?: Amount
  wholesalePrice?: Amount
  salesBasePrice?: Amount
}

/** Its own four amounts are in 元. */
export interface InnerPriceVo extends ListPrices, StockCosts {
  /**
   * In 元, while the inherited `inventPurcPrice` is in 万元: the same price reads 125000 here and
   * 12.5 there.
   */
  purcPrice?: Amount
  sellPrice?: Amount
  carFeeCost?: Amount
  totalCost?: Amount
}

/**
 * Look at `estGroProfitTyp` and `markPrice` before showing an amount, because a missing profit and
 * a profit of 0 mean different things to the reader.
 */
export interface EstGroProfitInfo {
  estGroProfit?: Amount
  saleGroProfit?: Amount
  /** "05": there is no figure to show. */
  estGroProfitTyp?: string
  /** What the estimate rests on; absent or 0 until the car's price is marked. */
  markPrice?: Amount
}

export interface InterestedCustomer {
  userId: Id
  carId: Id
  userName?: string
  /** When the customer was created. */
  flowerTime?: string
  userOrigin?: string
  belongUsrNm?: string
}

/**
 * The form for display, with the item's name and who updated it. Editing uses `CarMemo`, which
 * names the item by `propertyId` instead, so a row from here cannot be sent back as it is.
 */
export interface CarMemoVo {
  id: Id
  updaterAvatar?: string
  updaterNickNm?: string
  memoName?: string
  carMemoContent?: string
  createTime?: string
}

/**
 * Only `carInfoVo` is sure to be there; the other sections may be missing or null, and a screen
 * must cope with each on its own.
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
 * The row's `id` is what `trackDetail` takes as `paramTrackId`.
 */
export interface TrackRow {
  id: Id
  /** The kind of change. */
  funcNm?: string
  content?: string
  createBy?: string
  createTime?: string
}

export interface CarTag {
  id: Id
  tagName: string
}

/**
 * The costs lie directly on the row, whereas the detail has them under `innerPriceVo`, so code
 * shared by the two needs to pick the right level.
 */
export interface InventoryCarVo extends CarFacts, StockCosts {
  carSerial?: string
  carModel?: string
  carPic?: string
  carColor?: string
  inventoryOverdueFlag?: string
  /** "Y" where the maintenance, the accident and the test report exist. */
  mntFlg?: string
  insFlg?: string
  detectionFlg?: string
  purcCompleteTime?: string
  sellCompleteTime?: string
  tradeBodyName?: string
  tradePersonName?: string
  createTime?: string
  tagList?: CarTag[] | null
}

/** An empty text or list sets no condition. */
export interface InventoryFilterForm {
  onlyLookMyCarFlag?: string
  inventoryStsList?: string[]
  carBrandInputBox?: string
  vinNo?: string
  appeColorList?: string[]
  /**
   * Bounds are texts and independent of each other: a start of "5" with an empty end sets a lower
   * limit alone. The same holds for the price and stock-day pairs.
   */
  mileageStart?: string
  mileageEnd?: string
  fuelTypeList?: string[]
  carBodyTypeList?: string[]
  firstLicDtStart?: string
  firstLicDtEnd?: string
  networkPriceStart?: string
  networkPriceEnd?: string
  inventoryDaysStart?: string
  inventoryDaysEnd?: string
  inventoryOverdueFlag?: string
  brokerId?: Id
  traderId?: Id
  purcName?: string
  ownerAccPropertyList?: string[]
  carBizStatusList?: string[]
  abandonCarIsExistedFlg?: string
  carDetectionSts?: string
  purcCarSourceId?: Id
  sellCustomerSourceId?: Id
  tagIdList?: Id[]
}

/**
 * Joins paging, filters and sorting in one flat object, so a filter must not take the name of a
 * paging field.
 */
export interface InventoryQuery extends PageQuery, InventoryFilterForm {
  carStatus?: string
  /** The list's search text; the car pickers send theirs as `carBrand`. */
  carBrandVinNo?: string
  carBrand?: string
  productCode?: string
  /**
   * Both sort fields are plain texts, so the compiler will not notice a misspelled column or
   * direction.
   */
  sortBy?: string
  sortOrder?: string
}

/**
 * Match rows by `countNameKey`, since `countName` is the label. `countValue` may be null or
 * missing and needs a fallback before it is shown or summed.
 */
export interface CountRow {
  countName: string
  countValue?: number | null
  /** The status code that was counted. */
  countNameKey: string
}

export interface StockCounts {
  carInventoryList?: CountRow[] | null
  carInventoryCarStatusList?: CountRow[] | null
}

/**
 * The body for a status change, with optional fields throughout; the type alone does not ensure
 * that a car or a new status is given.
 */
export interface InventoryStsVo {
  carId?: Id
  carOrderNo?: string
  inventorySts?: string
  inventoryStsRemark?: string
  carPositionId?: Id
  inventoryLocation?: string
  inventoryRemarkFormParms?: FormValues | null
  qeltFileDtoList?: FileSlotSubmit[]
}

/**
 * The files that were saved are read from `inventoryStsFiles`; the inherited `qeltFileDtoList` has
 * the shape for sending.
 */
export interface PastStsChange extends InventoryStsVo {
  inventoryStsFiles?: FileSlot[] | null
}

/**
 * Sets the requested state beside the present one: a field and its partner with the prefix `old`
 * make a before-and-after pair. Its readable files are under `qeltFileRespList`, not under
 * `inventoryStsFiles` as in `PastStsChange`.
 */
export interface RunningStsChange extends InventoryStsVo {
  qeltFileRespList?: FileSlot[] | null
  oldInventorySts?: string
  oldInventoryLocation?: string
  oldInventoryStsRemark?: string
  oldQeltFileRespList?: FileSlot[] | null
}

/**
 * `priceMarkDetail` answers with this type and `priceMarkUpt` takes it, so a form can load it,
 * alter it and send it on. The units of `StockCosts` still apply, so inputs for the fees and for
 * the prices need different labels.
 */
export interface PriceMarkVo extends ListPrices, StockCosts {
  carId?: Id
  networkPrice?: Amount
  priceChangeReason?: string
}

/**
 * Compare `isEnd` with true itself. The text "null" is truthy, so a bare `if (isEnd)` would treat
 * it like a finished flow.
 */
export interface FlowGateResult {
  /** The back end also sends the text "null". */
  isEnd?: boolean | 'null' | null
  procInsId?: string
  ordTaskId?: Id
}

/**
 * Used for adding and for editing, so `id` is optional; the compiler will not complain if an edit
 * lacks it.
 */
export interface CarMemo {
  id?: Id
  carId?: Id
  /** The memo item that it belongs to. */
  propertyId?: Id
  carMemoContent?: string
}

export interface StorageLocation {
  id: Id
  positionNm: string
}

export interface TraderQuery {
  isOpenElec?: 'Y'
  /** A trade mode. */
  type?: string
  brokerId?: Id
}

export interface Trader {
  id: Id
  name: string
}

/**
 * Absence can show in three ways: the whole group is null, a key is missing, or its value is null.
 * `Figures<'gearNum'>` thus admits null, {}, {gearNum: null} and {gearNum: 6}.
 */
type Figures<Name extends string> = Partial<Record<Name, string | number | null>> | null

export interface CarConfig {
  baseInfo?: Figures<
    'fullName' | 'factoryType' | 'classType' | 'engine' | 'gearboxType' | 'highSpeed' | 'driveType' | 'isLcv'
  >
  carBody?: Figures<'carSize' | 'zj' | 'ljQ' | 'ljH' | 'quality' | 'struct' | 'doors' | 'seats' | 'tank' | 'luggage'>
  /**
   * The template types expand to full key names: `engineMax` with its four endings gives
   * `engineMaxPower`, `engineMaxPowerSpeed`, `engineMaxNj` and `engineMaxNjSpeed`. The keys are
   * the property names that get read, so the spelling of `electricPoweConsume` or
   * `sytemComplexPower` must match wherever they are used.
   */
  engine?: Figures<
    | `engine${'Type' | 'ExhaustForFloat' | 'Intake' | 'Fuel' | 'EnvirStandard'}`
    | `engineMax${'Power' | 'PowerSpeed' | 'Nj' | 'NjSpeed'}`
    | `electric${'Miles' | 'Fast' | 'Slow' | 'FastPercent' | 'Type' | 'MotorNum' | 'Layout' | 'Battery' | 'Capacity'}`
    | `electric${'Power' | 'Nj' | 'PoweConsume' | 'QPower' | 'QNj' | 'HPower' | 'HNj'}`
    | 'oilWear'
    | 'batteryWarranty'
    | 'sytemComplexPower'
    | 'sytemComplexNj'
  >
  gearBox?: Figures<'gearboType' | 'gearNum'>
  /** By group name, a text such as "{name=value, name=value}". */
  modelInfo?: Record<string, unknown> | null
}

/**
 * Holds no id, so a screen must keep the `userId` it asked with in order to call `updateContacted`
 * afterwards.
 */
export interface Customer {
  userName?: string
  phone?: string
  nickName?: string
  userRemark?: string
  userOrigin?: string
  belongUsrNm?: string
  /** The link through which the customer came, and its caption. */
  userUrl?: string
  userUrlRemark?: string
  /** The follow-up state. */
  flowerSts?: string
}

/**
 * Combined by intersection in the calls below: `OfCar & OfOrder` demands both keys, so a caller
 * that knows just one of them fails to compile.
 */
type OfCar = { carId: Id }
type OfOrder = { carOrderNo: string }

export const homepageQuery = () => post<StockCounts>('/mng/inventory/carInfo/homepageQuery')
/**
 * Posts the filters as a body, unlike the paged `get` calls, which pass theirs as a query.
 */
export const inventoryListQuery = (data: InventoryQuery) =>
  post<PageResult<InventoryCarVo>>('/mng/inventory/carInfo/inventoryListQuery', data)
export const inventoryDetailQuery = (data: OfCar) =>
  post<CarDetail>('/mng/inventory/carInfo/inventoryDetailQuery', data)
export const carConfigDetail = (data: OfCar) => post<CarConfig>('/mng/share/carInfo/configDetail', data)
export const paramTrack = (query: PageQuery & { bizNo: string }) =>
  get<PageResult<TrackRow>>('/mng/inventory/paramTrack/list', query)

export const trackDetail = (data: { paramTrackId: Id }) =>
  post<PastStsChange>('/mng/inventory/inventorySts/trackDetail', data)
/**
 * The answer is left untyped, so a caller learns nothing here about whether the new status is
 * already in force.
 */
export const inventoryStsUpt = (data: InventoryStsVo) => post('/vorn/inventory/carInfo/inventoryStsFlow', data)
export const inventoryStsAudit = (data: { ordTaskId: Id }) =>
  post<RunningStsChange>('/order/mngApp/inventoryStsAudit/detail', data)
export const priceMarkDetail = (data: OfCar) => post<PriceMarkVo>('/vorn/inventory/carInfo/priceMarkDetail', data)
export const priceMarkUpt = (data: PriceMarkVo) => post('/vorn/inventory/priceMarkUpt/audit', data)
export const queryFlowProDefId = (data: OfOrder & { ordTaskType: string }) =>
  post<FlowGateResult>('/order/mngApp/queryFlow/proDefId', data)

/**
 * The two literals are the only states that compile, which keeps a mistyped one from being sent.
 */
export const wechatStoreSts = (data: OfCar & { microStoreSts: 'PUTAWAY' | 'SOLDOUT' }) =>
  post('/mng/inventory/update/storeSts', data)
export const quickEnterDelete = (data: OfOrder) => post('/mng/quickEnter/delete', data)
/**
 * New files travel under the extra `qeltFileDtoList`; the file lists within `CarInfoVo` have the
 * reading shape `FileSlot`.
 */
export const carInfoUpt = (data: CarInfoVo & { qeltFileDtoList?: FileSlotSubmit[] }) =>
  post('/mng/inventory/carInfoUpdate', data)
export const enterTimeUpt = (data: OfCar & OfOrder & { enterTime: string }) =>
  post('/mng/inventory/enterTimeUpdate', data)
/**
 * `Pick` keeps the optional marks of `CarInfoVo`: the order number and the car id are required,
 * while the entry time, days and reminder cycle may be left out.
 */
export const inventoryAgeUpt = (
  data: Pick<CarInfoVo, 'carOrderNo' | 'carId' | 'enterTime' | 'inventoryDays' | 'inventoryReminderCycle'>,
) => post('/mng/inventory/inventoryReminderCycleUpdate', data)

/**
 * Supplies the tags to choose from; their ids go to `modifyTag`. For a car with tags 1 and 2 that
 * gains 3, send [1, 2, 3], as [3] alone would drop the first two.
 */
export const qryTagList = (query: { tagType: 'CAR' }) => get<CarTag[]>('/mng/comp/tag/qryList', query)
/** Takes the whole new list of tags. */
export const modifyTag = (data: OfOrder & { tagIdList: Id[] }) => post('/order/mngApp/tag/modify', data)

export const getCarMemo = (id: Id) => get<CarMemo>(path`/order/carMemo/${id}`)
export const addCarMemo = (data: CarMemo) => post('/order/carMemo', data)
export const editCarMemo = (data: CarMemo) => put('/order/carMemo', data)
export const delCarMemo = (id: Id) => del(path`/order/carMemo/${id}`)

export const positionList = (query: { positionNm: string; isFilterDelFlg: 'Y' }) =>
  get<StorageLocation[]>('/mngApp/customer/position/qryList', query)
/**
 * Answers with `positionId`, whereas `positionList` calls the same thing `id`, so a new location
 * must be mapped before it joins a loaded list.
 */
export const positionAdd = (data: { positionNm: string }) =>
  post<{ positionId: Id }>('/mngApp/customer/position/add', data)
/**
 * Puts a car at a location; it does not rename the location, and takes no name.
 */
export const positionUpdate = (data: OfCar & { positionId: Id }) => post('/mngApp/customer/ordCarPosition/update', data)

/**
 * Either list may be null or missing, so fall back to an empty one. `tradePerson` is typed as a
 * bare array instead.
 */
export const tradePersonList = (data?: TraderQuery) =>
  post<{ allList?: Trader[] | null; traderBodyList?: Trader[] | null }>('/customer/elecAcc/trader/listQuery', data)
export const tradePerson = () => post<Trader[]>('/customer/elecAcc/tradePerson/listQuery')

export const userDetail = (data: OfCar & { userId: Id }) => post<Customer>('/mng/share/user/userDetail', data)
export const updateContacted = (data: { userId: Id }) => post('/mng/share/user/updateContacted', data)
