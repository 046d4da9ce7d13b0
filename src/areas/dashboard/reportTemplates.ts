/*
 * Defines the fields of the report settings, by scope: the moments at which figures are counted
 * for BIZ, monthly targets for DEPT and USER, and the views that may be ticked. Small builders
 * make the fields, so those of one kind share their shape and tips. saveReportSettings collects
 * the names and keys from both exported tables to list settings that have no value yet, so a field
 * added here is saved as well.
 */
import { valueTakingEvents } from '@/codes/dashboard'
import type { TemplateField } from '@/utils/formTemplate'

/**
 * The text in what serves twice: 部门月采购目标 becomes the label 部门月采购目标(台) and the message 请输入部门月采购目标.
 */
const target = (name: string, what: string, labelTip: string): TemplateField => ({
  type: 'text',
  inputType: 'digit',
  showMoney: 'N',
  name,
  label: `${what}(台)`,
  errorMsg: `请输入${what}`,
  labelTip,
})

const salesmanTargets: TemplateField[] = [
  { type: 'title', label: '业务目标' },
  target(
    'USER_MONTH_PURC_OBJ',
    '业务员月采购目标',
    '设定业务员的采购目标，为0则使用部门设定的采购目标，该目标值优先级高于部门设定的业务员采购目标',
  ),
  target(
    'USER_MONTH_SALE_OBJ',
    '业务员月销售目标',
    '设定业务员的销售目标，为0则使用部门设定的不设定销售目标，该目标值优先级高于部门设定的业务员销售目标',
  ),
]

/**
 * The last two names also stand in salesmanTargets. The scope sent along with the values tells a
 * department's setting from a salesman's.
 */
const departmentTargets: TemplateField[] = [
  { type: 'title', label: '业务目标设置' },
  target('DEPT_MONTH_PURC_OBJ', '部门月采购目标', '设定部门整体采购目标，为0则不设定采购目标'),
  target('DEPT_MONTH_SALE_OBJ', '部门月销售目标', '设定部门整体销售目标，为0则不设定销售目标'),
  target('USER_MONTH_PURC_OBJ', '部门下业务员月采购目标', '设定部门下业务员的采购目标，为0则不设定采购目标'),
  target('USER_MONTH_SALE_OBJ', '部门下业务员月销售目标', '设定部门下业务员的销售目标，为0则不设定销售目标'),
]

type EventCode = keyof typeof valueTakingEvents

/**
 * Works in two steps: the tip and labels are fixed first, then each call describes one field. The
 * options keep the order of events, and the default should be one of them, as it is in every field
 * below.
 */
const moment =
  (labelTip: string, labels = valueTakingEvents) =>
  (name: string, label: string, defaultValue: EventCode, events: EventCode[]): TemplateField => ({
    type: 'select',
    name,
    label,
    defaultValue,
    options: events.map((value) => ({ value, label: labels[value] })),
    errorMsg: `请选择${label}`,
    labelTip,
  })

const STOCK_TIP = '该数据仅用于车辆库存天数及库存周转天数等'
const ofPurchase = moment('该数据将用于统计采购数及采购金额等')
const ofSale = moment('该数据将用于统计销售数及销售金额等')
// The back end has one code for the first marking, of a car's arrival and of its leaving alike.
const ofArrival = moment(STOCK_TIP, { ...valueTakingEvents, FIRST_MARK_ENTER_TIME: '首次标记【车辆入库】时间' })
/**
 * Has the same tip as ofArrival but keeps the labels of valueTakingEvents unchanged.
 */
const ofLeaving = moment(STOCK_TIP)

/**
 * Shared by the end of a sale and the end of stock, so an event added here is offered for both.
 * Each adds one of its own: SALE_AUDIT_PASS_TIME before these, ORD_FIN_TIME after them.
 */
const saleEnds: EventCode[] = [
  'SALE_FIRST_RECE_TIME',
  'SALE_RECE_COMPLETE_TIME',
  'SALE_CONTRACT_SIGN_TIME',
  'SALE_RECE_COMPLETE_SIGNED_TIME',
  'FIRST_MARK_ENTER_TIME',
  'HANDOVER_SIGN_COMPLETE_TIME',
]

const valueTakingTimes = [
  ofPurchase('PURC_START_TIME', '采购开始时间', 'PURC_ORD_CREATE_TIME', [
    'PURC_ORD_CREATE_TIME',
    'PURC_AUDIT_PASS_TIME',
    'PURC_FIRST_PAYED_TIME',
    'PURC_CONTRACT_SIGN_TIME',
  ]),
  ofPurchase('PURC_FIN_TIME', '采购完成时间', 'ORD_TO_SELL_TIME', [
    'PURC_FIRST_PAYED_TIME',
    'PURC_CONTRACT_SIGN_TIME',
    'PURC_PAY_COMPLETE_TIME',
    'ORD_TO_SELL_TIME',
  ]),
  ofSale('SALE_START_TIME', '销售开始时间', 'ORD_TO_ONSALE_TIME', [
    'ORD_TO_ONSALE_TIME',
    'SALE_FIRST_RECE_TIME',
    'SALE_CONTRACT_SIGN_TIME',
  ]),
  ofSale('SALE_FIN_TIME', '销售完成时间', 'SALE_RECE_COMPLETE_SIGNED_TIME', ['SALE_AUDIT_PASS_TIME', ...saleEnds]),
  ofArrival('INVENTORY_START_TIME', '库存开始时间', 'ORD_TO_SELL_TIME', [
    'PURC_AUDIT_PASS_TIME',
    'PURC_FIRST_PAYED_TIME',
    'PURC_CONTRACT_SIGN_TIME',
    'ORD_TO_SELL_TIME',
    'FIRST_MARK_ENTER_TIME',
  ]),
  ofLeaving('INVENTORY_END_TIME', '库存结束时间', 'ORD_FIN_TIME', [...saleEnds, 'ORD_FIN_TIME']),
]

/**
 * The keys are the values of a scope's dataTyp and must match those of businessViews, since saving
 * looks up both by it.
 */
export const reportTemplates = { BIZ: valueTakingTimes, DEPT: departmentTargets, USER: salesmanTargets }

const views = (when: string) => [
  { key: 'PURC_VIEW', name: '采购视图', label: `勾选之后，${when}业务情况时，展示采购数，采购金额等信息` },
  { key: 'SELL_VIEW', name: '销售视图', label: `勾选之后，${when}业务情况时，展示销售数，销售金额等信息` },
]

/**
 * BIZ has no views, but its empty list is needed: saving maps over the list of whichever scope it
 * gets.
 */
export const businessViews = { BIZ: [], DEPT: views('再查看该部门的'), USER: views('在查看') }
