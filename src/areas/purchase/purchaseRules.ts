import { ID_CARD, MOBILE } from '@/utils/patterns'

export interface FieldRule {
  required?: boolean
  pattern?: RegExp
  minLength?: number
  maxLength?: number
  errorMessage: string
}

export const purchaseFormRules = {
  tradeBodyId: { rules: [{ required: true, errorMessage: '请选择交易主体' }] },
  purcTyp: { rules: [{ required: true, errorMessage: '请选择采购方式' }] },
  ownerIdCard: { rules: [{ required: false, errorMessage: '请输入原车主证件号' }] },
  ownerNm: { rules: [{ required: false, errorMessage: '请输入原车主姓名' }] },
  ownerAccProperty: { rules: [{ required: true, errorMessage: '请选择入库后户权性质' }] },
  purcPrice: { rules: [{ required: true, errorMessage: '请输入采购价' }] },
  vinNo: {
    rules: [
      { required: true, errorMessage: '请输入VIN码' },
      { minLength: 17, maxLength: 17, errorMessage: '请输入正确的VIN码' },
    ],
  },
  carBrandModel: { rules: [{ required: true, errorMessage: '请输入品牌型号' }] },
  carNo: { rules: [{ required: true, errorMessage: '请输入车牌号码' }] },
  carVehicleType: { rules: [{ required: true, errorMessage: '请输入车辆类型' }] },
  carBrand: { rules: [{ required: true, errorMessage: '请选择品牌车型' }] },
  legalSignFlg: { rules: [{ required: true, errorMessage: '请选择是否使用法人签约' }] },
  legalNm: { rules: [{ required: true, errorMessage: '请输入法人姓名' }] },
  legalIdCard: { rules: [{ required: true, errorMessage: '请输入法人证件号' }] },
  legalPhone: { rules: [{ required: true, errorMessage: '请输入法人联系电话' }] },
  ownerFlg: { rules: [{ required: true, errorMessage: '请选择是否为车主' }] },
  appeColor: { rules: [{ required: true, errorMessage: '请选择车辆颜色' }] },
  mileage: { rules: [{ required: true, errorMessage: '请输入表显里程' }] },
  firstLicDt: { rules: [{ required: true, errorMessage: '请选择首次上牌日期' }] },
  carProp: { rules: [{ required: true, errorMessage: '请选择车辆性质' }] },
  truckFlg: { rules: [{ required: true, errorMessage: '请选择货运类型' }] },
  fuelTyp: { rules: [{ required: true, errorMessage: '请选择燃料类型' }] },
  engineNo: { rules: [{ required: true, errorMessage: '请输入发动机号' }] },
  sellerTyp: { rules: [{ required: true, errorMessage: '请选择类型' }] },
  sellerName: { rules: [{ required: true, errorMessage: '请输入售车人名称' }] },
  carConditionDamageAmt: { rules: [{ required: true, errorMessage: '请输入车辆状况未告知名誉赔偿金额' }] },
  carAccidentDamageAmt: { rules: [{ required: true, errorMessage: '请输入车辆状况未告知名誉赔偿金额' }] },
  sellerCompCode: {
    rules: [
      { required: true, errorMessage: '请输入售车人证件号' },
      { minLength: 0, maxLength: 32, errorMessage: '统一社会信用代码长度在 0 到 32 ' },
    ],
  },
  sellerIdCrad: {
    rules: [
      { required: true, errorMessage: '请输入售车人证件号' },
      { pattern: ID_CARD, errorMessage: '请输入正确的身份证号' },
    ],
  },
  sellerTel: {
    rules: [
      { required: true, errorMessage: '请输入售车人联系电话' },
      { pattern: /^\d{10,12}$/, errorMessage: '请输入正确的手机号或区号+座机号' },
    ],
  },
  sellerTel1: {
    rules: [
      { required: true, errorMessage: '请输入联系电话' },
      { pattern: MOBILE, errorMessage: '请输入正确的手机号' },
    ],
  },
  sellerAddress: { rules: [{ required: true, errorMessage: '请输入联系地址' }] },
  sellerRecAcctType: { rules: [{ required: true, errorMessage: '请选择收款账户类型' }] },
  sellerCarNo: { rules: [{ required: true, errorMessage: '请输入车牌号码' }] },
  sellerRecAcct: { rules: [{ required: true, errorMessage: '请输入收款银行卡号' }] },
  sellerRecAccts: { rules: [{ required: false, errorMessage: '请输入收款银行卡号' }] },
  sellerRecName: { rules: [{ required: true, errorMessage: '请输入收款人姓名' }] },
  sellerRecIdCardNo: {
    rules: [
      { required: true, errorMessage: '请输入收款人身份证号' },
      { pattern: ID_CARD, errorMessage: '请输入正确的身份证号' },
    ],
  },
  sellerRecPhone: { rules: [{ required: true, errorMessage: '请输入银行卡绑定手机号' }] },
  sellerRecIdCardStDate: { rules: [{ required: true, errorMessage: '请输入有效期起始日' }] },
  sellerRecIdCardEdDate: { rules: [{ required: true, errorMessage: '请输入有效期到期日' }] },
} satisfies Record<string, { rules: FieldRule[] }>
