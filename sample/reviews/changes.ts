/*
 * Registers the review tasks 180, 560, 390 and 400: a recheck, a maintenance job, and the
 * cancelling of a purchase or a sale. A kind's seed supplies its first task, its detail builds the
 * answer for the approver, and its decided step writes the outcome back to the car's order. The
 * four routes share one handler, which finds the task from the request body. Kind 560 has no
 * decided step, so deciding it changes nothing here.
 */
import { Hono } from 'hono'
import type { MaintenanceReview, PurchaseCancelReview, RecheckReview, SaleCancelReview } from '@/api/reviews/changes'
import { canCancelPurchase, canCancelSale } from '@/codes/orders'
import { papers } from '../groupPurchase/seeds'
import { daysAgo } from '../kit/time'
import { cancelPurchase, cancelSale } from '../orders/changes'
import { particularsOf } from '../orders/particulars'
import { purchaseOf, saleOf } from '../orders/sides'
import { carOf, infoOf } from '../world/cars'
import { CAR } from '../world/lot'
import { findPayee, PAYEE, STAFF } from '../world/parties'
import { taskKind } from '../world/tasks'
import { answerDetail, created, taskOn } from './headers'
import { buyerOf } from './orders'

taskKind('180', {
  seed: () => [taskOn('showpiece', 11, '复检通过')],
  detail: (c, task): RecheckReview => ({
    ...created(c, task),
    recheckSts: 'RECHECK_SUC',
    recheckContent: '车况与评估报告一致，右前门有一处轻微划痕，无需整备',
    tagList: infoOf(carOf(c, task)).tagList,
    qeltFileRespVos: papers(c, { 300: 'paper-voucher.webp' }),
  }),
  // Only result 'S' touches the car's particulars; after any other result the recheck status stays
  // as it was.
  decided(c, task) {
    if (task.result === 'S') particularsOf(c, carOf(c, task)).recheckSts = 'RECHECK_SUC'
  },
})

taskKind('560', {
  seed: () => [taskOn('inWorkshop', 12, '整备2项，合计3,180.00元')],
  detail: (c): MaintenanceReview => ({
    mtNo: 'ZB20250318000127',
    mtPersonNm: STAFF.sms.nickName,
    mtCompNm: findPayee(c, PAYEE.workshop)?.recName,
    status: 'MT_PROCESSING',
    mtStartTime: daysAgo(12, '09:00:00'),
    exceptEndTime: daysAgo(2, '18:00:00'),
    remark: '先做钣喷，完工后再换电瓶',
    qeltFileRespVoList: papers(c, { 183: 'car-6.webp' }),
    extMaintainDetailVos: [
      {
        itemNm: '钣金喷漆',
        itemAmt: 2600,
        itemRemark: '后保险杠、左后门',
        qeltFileRespVoList: papers(c, { 184: 'car-7.webp' }),
      },
      { itemNm: '更换蓄电池', itemAmt: 580 },
    ],
  }),
})

taskKind('390', {
  seed: () => [taskOn('withoutFiles', 13, '车主未能补齐登记证，取消采购')],
  detail(c, task): PurchaseCancelReview {
    const car = carOf(c, task)
    const { carReplaceFlg, replaceCarBrand, purcPrice, otherPurcFee, ossPurcRemarkFormParms } = purchaseOf(c, car)
    return {
      ...created(c, task),
      purcPerson: car.purcerNickNm,
      carCatetory: car.carCatetory,
      carReplaceFlg,
      replaceCarBrand,
      purcPrice,
      otherPurcFee,
      purcRemarkFormParms: ossPurcRemarkFormParms,
    }
  },
  decided(c, task) {
    const car = carOf(c, task)
    // The order status is checked at the moment of the decision, not when the task was made, so a
    // pass on an order whose status rules out cancelling leaves the purchase as it is.
    if (task.result === 'S' && canCancelPurchase(car.ordSts)) cancelPurchase(c, car)
  },
})

// The task keeps the sale, which leaves the car when it is cancelled.
taskKind<SaleCancelReview>('400', {
  seed(c) {
    const car = carOf(c, CAR.soldByBroker)
    const sale = saleOf(c, car)
    // The price is called buyerPrice in the sale and sellAmt in the review.
    const { buyerPrice: sellAmt, sellCarDeposit, sellCarOtherFee, installmentFlg } = sale
    const change = {
      salePerson: car.sellerNickNm,
      sellRemarkFormParms: sale.ossSellRemarkFormParms,
      buyerInfoVo: { ...buyerOf(sale), qeltFileDtoList: sale.traderPersonFiles },
      sellAmt,
      sellCarDeposit,
      sellCarOtherFee,
      installmentFlg,
    }
    return [{ ...taskOn('soldByBroker', 10, '客户协商退车，取消销售'), change }]
  },
  // The sale's part of the answer comes from task.change and not from saleOf, so it can still be
  // given after cancelSale. Being spread last, it would win over a header field of the same name.
  detail: (c, task) => ({ ...created(c, task), ...task.change }),
  decided(c, task) {
    const car = carOf(c, task)
    if (task.result === 'S' && canCancelSale(car.ordSts)) cancelSale(c, car)
  },
})

export default new Hono()
  .post('/order/mngApp/carRecheckAudit/detail', answerDetail)
  .post('/order/mngApp/ordMaintainAudit/detail', answerDetail)
  .post('/order/mngApp/purcCancel/detailQuery', answerDetail)
  .post('/order/mngApp/sellCancel/detailQuery', answerDetail)
