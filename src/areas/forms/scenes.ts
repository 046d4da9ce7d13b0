import { getFormId } from '@/api/forms'
import { readDesignerForm } from '@/components/car-form/values'
import { refuse } from '@/platform/messages'

const CONTRACT_TITLE = '电子合同补充字段'

/** `answerKey` holds the data in the answer to a template form. */
const scenes = new Map([
  ['PURC_REMARK_PARM', { title: '采购备注', answerKey: 'purcRemarkFormParms' }],
  ['INVENTORY_REMARK_PARM', { title: '出库信息', answerKey: 'inventoryRemarkFormParms' }],
  ['SELL_REMARK_PARM', { title: '销售备注', answerKey: 'sellRemarkFormParms' }],
  ['earnest', { title: CONTRACT_TITLE, answerKey: 'sellDepositContractFormParams' }],
])

export const sceneOf = (code = '') => scenes.get(code) ?? { title: CONTRACT_TITLE, answerKey: 'contractFormParms' }

export const NO_FORM = '公司暂未配置该表单'

/** Nothing when the company defines no form for the scene. */
export async function loadSceneForm(bizSceneCode?: string, templateCode?: string) {
  const formContent = (await getFormId({ bizSceneCode, templateCode }))?.formContent
  if (!formContent) return
  const form = readDesignerForm(formContent) ?? refuse('表单配置有误，请联系管理员')
  return form.fields?.length ? form : undefined
}
