/*
 * Gives `holdOutcomes` the life of a pre-sale: creating and cancelling it, asking for a deposit,
 * closing a partly collected receipt and marking a refund. `booked` returns either a number of
 * records or 1 and 0 for a status. Where a colleague interferes, the action leaves the record in
 * another state than the open screen shows, and `says` holds the expected difference.
 */
import type { CollectionRecord } from '../../../src/api/collections/records'
import type { CarBookOrder, CarBookRecInfo } from '../../../src/api/presale/preSales'
import { PRESALE, RECEIPT } from '../../../sample/presale/numbers'
import type { App } from '../../support/app'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { face, input, keyIn, pick } from '../../support/steps'

const ORDER = 'pages/preSellAdd/preSellAdd'
const AT = 'pages/preSellManager/preSellPayee'
const PHONE = '13912345678'
/** Of the receipt that is partly collected. */
const COLLECTION = 8902

const orderOf = (ask: Ask, carBookOrdNo: string) => ask<CarBookOrder>('/mngApp/carBook/detailQry', { carBookOrdNo })
/**
 * Demands exactly this status, unlike the cancellation below, which accepts any status but BOOKED.
 */
const isAt = (ordNo: string, status: string) => async (ask: Ask) =>
  Number((await ask<CarBookRecInfo>('/mngApp/carBook/qryBookRecInfoDetail', { ordNo })).status === status)

async function preSell(app: App) {
  await app.open(ORDER)
  await input(app, '购车人手机号').fill(PHONE)
}

/**
 * Collects what is missing in two steps, as the money must be entered before it can be confirmed.
 * The 7499.50 added to the 12,500.50 already received makes the 20,000.00 named in `says`.
 */
async function payTheRest(ask: Ask) {
  const money = { payType: '01', incomeAmt: '7499.50', accNo: 'XJ0011' }
  await ask('/manage/vorn/standard/stdreceDetails', { id: COLLECTION, ...money })
  const { receChildren } = await ask<CollectionRecord>(`/manage/vorn/standard/quickReceDetails/${COLLECTION}`)
  // The new entry's id is not taken from the first answer but looked up as the first child with
  // status OW. Both assertions rely on that child existing; without it the destructuring throws.
  const { id } = receChildren!.find(({ sts }) => sts === 'OW')!
  await ask('/manage/vorn/standard/standardReceDetailConfirm', { id, offlinePayType: '291' })
}

holdOutcomes({
  'a new pre-sale': {
    // Starts the app before `preSell` opens the form, whereas `bare` uses `preSell` alone.
    fill: (app) => app.start().then(() => preSell(app)),
    bare: { fill: preSell },
    button: '提交',
    endpoint: '/carBook/add',
    // Finds the pre-sale by the phone number typed into the form, so both must use the same
    // `PHONE`.
    booked: async (ask) =>
      (await ask<{ totalElements: number }>('/mngApp/carBook/qryPageList', { phoneAndVin: PHONE })).totalElements,
  },
  'the cancellation of a pre-sale': {
    fill: (app) => app.start(`${ORDER}?carBookOrdNo=${PRESALE.withoutVin}`),
    button: '取消预售',
    confirm: '确定',
    endpoint: '/carBook/status/update',
    // A pre-sale finished by the colleague has left BOOKED too and would also give 1.
    booked: async (ask) => Number((await orderOf(ask, PRESALE.withoutVin)).status !== 'BOOKED'),
    change: {
      by: (ask) => ask('/mngApp/carBook/carBookMarkFinish', { carBookOrdNo: PRESALE.withoutVin }),
      says: '预售状态：已预售 → 已完成',
    },
  },
  'a deposit to collect': {
    async fill(app) {
      await app.start(`${AT}/preSellPayee?carBookOrdNo=${PRESALE.withoutVin}`)
      await pick(app, '类型', '定金')
      await keyIn(app, face(app, '金额'), '3000')
    },
    button: '提交',
    endpoint: '/carBookRecInfoAdd',
    // Counts the receipts listed on the pre-sale, so a deposit entered twice would raise the
    // number by two.
    booked: async (ask) => (await orderOf(ask, PRESALE.withoutVin)).recInfoRspVoList!.length,
  },
  'the end of a partly collected receipt': {
    fill: (app) => app.start(`${AT}/preSellPayDetail?ordNo=${RECEIPT.partlyCollected}`),
    button: '标记为已收款',
    confirm: '确定',
    endpoint: '/markBookRecReceived',
    booked: isAt(RECEIPT.partlyCollected, 'REC_DONE'),
    change: { by: payTheRest, says: /收款状态：部分收款成功 → 已收款\s*已收金额：12,500.50 → 20,000.00/ },
  },
  'the refund of a receipt by hand': {
    fill: (app) => app.start(`${AT}/preSellPayee?ordNo=${RECEIPT.canceled}`),
    button: '标为已退款',
    confirm: '我已退款',
    endpoint: '/editStatus',
    booked: isAt(RECEIPT.canceled, 'REFUNDED'),
  },
})
