/*
 * Code tables that describe a car: its colour, ownership mode, stock status and body type. The
 * colours are kept as plain rows because they also carry a swatch, and `modelClass` is derived
 * from them, so a new colour is added in one place. The other tables are built directly by
 * `codeTable`.
 */
import { codeTable } from './codeTable'

/**
 * `color` is absent where no single swatch fits, as for 多色 and 其他颜色.
 */
interface BodyColor {
  label: string
  val: string
  color?: string
}

/**
 * The catch-all '18' stands last on purpose, out of code order, and `modelClass` keeps this order.
 * Codes match as strings: '01' is found, the number 1 isn't.
 */
export const colorClass: BodyColor[] = [
  { label: '银灰色', val: '01', color: '#C0C0C0' },
  { label: '深灰色', val: '02', color: '#868688' },
  { label: '黑色', val: '03', color: '#000000' },
  { label: '白色', val: '04', color: '#FFFFFF' },
  { label: '红色', val: '05', color: '#BF3134' },
  { label: '蓝色', val: '06', color: '#4368B2' },
  { label: '咖啡色', val: '07', color: '#6B482A' },
  { label: '香槟色', val: '08', color: '#E4D4B3' },
  { label: '黄色', val: '09', color: '#FBDF45' },
  { label: '紫色', val: '10', color: '#703B65' },
  { label: '绿色', val: '11', color: '#A2C875' },
  { label: '橙色', val: '12', color: '#E47F3B' },
  { label: '粉红色', val: '13', color: '#F5C0D0' },
  { label: '棕色', val: '14', color: '#6C4828' },
  { label: '冰川白', val: '15', color: '#98A2AA' },
  { label: '银色', val: '16', color: '#ECECEA' },
  { label: '金色', val: '17', color: '#E4B045' },
  { label: '灰色', val: '19', color: '#A7A7A7' },
  { label: '多色', val: '20' },
  { label: '其他颜色', val: '18' },
]

// Beside a label that already says 颜色, the catch-all reads better short.
export const modelClass = codeTable(colorClass.map(({ val, label }) => [val, val === '18' ? '其他' : label]))

// DELETGATE_SELL is the back end's spelling.
export const ownerAccPropertyClass = codeTable([
  ['PUBLIC', '经销模式'],
  ['PRIVATE', '经纪模式'],
  ['PERSONAL', '个人模式'],
  ['DELETGATE_SELL', '寄售模式'],
  ['CUSTOM_PRIV', '自定义模式'],
])

/**
 * A missing status gives an empty text; 未标记（默认） appears only for the code NOT_MARK itself.
 */
export const inventoryStsClass = codeTable([
  ['ON_ROAD', '车辆在途'],
  ['STORAGE', '车辆入库'],
  ['OUTBOUND', '车辆出库'],
  ['LENDOUT', '车辆借出'],
  ['CAR_HOSTLING', '车辆整备'],
  ['NOT_MARK', '未标记（默认）'],
])

/**
 * The codes have gaps (no '26' or '28'), so a position in the list can't stand for a code.
 */
export const carBodyTypeListClass = codeTable([
  ['1', '两厢车'],
  ['2', '三厢车'],
  ['3', '旅行车'],
  ['4', '轿跑车'],
  ['5', '掀背车'],
  ['6', '跨界车'],
  ['7', 'SUV'],
  ['8', '跨界 SUV'],
  ['9', '敞篷 SUV'],
  ['10', 'MPV'],
  ['11', '跨界 MPV'],
  ['12', '硬顶跑车'],
  ['13', '敞篷跑车'],
  ['14', '常规皮卡'],
  ['15', '豪华皮卡'],
  ['16', '小型载客车'],
  ['17', '中型载客车'],
  ['18', '大型载客车'],
  ['19', '房车'],
  ['20', '开放式载货车'],
  ['21', '厢式载货车'],
  ['22', '挂车'],
  ['23', '工程车'],
  ['24', '其他'],
  ['25', '敞篷车'],
  ['27', '载货'],
  ['29', '载客'],
  ['30', '客车'],
  ['31', '封闭式载货车'],
  ['32', '栏板式载货车'],
  ['33', '房仓栅式载货车'],
  ['34', '平板式载货车'],
  ['35', '自卸车'],
  ['36', '牵引车'],
  ['37', '专用车'],
  ['38', '微面'],
])

/**
 * The table's own array, not a copy: sorting it in place would reorder the table's options too.
 */
export const carBodyTypeList = carBodyTypeListClass.options
