/*
 * Answers the read requests for a single order: the short audit card, the full detail, partner
 * contracts, other sale income and the payments made for the purchase. Each answer is put together
 * on request from the car, its particulars and its latest purchase due, so it shows earlier edits.
 * The detail, contract and income routes go through orderOf and refuse a car that is not an order.
 * The payment route looks only at the due and does not check the order.
 */
import { Hono, type Context } from 'hono'
import type { BizContract, CarOrderDetail, OrderSummary, PaidOutRecord } from '@/api/orders/detail'
import { ok, refuse } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { findCar, infoOf, nameOf, pictureOf, type Car } from '../world/cars'
import { statusOf } from '../world/dues'
import { COMPANY_NAME, findEmployee, findPayee, STAFF } from '../world/parties'
import { lastTaskOn } from '../world/tasks'
import { owePurchase } from './deals'
import { orderOf, particularsOf, partnersOf } from './particulars'
import { carFilesOf, contractUrl, purchaseOf, saleOf } from './sides'

/**
 * The same voucher picture serves whichever file type is asked for.
 */
const scan = (c: Context, fileType: string) => [{ fileType, filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }]

function detailOf(c: Context, car: Car): CarOrderDetail {
  const info = infoOf(car)
  // saleClosed turns ordSellInfoFlg off and replaces the sale with null, so the two have to change
  // together. The purchase is given in both cases.
  const { saleClosed, furtherContracts } = particularsOf(c, car)
  return {
    ordBaseInfoVo: {
      carOrderNo: car.carOrderNo,
      ordSts: car.ordSts,
      purcTyp: car.purcTyp,
      ownerAccProperty: car.ownerAccProperty,
      checkoutStatus: car.checkoutStatus,
      purcPerson: car.purcerNickNm,
      purcOperator: STAFF.admin.nickName,
      salePerson: car.sellerNickNm,
      sellOperator: car.sellerNickNm,
      traderName: info.traderName,
      brokerName: info.brokerName,
      carMercNm: car.carMercNm,
      deptName: car.deptName,
      sellDeptName: car.sellDeptName,
      createTime: car.createTime,
      compId: car.compId,
    },
    ordCarInfoVo: { ...info, ordCarFiles: carFilesOf(c, car) },
    ordPurcInfoFlg: true,
    ordPurcInfoVo: purchaseOf(c, car),
    ordSellInfoFlg: !saleClosed,
    ordSellInfoVo: saleClosed ? null : saleOf(c, car),
    replContractInfoVoList: furtherContracts
      ? [{ contractId: 1, contractName: '过户期限补充协议', contractPath: contractUrl(c) }]
      : [],
  }
}

/** The first partner signed online, the others on paper. */
const partnerContracts = (c: Context, car: Car) =>
  partnersOf(c, car).map(({ clientId }, at): BizContract => ({
    contractName: `合伙购车协议（${findPayee(c, clientId)?.recName}）`,
    ...(at
      ? { contractSignMethod: 'OFFLINE', contractFileRspVoList: scan(c, '174') }
      : { contractSignMethod: 'ONLINE', contractPath: contractUrl(c) }),
  }))

function paidOut(c: Context, carOrderNo: string) {
  // Without a due the result is undefined, which the route turns into an empty list.
  const due = owePurchase.latest(c, carOrderNo)
  return due?.entries.map((entry, at, all): PaidOutRecord => {
    // An entry closes the debt when it is the last one and the due stands at 'S'. A single full
    // payment gets paymentType 02. Two payments that settle the debt get 01 and 05, and three get
    // 01, 07 and 05. While the debt is not settled, the first is 01 and later ones are 07.
    const closes = at === all.length - 1 && statusOf(due) === 'S'
    return {
      receNm: entry.correlateName,
      payAmount: entry.feeAmt,
      payMode: '05',
      paymentType: at ? (closes ? '05' : '07') : closes ? '02' : '01',
      createBy: findEmployee(entry.applyId)?.nickName,
      payApplyRemarks: entry.remarks,
      qeltFileDtoList: scan(c, '1003'),
      updateDate: entry.dealTime,
    }
  })
}

export default new Hono()
  // A quickly entered car answers too: its tasks show the same card.
  .post('/order/mngApp/ord/qryAuditInfo', async (c) => {
    const car = findCar(c, await c.req.json()) ?? refuse('订单不存在')
    return ok<OrderSummary>(c, {
      carOrderNo: car.carOrderNo,
      carId: car.carId,
      compName: COMPANY_NAME,
      carPic: pictureOf(car),
      carBrand: nameOf(car),
      vinNo: car.vinNo,
      purcProcInsId: lastTaskOn(c, car.carOrderNo, '70')?.procInsId,
    })
  })
  .post('/order/mngApp/ord/ordDetailQry', async (c) => ok(c, detailOf(c, orderOf(c, await c.req.json()))))
  .post('/mng/bizContract/qrySuccessBizContract/list', async (c) => {
    // This request carries the order number as bizNo, so it is renamed to the key that orderOf
    // looks up.
    const car = orderOf(c, { carOrderNo: (await c.req.json()).bizNo })
    return ok(c, { contractRspVoList: partnerContracts(c, car) })
  })
  .get('/order/OrdFee/selectSellOtherFeeList', (c) =>
    ok(c, particularsOf(c, orderOf(c, c.req.query())).otherIncome ?? []),
  )
  .post('/order/mngApp/mngPayInfoList', async (c) => ok(c, paidOut(c, (await c.req.json()).carOrderNo) ?? []))
