import type { OperatorDetails, OperatorDraft } from '@/api/staff'
import { codeTable } from '@/codes/codeTable'
import type { FormTemplateField } from '@/utils/formTemplate'

const statuses = codeTable([
  ['0', '正常'],
  ['1', '停用'],
])

const dataScopes = codeTable([
  ['1', '全部数据权限'],
  ['2', '自定义数据权限'],
  ['3', '本部门数据权限'],
  ['4', '本部门及以下数据权限'],
])

export const operatorTemplate = ({ roles, posts }: OperatorDetails): FormTemplateField<OperatorDraft>[] => [
  { type: 'title', label: '基本信息' },
  { type: 'text', name: 'nickName', label: '操作员姓名', required: true, errorMsg: '请输入操作员姓名' },
  { type: 'text', name: 'userName', label: '登录账号', required: true, errorMsg: '请输入登录账号' },
  // Only the name that the list handed over: typing here would not move the operator.
  { type: 'text', name: 'deptName', label: '部门', disabled: true },
  {
    type: 'select',
    name: 'userType',
    label: '操作员类型',
    required: true,
    isRequestData: true,
    requestInfo: { requestUrl: '/system/dict/data/type/sys_user_type', method: 'get' },
    valueKey: { value: 'dictValue', label: 'dictLabel' },
  },
  {
    type: 'select-multiple',
    name: 'roleIds',
    label: '角色',
    required: true,
    options: roles ?? [],
    labelKey: 'roleName',
    valueKey: 'roleId',
  },
  {
    type: 'select-multiple',
    name: 'postIds',
    label: '岗位',
    options: posts ?? [],
    labelKey: 'postName',
    valueKey: 'postId',
  },
  { type: 'text', name: 'phonenumber', label: '手机号码', inputType: 'number' },
  { type: 'text', name: 'email', label: '邮箱', inputType: 'email' },
  { type: 'select', name: 'status', label: '状态', required: true, options: statuses.options },
  { type: 'title', label: '数据权限' },
  { type: 'select', name: 'dataScope', label: '权限范围', options: dataScopes.options },
  { type: 'title', label: '备注信息' },
  { type: 'text', name: 'remark', label: '备注' },
]

export const operatorRecord = ({ data, roleIds, postIds }: OperatorDetails, deptName = '') => ({
  nickName: '',
  userName: '',
  userType: '',
  phonenumber: '',
  email: '',
  deptId: '',
  remark: '',
  status: '0',
  ...data,
  roleIds: roleIds ?? [],
  postIds: postIds ?? [],
  dataScope: data?.dataScope ?? [],
  deptName,
})
