import { carBrand, carModel, carSerial, type CarBrand, type CarSeries } from '@/api/lookups'
import { route, type Page } from '@/platform/page'
import type { Id } from '@/utils/request'

export interface PickedModel {
  VehicleId: Id
  name: string
}

/** The model that the user picks; nothing when they go back. A template names the screen in a to-page field instead. */
export const pickModel = (page: Pick<Page, 'open'>) => page.open<PickedModel>(route('pages/vehicle/index'))

export interface Group<T> {
  letter: string
  data: T[]
}

/** Groups stand in the order in which they first occur. */
function grouped<T>(rows: T[] | null | undefined, key: keyof T): Group<T>[] {
  const letterOf = (row: T) => String(row[key] ?? '')
  const all = rows ?? []
  return [...new Set(all.map(letterOf))].map((letter) => ({
    letter,
    data: all.filter((row) => letterOf(row) === letter),
  }))
}

export const loadBrands = async () => grouped(await carBrand(), 'brandFirstLetter')

export const loadSeries = async ({ carBrandId }: CarBrand) => grouped(await carSerial({ carBrandId }), 'carFctName')

const yearOf = ({ letter }: Group<unknown>) => Number.parseInt(letter) || 0

export const loadModels = async ({ carSeriesId, carBrandId }: CarSeries) =>
  grouped(await carModel({ carSeriesId, carBrandId }), 'modelYear').sort((a, b) => yearOf(b) - yearOf(a))
