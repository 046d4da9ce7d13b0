/*
 * Fetches the technical data of one car, grouped into basics, body, engine and gearbox, with
 * further groups as texts that the caller has to take apart.
 */
import { post } from '@/utils/request'
import type { OfCar } from './cars'

/**
 * Values mix texts, numbers and null, so test for null rather than falsiness, or a real 0 would
 * vanish from the display.
 */
type Figures<Name extends string> = Partial<Record<Name, string | number | null>> | null

export interface CarConfig {
  baseInfo?: Figures<
    'fullName' | 'factoryType' | 'classType' | 'engine' | 'gearboxType' | 'highSpeed' | 'driveType' | 'isLcv'
  >
  carBody?: Figures<'carSize' | 'zj' | 'ljQ' | 'ljH' | 'quality' | 'struct' | 'doors' | 'seats' | 'tank' | 'luggage'>
  /**
   * A closed list of keys: reading one that is not named here fails to compile, so a new figure
   * must be added before a screen can show it.
   */
  engine?: Figures<
    | 'engineType'
    | 'engineExhaustForFloat'
    | 'engineIntake'
    | 'engineFuel'
    | 'engineEnvirStandard'
    | 'engineMaxPower'
    | 'engineMaxPowerSpeed'
    | 'engineMaxNj'
    | 'engineMaxNjSpeed'
    | 'electricMiles'
    | 'electricFast'
    | 'electricSlow'
    | 'electricFastPercent'
    | 'electricType'
    | 'electricMotorNum'
    | 'electricLayout'
    | 'electricBattery'
    | 'electricCapacity'
    | 'electricPower'
    | 'electricNj'
    | 'electricPoweConsume'
    | 'electricQPower'
    | 'electricQNj'
    | 'electricHPower'
    | 'electricHNj'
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
 * Needs the car's id alone; the groups in the answer are optional.
 */
export const carConfigDetail = (data: OfCar) => post<CarConfig>('/mng/share/carInfo/configDetail', data)
