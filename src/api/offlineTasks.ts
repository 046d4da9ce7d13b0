/*
 * Carries an offline task from the list to its report. list pages through tasks of one type and
 * status, offlineTaskDetail loads one, drawtask and abandontask claim it or give it up, and one of
 * three reporting calls files the result that suits its type. ordTaskId ties these steps together.
 * Reads go through get, while every change goes through submit.
 */
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import type { Amount } from '@/utils/money'
import { get, path, submit, type PageQuery, type PageResult } from '@/utils/request'

/** '10' assessment, '20' stock-taking, '30' warehouse entry. */
export type OfflineTaskType = '10' | '20' | '30'
/** 'W' waiting to be claimed, 'P' in progress, 'F' finished. */
export type OfflineTaskStatus = 'W' | 'P' | 'F'
/** 'S' passed, 'F' rejected, 'BACK' returned. */
export type AssessResult = 'S' | 'F' | 'BACK'
/** '00' normal, '01' abnormal. */
export type InventoryResult = '00' | '01'

export interface OfflineTaskRow {
  ordTaskId: string
  ordTaskNo?: string
  carOrderNo?: string
  /**
   * 'F' means finished here, but rejected in carAssessResult.
   */
  ordTaskStatus?: OfflineTaskStatus
  carPicUrl?: string
  carModel?: string
  taskDesc?: string
}

export interface OfflineTaskCar {
  vinNo?: string
  carBrand?: string
  appeColor?: string
  /** In 10,000 km. */
  mileage?: string | number
  firstLicDt?: string
  carProp?: string
  truckFlg?: string
  fuelTyp?: string
  engineNo?: string
  carFiles?: FileSlot[] | null
  mobileNo?: string
}

/**
 * One type serves all three kinds of task, so the result fields are optional: check ordTaskType
 * before reading carAssessResult or inventoryResult.
 */
export interface OfflineTask extends OfflineTaskRow {
  ordTaskType?: OfflineTaskType
  carAssessResult?: AssessResult
  inventoryResult?: InventoryResult
  taskOperatorName?: string
  finishTm?: string
  taskResultDesc?: string
  assessPrice?: Amount
  /** These groups come in both forms at once. */
  qeltFileDtoList?: (FileSlot & Partial<FileSlotSubmit>)[] | null
  carDetailQueryRespVo?: OfflineTaskCar | null
}

interface OfflineTaskQuery extends PageQuery {
  ordTaskStatus: OfflineTaskStatus
  ordTaskType: OfflineTaskType
}

export interface TaskReport {
  ordTaskId: string
  taskResultDesc?: string
  /**
   * Takes the submit form of the groups; a loaded task guarantees only part of that form.
   */
  qeltFileDtoList?: FileSlotSubmit[]
}

export interface AssessReport extends TaskReport {
  carOrderNo?: string
  carAssessResult: AssessResult
  /**
   * Optional whatever the verdict, so the compiler won't notice a passed assessment without a
   * price.
   */
  assessPrice?: Amount
}

export const list = (query: OfflineTaskQuery) =>
  get<PageResult<OfflineTaskRow>>('/order/offlineTask/mngApp/list', query)
export const offlineTaskDetail = (ordTaskId: string) =>
  get<OfflineTask>(path`/order/offlineTask/mngApp/getInfo/${ordTaskId}`)
export const drawtask = (data: { ordTaskId: string; carOrderNo?: string }) =>
  submit('/order/offlineTask/mngApp/draw', data)
export const abandontask = (data: { ordTaskId: string }) => submit('/order/offlineTask/mngApp/abandon', data)

export const uploadCarAssess = (data: AssessReport) => submit('/order/offlineTask/mngApp/uploadCarAssess', data)
export const inventory = (data: TaskReport & { inventoryResult: InventoryResult }) =>
  submit('/order/offlineTask/mngApp/inventory', data)
/**
 * Unlike the reports for types '10' and '20', this one carries no verdict, just the description
 * and files.
 */
export const enterWare = (data: TaskReport) => submit('/order/offlineTask/mngApp/enterWare', data)
