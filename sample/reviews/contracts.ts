/*
 * Answers the reviews of a changed or re-signed purchase contract (kinds 110 and 230) and of a
 * handover (kind 120). The first two share contractChange, which gathers the car, its purchase and
 * the selling price into one record; 110 then lays the task's own prices over it. Only 110 acts on
 * a decision, through applyPrice.
 */
import { Hono, type Context } from 'hono'
import type { ContractChangeReview, HandOverReview } from '@/api/reviews/contracts'
import { carFilesOf, contractUrl, purchaseOf } from '../orders/sides'
import { carOf, infoOf } from '../world/cars'
import { taskKind, type Task } from '../world/tasks'
import { answerDetail, applied, taskOn } from './headers'
import { signSaleOf } from './orders'
import { applyPrice, priceCut, type PriceCut } from './priceCuts'

function contractChange(c: Context, task: Task): ContractChangeReview {
  const car = carOf(c, task)
  const purchase = purchaseOf(c, car)
  const { purcPrice, otherPurcFee, purcSignMethod } = purchase
  // The car's facts are spread first, so a field named below them takes precedence. A payee is
  // offered as its name, bank and the last four digits of the account number.
  return {
    ...infoOf(car),
    applyTime: task.createTime,
    purcPerson: car.purcerNickNm,
    purcPrice,
    otherPurcFee,
    purcSignMethod,
    previewContractOssUrlMap: { '03': contractUrl(c) },
    purcOfflineContractFileRspVo: purchase.ordFiles,
    signSaleVo: signSaleOf(purchase),
    qeltFileRespVoList: carFilesOf(c, car)?.concat(purchase.traderPersonFiles ?? []),
    payeeDropDownListRspVoList: purchase.recInfoList?.map(({ id, recName, acctBnk, acctNo }) => ({
      id,
      bankInfo: `${recName} ${acctBnk}(${acctNo?.slice(-4)})`,
    })),
    salePerson: car.sellerNickNm,
    buyerPrice: car.prices.sellPrice,
  }
}

// Both prices come from the task, and the second overrides the purcPrice read from the purchase,
// so the review still shows the step from before to after once the order's price has moved.
taskKind<PriceCut>('110', {
  seed: (c) => [priceCut(c, 'consignmentSettling', 12, '寄售合同价', '1500.00')],
  detail: (c, task) => ({
    ...contractChange(c, task),
    oldPurcPrice: task.change!.before,
    purcPrice: task.change!.after,
  }),
  decided: applyPrice,
})

// The contract is signed again at the order's price, so a pass changes nothing.
taskKind('230', {
  seed: () => [taskOn('soldWithTradeIn', 13, '补签采购合同')],
  detail: (c, task) => ({ ...contractChange(c, task), requestSource: 'REPL_PURC' }),
})

taskKind('120', {
  seed: () => [taskOn('sellOutInReview', 14, '车辆交接确认')],
  detail: (c, task): HandOverReview => ({
    ...applied(c, task),
    auditContractVoList: [
      { contractName: '车辆交接确认单', contractPath: contractUrl(c) },
      { contractName: '随车物品清单', contractPath: null },
    ],
  }),
})

export default new Hono()
  .post('/order/mngApp/genBuyContractAudit/detail', answerDetail)
  .post('/order/mngApp/carHandConfAudit/detail', answerDetail)
