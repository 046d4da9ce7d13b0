/*
 * Describes the ways an offline task can end: the screen to open, the photos to take, what to send
 * and how to recognise the result on a task. Two factories, assessment and stockTaking, supply
 * what related endings share, and the entries of `results` add their own parts. A filled form goes
 * through `send`, which shapes it with `report`. On a task read back, isRecorded recognises the
 * kind of ending, and `holds` also compares the description and, for a priced kind, the amount.
 */
import { enterWare, inventory, uploadCarAssess } from '@/api/offlineTasks'
import type { AssessResult, InventoryResult, OfflineTask } from '@/api/offlineTasks'
import type { DialogOptions } from '@/platform/messages'
import { fromSubmit, toSubmit, type FileSlot } from '@/utils/files/attachments'
import { compareAmounts, type Amount } from '@/utils/money'

/**
 * assessPrice is part of the form for all kinds, but reaches the back end just for a passed
 * assessment.
 */
export interface ResultForm {
  ordTaskId: string
  carOrderNo?: string
  taskResultDesc: string
  assessPrice: Amount
  photos: FileSlot[]
  readOnly?: boolean
}

/** One way in which a task ends: the screen that records it, and later shows it. */
export interface ResultKind {
  route: string
  /** Of the description. */
  label: string
  priced?: boolean
  slots: { fileType: string; label?: string; required?: boolean }[]
  /** Its link says whether it is only read (`id` "1"). The others ask the task. */
  toldToRead?: boolean
  photosOf(task: OfflineTask): FileSlot[]
  /** The task has ended in this way. */
  isRecorded(task: OfflineTask): boolean
  /**
   * Asked for by the passing assessment alone, whose price deserves a second look.
   */
  question?(form: ResultForm): DialogOptions
  send(form: ResultForm): Promise<unknown>
  done: string
}

/** The task holds this very form, and not a colleague's result of the same kind. */
export const holds = (task: OfflineTask, kind: ResultKind, sent: ResultForm) =>
  kind.isRecorded(task) &&
  (task.taskResultDesc ?? '').trim() === sent.taskResultDesc.trim() &&
  (!kind.priced || compareAmounts(task.assessPrice, sent.assessPrice) === 0)

/**
 * Without file types, `false` is spread, which adds nothing: a roll-back sends no qeltFileDtoList
 * at all, rather than an empty one.
 */
const report = ({ ordTaskId, taskResultDesc, photos }: ResultForm, fileTypes: string[]) => ({
  ordTaskId,
  taskResultDesc,
  ...(fileTypes.length > 0 && { qeltFileDtoList: toSubmit(photos, fileTypes) }),
})
const storedPaths = (task: OfflineTask) => fromSubmit(task.qeltFileDtoList)

/**
 * The same fileTypes make the slots and the upload, so the two can't drift apart.
 */
const assessment = (carAssessResult: AssessResult, fileTypes: string[]) => ({
  label: '车况描述',
  slots: fileTypes.map((fileType) => ({ fileType })),
  photosOf: (task: OfflineTask) => task.qeltFileDtoList ?? [],
  // Both tests are needed: F as a status means finished, while F as a result means rejected.
  isRecorded: (task: OfflineTask) => task.ordTaskStatus === 'F' && task.carAssessResult === carAssessResult,
  send: (form: ResultForm) =>
    uploadCarAssess({
      ...report(form, fileTypes),
      carOrderNo: form.carOrderNo,
      carAssessResult,
      ...(carAssessResult === 'S' && { assessPrice: form.assessPrice }),
    }),
})

/**
 * Here fileTypes governs the upload only. The slots are written out in the entries below, so a new
 * photo type has to be added in both places.
 */
const stockTaking = (inventoryResult: InventoryResult, fileTypes: string[]) => ({
  label: '情况描述',
  toldToRead: true,
  photosOf: storedPaths,
  isRecorded: (task: OfflineTask) => task.ordTaskStatus === 'F' && task.inventoryResult === inventoryResult,
  send: (form: ResultForm) => inventory({ ...report(form, fileTypes), inventoryResult }),
  done: '操作成功',
})

/**
 * `satisfies` checks the entries against ResultKind but keeps their exact keys, so `results.pass`
 * is known to exist.
 */
export const results = {
  pass: {
    ...assessment('S', ['111']),
    route: 'pages/assessPass/index',
    priced: true,
    question: ({ assessPrice }) => ({
      title: '通知',
      content: `您输入的评估价为${assessPrice}元，为避免资产损失，请确认无误后提交`,
      cancelText: '关闭',
      confirmText: '同意',
      confirmColor: 'var(--green)',
    }),
    done: '通过成功',
  },
  reject: { ...assessment('F', ['111']), route: 'pages/assessreJect/index', done: '拒绝成功' },
  rollBack: { ...assessment('BACK', []), route: 'pages/assessRoll/index', done: '回退成功' },
  normal: {
    ...stockTaking('00', ['112', '118', '119']),
    route: 'pages/panNormal/index',
    slots: [
      { fileType: '119', label: ':盘库码+车', required: true },
      { fileType: '118', label: '盘库码+车+人', required: true },
      { fileType: '112', label: '其他' },
    ],
  },
  abnormal: {
    ...stockTaking('01', ['112']),
    route: 'pages/panAbnormal/index',
    slots: [{ fileType: '112', label: '其他' }],
  },
  entry: {
    route: 'pages/enterWare/index',
    label: '情况说明',
    slots: [
      { fileType: '114', label: '行驶证', required: true },
      { fileType: '122', label: '机动车登记证', required: true },
      { fileType: '113', label: '购车合同', required: true },
      { fileType: '121', label: '其他照片' },
    ],
    photosOf: storedPaths,
    // Entry has no result code, so any finished task passes this test, an assessment too. Check
    // the task's type first, as buttonRows does.
    isRecorded: (task) => task.ordTaskStatus === 'F',
    send: (form) => enterWare(report(form, ['122', '113', '114', '121'])),
    done: '入库成功',
  },
} satisfies Record<string, ResultKind>

/**
 * The three result codes differ, so at most one kind matches; an unfinished task gives undefined.
 */
export const assessedAs = (task: OfflineTask): ResultKind | undefined =>
  [results.pass, results.reject, results.rollBack].find((kind) => kind.isRecorded(task))
