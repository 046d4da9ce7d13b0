import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { post } from '@/utils/request'
import type { CarInfoVo } from './cars'

/** A car without an order. Its photos come in display form and go in submit form, under one key. */
export interface QuickEntry<Group = FileSlot> extends Partial<CarInfoVo> {
  sellerName?: string
  sellerIdCrad?: string
  sellerAddress?: string
  qeltFileDtoList?: Group[] | null
}

export const quickEnterDetail = (data: { vinNo: string }) => post<QuickEntry | null>('/mng/quickEnter/detail', data)
export const quickEnterSubmit = (data: QuickEntry<FileSlot | FileSlotSubmit>) => post('/mng/quickEnter/submit', data)
