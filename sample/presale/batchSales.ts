import { Hono, type Context } from 'hono'
import type { BatchSellBuyer, BatchSellOrder, BatchSellQuery } from '@/api/presale/batchSales'
import { sumAmounts } from '@/utils/money'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { inTurn, is, mentions } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { contractUrl } from '../orders/sides'
import { carOf, nameOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { customerSources, firmClients, privateClients, STAFF, type Payee } from '../world/parties'
import { BATCH } from './numbers'

const group = (c: Context, fileType: string, name: string) => ({ fileType, filePathVoList: [storedPicture(c, name)] })

const person = (c: Context, client: Payee): BatchSellBuyer => ({
  sellType: 'P',
  perName: client.recName,
  perIdCard: client.recIdCardNo,
  perPhone: client.recPhone,
  address: client.address,
  qeltFileRespVoList: [group(c, '147', 'id-front.webp'), group(c, '148', 'id-back.webp')],
})

const firm = (c: Context, client: Payee, head: Payee): BatchSellBuyer => ({
  sellType: 'C',
  compName: client.recName,
  buyerCompCode: client.recIdCardNo,
  compPhone: client.recPhone,
  accountNo: client.recCardNo,
  acctBnk: client.recBnkNm,
  accountCity: '苏州市',
  acctBrBnk: client.branchName,
  address: client.address,
  legalSignFlg: 'Y',
  legalNm: head.recName,
  legalIdCard: head.recIdCardNo,
  legalPhone: head.recPhone,
  qeltFileRespVoList: [group(c, '153', 'paper-business.webp')],
})

type Row = [number: string, batchSts: string, cars: Partial<Record<CarName, number>>, more: BatchSellOrder]

const rowsOf = (c: Context): Row[] => [
  [
    BATCH.inReview,
    'SELL_AUDITING',
    { overdue: 175_257.08, saleWithTradeIn: 128_913.4, withPartners: 248_369.19 },
    { flowHintMsg: '已提交销售审核，请等待店长处理' },
  ],
  [
    BATCH.returned,
    'SELL_AUDIT_BACK',
    { affiliated: 26_000, priceInReview: 29_000 },
    { flowHintMsg: '买方资料不全，请在电脑端补充后重新提交' },
  ],
  [
    BATCH.selling,
    'SELLING',
    { saleInReview: 225_695.47, depositReceived: 108_117.02, soldWithTradeIn: 139_823.09 },
    {
      recvDoneAmt: 150_000,
      flowHintMsg: '销售审核已通过，请买方完成电子签约并支付尾款',
      contractInfoList: [{ contractStatus: 'P', contractOssUrl: contractUrl(c) }],
    },
  ],
  [
    BATCH.finished,
    'ORD_FIN',
    { sold: 195_000, soldByBroker: 116_600 },
    {
      recvDoneAmt: 311_600,
      sellSignMethod: 'OFFLINE',
      qeltFileRespVoList: [group(c, '171', 'paper-voucher.webp')],
    },
  ],
  [BATCH.canceled, 'SELL_CANCEL', { withoutFiles: 94_000, inWorkshop: 102_500 }, {}],
]

export const batchSales = perCompany('batch sales', (c) =>
  rowsOf(c).map(([carBatchSellNo, batchSts, prices, more], at): BatchSellOrder => {
    const cars = Object.entries(prices).map(([name, sellAmt]) => {
      const car = carOf(c, CAR[name as CarName])
      return { vinNo: car.vinNo, carBrand: nameOf(car), sellAmt }
    })
    const client = inTurn(privateClients, at + 6)
    return {
      carBatchSellNo,
      batchSts,
      carNum: cars.length,
      totalSellPrice: Number(sumAmounts(cars.map((car) => car.sellAmt))),
      sellerNm: inTurn([STAFF.sales, STAFF.sms], at).nickName,
      createTime: daysAgo(1 + at * 5, `1${at}:35:00`),
      sellSignMethod: 'ONLINE',
      batchSellCarVoList: cars,
      batchSellBuyerVo: at % 2 ? person(c, client) : firm(c, inTurn(firmClients, at / 2), client),
      ossSellRemarkFormParms: { gifts: '脚垫' },
      sellCustomerSourceName: inTurn(customerSources, at).sourceName,
      sellCustomerSourceRemark: at % 2 ? undefined : '长期合作的同行',
      ...more,
    }
  }),
)

export default new Hono()
  .basePath('/mngApp/batchSell')
  .post('/qryBatchSellCarList', async (c) => {
    const query = await c.req.json<BatchSellQuery>()
    const rows = batchSales(c).filter(({ batchSts, sellerNm, batchSellCarVoList }) => {
      const ofCars = batchSellCarVoList!.flatMap((car) => [car.vinNo, car.carBrand])
      return is(query.batchSts, batchSts) && mentions(query.searchValue, sellerNm, ...ofCars)
    })
    return ok(c, pageOf(rows, query))
  })
  .post('/qryBatchSellCarDetail', async (c) => {
    const { carBatchSellNo } = await c.req.json<BatchSellOrder>()
    return ok(c, batchSales(c).find((sale) => sale.carBatchSellNo === carBatchSellNo) ?? refuse('批量出售单不存在'))
  })
