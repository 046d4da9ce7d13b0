import { Hono } from 'hono'
import type { FormValues, OrderScene, RemarkChange, StoredForm } from '@/api/forms'
import type { DesignerField, DesignerForm } from '@/components/car-form/fields'
import { ok, refused } from './kit/answers'
import { perCompany } from './kit/company'
import { storedPicture } from './kit/pictures'

type Settings = Partial<Omit<DesignerField, '__config__'>> & { config?: DesignerField['__config__'] }

const field = (key: string, label: string, tag: string, { config, ...settings }: Settings = {}): DesignerField => ({
  __vModel__: key,
  __config__: { tag, label, showLabel: true, ...config },
  ...settings,
})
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

/** The company defines no form for any other scene. */
const forms = new Map([['PURC_REMARK_PARM', purchaseRemark]])

interface Remark extends OrderScene {
  values: FormValues
  /** A change that waits for its approval. */
  change?: { procInsId: string; values: FormValues }
}

const remarks = perCompany('order remarks', (c): Remark[] => {
  // Lists come back as text, as they do from the real back end.
  const values = { keyCount: '1', channel: '1', mortgage: '[1]', papers: '[1, 3]', insuredUntil: '2025年11月08日' }
  const changed = {
    ...values,
    keyCount: '2',
    mortgage: '[2]',
    note: '[补] 车主找到了备用钥匙',
    formFileRespVoList: [{ fileType: 'releaseProof', filePathVoList: [storedPicture(c, 'car-2.webp')] }],
  }
  const bizSceneCode = 'PURC_REMARK_PARM'
  return [
    { carOrderNo: 'OD20250326001702', bizSceneCode, values },
    { carOrderNo: 'OD20250328001746', bizSceneCode, values, change: { procInsId: 'PI1746', values: changed } },
  ]
})

const isOf = (scene: OrderScene) => (remark: Remark) =>
  remark.carOrderNo === scene.carOrderNo && remark.bizSceneCode === scene.bizSceneCode
const inFlow = (instanceId: string) => (remark: Remark) => !!remark.change && remark.change.procInsId === instanceId

export default new Hono()
  .post('/purcSubmit/getFormId', async (c) => {
    const form = forms.get((await c.req.json()).bizSceneCode)
    return ok<StoredForm>(c, { formContent: form ? JSON.stringify(form) : null })
  })
  .post('/order/mngApp/ordParam/detail', async (c) =>
    ok(c, { ordRemarkParams: remarks(c).find(isOf(await c.req.json()))?.values }),
  )
  .post('/order/mngApp/ordParam/update', async (c) => {
    const body = await c.req.json<OrderScene & { ordRemarkFormParms: FormValues }>()
    const remark = remarks(c).find(isOf(body))
    if (!remark) return refused(c, '订单不存在')
    if (remark.change) return refused(c, '该备注的修改正在审核中')
    remark.change = { procInsId: `PI${body.carOrderNo.slice(-4)}`, values: body.ordRemarkFormParms }
    return ok(c)
  })
  .post('/order/mngApp/ordRemarkParamUpd/detailQuery', async (c) => {
    const remark = remarks(c).find(inFlow((await c.req.json()).instanceId))
    if (!remark) return refused(c, '该审核已结束')
    return ok<RemarkChange>(c, { oldOrdRemarkFormParms: remark.values, ordRemarkFormParms: remark.change?.values })
  })
  .post('/order/mngApp/revokeFlow', async (c) => {
    const remark = remarks(c).find(inFlow((await c.req.json()).instanceId))
    if (!remark) return refused(c, '该审核已结束')
    delete remark.change
    return ok(c)
  })
