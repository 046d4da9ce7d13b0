import type { WorkOrder } from '@/api/dealers/opening'
import { productClass } from '@/codes/dealers'

/** Where a work order stands and what is to be done; some states have nothing to say. */
export function standingOf(order: WorkOrder): { heading: string; text: string; failed?: boolean } | undefined {
  const product = productClass.text(order.productCode)
  const remark = order.auditRemark ?? ''
  return {
    P: { heading: '经销商开通审核中', text: '经销商信息审核中，请耐心等待' },
    S: { heading: `经销商开通成功${product}产品`, text: `经销商已开通${product}产品，请联系经销商使用。` },
    ACCRE_TO_SIGN: {
      heading: '授权书签约信息',
      text: '请联系经销商法人完成授权委托书电子签约或线下签约后上传纸质合同照片',
    },
    TO_SIGN: { heading: '经销商签约信息', text: '请联系经销商授权人完成电子签约' },
    TO_SUBMIT: {
      heading: '经销商开通信息',
      text: `客户(${order.compName ?? ''})自行注册岫禾澜舟，系统已为您创建工单，请联系并协助客户开通全部权限`,
    },
    BACK: { heading: '退回信息', text: `回退说明：${remark}`, failed: true },
    F: { heading: '拒绝信息', text: `拒绝说明：${remark}`, failed: true },
  }[order.status ?? '']
}

export const menuOf = ({ status }: WorkOrder) =>
  (
    [
      ['开通取消', status !== 'S' && status !== 'CANCEL'],
      ['修改资料', status === 'TO_SIGN'],
      ['重新提交', status === 'F' || status === 'CANCEL'],
      ['更换套餐', status === 'TO_SIGN' || status === 'S'],
    ] as const
  ).flatMap(([name, offered]) => (offered ? name : []))
