import { reactive } from 'vue'
import { feeOcrInvoice } from '@/api/recognition'
import { recognisers, useFilling } from '@/composables/ocr'
import { addFile, filesOf, removeFile, type StoredFile } from '@/utils/files/attachments'
import type { OcrType } from '@/utils/formTemplate'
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
  return refused ? { errCode: answer.code, errMsg: answer.errorMsg } : { errCode: '', errMsg: '' }
}

/** The attachment groups of a form, and the reading of each document that joins them. */
export function useFormFiles(form: Form, displayKey: () => string) {
  const groups = () => shownGroups(form.data, displayKey())
  const of = (fileType = '') => filesOf(groups(), fileType)
  const { fill, successor, settled, reading } = useFilling(() => form.data)

  async function recognise(field: Field, { filePath }: StoredFile) {
    const read = getOcrFunc(field)
    if (!read) return
    const isHeld = () => of(field.fileType).some((file) => file.filePath === filePath)
    await fill(
      async () => {
        const found = await read(filePath)
        if (!found || !isHeld()) return
        const change = successor(field.key, readingChange(field, form.fields, found))
        return readsInvoice(field) ? { ...change, ...invoiceRefusal() } : change
      },
      (error) => (readsInvoice(field) && isHeld() ? invoiceRefusal(error) : undefined),
    )
  }

  return reactive({
    of,
    reading,
    settled,
    add(file: StoredFile, fileType = '', field?: Field) {
      form.change({ [displayKey()]: addFile(groups(), fileType, file) })
      if (field) void recognise(field, file)
    },
    remove(file: StoredFile, fileType = '') {
      // What was said against an invoice goes with it.
      const wasInvoice = form.fields.some((field) => field.fileType === fileType && readsInvoice(field))
      form.change({ [displayKey()]: removeFile(groups(), fileType, file), ...(wasInvoice && invoiceRefusal()) })
    },
  })
}

export type FormFiles = ReturnType<typeof useFormFiles>
