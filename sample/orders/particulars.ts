import type { Context } from 'hono'
import type { SellOtherFee } from '@/api/fees/claims'
import type { FormValues } from '@/api/forms'
import type { InstallmentTerms } from '@/api/orders/sides'
import type { Amount } from '@/utils/money'
import { refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { findCar, type Car, type CarKey } from '../world/cars'
import { FEE } from '../world/feeItems'
import { CAR, type CarName } from '../world/lot'
import { findPayee, firmClients, privateClients, type Payee } from '../world/parties'

/** What only an order's own screens know of it. */
interface Particulars {
  /** Who sold the car, where another client is paid for it. */
  seller?: Payee
  owner?: Payee
  transferee?: Payee
  partners?: Car['partners']
  otherPurcFee?: Amount
  otherIncome?: SellOtherFee[]
  installments?: InstallmentTerms
  /** Holds the sale's remark while there is no sale. */
  unsold?: { remark?: FormValues }
  recheckSts?: string
  /** It has a supplementary contract and one about the deposit. */
  furtherContracts?: boolean
  /** The car's papers and inside photos were handed in with the order. */
  documented?: boolean
  /** The contracts that were signed before the deal went back into approval stay in force. */
  contractsKept?: boolean
  /** The user may not see the sale. */
  saleClosed?: boolean
}

const seeds = (): Partial<Record<CarName, Particulars>> => ({
  // The order that has everything.
  soldWithTradeIn: {
    seller: firmClients[0],
    owner: privateClients[3],
    transferee: privateClients[8],
    partners: [
      { clientId: 75, percent: 25 },
      { clientId: 78, percent: 12.5 },
    ],
    otherPurcFee: '600.00',
    otherIncome: [
      { feeId: FEE.transferIncome.id, feeNm: FEE.transferIncome.feeNm, feeAmt: '800.00' },
      { feeId: FEE.warranty.id, feeNm: FEE.warranty.feeNm, feeAmt: '2680.50' },
    ],
    installments: {
      installmentFlg: 'Y',
      downPayment: '37980.00',
      bankLoanAmount: '40000.00',
      installmentPeriods: 36,
      installmentCompName: '澜江汽车金融有限公司',
      installmentRateMonth: '0.45',
      saleRebateRatio: '1.5',
      financierNm: '温如初',
    },
    recheckSts: 'RECHECK_SUC',
    furtherContracts: true,
  },
  purchaseInReview: { owner: privateClients[4], otherPurcFee: '1250.00', documented: true },
  purchaseFromFirm: { documented: true },
  purchaseWithTradeIn: { documented: true, contractsKept: true },
  saleInReview: { transferee: privateClients[6], documented: true, contractsKept: true },
  saleWithTradeIn: {
    otherIncome: [{ feeId: FEE.transferIncome.id, feeNm: FEE.transferIncome.feeNm, feeAmt: '800.00' }],
    installments: {
      installmentFlg: 'Y',
      downPayment: '44100.00',
      bankLoanAmount: '60000.00',
      installmentPeriods: 24,
      installmentCompName: '澜江汽车金融有限公司',
      installmentRateMonth: '0.42',
      saleRebateRatio: 0,
      financierNm: '温如初',
    },
    documented: true,
  },
  saleToFirm: { transferee: privateClients[2] },
  inWorkshop: { recheckSts: 'RECHECK_FAILED' },
  settling: { saleClosed: true },
})

const all = perCompany('order particulars', () => {
  const named = Object.entries(seeds()) as [CarName, Particulars][]
  return new Map(named.map(([name, particulars]) => [CAR[name].carOrderNo, particulars]))
})

export function particularsOf(c: Context, { carOrderNo }: Car) {
  if (!all(c).has(carOrderNo)) all(c).set(carOrderNo, {})
  return all(c).get(carOrderNo)!
}

export function orderOf(c: Context, key: CarKey) {
  const car = findCar(c, key)
  return car?.hasOrdFlag === 'Y' ? car : refuse('订单不存在')
}

export const sellerOf = (c: Context, car: Car) => particularsOf(c, car).seller ?? findPayee(c, car.purchase?.clientId)
export const buyerOf = (c: Context, car: Car) => findPayee(c, car.sale?.clientId)
export const partnersOf = (c: Context, car: Car) => car.partners ?? particularsOf(c, car).partners ?? []
/** Brokered deals are signed on paper. */
export const signMethodOf = (car: Car) => (car.ownerAccProperty === 'PRIVATE' ? 'OFFLINE' : 'ONLINE')
