import type { LargeDetail } from '@/api/collections/records'
import type { Amount } from '@/utils/money'
import { get, path, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

/** A number of copies; empty in a form that doesn't know it. */
type Copies = number | ''

/** What an order costs, and how many of its copies are free. */
export interface ContractQuote {
  receAmount?: Amount
  /** The next two together. */
  deductionNum?: Copies
  /** Out of the free copies of the present service period. */
  tempFreeDeductContracts?: Copies
  permFreeDeductContracts?: Copies
}

/** An order for customised contract templates. */
export interface ContractCustomOrder extends ContractQuote {
  workOrdId?: string
  workOrdSts?: string
  compId?: Id
  compName?: string
  compLogo?: string
  productCode?: string
  /** The dealer's service period, as text. */
  servDt?: string
  customNum?: number
  remark?: string
  contractPayNo?: string
}

/** A dealer in the care of the signed-in salesperson. */
export interface DealerOption {
  compId: Id
  compName?: string
  productCode?: string
  /** Free copies of the present service period. */
  freeContractNum?: Copies
  permFreeContracts?: Copies
  /** Eight digits, as is the end. */
  servStartDt?: string
  servEndDt?: string
}

export interface NewContractOrder extends Omit<DealerOption, 'servStartDt' | 'servEndDt'>, ContractQuote {
  servicePeriod: string
  customNum: number
  remark?: string
}

export interface TransferDetails extends LargeDetail {
  orderAmount?: Amount
}

export const contractApplyList = (query: PageQuery & { workOrdSts: string; compName: string }) =>
  get<PageResult<ContractCustomOrder> | null>('/cust/contractApply/list', query)

export const contractApplyDetail = (workOrdId?: string) =>
  get<ContractCustomOrder | null>(path`/cust/contractApply/${workOrdId}`)

export const compList = () => get<DealerOption[] | null>('/comp/mng/salesman/compList')

export const contractCharge = (data: { compId: Id; customNum: number }) =>
  post<ContractQuote | null>('/cust/contractApply/query/contractCharge', data)

export const contractApplyAdd = (data: NewContractOrder) => post('/cust/contractApply/add', data)

export const contractTemplCancel = (workOrdId?: string) =>
  post('/cust/contractApply/cannel/contractTempl', undefined, { params: { workOrdId } })

export const payOrder = (carQryOrdNo?: string) =>
  post<TransferDetails | null>('/channel/carPay/payOrder', { carQryOrdNo, payType: 'large' })
