import { codeTable } from './codeTable'
import { yesOrNo } from './stock'

export const productClass = codeTable([
  ['PRO', '定制版'],
  ['STD', '标准版'],
])

export const openTypClass = codeTable([
  ['TY', '特约开通'],
  ['FZ', '辅助开通'],
  ['ZK', '自行开通'],
])

export const workOrderTypeClass = codeTable([
  ['CREATE', '开通'],
  ['EDIT', '修改'],
])

export const packageTypeClass = codeTable([
  ['P1', '套餐一'],
  ['P2', '套餐二'],
])

export const compTypeClass = codeTable([
  ['C', '企业'],
  ['I', '个体'],
])

export const cardTypeClass = codeTable([['0', '居民身份证']])

export const authFlgClass = yesOrNo

export const accountTypeClass = codeTable([
  ['00', '对公'],
  ['10', '对私法人'],
])

/** A work order's state in titles and in the audit. Its card has other words. */
export const checkStatus = codeTable([
  ['I', '初始化'],
  ['P', '审核中'],
  ['BACK', '审核回退'],
  ['F', '审核拒绝'],
  ['TO_SIGN', '经销商待签约'],
  ['TO_PAY', '经销商待付款'],
  ['S', '开通已完成'],
  ['AUDIT_S', '审核通过'],
  ['CANCEL', '开通取消'],
  ['ACCRE_TO_SIGN', '授权书待签约'],
])

const operating = [
  ['1', '已启用', 'status-primary'],
  ['0', '已停用', 'status-canceled'],
  ['-1', '欠费', 'status-error'],
  ['2', '待开通', 'status-warning'],
] as const

export const operatingStatus = codeTable(operating)

/** Of a dealer that registered itself. The same letters are other states in a work order. */
export const registrationStatus = codeTable([
  ['P', '认证中', 'status-warning'],
  ['F', '认证拒绝', 'status-error'],
  ['S', '认证通过', 'status-success'],
])

/** The badge of a dealer's card: the state of its account, or of the work order that opens it. */
export const dealerCardStatus = codeTable([
  ...operating,
  ['I', '初始化', 'status-primary'],
  ['P', '审核中', 'status-warning'],
  ['BACK', '审核回退', 'status-error'],
  ['F', '审核拒绝', 'status-error'],
  ['TO_SIGN', '合作协议待签约', 'status-primary'],
  ['TO_PAY', '经销商待付款', 'status-primary'],
  ['S', '开通已完成', 'status-success'],
  ['AUDIT_S', '审核通过', 'status-success'],
  ['CANCEL', '开通取消', 'status-canceled'],
  ['TO_SUBMIT', '待提交', 'status-warning'],
  ['ACCRE_TO_SIGN', '授权书待签约', 'status-warning'],
])

const services = (years: number) => [
  `1、SAAS系统使用${years}年`,
  '2、系统功能定制',
  `3、合同定制50份/${years}年`,
  '4、顾问式咨询服务（主要方向：财税法、合规、经营模式梳理、精细化管理）',
  '5、定期驻店培训',
]

/** The service packages of 定制版. */
export const rechargeConfigList = [
  {
    id: 'P1',
    price: '首年促销价5800元',
    regular: '第2年、第三年恢复原价19800元',
    saving: '首年立省14000元',
    services: services(1),
  },
  { id: 'P2', price: '3年促销价20000元', regular: '原价：59400元', saving: '三年立省39400元', services: services(3) },
]

/** Of a merchant's identity. A decision says "S" for "2" and "F" for "3". */
export const merchantStatus = codeTable([
  ['1', '待审核', 'status-warning'],
  ['2', '已通过', 'status-success'],
  ['3', '已回退', 'status-error'],
])

export const settleAccountTypeClass = codeTable([
  ['00', '对公'],
  ['10', '对私法人结算'],
  ['11', '对私非法人结算'],
])

/** How a customer came to register. */
export const regTypClass = codeTable([
  ['YQ', '邀请注册', 'status-success'],
  ['ZX', '自行注册', 'status-primary'],
])
