import { watch } from 'vue'
import type { AgentApply } from '@/api/purchase/intake'
import { isPerson, PAID_TO } from '@/codes/purchase'
import type { EditForm } from '@/composables/useEditForm'
import { refuse } from '@/platform/messages'
import { blank } from '@/utils/blanks'
import { toSubmit, type FileSlot } from '@/utils/files/attachments'

/** A purchase as it is typed. */
export interface Intake extends Omit<AgentApply, 'qeltFileDtoList'> {
  photos: FileSlot[]
}

export type IntakeQuery = Partial<Record<'type' | 'compName' | 'defaultOwnerAccProperty', string>>

/** The back end wants all of them, in this order, also those that no slot fills. */
const PHOTO_GROUPS = '101 102 103 104 105 106 107 108 109 110 111 112 138 139 142 143 144 145 146 149 INT OUT'.split(
  ' ',
)

const noCompany = blank('sellerCompCode', 'legalSignFlg', 'legalNm', 'legalIdCard', 'legalPhone')
const noPerson = {
  ...blank('sellerIdCrad', 'sellerRecName', 'sellerRecPhone'),
  ...blank('sellerRecIdCardNo', 'sellerRecIdCardStDate', 'sellerRecIdCardEdDate'),
}
export const noBranch = {
  ...blank('selectBankProCity', 'settleAccountProvince', 'settleAccountCity'),
  ...blank('sellerRecBrBank', 'sellerRecBrBankNo', 'selectSubbranchBank'),
}

export const newIntake = ({ type, compName, defaultOwnerAccProperty }: IntakeQuery): Intake => ({
  ...blank('tradeBodyId', 'purcPrice', 'otherPurcFee', 'templateCode', 'contractFormParms'),
  ...blank('vinNo', 'carBrandModel', 'carNo', 'carVehicleType', 'registrationNo', 'engineNo'),
  ...blank('carBrand', 'carModelId', 'appeColor', 'mileage', 'firstLicDt', 'carProp'),
  compName,
  purcTyp: type || '02',
  ownerAccProperty: defaultOwnerAccProperty || 'PUBLIC',
  truckFlg: '0',
  // Only the start: the picker doesn't offer it.
  fuelTyp: '01',
  ordCnlQryVos: [],
  photos: [],
  signSaleVo: {
    ...noCompany,
    ...noPerson,
    ...noBranch,
    ...blank('sellerName', 'sellerTel', 'sellerAddress', 'ownerNm', 'ownerIdCard', 'sellerRecAcct', 'sellerRecBank'),
    ...blank('sellerCarNo', 'carConditionDamageAmt', 'carAccidentDamageAmt', 'carConditionInfos'),
    sellerTyp: '01',
    legalSignFlg: 'N',
    ownerFlg: 'Y',
    sellerRecAcctType: type === '02' ? PAID_TO.dealer : PAID_TO.seller,
  },
})

/** The seller as a form of its own, whose checks run with those of the purchase. */
export const sellerOf = (intake: EditForm<Intake>) => ({
  form: intake.form.signSaleVo,
  attach: ({ check }: { check?(): unknown }) => intake.attach({ check }),
})

/** Numbers that are compared letter by letter. After the render: an input shows only a value that has changed since. */
export function writeCapitals<Key extends string>(record: Record<Key, string>, ...keys: Key[]) {
  for (const key of keys)
    watch(
      () => record[key],
      (text) => (record[key] = text.toUpperCase()),
      { flush: 'post' },
    )
}

/** What no single row can tell. */
export function checkIntake({ signSaleVo: seller, templateCode }: Intake) {
  if (!isPerson(seller)) return
  const isPayee =
    seller.sellerRecName.trim() === seller.sellerName.trim() && seller.sellerRecIdCardNo === seller.sellerIdCrad
  if (seller.sellerRecAcctType === PAID_TO.seller && !isPayee) refuse('收款人信息与售车人信息不一致')
  if (!templateCode) refuse('请选择电子合同')
}

export const toAgentApply = ({ photos, signSaleVo: seller, ...purchase }: Intake): AgentApply => ({
  ...purchase,
  qeltFileDtoList: toSubmit(photos, PHOTO_GROUPS),
  signSaleVo: isPerson(seller)
    ? { ...seller, ...noCompany }
    : { ...seller, ...noPerson, sellerRecName: seller.sellerName, sellerRecAcctType: PAID_TO.company },
})
