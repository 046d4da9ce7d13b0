/*
 * Answers a car's configuration sheet, made up of fixed sample values in two variants, one
 * electric and one for other fuels. Only the name, the body type and the fuel text come from the
 * car.
 */
import { Hono } from 'hono'
import type { CarConfig } from '@/api/stock/config'
import { carBodyTypeListClass } from '@/codes/cars'
import { fuelTypClass } from '@/codes/stock'
import { ok } from '../kit/answers'
import { carOf, nameOf, type Car } from '../world/cars'

function configOf(car: Car): CarConfig {
  // This one test picks the variant throughout: '03' gives 1 gear and a top speed of 100, any
  // other code, or none, 7 gears and 205.
  const electric = car.fuelTyp === '03'
  // The size, weight and doors beside it are the same whatever the body type.
  const struct = carBodyTypeListClass.text(car.carBodyType)
  return {
    baseInfo: {
      fullName: nameOf(car),
      factoryType: '自主',
      classType: electric ? '微型车' : '中型车',
      engine: electric ? '电动机 41马力' : '涡轮增压 188马力 L4',
      gearboxType: electric ? '单速变速箱' : '7挡湿式双离合',
      highSpeed: electric ? 100 : 205,
      driveType: '前置前驱',
      isLcv: '否',
    },
    carBody: { carSize: '4820/1850/1470', zj: 2800, ljQ: 1585, ljH: 1590, quality: 1520, struct, doors: 4, seats: 5 },
    engine: electric
      ? { electricMiles: 215, electricType: '永磁同步', electricBattery: '磷酸铁锂电池', electricCapacity: 17.3 }
      : { engineIntake: '涡轮增压', engineFuel: fuelTypClass.text(car.fuelTyp), engineMaxPower: 138, oilWear: 6.8 },
    gearBox: { gearboType: electric ? '固定齿比' : '双离合', gearNum: electric ? 1 : 7 },
    modelInfo: {
      车轮制动: '{modelid=2107, 前制动器类型=通风盘式, 轮胎规格=215/55 R17, 225/45 R18, 备胎=非全尺寸}',
      安全装备: '{modelid=2107, 主/副驾驶座安全气囊=主●/副●, 胎压监测=胎压显示}',
    },
  }
}

export default new Hono().post('/mng/share/carInfo/configDetail', async (c) =>
  ok(c, configOf(carOf(c, await c.req.json()))),
)
