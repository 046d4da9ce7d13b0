import type { CarConfig } from '@/api/stock/config'
import { each, within, type Section } from '@/components/car-record-sheet/rows'

const basics: Section<CarConfig> = {
  title: '基本信息',
  rows: [
    within('baseInfo', [
      { label: '车型全称', of: 'fullName' },
      { label: '厂商性质', of: 'factoryType' },
      { label: '车辆级别', of: 'classType' },
      { label: '发动机', of: 'engine' },
      { label: '变速箱', of: 'gearboxType' },
      { label: '最高时速(km/h)', of: 'highSpeed' },
      { label: '驱动形式', of: 'driveType' },
      { label: '是否LCV', of: 'isLcv' },
    ]),
  ],
}

const body: Section<CarConfig> = {
  title: '车身参数',
  rows: [
    within('carBody', [
      { label: '长/宽/高(mm)', of: 'carSize' },
      { label: '轴距(mm)', of: 'zj' },
      { label: '前轮距(mm)', of: 'ljQ' },
      { label: '后轮距(mm)', of: 'ljH' },
      { label: '整备质量(kg)', of: 'quality' },
      { label: '车身结构', of: 'struct' },
      { label: '车门数', of: 'doors' },
      { label: '座位数', of: 'seats' },
      { label: '油箱容积(L)', of: 'tank' },
      { label: '后尾箱容量(L)', of: 'luggage' },
    ]),
  ],
}

const engine: Section<CarConfig> = {
  title: '发动机参数',
  rows: [
    within('engine', [
      { label: '发动机类型', of: 'engineType' },
      { label: '排量', of: 'engineExhaustForFloat' },
      { label: '进气形式', of: 'engineIntake' },
      { label: '燃油类型', of: 'engineFuel' },
      { label: '最大功率(kw)', of: 'engineMaxPower' },
      { label: '最大功率转速(rpm)', of: 'engineMaxPowerSpeed' },
      { label: '最大扭矩(N.m)', of: 'engineMaxNj' },
      { label: '最大扭矩转速(rpm)', of: 'engineMaxNjSpeed' },
      { label: '排放标准', of: 'engineEnvirStandard' },
      { label: '油耗(L/100km)', of: 'oilWear' },
    ]),
  ],
}

const motor: Section<CarConfig> = {
  title: '电机参数',
  rows: [
    within('engine', [
      { label: '纯电续航里程', of: 'electricMiles' },
      { label: '快充时间(h)', of: 'electricFast' },
      { label: '慢充时间(h)', of: 'electricSlow' },
      { label: '快充电量百分比', of: 'electricFastPercent' },
      { label: '电机类型', of: 'electricType' },
      { label: '驱动电机数', of: 'electricMotorNum' },
      { label: '电机布局', of: 'electricLayout' },
      { label: '电池类型', of: 'electricBattery' },
      { label: '电池容量(kWh)', of: 'electricCapacity' },
      { label: '电池组质保', of: 'batteryWarranty' },
      { label: '电动机总功率(kW)', of: 'electricPower' },
      { label: '电动机总扭矩(N.m)', of: 'electricNj' },
      { label: '百公里耗电量(kWh/100km)', of: 'electricPoweConsume' },
      { label: '前电机最大功率(kW)', of: 'electricQPower' },
      { label: '前电机最大扭矩(N.m)', of: 'electricQNj' },
      { label: '后电机最大功率(kW)', of: 'electricHPower' },
      { label: '后电机最大扭矩(N.m)', of: 'electricHNj' },
      { label: '系统综合功率(kW)', of: 'sytemComplexPower' },
      { label: '系统综合扭矩(N.m)', of: 'sytemComplexNj' },
    ]),
  ],
}

const gearBox: Section<CarConfig> = {
  title: '变速箱参数',
  rows: [
    within('gearBox', [
      { label: '变速箱', of: 'gearboType' },
      { label: '档位数', of: 'gearNum' },
    ]),
  ],
}

/** The pieces of "{name=value, name=value}". A value may hold commas, braces and "=" of its own. */
function piecesOf(text: string) {
  const inner = /^\{(.*)\}$/s.exec(text.trim())?.[1]
  // In "{a}=1, b={2}" the first brace closes early: it encloses nothing.
  const enclosed = inner !== undefined && !/^[^{]*\}/.test(inner)
  return (enclosed ? inner : text)
    .split(/,(?=\s*[^,=\s][^,=]*=)/)
    .map((piece) => {
      const [name = '', ...value] = piece.split('=')
      return { name: name.trim(), value: value.join('=').trim() }
    })
    .filter(({ name, value }) => (name || value) && name !== 'modelid')
}

const equipment = ({ modelInfo }: CarConfig) =>
  Object.entries(modelInfo ?? {}).flatMap(([title, text]): Section<CarConfig>[] =>
    typeof text === 'string'
      ? [{ title, rows: [each(() => piecesOf(text), [{ label: (piece) => piece.name, of: 'value' }])] }]
      : [],
  )

/** `carType` is "0" for a combustion car and "1" for an electric one. */
export const configSections = (config: CarConfig, carType?: string): Section<CarConfig>[] => [
  basics,
  body,
  { ...engine, show: () => carType === '0' },
  { ...motor, show: () => carType === '1' },
  gearBox,
  ...equipment(config),
]
