import type { Rule } from '@/composables/useChecks'
import { AMOUNT } from '@/utils/amountEntry'
import { ID_CARD, MOBILE, NUMBER } from '@/utils/patterns'

const idCard = [ID_CARD, '请输入正确的身份证号'] as const

/** Of the purchase and of its seller. A rule counts only for a row that asks for its check. */
export const purchaseFormRules = {
  tradeBodyId: { required: '请选择交易主体' },
  purcTyp: { required: '请选择采购方式' },
  ownerAccProperty: { required: '请选择入库后户权性质' },
  purcPrice: { required: '请输入采购价', pattern: AMOUNT },
  actualPurcPrice: { pattern: AMOUNT },
  vinNo: { required: '请输入VIN码', pattern: [/^.{17}$/, '请输入正确的VIN码'] },
  carBrandModel: { required: '请输入品牌型号' },
  carNo: { required: '请输入车牌号码' },
  carVehicleType: { required: '请输入车辆类型' },
  carBrand: { required: '请选择品牌车型' },
  appeColor: { required: '请选择车辆颜色' },
  mileage: { required: '请输入表显里程', pattern: [NUMBER, '请输入正确的表显里程'] },
  firstLicDt: { required: '请选择首次上牌日期' },
  carProp: { required: '请选择车辆性质' },
  truckFlg: { required: '请选择货运类型' },
  fuelTyp: { required: '请选择燃料类型' },
  engineNo: { required: '请输入发动机号' },

  sellerTyp: { required: '请选择类型' },
  sellerName: { required: '请输入售车人名称' },
  sellerIdCrad: { required: '请输入售车人证件号', pattern: idCard },
  sellerCompCode: { required: '请输入售车人证件号', pattern: [/^.{0,32}$/, '统一社会信用代码长度在 0 到 32 '] },
  sellerTel: { required: '请输入售车人联系电话', pattern: [/^\d{10,12}$/, '请输入正确的手机号或区号+座机号'] },
  sellerTel1: { required: '请输入联系电话', pattern: [MOBILE, '请输入正确的手机号'] },
  sellerAddress: { required: '请输入联系地址' },
  sellerCarNo: { required: '请输入车牌号码' },
  legalSignFlg: { required: '请选择是否使用法人签约' },
  legalNm: { required: '请输入法人姓名' },
  legalIdCard: { required: '请输入法人证件号' },
  legalPhone: { required: '请输入法人联系电话' },
  ownerFlg: { required: '请选择是否为车主' },
  carConditionDamageAmt: { required: '请输入车辆状况未告知名誉赔偿金额' },
  carAccidentDamageAmt: { required: '请输入车辆状况未告知名誉赔偿金额' },

  sellerRecAcctType: { required: '请选择收款账户类型' },
  sellerRecAcct: { required: '请输入收款银行卡号' },
  sellerRecName: { required: '请输入收款人姓名' },
  sellerRecIdCardNo: { required: '请输入收款人身份证号', pattern: idCard },
  sellerRecIdCardStDate: { required: '请输入有效期起始日' },
  sellerRecIdCardEdDate: { required: '请输入有效期到期日' },
  sellerRecPhone: { required: '请输入银行卡绑定手机号' },
} satisfies Record<string, Rule<unknown>>
