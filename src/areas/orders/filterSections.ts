/*
 * Builds the filter sections for a list of car orders, tying a title and a kind of control to one
 * or more fields of CarOrderQuery. Choices with fixed codes are tables made once for the module,
 * while departments, dealers, brokers and the like come from lookups set up inside
 * useFilterSections. The array order is the order of the sections, and the field names in `of`
 * must match the query.
 */
import { searchDept } from '@/api/lookups'
import type { CarOrderQuery } from '@/api/orders/list'
import { getCompInfoList } from '@/api/staff'
import { useCarChoices } from '@/areas/stock/filterSections'
import { ownerAccPropertyClass } from '@/codes/cars'
import { codeTable } from '@/codes/codeTable'
import { checkoutStatusClass, ordSts } from '@/codes/orders'
import { shownOrNot } from '@/codes/stock'
import type { FilterSection } from '@/components/car-filter-page/sections'
import { pickOption } from '@/composables/pickers'
import { useOptions } from '@/composables/useOptions'
import type { Page } from '@/platform/page'
import { useUserStore } from '@/store/modules/user'

/**
 * Just these states are offered. Their names come from ordSts, except that of "061", which is
 * worded differently here; a further state needs only its code in the list.
 */
const orderStates = codeTable(
  ['01', '041', '042', '061', '07', '09', '091', '092', '101', '10', '14', '16'].map((code) => [
    code,
    code === '061' ? '售车人签约中' : ordSts.text(code),
  ]),
)
/**
 * The codes are the values for purcPayStsList; the second text of a pair is what the user reads.
 */
const payStates = codeTable([
  ['U', '未付款'],
  ['P', '部分付款'],
  ['S', '付款完成'],
  ['N', '付款取消'],
])
const signedOrNot = codeTable([
  ['Y', '已签署'],
  ['N', '未签署'],
])
/**
 * Runs from a partnership not yet started to one that is done, with cancelled in between.
 */
const partnerStates = codeTable([
  ['NO_COPARTNER', '合车未发起'],
  ['COPARTNER_AUDIT', '信息审核中'],
  ['IN_COPARTNER', '合车中'],
  ['TO_SETTLE_COPARTNER', '合车待结算'],
  ['COPARTNER_CANCEL', '合车已取消'],
  ['SETTLE_COPARTNER_AUDIT', '结算审核中'],
  ['IN_SETTLE_COPARTNER', '结算打款中'],
  ['COPARTNER_DONE', '合车完成'],
])
/**
 * NOT_INIT reads 未提交 here and 未发起 in workshopStates, so the two tables can't be merged.
 */
const recheckStates = codeTable([
  ['NOT_INIT', '未提交'],
  ['RECHECK_FAILED', '不通过'],
  ['RECHECK_SUC', '通过'],
])
const workshopStates = codeTable([
  ['NOT_INIT', '未发起'],
  ['MT_PROCESSING', '整备中'],
  ['MT_END', '已整备'],
])

/**
 * keepsDepartment touches the purchase department alone; the sales department has no `kept` mark.
 */
export function useFilterSections({ keepsDepartment }: { keepsDepartment: boolean }): FilterSection<CarOrderQuery>[] {
  const user = useUserStore()
  const { brokers, traders, tags, carSources, customerSources } = useCarChoices()
  // One lookup serves both the purchase and the sales department, so their choices are the same.
  const departments = useOptions(() => searchDept(), { value: 'deptId', text: 'deptName' })
  const dealers = useOptions(getCompInfoList, { value: 'compId', text: 'compName' })

  // The dealer section is of the `screen` kind and brings its own `pick`, so this function has to
  // see to the loading of its choices.
  async function pickDealer(page: Page) {
    // Loads on demand when the dealers aren't ready. If that fails too, it returns undefined and
    // no picker opens.
    if (dealers.state !== 'ready' && !(await dealers.reload())) return
    // useOptions yields `id` and `label`, whereas the picker is given `value` and `text`.
    const list = dealers.options.map(({ id, label }) => ({ value: id, text: label }))
    return pickOption(page, { title: '选择经销商', list })
  }

  // A section with two names in `of` fills two fields, such as the start and end of a date range,
  // or a dealer's id and name.
  return [
    { title: '品牌车型', as: 'text', of: 'carModel', placeholder: '请输入品牌车型关键字' },
    { title: '车架号', as: 'text', of: 'vinNo', placeholder: '请输入车架号后四位' },
    { title: '订单状态', as: 'chips', of: 'ordStsList', from: orderStates },
    { title: '采购部门', as: 'picker', of: 'deptId', from: departments, kept: keepsDepartment },
    { title: '采购付款状态', as: 'chips', of: 'purcPayStsList', from: payStates },
    { title: '销售部门', as: 'picker', of: 'sellDeptId', from: departments },
    { title: '经纪方', as: 'picker', of: 'brokerId', from: brokers },
    { title: '交易方', as: 'picker', of: 'traderId', from: traders },
    { title: '买车人', as: 'text', of: 'carBuyerName', placeholder: '请输入买车人姓名' },
    { title: '卖车人', as: 'text', of: 'carSellerName', placeholder: '请输入卖车人姓名' },
    { title: '交易模式', as: 'chips', of: 'ownerAccPropertyList', from: ownerAccPropertyClass },
    { title: '创建时间', as: 'dates', of: ['createTimeStart', 'createTimeEnd'] },
    { title: '销售时间', as: 'dates', of: ['sellCommitBeginTime', 'sellCommitEndTime'] },
    { title: '车辆交接确认单', as: 'chips', of: 'carHandoverFlgList', from: signedOrNot },
    { title: '废弃车辆展示', as: 'oneChip', of: 'abandonCarIsExistedFlg', from: shownOrNot },
    { title: '结账状态', as: 'oneChip', of: 'checkoutStatus', from: checkoutStatusClass },
    { title: '订单合车状态', as: 'chips', of: 'copartnerStsList', from: partnerStates },
    { title: '车辆来源', as: 'picker', of: 'purcCarSourceId', from: carSources },
    { title: '客户来源', as: 'picker', of: 'sellCustomerSourceId', from: customerSources },
    {
      title: '所属经销商',
      as: 'screen',
      of: ['compId', 'compName'],
      pick: pickDealer,
      // A function, so the user's type is read when the section is asked, not when the list is
      // built.
      show: () => user.userType === '00',
    },
    { title: '车辆标签', as: 'ticks', of: 'tagIdList', from: tags },
    { title: '复检状态', as: 'chips', of: 'recheckStsList', from: recheckStates },
    { title: '整备状态', as: 'chips', of: 'maintainStsList', from: workshopStates },
  ]
}
