/*
 * Answers the audits of a purchase and of a sale with the car's facts, the side concerned, its
 * contracts and its files. On the purchase route the task's detail is laid over the review; the
 * sale route first makes sure that the task is a sale audit, and prefers the car kept with the
 * task. signSaleOf and buyerOf translate a stored side into the names of the answer, and other
 * review modules use them too.
 */
import { Hono, type Context } from 'hono'
import type { OrdPurcInfoVo, OrdSellInfoVo, PurchasePayee, SignSaleVo } from '@/api/orders/sides'
import type { BuyerInfoVo, PurcAuditOrder, SellAuditOrder } from '@/api/reviews/orders'
import { ok, refuse } from '../kit/answers'
import { startSaleAudit } from '../orders/deals'
import { particularsOf } from '../orders/particulars'
import { carFilesOf, contractUrl, purchaseOf, saleOf } from '../orders/sides'
import { recipientOf } from '../payments/recipients'
import { carOf, infoOf, type Car } from '../world/cars'
import { findPayee } from '../world/parties'
import { detailOf, taskOf } from '../world/tasks'

// An order's two sides as their approvers are sent them: the same facts, many under other names.

const allFiles = (c: Context, car: Car, { traderPersonFiles }: OrdPurcInfoVo | OrdSellInfoVo) =>
  carFilesOf(c, car)?.concat(traderPersonFiles ?? [])

/** An order without files has no contract either. */
function contractsOf(c: Context, car: Car) {
  // contractsKept alone decides between a signed contract and signing again, so 'N' comes with a
  // signed address and 'Y' without one. The preview depends on the car's files instead.
  const kept = particularsOf(c, car).contractsKept
  return {
    resign: kept ? 'N' : 'Y',
    signed: kept ? `${contractUrl(c)}?signed` : undefined,
    preview: car.ordCarFiles ? contractUrl(c) : undefined,
  }
}

/**
 * Only seller type 'C' becomes '02'; any other value, a missing one too, becomes '01'.
 */
export function signSaleOf(purchase: OrdPurcInfoVo): SignSaleVo {
  const { sellerCerType, sellerName, sellerTel, sellerIdCrad, sellerCompCode } = purchase
  const { legalSignFlg, legalNm, legalIdCard, legalPhone } = purchase
  return {
    sellerTyp: purchase.sellerTyp === 'C' ? '02' : '01',
    sellerCerType,
    sellerName,
    sellerTel,
    sellerIdCrad,
    sellerCompCode,
    sellerAddress: purchase.sellerAddr,
    legalSignFlg,
    legalNm,
    legalIdCard,
    legalPhone,
    ownerFlg: purchase.orginOwnerFlg,
    ownerCerType: purchase.orginOwnerCerType,
    ownerNm: purchase.orginOwnerNm,
    ownerIdCard: purchase.orginOwnerIdCard,
    ownerAddr: purchase.orginOwnerAddr,
  }
}

function payeeEntry(c: Context, { id, recAcctType }: PurchasePayee) {
  // Each id in the purchase's payee list must be found here, as the entry can't be built without
  // its payee.
  const payee = findPayee(c, id)!
  // The account type is the purchase's own and comes last, so it wins over a field of that name
  // from recipientOf.
  const recipientDetailRspVo = { ...recipientOf(c, id), sellerRecAcctType: recAcctType }
  return { bankInfo: `${payee.recName} ${payee.recBnkNm}(${payee.recCardNo?.slice(-4)})`, recipientDetailRspVo }
}

