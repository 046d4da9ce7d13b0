import type { BatchSellBuyer } from '@/api/presale/batchSales'
import type { CarBookOrder, CarBookRecInfo } from '@/api/presale/preSales'
import { idTypeOptions } from '@/codes/people'
import { preSellStatus, recStatus, recTyp } from '@/codes/presale'
import { yesOrNo } from '@/codes/stock'
import type { FormTemplateField, TemplateField } from '@/utils/formTemplate'

type More<Key extends string = never> = Partial<TemplateField<Key>>

const title = (label: string): TemplateField<never> => ({ type: 'title', label })
const text = <Key extends string>(name: Key, label: string, more?: More<Key>): TemplateField<Key> => ({
  type: 'text',
  name,
  label,
  placeholder: more?.disabled ? '' : '请输入',
  ...more,
})
const select = <Key extends string>(
  name: Key,
  label: string,
  options?: readonly object[],
  more?: More<Key>,
): TemplateField<Key> => ({
  type: 'select',
  name,
  label,
  options,
  ...more,
})
const atMost = (length: number, what: string): More => ({
  regExp: `^[\\s\\S]{0,${length}}$`,
  errorMsg: `${what}不能超过${length}字`,
})

export const carBookFormTemplate = (vinLocked: boolean): FormTemplateField<CarBookOrder>[] => [
  title('预售信息'),
  text('vinNo', 'VIN', { inputType: 'vinNo', placeholder: '请输入完整vin码或后6位', disabled: vinLocked }),
  text('carBrandModel', '车型信息', { inputType: 'name', ...atMost(100, '车型信息') }),
  text('carEstSellAmt', '预估售价', { inputType: 'money' }),
  text('bookSellerNm', '预售人', { disabled: true }),
  text('sellerName', '销售员', { disabled: true }),
  select('status', '状态', preSellStatus.options, { disabled: true, placeholder: '' }),
  text('remark', '备注'),
  title('购车人信息'),
  text('name', '购车人姓名', atMost(30, '购车人姓名')),
  text('phone', '购车人手机号', { inputType: 'phone', required: true, errorMsg: '请输入正确的购车人手机号' }),
  select('perCerType', '证件类型', idTypeOptions),
  text('idCardNo', '购车人身份证号'),
  select('sellCustomerSourceId', '客户来源', [], {
    isRequestData: true,
    requestInfo: {
      requestUrl: '/customer/sourceConfig/qryList',
      method: 'get',
      params: [
        { name: 'deleteFlg', defaultValue: '1' },
        { name: 'status', defaultValue: '1' },
        { name: 'sourceType', defaultValue: 'CUSTOMER_SOURCE' },
      ],
    },
    valueKey: { label: 'sourceName', value: 'id' },
  }),
  text('cusSource', '客户来源备注', atMost(10, '来源')),
]

/** `fixed`: a collection has been made for its type and amount. */
export const carBookRecTemplate = ({
  editing,
  fixed,
}: Record<'editing' | 'fixed', boolean>): FormTemplateField<CarBookRecInfo>[] => [
  title('收款信息'),
  select('recTyp', '类型', recTyp.options, { required: true, disabled: fixed }),
  text('recAmount', '金额', { inputType: 'money', required: true, disabled: fixed }),
  ...(editing ? [] : [select('status', '状态', recStatus.options.slice(0, 5), { disabled: true })]),
  text('remark', '备注'),
]

const file = <Key extends string>(label: string, fileType: string, more: More<Key>): TemplateField<Key> => ({
  type: 'file',
  label,
  fileType,
  ...more,
})
const shownAt = <Key extends string>(showBy: Key, codes: string): More<Key> => ({ showBy, showAtValue: `^(${codes})$` })
const buyerKinds = [
  { value: 'P', label: '个人' },
  { value: 'C', label: '企业' },
]
const [person, firm, otherOwner] = [shownAt('sellType', 'P'), shownAt('sellType', 'C'), shownAt('ownerFlg', 'N')]
const toSignOnline: More<'sellSignMethod'> = { requiredBy: 'sellSignMethod', requiredAtValue: 'ONLINE' }

/** Only ever read, so it has nothing that serves the filling in: no recognition, no branch picker. */
export const batchSellBuyerTemplate: FormTemplateField<BatchSellBuyer>[] = [
  title('买方信息'),
  select('sellType', '类型', buyerKinds, { defaultValue: 'P', required: true }),
  select('perCerType', '证件类型', idTypeOptions, { defaultValue: 'IDCARD' }),
  file('购车人身份证正面', '147', { ...person, ...toSignOnline }),
  file('购车人身份证反面', '148', { ...person, ...toSignOnline }),
  file('手持证件照', '181', shownAt('perCerType', 'TWCARD|KMCARD')),
  text('perName', '姓名', { ...person, ...toSignOnline }),
  text('perIdCard', '身份证', { ...person, ...toSignOnline }),
  text('perPhone', '联系电话', { ...person, ...toSignOnline }),
  file('营业执照', '153', firm),
  text('compName', '公司名称', { ...firm, ...toSignOnline }),
  text('buyerCompCode', '统一社会信用代码', { ...firm, ...toSignOnline }),
  text('accountNo', '银行账号', firm),
  text('acctBnk', '开户银行', firm),
  text('accountCity', '开户行城市', firm),
  text('acctBrBnk', '开户银行支行', firm),
  select('legalSignFlg', '是否使用法人签约', yesOrNo.options, { ...firm, defaultValue: 'N', required: true }),
  text('legalNm', '法人姓名', { ...firm, ...toSignOnline }),
  text('legalIdCard', '法人证件号', { ...firm, ...toSignOnline }),
  text('legalPhone', '法人联系电话', { ...firm, ...toSignOnline }),
  select('ownerFlg', '购车人是否为过户人', yesOrNo.options, { defaultValue: 'Y', required: true }),
  select('ownerCerType', '证件类型', idTypeOptions, { ...otherOwner, defaultValue: 'IDCARD', required: true }),
  text('address', '购车人联系住址', toSignOnline),
  text('compPhone', '公司电话', { ...firm, ...toSignOnline }),
  text('ownerNm', '过户人名称', otherOwner),
  text('ownerIdCard', '过户人证件号', otherOwner),
  text('ownerAddr', '过户人住址', otherOwner),
  file('过户人身份证正面', '160', otherOwner),
  file('过户人身份证反面', '161', otherOwner),
  file('手持证件照', '182', shownAt('ownerCerType', 'TWCARD|KMCARD')),
]
