/*
 * Keeps a form's attachments in its record and fills other fields from what a document says. The
 * groups are worked out from the record on every call, so no second copy has to be kept in step.
 * `add` writes the file first and then starts its reading, whose values go through `fill`.
 */
import { reactive } from 'vue'
import { feeOcrInvoice } from '@/api/recognition'
import { recognisers, useFilling } from '@/composables/ocr'
import { addFile, filesOf, removeFile, type StoredFile } from '@/utils/files/attachments'
import { isShown, type OcrType } from '@/utils/formTemplate'
import { RequestFailure } from '@/utils/request'
import { readingChange, shownGroups, type Field } from './formDynamicUtils'
import type { Form } from './useFormData'

const readers: Record<OcrType, (filePath: string) => Promise<object | null | undefined>> = {
  ...recognisers,
  invoiceOcr: (filePath) => feeOcrInvoice({ filePath }),
}

const getOcrFunc = ({ ocrType }: Field) => ocrType && readers[ocrType]
const readsInvoice = ({ ocrType }: Field) => ocrType === 'invoiceOcr'

/** Why the back end refused an invoice; empty when it did not. */
function invoiceRefusal(error?: unknown) {
  const answer = error instanceof RequestFailure ? error.answer : undefined
  const refused = answer?.code === 'FEE_ERR_10001' || answer?.code === 'FEE_ERR_10002'
  // Both keys are present even without a refusal, as empty strings, so that the result can replace
  // what an earlier invoice left there.
  return refused ? { errCode: answer.code, errMsg: answer.errorMsg } : { errCode: '', errMsg: '' }
}

/** The attachment groups of a form, and the reading of each document that joins them. */
export function useFormFiles(form: Form, displayKey: () => string) {
  const groups = () => shownGroups(form.data, displayKey())
  const of = (fileType = '') => filesOf(groups(), fileType)
  const { fill, settled, reading } = useFilling(
    () => form.data,
    (fileType) => of(fileType).map((file) => file.filePath),
    (key) => form.fields.some((field) => field.name === key && isShown(field, form.data)),
  )

  async function recognise(field: Field, { filePath }: StoredFile) {
    const read = getOcrFunc(field)
    if (!read) return
    await fill(
      field.fileType ?? '',
      filePath,
      async () => {
        const change = readingChange(field, form.fields, await read(filePath))
        // The refusal keys are spread last and win over a reading that maps to the same names.
        return readsInvoice(field) ? { ...change, ...invoiceRefusal() } : change
      },
      (error) => (readsInvoice(field) ? invoiceRefusal(error) : undefined),
    )
  }

  return reactive({
    of,
    reading,
    settled,
    add(file: StoredFile, fileType = '', field?: Field) {
      // Stored before the reading starts, so the paths that `fill` can ask for already include
      // this file. Without a `field` it is stored and not read.
      form.change({ [displayKey()]: addFile(groups(), fileType, file) })
      if (field) void recognise(field, file)
    },
    // Writes the attachment groups alone; values read from the document are not touched here.
    remove(file: StoredFile, fileType = '') {
      form.change({ [displayKey()]: removeFile(groups(), fileType, file) })
    },
  })
}

export type FormFiles = ReturnType<typeof useFormFiles>