function purchaseReview(c: Context, car: Car): PurcAuditOrder {
  const purchase = purchaseOf(c, car)
  const { resign, signed, preview } = contractsOf(c, car)
  return {
    ...infoOf(car),
    ...purchase,
    purcPerson: car.purcerNickNm,
    resignPurcContractFlg: resign,
    signSuccContractOssUrlMap: { '03': signed },
    previewContractUrl: preview,
    purcOfflineContractFileRspVo: purchase.ordFiles,
    copartnerPayType: purchase.copartnerInfoVoList?.[0]?.copartnerPayType,
    carPartnerVoList: purchase.copartnerInfoVoList,
    purcRemarkFormParms: purchase.ossPurcRemarkFormParms,
    carFiles: allFiles(c, car, purchase),
    signSaleVo: signSaleOf(purchase),
    payeeDropDownListInfoRspVoList: purchase.recInfoList?.map((payee) => payeeEntry(c, payee)),
  }
}

/**
 * The whole sale is spread first, so its own field names stay beside the new ones. A buyer of type
 * 'C' gets the comp fields; any other type gets the per fields, with the certificate.
 */
export const buyerOf = (sale: OrdSellInfoVo): BuyerInfoVo => ({
  ...sale,
  ...(sale.buyerTyp === 'C'
    ? { compName: sale.buyerNm, compPhone: sale.buyerTel }
    : { perCerType: sale.buyerCerType, perName: sale.buyerNm, perIdCard: sale.buyerIdCard, perPhone: sale.buyerTel }),
  sellType: sale.buyerTyp,
  address: sale.buyerAddr,
  acctBnk: sale.buyerAcctBnk,
  accountCity: sale.buyerAccountCity,
  acctBrBnk: sale.buyerRecBrBank,
  ownerFlg: sale.transOwnerFlg,
  ownerCerType: sale.transOwnerCerType,
  ownerNm: sale.transOwnerNm,
  ownerIdCard: sale.transOwnerIdCard,
  ownerAddr: sale.transOwnerAddr,
  sellAmt: sale.buyerPrice,
})

function saleReview(c: Context, car: Car): SellAuditOrder {
  const sale = saleOf(c, car)
  const { purcReplaceCarFlg, purcReplaceCarInfo, replaceCarSellDdtAmt, installmentFlg } = sale
  const { resign, signed, preview } = contractsOf(c, car)
  // The '041' preview is offered only for a deposit other than zero: '0.00' becomes 0 and leaves
  // it undefined, and so does an undefined deposit, which becomes NaN.
  return {
    ...infoOf(car),
    purcReplaceCarFlg,
    purcReplaceCarInfo,
    replaceCarSellDdtAmt,
    installmentFlg,
    salePerson: car.sellerNickNm,
    purcPerson: car.purcerNickNm,
    resignSellContractFlg: resign,
    signSuccContractOssUrlMap: { '04': signed },
    previewContractOssUrlMap: { '04': preview, '041': Number(sale.sellCarDeposit) ? preview : undefined },
    sellRemarkFormParms: sale.ossSellRemarkFormParms,
    sellOfflineContractFileRspVo: sale.ordFiles,
    buyerInfoVo: { ...buyerOf(sale), qeltFileDtoList: allFiles(c, car, sale) },
  }
}

export default new Hono()
  .post('/order/mngApp/purcAudit/detail', async (c) => {
    const task = taskOf(c, await c.req.json())
    return ok<PurcAuditOrder>(c, { ...purchaseReview(c, carOf(c, task)), ...detailOf(c, task) })
  })
  .post('/order/mngApp/sellAudit/detail', async (c) => {
    const asked = taskOf(c, await c.req.json())
    // taskOf may return a task of another kind, whose change need not be a car, so the task must
    // be one that startSaleAudit holds, compared by identity.
    const task = startSaleAudit.all(c).find((own) => own === asked) ?? refuse('审核任务不存在')
    const { ordTaskId: taskId, ...frame } = detailOf(c, task)
    // The car is looked up only if the task keeps none. The frame's ordTaskId is sent as taskId,
    // placed last so that it wins.
    return ok<SellAuditOrder>(c, { ...saleReview(c, task.change ?? carOf(c, task)), ...frame, taskId })
  })
