/*
 * Changes orders that already exist: cancels either side, sets the checkout status, and edits the
 * purchase price, instalments or sources. Price and instalments each have a query to load the
 * present values before the update sends them back.
 */
import type { OfOrder } from '@/api/stock/cars'
import type { Amount } from '@/utils/money'
import { post, submit } from '@/utils/request'
import type { CarSource, CustomerSource, InstallmentInfo } from './sides'

type Cancellation = OfOrder & { cancelReason: string }

/** It names its order by further fields, which have to travel back. */
export interface PurcPriceEdit {
  vinNo?: string
  carBrand?: string
  purcPrice?: Amount
  partnershipCarFlg?: string
  /** "Y": what is payable follows the price. */
  updatePurcPayPriceFlg?: string
}

export const cancelPurcOrd = (data: Cancellation) => post('/order/manage/ord/purcCancel', data)
export const cancelSellOrd = (data: Cancellation) => post('/order/manage/ord/sellCancel', data)
export const checkoutStatusUpdate = (data: OfOrder & { checkoutStatus: string }) =>
  post('/order/mngApp/checkoutStatus/update', data)
/**
 * Has to run before uptdatePrucPrice, whose body should be built from this answer; null means
 * there is nothing to edit.
 */
export const uptdatePrucPriceDetail = (data: OfOrder) =>
  post<PurcPriceEdit | null>('/order/manage/prucPrice/qryDetail', data)
/**
 * No OfOrder is demanded here, so a body made of the typed fields alone would compile yet lose the
 * order's identity.
 */
export const uptdatePrucPrice = (data: PurcPriceEdit) => post('/order/mngApp/prucPrice/update', data)
export const qryOrdInstallmentInfo = (data: OfOrder) =>
  post<InstallmentInfo | null>('/mng/inventory/qryOrdInstallmentInfo', data)
/** Done only with the code "000000". */
export const installmentInfoUpdate = (data: OfOrder & InstallmentInfo) =>
  submit('/mng/inventory/update/installmentInfo', data)
export const editCarCustomerSource = (data: OfOrder & CarSource & CustomerSource) =>
  post('/order/carMemo/editCarCustomerSource', data)
