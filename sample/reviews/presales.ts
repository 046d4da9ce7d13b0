import { Hono, type Context } from 'hono'
import type { BatchSaleReview, PreSaleReview, PreSaleSigningReview } from '@/api/reviews/presales'
import { withId } from '../kit/rows'
import { minutesAfter } from '../kit/time'
import { contractUrl } from '../orders/sides'
import { batchSales } from '../presale/batchSales'
import { BATCH, PRESALE } from '../presale/numbers'
import { preSaleOf, type PreSale } from '../presale/seeds'
import { customerSources, findEmployee, tradingBodies } from '../world/parties'
import { taskKind, type Decision, type Task } from '../world/tasks'
import { answerDetail, applied, created, signingOf } from './headers'

const traderName = tradingBodies[0]!.name

export const onPreSale = ({ carBookOrdNo, carOrderNo, name }: PreSale, subject: string) => ({
  bizNo: carBookOrdNo,
  carOrderNo,
  row: { taskSummarize: `${subject}，购车人${name ?? ''}` },
})

function seeded(c: Context, carBookOrdNo: string, subject: string) {
  const order = preSaleOf(c, { carBookOrdNo })
  return { ...onPreSale(order, subject), createTime: minutesAfter(order.createTime!, 90) }
}

function preSale(c: Context, task: Task): PreSaleReview {
  const { vinNo, ...order } = preSaleOf(c, { carBookOrdNo: task.bizNo })
  return {
    ...order,
    ...created(c, task),
    vinNo: vinNo ?? undefined,
    predictSellTime: order.createTime,
    bookSellerNm: findEmployee(order.bookerId)?.nickName,
    sellerUsrName: findEmployee(order.sellerId)?.nickName,
    cusSource: withId(customerSources, order.sellCustomerSourceId)?.sourceName,
  }
}

export const startPreSaleCancel = taskKind('410', {
  seed: (c) => [seeded(c, PRESALE.cancelAudit, '取消预售')],
  detail: preSale,
  decided: (c, task) =>
    (preSaleOf(c, { carBookOrdNo: task.bizNo }).status = task.result === 'S' ? 'CANCELED' : 'BOOKED'),
})

taskKind<string>('460', {
  seed: (c) => [
    { ...seeded(c, PRESALE.booked, '预售合同电子签约'), change: 'ONLINE' },
    { ...seeded(c, PRESALE.selling, '预售合同线下签约'), change: 'OFFLINE' },
  ],
  detail: (c, task): PreSaleSigningReview => ({ ...preSale(c, task), ...signingOf(c, task.change, '420'), traderName }),
})

const batchOf = (c: Context, number: string) => batchSales(c).find((sale) => sale.carBatchSellNo === number)!

const batchResults: [number: string, result?: Decision][] = [
  [BATCH.inReview],
  [BATCH.returned, 'BACK'],
  [BATCH.finished, 'S'],
]

taskKind('450', {
  seed: (c) =>
    batchResults.map(([bizNo, result]) => {
      const { carNum, createTime } = batchOf(c, bizNo)
      return { bizNo, result, createTime, row: { carNum, taskSummarize: `批量出售${bizNo}` } }
    }),
  detail(c, task): BatchSaleReview {
    const sale = batchOf(c, task.bizNo)
    return {
      ...sale,
      ...applied(c, task),
      batchSellerName: traderName,
      sellTotalAmt: sale.totalSellPrice,
      sellRemarkFormParms: sale.ossSellRemarkFormParms,
      sellOfflineContractFileRspVo: sale.qeltFileRespVoList,
      previewContractOssUrlMap: sale.sellSignMethod === 'ONLINE' ? { 33: contractUrl(c) } : null,
    }
  },
  decided(c, task) {
    const batchSts = task.result === 'S' ? 'SELLING' : 'SELL_AUDIT_BACK'
    Object.assign(batchOf(c, task.bizNo), { batchSts, flowHintMsg: undefined })
  },
})

export default new Hono()
  .post('/order/mngApp/carBookOrderCancel/detailQuery', answerDetail)
  .post('/mngApp/carBook/signContract/auditDetail', answerDetail)
  .post('/order/mngApp/batchSellAudit/detail', answerDetail)
