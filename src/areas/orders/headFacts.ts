/*
 * Turns an order's base record into labelled facts in three groups. The small helpers return lists
 * of one fact or none, so spreading them leaves no gap where a fact is hidden. The order's
 * purchase type decides between staff and trader on one side and the car merchant's name on the
 * other.
 */
import type { OrdBaseInfoVo } from '@/api/orders/detail'
import { ownerAccPropertyClass } from '@/codes/cars'
import { checkoutStatusClass, ordSts, purcTypClass } from '@/codes/orders'

interface Fact {
  label: string
  text?: string
  help?: string
}

/**
 * A shown fact stays even when its text is missing.
 */
const fact = (label: string, text?: string, shown: unknown = true): Fact[] => (shown ? [{ label, text }] : [])
/**
 * Needs a text as well as the condition.
 */
const filled = (label: string, text?: string, shown = true) => fact(label, text, shown && !!text)

/** Under an order's name: two columns, then what needs the whole width. */
export function headFacts(order: OrdBaseInfoVo): Fact[][] {
  // An operator is named only when different from the buyer or salesperson: if purcOperator equals
  // purcPerson, one fact stands instead of two.
  const own = order.purcTyp === '03'
  return [
    [
      ...fact('订单类型', purcTypClass.text(order.purcTyp) || purcTypClass.text('01')),
      ...fact('订单状态', ordSts.text(order.ordSts)),
      ...fact('采购员', order.purcPerson, own),
      ...fact('销售员', order.salePerson, own),
      ...filled('采购操作员', order.purcOperator, own && order.purcOperator !== order.purcPerson),
    ],
    [
      ...fact('交易模式', ownerAccPropertyClass.text(order.ownerAccProperty)),
      {
        label: '结账状态',
        text: checkoutStatusClass.text(order.checkoutStatus),
        help: '已结账车辆不可发起车辆费用申请、整备申请和整备报销',
      },
      ...filled('采购部门', order.deptName),
      ...filled('销售部门', order.sellDeptName),
      ...filled('销售操作员', order.sellOperator, own && order.sellOperator !== order.salePerson),
    ],
    [
      ...filled('交易方', order.traderName, own),
      ...fact('车商名称', order.carMercNm, !own),
      ...fact('经纪方', order.brokerName, order.ownerAccProperty === 'PRIVATE'),
      ...fact('创建时间', order.createTime),
    ],
  ]
}
