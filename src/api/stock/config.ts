import { post } from '@/utils/request'
import type { OfCar } from './cars'

type Figures<Name extends string> = Partial<Record<Name, string | number | null>> | null

export interface CarConfig {
  baseInfo?: Figures<
    'fullName' | 'factoryType' | 'classType' | 'engine' | 'gearboxType' | 'highSpeed' | 'driveType' | 'isLcv'
  >
  carBody?: Figures<'carSize' | 'zj' | 'ljQ' | 'ljH' | 'quality' | 'struct' | 'doors' | 'seats' | 'tank' | 'luggage'>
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

export const carConfigDetail = (data: OfCar) => post<CarConfig>('/mng/share/carInfo/configDetail', data)
