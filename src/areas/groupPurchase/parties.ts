/*
 * Holds the forms for the seller of a group purchase and for those who receive the money, and
 * builds the rows of the receiver list. The seller's type has the widest effect: it switches the
 * fields of the seller form, and receiverRows reads it again to choose a receiver's screen. The
 * receiver forms branch on the receiver's own account type instead.
 */
import type { CarCtrlPurcOrder, CarCtrlRecInfo, CarCtrlSellerInfo } from '@/api/groupPurchase'
import { PAID_TO, payeeTypesFor, sellerTypClass } from '@/codes/purchase'
import { yesOrNo } from '@/codes/stock'
import type { FormTemplateField } from '@/utils/formTemplate'
import { date, is, only, select, text, tile, title } from './fields'

/**
 * Compared as text, so the leading zero counts. PERSON is also the type a new seller form starts
 * with.
 */
const [PERSON, COMPANY] = ['01', '02']
/**
 * Kept as constants because the seller form asks the same two questions at several places, to keep
 * its fields in reading order.
 */
const person = is('sellerTyp', PERSON)
const company = is('sellerTyp', COMPANY)

/**
 * ownerFlg starts as Y, so the original owner's papers and details stay out until N is chosen.
 */
export const carCtrlSellerTemplate: FormTemplateField<CarCtrlSellerInfo>[] = [
  select('sellerTyp', '售车人类型', sellerTypClass.options, PERSON),
  ...only(company, tile('152', '售车人营业执照')),
  ...only(person, tile('143', '售车人身份证人像面'), tile('144', '售车人身份证国徽面')),
  text('sellerName', '售车人名称'),
  ...only(person, text('sellerIdCrad', '售车人身份证号码')),
  ...only(company, text('sellerCompCode', '统一社会信用代码')),
  text('sellerAddress', '售车人住址'),
  ...only(person, text('sellerTel', '售车人联系电话')),
  ...only(
    company,
    title('公司售车人只支持法人电子签约'),
    tile('222', '法人身份证人像面'),
    tile('223', '法人身份证国徽面'),
    text('legalNm', '法人姓名'),
    text('legalIdCard', '法人身份证号'),
    text('legalPhone', '法人联系电话'),
  ),
  select('ownerFlg', '售车人是否为车主', yesOrNo.options, 'Y'),
  ...only(
    is('ownerFlg', 'N'),
    tile('154', '车主营业执照'),
    tile('145', '车主身份证人像面'),
    tile('146', '车主身份证国徽'),
    text('ownerNm', '原车主名称'),
    text('ownerIdCard', '原车主身份证号码'),
    text('ownerAddr', '原车主住址'),
  ),
]

/**
 * The first option is the preselected one, so the order of the arguments matters. At least one is
 * needed: with none, reading `.value` would throw while the module loads.
 */
const receiverType = (...options: { value: string; label: string }[]) =>
  select('sellerRecAcctType', '收款人类型', options, options[0]!.value)
const account = [
  text('sellerRecName', '收款人名称'),
  text('sellerRecAcct', '收款银行卡号'),
  text('sellerRecBank', '银行卡开户行'),
]

/**
 * Both branches have fields such as sellerRecName under different labels, so their conditions must
 * not overlap, or a name would stand in the form twice.
 */
export const carCtrlRecPersonTemplate: FormTemplateField<CarCtrlRecInfo>[] = [
  receiverType(...payeeTypesFor('03')),
  ...only(
    is('sellerRecAcctType', PAID_TO.seller, PAID_TO.other),
    tile('pos', '收款人身份证人像面'),
    tile('opp', '收款人身份证国徽面'),
    text('sellerRecName', '收款人姓名'),
    text('sellerRecIdCardNo', '收款人身份证号'),
    date('sellerRecIdCardStDate', '身份证有效期起始日'),
    date('sellerRecIdCardEdDate', '身份证有效期到期日'),
    text('sellerRecAcct', '收款银行卡号(一类卡)'),
    text('sellerRecBank', '银行卡开户行'),
    text('sellerRecPhone', '银行卡绑定手机号'),
  ),
  ...only(is('sellerRecAcctType', PAID_TO.offline), ...account),
]

/**
 * Company payment comes first and so becomes the default of receiverType.
 */
export const carCtrlRecCompTemplate: FormTemplateField<CarCtrlRecInfo>[] = [
  // Read only: a company's receiver may be of any type.
  receiverType({ value: PAID_TO.company, label: '企业收款' }, ...payeeTypesFor('03')),
  ...account,
]

/** The rows of the receiver list, each with the screen that shows it. */
export function receiverRows({ recInfoList, sellerInfo }: CarCtrlPurcOrder = {}) {
  // A receiver without a type is compared as an empty text, and a missing list counts as an empty
  // one.
  const ofType = (...types: string[]) =>
    (recInfoList ?? []).filter((one) => types.includes(one.sellerRecAcctType ?? ''))
  // Either the receiver's type or the seller's leads to the company screen: a PAID_TO.seller
  // receiver still opens collComp when sellerTyp is "02".
  function row(receiver: CarCtrlRecInfo, name: string) {
    const asCompany = receiver.sellerRecAcctType === PAID_TO.company || sellerInfo?.sellerTyp === COMPANY
    return { receiver, name, screen: `pages/carGroupBuying/collPerson/${asCompany ? 'collComp' : 'index'}` }
  }
  // Offline and company receivers come before the others, whatever their place in recInfoList;
  // within a group the order of the list stays.
  return [
    ...ofType(PAID_TO.offline, PAID_TO.company).map((one) => row(one, '线下收款')),
    ...ofType(PAID_TO.seller, PAID_TO.other).map((one) =>
      row(one, `${one.sellerRecName ?? ''}（${one.sellerRecBank ?? ''} ${one.sellerRecAcct ?? ''})`),
    ),
  ]
}
