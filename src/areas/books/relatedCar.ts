/*
 * Holds both ends of the car picker: the search that decides which stock it offers, and the answer
 * it gives once a car is picked. The shape of the answer depends on whether the opener passed a
 * `toPageKey`.
 */
import type { CarInfoVo } from '@/api/stock/cars'
import type { InventoryCarVo } from '@/api/stock/list'
import type { ToPageReply } from '@/utils/formTemplate'
import type { Id } from '@/utils/request'

type PickedCar = InventoryCarVo & Pick<CarInfoVo, 'brokerId' | 'traderId'>

/** What the car picker answers an opener without a `toPageKey`: fields to lay over its record. */
export interface RelatedCar {
  carBrand: string
  carOrderNo: string
  feeAttribute: Id
}

export function replyFor(car: PickedCar, toPageKey?: string): RelatedCar | ToPageReply {
  const { carOrderNo, vinNo } = car
  // `||` also passes over an empty model, so the VIN stands in for it.
  const carBrand = car.carModel || vinNo || ''
  if (toPageKey) return { toPageKey, value: { carBrand, carOrderNo, vinNo }, showValue: carBrand }
  // The broker goes before the trader; with neither, the body is left empty.
  return { carBrand, carOrderNo, feeAttribute: car.brokerId || car.traderId || '' }
}

/**
 * Searched when no single state is asked for.
 */
const STOCK_STATES = ['ON_ROAD', 'STORAGE', 'RESERVE', 'LENDOUT', 'OUTBOUND', 'NOT_MARK', 'PURCHASING']

/** The stock that the picker offers. `carAge` is "30-60", or a least number of days. */
export function offeredCars({ type, carSts, carAge = '' }: { type?: string; carSts?: string; carAge?: string }) {
  // "30-60" gives 30 and 60, "90" gives 90 and no upper bound, and an empty text gives two empty
  // bounds.
  const [inventoryDaysStart = '', inventoryDaysEnd = ''] = carAge.split('-')
  return {
    productCode: 'STD',
    carStatus: '',
    inventoryStsList: carSts ? [carSts] : STOCK_STATES,
    carStatusList: type === 'income' ? ['IN_SALE', 'SOLD'] : [],
    inventoryDaysStart,
    inventoryDaysEnd,
    firstLicDtStart: '',
    firstLicDtEnd: '',
    mileageStart: '',
    mileageEnd: '',
    networkPriceStart: '',
    networkPriceEnd: '',
    tradeBodyId: '',
    tradePersonId: '',
    carBrandInputBox: '',
    vinNo: '',
    appeColorList: [],
    ownerAccPropertyList: [],
    tranSacModList: [],
  }
}
