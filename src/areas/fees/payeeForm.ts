import type { FeeRecInfo } from '@/api/fees/records'
import { PAYMENT_CODE, recAcctInfoTypeClass } from '@/codes/fees'
import { refuse } from '@/platform/messages'
import { filesOf, toSubmit, withFiles, type FileSlot, type FileSlotSubmit } from '@/utils/files/attachments'
import { readList, readRecord } from '@/utils/json'
import { groupsOfFour } from '@/utils/numbers'

const ID_CARD = ['pos', 'opp']

const offered: Partial<Record<string, string[]>> = {
  COMPLETE: ['COMPLETE'],
  SIMPLE: ['SIMPLE'],
  SIM_AND_COM: ['SIMPLE', 'COMPLETE'],
}

/** The kinds of payee that a company's `PAYEE_TYPE` allows. A new payee is of the first. */
export const payeeKinds = (setting?: string) =>
  (offered[setting ?? ''] ?? ['COMPLETE', 'SIMPLE']).map((value) => ({
    value,
    label: recAcctInfoTypeClass.text(value),
  }))

export const newPayee = (recAcctInfoType: string): FeeRecInfo => ({
  recAcctInfoType,
  recName: '',
  recIdCardNo: '',
  recIdCardStDate: '',
  recIdCardEdDate: '',
  recCardNo: '',
  recBnkNm: '',
  recPhone: '',
})

/** The first four and the last four characters, in groups of four. */
export const maskCardNo = (cardNo?: string | null) =>
  groupsOfFour(String(cardNo ?? '').replace(/^(.{4})(.+)(.{4})$/, (_, a, b, c) => a + '*'.repeat(b.length) + c))

function named<T extends Pick<FeeRecInfo, 'recName' | 'qeltFileDtoList'>>(payee: T) {
  if (payee.recName) return payee
  if (payee.qeltFileDtoList?.some((group) => group.filePathList.length)) refuse('上传收款码后需填写收款人姓名')
  return { ...payee, recName: '默认收款人' }
}

const shownFiles: Partial<Record<string, string[]>> = { COMPLETE: ID_CARD, SIMPLE: [PAYMENT_CODE] }

/** Only the file groups that the payee's kind shows are taken from the form; the others go back as they were loaded. */
export function payeeToSave(form: FeeRecInfo, loaded?: FeeRecInfo): FeeRecInfo {
  const groups = (shownFiles[form.recAcctInfoType ?? ''] ?? []).reduce(
    (all, fileType) => withFiles(all, fileType, filesOf(form.qeltFileRespVos, fileType)),
    loaded?.qeltFileRespVos ?? [],
  )
  return named({ ...form, qeltFileRespVos: groups, qeltFileDtoList: toSubmit(groups) })
}

/** In the text of a refund's receiver, a shown group lists pairs of addresses in the order of the stored paths. */
interface ReceiverGroup extends FileSlot {
  filePathList?: string[][] | null
}

/** The receiver of a refund, as its application carries it. */
export function receiverOf(form: FeeRecInfo) {
  const payee = named({ ...form, qeltFileDtoList: toSubmit(form.qeltFileRespVos, ID_CARD) })
  return {
    ...payee,
    qeltFileRespVos: ID_CARD.map((fileType): ReceiverGroup => ({
      fileType,
      filePathList: filesOf(form.qeltFileRespVos, fileType).map((file) => file.ossFilePathList),
    })),
    sellerRecName: payee.recName,
    sellerRecIdCardNo: payee.recIdCardNo,
    sellerRecIdCardStDate: payee.recIdCardStDate,
    sellerRecIdCardEdDate: payee.recIdCardEdDate,
    sellerRecAcct: payee.recCardNo,
    sellerRecBank: payee.recBnkNm,
    sellerRecPhone: payee.recPhone,
    sellerRecAcctType: '06',
  }
}

/** A receiver for the form: one that `receiverOf` made, or a stored one with the groups of its refund. */
export function readReceiver(recInfoJson?: string): FeeRecInfo | undefined {
  const receiver = readRecord<FeeRecInfo>(recInfoJson)
  if (!receiver) return
  const stored = readList<FileSlotSubmit>(receiver.qeltFileDtoList)
  const qeltFileRespVos = readList<ReceiverGroup>(receiver.qeltFileRespVos).map(({ fileType, ...group }) => ({
    fileType,
    filePathVoList:
      group.filePathVoList ??
      stored
        .find((other) => other.fileType === fileType)
        ?.filePathList?.map((filePath, at) => ({ filePath, ossFilePathList: group.filePathList?.[at] ?? [] })),
  }))
  return { ...receiver, qeltFileRespVos }
}
