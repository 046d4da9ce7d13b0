import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { post, submit, type Id } from '@/utils/request'
import type { CarInfoVo } from './cars'

/** A car without an order. Its photos come in display form and go in submit form, under one key. */
export interface QuickEntry<Group = FileSlot> extends Partial<CarInfoVo> {
  /** An estimate, of a pre-purchase. */
  purcPrice?: Amount
  traderTyp?: string
  sellerName?: string
  sellerIdCrad?: string
  sellerAddress?: string
  qeltFileDtoList?: Group[] | null
}

export const quickEnterDetail = (data: { vinNo: string }) => post<QuickEntry | null>('/mng/quickEnter/detail', data)
export const quickEnterSubmit = (data: QuickEntry<FileSlot | FileSlotSubmit>) =>
  submit<{ carId?: Id } | null>('/mng/quickEnter/submit', data)
