import { test } from 'vitest'
import type { MerchantIdentityAuth } from '@/api/dealers/merchants'
import { merchantSections } from '@/areas/dealers/merchant'
import { expectRows, type Case } from '../support/sheets'

test.each<Case<MerchantIdentityAuth>>([
  [
    { carMercType: 'P', settleAccountType: '11', idNo: '1', carMercProvince: '广东省', carMercCity: '东莞市' },
    ['身份证正面#202', '身份证反面#203', '银行卡正面#205', '结算人姓名=', '门店所在地区=广东省-东莞市', '开户行城市='],
    ['信用代码', '营业', '法人', '结算账户类型', '授权函', '#204'],
  ],
  [
    { carMercType: 'C', settleAccountType: '00', idNo: '1', legalIdCard: '1' },
    ['营业执照#201', '法人身份证正面#202', '开户证明材料#204', '法人信息', '结算账户类型=对公'],
    ['银行卡', '授权函', '结算人'],
  ],
  [{ carMercType: 'I', settleAccountType: '00' }, ['车商类型=个体'], ['#204', '#205']],
  [
    { carMercType: 'C', settleAccountType: '10', idNo: '1', legalIdCard: '2' },
    ['经办授权函#214', '银行卡正面#205', '银行卡预留手机号='],
    ['#204', '#209', '结算人'],
  ],
  [{ carMercType: 'I', settleAccountType: '11' }, ['结算授权函#209', '结算人身份证='], ['#214']],
])('the rows and photos of the merchant %o', (...row) => expectRows(merchantSections, row))
