/*
 * Describes four steps in the life of a refund for holdOutcomes: the application, the pay-out
 * order, the refusal and the manual pay-out. An entry fills its screen, names the button and
 * endpoint of the submission, and reads the effect back through booked, as a list length or as 1
 * or 0 for a status. The refusal and the manual pay-out also name a rival request that ends the
 * same record in another way, with the beginning of the text that reports it.
 */
import { REFUND } from '../../../sample/collections/refundSeeds'
import { childId, COLLECTION } from '../../../sample/collections/seeds'
import { dueNumber } from '../../../sample/world/dues'
import type { RefundPayOrder, RefundRecord } from '../../../src/api/collections/refunds'
import { chooseRefund, fillPayOut, fillRefund } from '../../support/errands'
import { addFiles, photo } from '../../support/files'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { tapTo } from '../../support/steps'

const SCANNED = childId(COLLECTION.partlyPaid, 1)
const ordNo = dueNumber('refund', 'out', REFUND.toPay)

/**
 * Shared by two entries that look at the same refund from different sides: one counts its pay-out
 * orders, the other compares its status.
 */
const record = (ask: Ask, refundNo: string) =>
  ask<RefundRecord>('/manage/vorn/standard/queryWaitRefundOrdDetail', { refundNo })

holdOutcomes({
  'an application for a refund': {
    async fill(app) {
      await app.start(`pages/collectionMent/collDetail/index?type=child&id=${SCANNED}`)
      await tapTo(app, '发起退款', 'pages/collectionMent/collRefund/index')
      await fillRefund(app, '88.5', '魏书宁')
      await addFiles(app, app.button(/添加图片/), photo(1))
    },
    button: '确定',
    endpoint: '/sellQuickRefundFlow',
    // Counts the refunds of this one collection, so refunds of others don't disturb the number.
    booked: async (ask) => (await ask<unknown[]>('/manage/vorn/standard/refundList', { id: SCANNED })).length,
  },
  'a pay-out order for a refund': {
    async fill(app) {
      await app.start(`pages/collectionMent/collRefund/refundDetail?refundNo=${REFUND.offlineApproved}`)
      await chooseRefund(app, '付款退回')
    },
    button: '下一步',
    endpoint: '/quickRefundByPay',
    needs: ['/queryWaitRefundOrdDetail'],
    // A refund without a pay-out list counts 0, so the first order made for it raises the number
    // to 1.
    booked: async (ask) => (await record(ask, REFUND.offlineApproved)).stdFinPayRspVoList?.length ?? 0,
  },
  'the refusal of a refund': {
    fill: (app) => app.start(`pages/collectionMent/collRefund/refundDetail?refundNo=${REFUND.offlineApproved}`),
    button: '拒绝退款',
    confirm: '确定',
    endpoint: '/refuseQuickRefund',
    booked: async (ask) => Number((await record(ask, REFUND.offlineApproved)).refundStatus === 'RJ'),
    change: {
      by: (ask) => ask('/manage/vorn/standard/cancelRefund', { refundNo: REFUND.offlineApproved }),
      says: '退款状态：待退款 → ',
    },
  },
  'a manual pay-out': {
    async fill(app) {
      await app.start(`pages/collectionMent/collRefund/dealPayment?ordNo=${ordNo}`)
      await fillPayOut(app)
    },
    button: '提交付款信息',
    endpoint: '/payCnlDetail',
    needs: ['/payOrdDetail'],
    // The order itself must stand at S. The rival refusePay acts on the same ordNo, so it changes
    // the state this screen was opened with.
    booked: async (ask) =>
      Number((await ask<RefundPayOrder>('/manage/vorn/standard/payOrdDetail', { ordNo })).paySts === 'S'),
    change: {
      by: (ask) => ask('/manage/vorn/standard/refusePay', { ordNo }),
      says: '付款状态：未收款 → ',
    },
  },
})
