/*
 * Holds four form definitions as constants and answers with one of them as a JSON string. `field`
 * builds each entry and `choices` numbers its options. The handler looks a form up by scene first
 * and by contract template second, and holds back one of them from companies that lack its
 * feature.
 */
import { Hono } from 'hono'
import type { StoredForm } from '@/api/forms'
import type { DesignerField, DesignerForm } from '@/components/car-form/fields'
import { ok } from './kit/answers'
import { feature } from './kit/company'

type Settings = Partial<Omit<DesignerField, '__config__'>> & { config?: DesignerField['__config__'] }

/**
 * `config` is taken out of the settings so that it merges into `__config__` instead of standing
 * beside it. The later spread wins: a config may replace `tag`, `label` or `showLabel`.
 */
export const field = (
  key: string,
  label: string,
  tag: string,
  { config, ...settings }: Settings = {},
): DesignerField => ({
  __vModel__: key,
  __config__: { tag, label, showLabel: true, ...config },
  ...settings,
})
/**
 * Values are places counted from 1, so reordering labels changes what a stored value means. In
 * `mortgage`, 已解押 comes second and gets 2, the value that `releaseProof` names in `showAtValue`.
 */
const choices = (...labels: string[]) => ({ options: labels.map((label, index) => ({ label, value: index + 1 })) })

const purchaseRemark: DesignerForm = {
  fields: [
    field('referrerPhone', '介绍人电话', 'el-input', {
      config: { regList: [{ pattern: '/^1[3-9]\\d{9}$/', message: '手机号格式错误' }] },
    }),
    field('keyCount', '钥匙数量', 'el-input-number', { config: { required: true } }),
    field('channel', '收车渠道', 'el-select', {
      config: { required: true },
      __slot__: choices('门店置换', '同行批发', '个人车主'),
    }),
    field('mortgage', '抵押情况', 'el-radio-group', {
      config: { required: true },
      __slot__: choices('无抵押', '已解押'),
    }),
    field('papers', '随车资料', 'el-checkbox-group', {
      __slot__: choices('保养手册', '购车发票', '交强险保单', '完税证明'),
      min: 1,
      max: 3,
    }),
    field('insuredUntil', '保险到期日', 'el-date-picker', { type: 'date' }),
    field('warranty', '延保期限', 'el-date-picker', { type: 'daterange', format: 'yyyy-MM-dd' }),
    field('handOverAt', '交车时间', 'el-time-picker'),
    field('inspection', '验车时段', 'el-time-picker', { 'is-range': true }),
    field('note', '其他说明', 'el-input', { type: 'textarea' }),
    field('releaseProof', '解押证明', 'el-upload', {
      config: { required: true },
      showBy: 'mortgage',
      showAtValue: '^2$',
    }),
  ],
}

const saleRemark: DesignerForm = {
  fields: [
    field('gifts', '随车赠品', 'el-input'),
    field('deliverOn', '约定交车日', 'el-date-picker', { type: 'date' }),
    field('note', '其他说明', 'el-input', { type: 'textarea' }),
  ],
}

const outbound: DesignerForm = {
  fields: [
    field('vinNo', '车架号', 'el-input'),
    field('takenBy', '提车人', 'el-input', { config: { required: true } }),
    field('outReason', '出库事由', 'el-select', { __slot__: choices('销售交车', '同行调车', '外出整备') }),
  ],
}
/**
 * Has to run at load: `feature` also registers the name, and `findAccount` turns down a sign-in
 * that leaves out an unregistered one.
 */
const hasOutboundForm = feature('outboundForm')

const contractTerms: DesignerForm = {
  fields: [
    field('handOverPlace', '交车地点', 'el-input', { config: { required: true } }),
    field('otherTerms', '其他约定', 'el-input', { type: 'textarea' }),
  ],
}

/** By scene, or by contract template. The company defines no other. */
const forms = new Map([
  ['PURC_REMARK_PARM', purchaseRemark],
  ['SELL_REMARK_PARM', saleRemark],
  ['INVENTORY_REMARK_PARM', outbound],
  ['PURC_WITH_TERMS', contractTerms],
])

export default new Hono().post('/purcSubmit/getFormId', async (c) => {
  const { bizSceneCode, templateCode } = await c.req.json()
  const form = forms.get(bizSceneCode) ?? forms.get(templateCode)
  // The form is compared by identity, so the check holds under whichever code found it. An unknown
  // code gives null content too.
  return ok<StoredForm>(c, {
    formContent: form && (form !== outbound || hasOutboundForm(c)) ? JSON.stringify(form) : null,
  })
})
