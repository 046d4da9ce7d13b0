/*
 * Checks what the presale area offers and shows for given orders: the actions by status and mode,
 * the first form fault, the rows of a batch sale and the papers asked of a buyer. Most tables
 * write the expected outcome as labels or codes joined by spaces, so a wrong order fails as surely
 * as a missing entry. Only the action test needs a store, since the permissions are read from
 * there.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import type { BatchSellOrder } from '@/api/presale/batchSales'
import type { CarBookOrder } from '@/api/presale/preSales'
import { batchSaleInfo } from '@/areas/presale/batchSaleInfo'
import { preSellActions, type PreSellMode } from '@/areas/presale/preSellActions'
import { batchSellBuyerTemplate, carBookFormTemplate } from '@/areas/presale/templates'
import { converFormTemplate, faultOf } from '@/components/car-form-dynamic/formDynamicUtils'
import { visibleActions } from '@/composables/useActionTaps'
import { useUserStore } from '@/store/modules/user'
import { isShown } from '@/utils/formTemplate'
import { expectRows, type Case } from '../support/sheets'

const withCar = { vinNo: '183294', carOrderNo: 'OD1', hasOrdFlag: 'Y' }

// The optional fourth element replaces the default permission list. The two REFUNDED rows differ
// only in that: with the permission 单车利润 is offered, with an empty list nothing is. In the BOOKED
// rows, adding a car brings 单车利润 and takes away 标为已完成.
test.each<[CarBookOrder, PreSellMode, string, permissions?: string[]]>([
  [{ status: 'BOOKED' }, 'view', '新增收款 编辑预售 分配销售员 标为已完成 取消预售'],
  [{ status: 'BOOKED', ...withCar }, 'view', '新增收款 编辑预售 分配销售员 取消预售 单车利润'],
  [{ status: 'CANCEL_AUDIT', ...withCar }, 'view', '取消预售 单车利润'],
  [{ status: 'SELLING', ...withCar, originCarBookOrdNo: 'YS1' }, 'view', '查看原预售 单车利润'],
  [{ status: 'COMPLETED', ...withCar, vinNo: null }, 'view', ''],
  [{ status: 'REFUNDED', ...withCar }, 'view', '单车利润'],
  [{ status: 'REFUNDED', ...withCar }, 'view', '', []],
  [{ status: 'CANCELED', ...withCar }, 'view', ''],
  [{ status: 'REPLACED', ...withCar, newCarBookOrdNo: 'YS2' }, 'view', '查看新预售'],
  [{ status: 'BOOKED', ...withCar, originCarBookOrdNo: 'YS1' }, 'edit', '退出编辑 提交'],
  [withCar, 'create', '提交'],
])('the actions of %o in mode %s', (order, mode, names, permissions = ['car:bicycle:profit']) => {
  // A new store per row keeps permissions from leaking into the next one. It has to be active
  // before the user store is fetched and the actions are worked out.
  setActivePinia(createPinia())
  useUserStore().permissions = permissions
  const offered = visibleActions(preSellActions(order, mode))
  expect(offered.map(({ name }) => name).join(' ')).toBe(names)
})

// The length limits are tried on both sides: a name of 30 characters passes and 31 fails, a source
// of 10 passes and 11 fails. For the phone, 10000000000 passes, while a number starting with 2 is
// refused.
test.each<[CarBookOrder, string | undefined]>([
  [{ vinNo: 'LMC3A8B26N0183294', name: '名'.repeat(30), cusSource: '源'.repeat(10) }, undefined],
  [{ vinNo: '0183294' }, '请输入正确的VIN'],
  [{ carBrandModel: '车'.repeat(101) }, '车型信息不能超过100字'],
  [{ name: '名'.repeat(31) }, '购车人姓名不能超过30字'],
  [{ phone: '23912345678' }, '请输入正确的购车人手机号'],
  [{ phone: '10000000000' }, undefined],
  [{ cusSource: '源'.repeat(11) }, '来源不能超过10字'],
])('the form’s first fault in %o', (typed, fault) => {
  // The valid phone keeps a row about another field from failing on the phone first; a row with
  // its own phone overrides it.
  const form = { phone: '13912345678', ...typed }
  const faults = converFormTemplate(carBookFormTemplate(false)).map((field) => faultOf(field, form, 'qeltFileList'))
  // Takes the first fault in template order, or undefined when no field has one.
  expect(faults.find(Boolean)).toBe(fault)
})

// A received amount of '0.00' is expected as a dash, while 1200.5 keeps its single decimal.
// Without vehicles the section still appears, with a sentence in place of the data.
test.each<Case<BatchSellOrder>>([
  [{ batchSts: 'SELL_AUDIT_BACK' }, ['车辆信息=车辆信息完善后将展示'], ['售车', '签约信息']],
  [
    { batchSts: 'SELL_CANCEL', totalSellPrice: 1200.5, recvDoneAmt: '0.00' },
    ['售车金额=￥ 1200.5', '已到账=-'],
    ['签约信息'],
  ],
  [{ batchSts: 'SELLING', sellSignMethod: 'OFFLINE' }, ['签约信息', '签约方式=线下签约'], ['合同文件']],
  [{ batchSts: 'ORD_FIN', qeltFileRespVoList: [{ fileType: '171', filePathVoList: [] }] }, ['合同文件'], []],
])('the rows of the batch sale %o', (...row) => expectRows(batchSaleInfo, row))

test.each([
  [{ sellType: 'P', ownerFlg: 'Y' }, '147 148'],
  [{ sellType: 'C', perCerType: 'KMCARD', ownerFlg: 'N' }, '181 153 160 161'],
  [{ sellType: 'C', ownerFlg: 'Y', ownerCerType: 'TWCARD' }, '153 182'],
])('the papers of the buyer %o', (buyer, fileTypes) => {
  const shown = batchSellBuyerTemplate.filter((field) => isShown(field, buyer))
  // Shown fields that have no file type add nothing to the list, so only the papers are compared.
  expect(shown.flatMap(({ fileType }) => fileType ?? []).join(' ')).toBe(fileTypes)
})
