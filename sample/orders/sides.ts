/*
 * Builds the purchase and sale halves of an order's detail, along with its car files. purchaseOf
 * and saleOf merge the car, its particulars, its clients, the latest due and the latest transfer
 * task into one flat answer. A transfer task's own dates and files come first, and sample values
 * fill in where there is none. Many fields are built by conditional spreads, so a later spread
 * overrides an earlier one and a false condition adds no fields. -1 fills amounts that do not
 * apply.
 */
import type { Context } from 'hono'
import type { LegalPerson, OrdPurcInfoVo, OrdSellInfoVo, Partner } from '@/api/orders/sides'
import type { FileSlot } from '@/utils/files/attachments'
import { fromCents, subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { publicUrl } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { minutesAfter } from '../kit/time'
import { buyIn, sellOut } from '../transfers/papers'
import { infoOf, type Car } from '../world/cars'
import { paidOf } from '../world/dues'
import { findPayee, type Payee } from '../world/parties'
import { owePurchase, oweSale } from './deals'
import { buyerOf, particularsOf, partnersOf, sellerOf, signMethodOf } from './particulars'

const [FRONT, BACK, PAPER, VIDEO] = ['id-front.webp', 'id-back.webp', 'paper-voucher.webp', 'car-video.mp4']
const FIRM = 'paper-business.webp'
const [LICENCE, REGISTRATION, INVOICE] = ['paper-licence.webp', 'paper-registration.webp', 'invoice.webp']
const TRADED_IN = '沐川E3 2017款 1.5L 手动舒适型'

/** A car without files has none on its order either. */
const filesFor = (c: Context, car: Car, byType: Record<string, string | false | undefined>): FileSlot[] =>
  Object.entries(car.ordCarFiles ? byType : {}).flatMap(([fileType, name]) =>
    name ? { fileType, filePathVoList: [storedPicture(c, name)] } : [],
  )

export const contractUrl = (c: Context) => publicUrl(c, '/share/contract.pdf')
/**
 * Truthiness decides, so a partner count of 0 and a missing trade-in both give 'N'.
 */
const flag = (holds: unknown) => (holds ? 'Y' : 'N')
const isFirm = (client?: Payee) => client?.recAcctInfoType === 'COMP'
const legalPerson: LegalPerson = {
  legalSignFlg: 'Y',
  legalNm: '傅望舟',
  legalIdCard: '990101197806120417',
  legalPhone: '13900006190',
}

/** By the order's status; `done` says whether it is past them all. */
function transferState(car: Car, [toSubmit, inReview, returned]: string[], done: boolean) {
  // The three codes become the keys of a lookup: with 071, 072 and 073, a car at 072 gives
  // TO_AUDIT. They take precedence over done, which only chooses between PASS and INIT for other
  // statuses.
  const states = { [toSubmit!]: 'TO_COMMIT', [inReview!]: 'TO_AUDIT', [returned!]: 'BACK' }
  return states[car.ordSts ?? ''] ?? (done ? 'PASS' : 'INIT')
}

/** The car's own files, and those that came with its order. */
export function carFilesOf(c: Context, car: Car) {
  const { owner, documented } = particularsOf(c, car)
  // Spreading undefined adds nothing, so an order without an owner or handed-in documents gets no
  // entries for them.
  const handedIn = filesFor(c, car, {
    ...(owner && { 145: FRONT, 146: BACK, 149: VIDEO }),
    ...(documented && { 108: REGISTRATION, 142: LICENCE, 178: 'paper-back.webp', INT: 'car-4.webp' }),
  })
  // A car without files gives back its missing value. Otherwise a new array is made, so repeated
  // calls do not pile up files on the car.
  return car.ordCarFiles && [...car.ordCarFiles, ...handedIn]
}

const partnersIn = (c: Context, car: Car) =>
  partnersOf(c, car).map(({ clientId, percent }): Partner => {
    // Each partner's clientId must belong to a known payee, because name and phone are read from
    // it unchecked.
    const client = findPayee(c, clientId)!
    // The share is worked out in cents and rounded to a whole cent: 12.5 percent of 80000.00 is
    // 8000000 × 12.5 / 100 = 1000000 cents, or 10000.00.
    return {
      copStatus: 'IN_PARTNER',
      copartnerPayType: 'MERC_PAY',
      name: client.recName,
      phone: client.recPhone,
      amt: fromCents(Math.round((toCents(car.prices.purcPrice) * percent) / 100)),
      stockPropotion: percent,
      recInfoQryVoList: [client],
    }
  })

export function purchaseOf(c: Context, car: Car): OrdPurcInfoVo {
  const { purchase, prices } = car
  const { owner, otherPurcFee = 0, recheckSts = 'NOT_INIT' } = particularsOf(c, car)
  // The seller and the client who is paid can differ. recAcctType below compares the two by object
  // identity: a firm gets 05, a payee who is the seller 01, and anyone else 02.
  const [seller, payee, partners] = [sellerOf(c, car), findPayee(c, purchase?.clientId), partnersIn(c, car)]
  const online = signMethodOf(car) === 'ONLINE'
  // Contracts appear only once the purchase is out of status 041 and the car has files; each path
  // below adds a condition of its own.
  const signed = !!car.ordCarFiles && car.ordSts !== '041'
  // Status 16 is excluded so that a cancelled purchase with a completion time gives INIT rather
  // than PASS.
  const carEndorseSts = transferState(car, ['071', '072', '073'], !!car.purcCompleteTime && car.ordSts !== '16')
  // The purchase is part of the condition because the dates below read purchase.time.
  const submitted = ['TO_AUDIT', 'BACK', 'PASS'].includes(carEndorseSts) && purchase
  // An order from before the tasks of the sample has papers all the same.
  const transfer = buyIn.latest(c, car.carOrderNo)
  // The fee is 928 cents a day, so 30 days in stock give 27840 cents, or 278.40. feePerDay states
  // the same rate as 9.28, and the two must change together. Type 03 has no such fee and gets -1.
  const financed = car.purcTyp !== '03'
  // purcPayPrice prefers the amount of the latest due, since a price edit can leave the due as it
  // was; without a due it is the price less the trade-in. When no transfer task exists, submission
  // is dated 300 minutes after the purchase.
  return {
    ordPurcInfoFlg: true,
    purcPrice: prices.purcPrice,
    delegateSettleAmt: online ? 0 : '1500.00',
    ossPurcRemarkFormParms: purchase?.remark,
    otherPurcFee,
    purcSignMethod: signMethodOf(car),
    carReplaceFlg: flag(purchase?.tradeIn),
    ...(purchase?.tradeIn && {
      replaceVinNo: purchase.tradeIn.vinNo,
      replaceCarBrand: TRADED_IN,
      replaceCarSellAmt: purchase.tradeIn.amount,
      replaceCarPurcDdtAmt: purchase.tradeIn.amount,
    }),
    partnershipCarFlg: flag(partners.length),
    copartnerInfoVoList: partners,
    purcPayPrice:
      owePurchase.latest(c, car.carOrderNo)?.amount ?? subtractAmounts(prices.purcPrice, purchase?.tradeIn?.amount),
    purcPriceRisk: '01',
    ...(financed
      ? { selfPayAmt: 0, totalSelfAmt: 0, feeRatio: '0.04%', feePerDay: '9.28', buybackPeriod: 90 }
      : { selfPayAmt: -1, totalSelfAmt: -1, feeRatio: '-1', feePerDay: -1, buybackPeriod: -1 }),
    totalFeeAmt: financed ? fromCents(928 * Number(infoOf(car).inventoryDays)) : -1,
    loanDays: infoOf(car).inventoryDays,
    purcCarSourceId: car.purcCarSourceId,
    purcCarSourceName: infoOf(car).purcCarSourceName,
    purcCarSourceRemark: car.purcCarSourceRemark,
    sellerName: seller?.recName,
    sellerAddr: seller?.address,
    sellerTel: seller?.recPhone,
    ...(isFirm(seller)
      ? { sellerTyp: 'C', sellerCompCode: seller?.recIdCardNo, ...legalPerson }
      : { sellerTyp: 'P', sellerCerType: 'IDCARD', sellerIdCrad: seller?.recIdCardNo }),
    orginOwnerFlg: flag(!owner),
    orginOwnerCerType: owner && 'IDCARD',
    orginOwnerNm: owner?.recName,
    orginOwnerIdCard: owner?.recIdCardNo,
    orginOwnerAddr: owner?.address,
    recInfoList: payee && [
      {
        id: payee.id,
        recAcctInfoType: payee.recAcctInfoType,
        recAcctType: isFirm(payee) ? '05' : payee === seller ? '01' : '02',
        recName: payee.recName,
        acctBnk: payee.recBnkNm,
        acctNo: payee.recCardNo,
      },
    ],
    ordPurcContractInfoVo: {
      purcContractPath: signed && financed ? contractUrl(c) : null,
      buyerContractPath: signed && online ? contractUrl(c) : null,
    },
    recheckSts,
    ...(recheckSts !== 'NOT_INIT' && {
      recheckPerson: '许知远',
      recheckContent: recheckSts === 'RECHECK_SUC' ? '车况与评估报告一致' : '左后翼子板有钣金，与评估报告不符',
      recheckFileRespVos: filesFor(c, car, { 300: PAPER }),
    }),
    carEndorseSts,
    ...(submitted && {
      endorseOperName: car.purcerNickNm,
      endorseSubTime: transfer?.createTime ?? minutesAfter(purchase.time, 300),
      endorseTime: transfer?.change?.endorseTime ?? purchase.time.slice(0, 10),
      ordEndorseFiles:
        transfer?.change?.qeltFileDtoList ?? filesFor(c, car, { 114: LICENCE, 122: REGISTRATION, 140: INVOICE }),
    }),
    traderPersonFiles: filesFor(c, car, {
      ...(isFirm(seller) ? { 152: FIRM, 222: FRONT, 223: BACK } : { 143: FRONT, 144: BACK }),
      175: owner && PAPER,
    }),
    ordFiles: filesFor(c, car, { 113: !online && PAPER }),
  }
}

export function saleOf(c: Context, car: Car): OrdSellInfoVo {
  const { sale, prices } = car
  const source = {
    sellCustomerSourceId: car.sellCustomerSourceId,
    sellCustomerSourceName: infoOf(car).sellCustomerSourceName,
    sellCustomerSourceRemark: car.sellCustomerSourceRemark,
  }
  const { transferee, otherIncome = [], installments, furtherContracts } = particularsOf(c, car)
  const unsettled = { totalFeeAmt: -1, shareBenefitAmt: -1, deductionAmt: 0 }
  if (!sale) {
    const unsold = { buyerPrice: -1, sellPriceRisk: -1, installmentFlg: '-1', totalCarAmt: -1, sellDt: -1 }
    // The instalment terms are spread after the placeholders, so stored terms replace the '-1'
    // flag. The remark comes from unsold, where it is kept until there is a sale.
    return {
      ...unsold,
      ...unsettled,
      ...installments,
      ...source,
      ossSellRemarkFormParms: particularsOf(c, car).unsold?.remark,
    }
  }

  const buyer = buyerOf(c, car)
  const online = signMethodOf(car) === 'ONLINE'
  // The latest due supplies totalCarAmt, which is the money received so far and not the price;
  // without a due it is 0.
  const due = oweSale.latest(c, car.carOrderNo)
  const transfer = sellOut.latest(c, car.carOrderNo)
  // Here being past all three statuses depends on the car being SOLD, not on a completion time.
  const carTransSts = transferState(car, ['11', '12', '15'], car.carStatus === 'SOLD')
  // installmentFlg starts as 'N' and stored terms override it. Other fees are summed, so 800.00
  // and 2680.50 give 3480.50. sellDt drops the dashes, turning 2025-03-28 into 20250328. Without a
  // transfer task, submission is dated 26 hours after the sale. furtherContracts controls both the
  // deposit and file type 1151, so the two appear together on a car that has files.
  return {
    ...source,
    ...unsettled,
    installmentFlg: 'N',
    ...installments,
    buyerPrice: prices.sellPrice,
    sellCarDeposit: furtherContracts ? '5000.00' : 0,
    sellCarOtherFee: sumAmounts(otherIncome.map(({ feeAmt }) => feeAmt)),
    ossSellRemarkFormParms: sale.remark,
    purcReplaceCarFlg: flag(sale.tradeIn),
    purcReplaceCarInfo: sale.tradeIn && { ...sale.tradeIn, carBrand: TRADED_IN, purcPrice: sale.tradeIn.amount },
    replaceCarSellDdtAmt: sale.tradeIn?.amount,
    sellPriceRisk: '01',
    totalCarAmt: due ? paidOf(due) : 0,
    sellDt: sale.time.slice(0, 10).replaceAll('-', ''),
    sellSignMethod: signMethodOf(car),
    buyerNm: buyer?.recName,
    buyerAddr: buyer?.address,
    buyerTel: buyer?.recPhone,
    ...(isFirm(buyer)
      ? {
          ...legalPerson,
          buyerTyp: 'C',
          buyerCompCode: buyer?.recIdCardNo,
          accountNo: buyer?.recCardNo,
          buyerAcctBnk: buyer?.recBnkNm,
          buyerAccountProvince: '江苏省',
          buyerAccountCity: '苏州市',
          buyerRecBrBank: buyer?.branchName,
        }
      : { buyerTyp: 'P', buyerCerType: 'IDCARD', buyerIdCard: buyer?.recIdCardNo }),
    transOwnerFlg: flag(!transferee),
    transOwnerCerType: transferee && 'IDCARD',
    transOwnerNm: transferee?.recName,
    transOwnerIdCard: transferee?.recIdCardNo,
    transOwnerAddr: transferee?.address,
    ordSellContractInfoVo: { sellerContractPath: online && car.ordSts !== '091' ? contractUrl(c) : null },
    carTransSts,
    ...(['TO_AUDIT', 'BACK', 'PASS'].includes(carTransSts) && {
      transferOperName: car.sellerNickNm,
      transferSubTime: transfer?.createTime ?? minutesAfter(sale.time, 26 * 60),
      ordTransFiles:
        transfer?.change?.qeltFileDtoList ?? filesFor(c, car, { 116: LICENCE, 117: REGISTRATION, 141: INVOICE }),
    }),
    traderPersonFiles: filesFor(c, car, {
      ...(isFirm(buyer) ? { 153: FIRM, 224: FRONT, 225: BACK } : { 147: FRONT, 148: BACK, 172: VIDEO }),
      ...(transferee && { 160: FRONT, 161: BACK }),
    }),
    ordFiles: filesFor(c, car, { 115: !online && PAPER, 1151: furtherContracts && PAPER }),
  }
}
