/*
 * Checks which rows the review sheets show for a purchase and for a sale, and which contract link
 * they open. Each case gives a partial order, the texts that must appear, written as label or
 * label=value, and the texts that must not; `expectRows` compares them with the sheet. An empty
 * order comes first in both tables and fixes what shows by default.
 */
import { describe, expect, test } from 'vitest'
import type { PurcAuditOrder, SellAuditOrder } from '@/api/reviews/orders'
import { orderDetail, contractOf as purchaseContract } from '@/areas/reviews/purchaseForm'
import { contractOf as saleContract, sellDetail } from '@/areas/reviews/saleForm'
import { expectRows, type Case } from '../support/sheets'

describe('a purchase under review', () => {
  const payees = { payeeDropDownListInfoRspVoList: [{ bankInfo: '甲 澜江银行' }] }
  const person = { sellerTyp: '01', sellerCerType: 'IDCARD' }

  // Amounts differ in what zero does: a fee of '0.00' drops its row, while a deduction of 0 is
  // shown as 0. The price is neither rounded nor grouped, so 1234567.899 stays as it is. A remark
  // and its form parameters give two rows under one label.
  test.each<Case<PurcAuditOrder>>([
    [{}, ['卖方信息', '机动车登记证#108'], ['收款信息', '#142', '#170', '经纪方', '采购备注', '合同', '车辆来源']],
    [{ signSaleVo: { sellerTyp: 'P' }, ...payees }, ['卖方信息'], ['收款信息', '澜江银行', '售车人', '#149']],
    [{ purcPrice: 1234567.899, otherPurcFee: '0.00' }, ['采购价(元)=1234567.899'], ['其他采购费用']],
    [{ carReplaceFlg: 'Y', replaceCarPurcDdtAmt: 0 }, ['采购抵扣金额(元)=0'], []],
    [{ partnershipCarFlg: 'Y' }, ['合伙信息=点击查看', '采购付款金额(元)='], ['打款方式']],
    [{ purcRemark: '急', purcRemarkFormParms: {} }, ['采购备注=急', '采购备注=点击查看'], []],
    [{ purcSignMethod: 'OFFLINE', ownerAccProperty: 'PRIVATE' }, ['车辆采购合同', '经纪方='], ['电子合同预览']],
    [{ carCatetory: 'NEW_CAR', carBusinessInsureFlg: 'N' }, ['新车合格证#170', '商业险=无'], ['#142', '商业险到期']],
    [{ signSaleVo: person, ...payees }, ['售车人身份证人像面#143', '甲 澜江银行=点击查看'], ['手持', '车主名称']],
    [{ signSaleVo: { sellerTyp: '01' } }, ['类型=个人', '手持证件照#179'], ['营业执照']],
    [
      { signSaleVo: { ...person, ownerFlg: 'N', ownerNm: '乙' } },
      ['车主名称=乙', '营业执照#154', '手持证件照#180'],
      [],
    ],
    [
      { purcSignMethod: 'ONLINE', signSaleVo: { sellerTyp: '02', ownerFlg: 'N' } },
      ['类型=公司', '法人身份证国徽面#223', '法人名称=', '车主身份证人像面#145'],
      ['手持', '证件类型'],
    ],
    [{ signSaleVo: { sellerTyp: '02', legalSignFlg: 'N' } }, ['营业执照#152', '收款信息'], ['法人名称', '#222']],
  ])('%j', (...row) => expectRows(orderDetail, row))
})

describe('a sale under review', () => {
  // With these fields alone the trade-in is shown but its deduction is not; that row also needs
  // `purcReplaceCarInfo`, even if the price in there is 0.
  const tradeIn = { purcReplaceCarFlg: 'Y', replaceCarSellDdtAmt: 38000.5 }

  // Two flags share a name. The order's own decides whether the instalment row appears, the
  // buyer's gives its value and brings the down payment: '-1' with 'Y' hides the row but shows a
  // down payment of 0, and 'Y' with 'N' shows 否 without one. A deposit of 5000 becomes 5,000.00,
  // one of 0 an empty value.
  test.each<Case<SellAuditOrder>>([
    [{}, ['基本信息', '姓名=', '手持证件照#181', '售价(元)'], ['车辆类别', '#108', '品牌车型', '交易', '出售备注']],
    [{ vinNo: 'V', appeColor: '18' }, ['行驶证#142', '车辆颜色=其他'], ['车身类型', '#178']],
    [{ buyerInfoVo: { sellCarDeposit: 5000, sellCarOtherFee: 0 } }, ['销售定金(元)=5,000.00', '其他销售收入项='], []],
    [{ buyerInfoVo: { sellCarDeposit: 0 } }, ['销售定金(元)='], []],
    [tradeIn, ['是否为置换车=是'], ['销售抵扣金额']],
    [{ ...tradeIn, purcReplaceCarInfo: { purcPrice: 0 } }, ['销售抵扣金额(元)=38000.5', '采购车金额=0'], []],
    [{ installmentFlg: '-1', buyerInfoVo: { installmentFlg: 'Y', downPayment: 0 } }, ['首付金额(元)=0'], ['是否分期']],
    [{ installmentFlg: 'Y', buyerInfoVo: { installmentFlg: 'N' } }, ['是否分期=否'], ['首付']],
    [
      { buyerInfoVo: { sellType: 'P', perCerType: 'IDCARD', ownerFlg: 'N', ownerCerType: 'IDCARD', ownerNm: '乙' } },
      ['过户人名称=乙', '过户人身份证反面#161'],
      ['手持', '公司'],
    ],
    [
      { buyerInfoVo: { sellType: 'C', ownerFlg: 'N', sellSignMethod: 'ONLINE' } },
      ['类型=企业', '购车人住址=', '手持证件照#182', '法人身份证人像面#224', '定金电子合同预览'],
      ['过户人名称', '证件类型', '法人名称', '销售全款合同'],
    ],
    [
      { buyerInfoVo: { sellType: 'C', legalSignFlg: 'Y', sellSignMethod: 'OFFLINE' } },
      ['法人名称=', '销售全款合同'],
      ['#224', '#160', '电子合同预览'],
    ],
  ])('%j', (...row) => expectRows(sellDetail, row))
})

test.each([
  ['N', 'signed', 'signed'],
  ['N', null, 'preview'],
  ['Y', 'signed', 'preview'],
  [undefined, 'signed', 'preview'],
])('signing anew %s, with the contract %s, opens %s', (flag, signed, opened) => {
  // The same link stands under both keys, so one table serves purchase and sale. It is opened when
  // the flag is exactly 'N' and the link exists; an undefined flag leads to the preview.
  const signSuccContractOssUrlMap = { '03': signed, '04': signed }
  const purchase = { resignPurcContractFlg: flag, signSuccContractOssUrlMap, previewContractUrl: 'preview' }
  const sale = { resignSellContractFlg: flag, signSuccContractOssUrlMap, previewContractOssUrlMap: { '04': 'preview' } }
  expect([purchaseContract(purchase), saleContract(sale, '04')]).toEqual([opened, opened])
  // A key found in neither map gives nothing, and '041' must not be matched by its beginning '04'.
  expect(saleContract(sale, '041')).toBeUndefined()
})
