import { computed, reactive, ref } from 'vue'
import { feeOcrInvoice } from '@/api/recognition'
import { recognisers } from '@/composables/ocr'
import { ignoreReported } from '@/platform/messages'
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
  const invoicesUnderWay = ref(0)

  async function recognise(field: Field, { filePath }: StoredFile) {
    const read = getOcrFunc(field)
    if (!read) return
    const isInvoice = field.ocrType === 'invoiceOcr'
    const fill = (values: object) =>
      of(field.fileType).some((file) => file.filePath === filePath) && form.change(values)

    if (isInvoice) invoicesUnderWay.value++
    try {
      const reading = await read(filePath)
      fill({ ...(isInvoice && invoiceRefusal()), ...readingChange(field, form.fields, reading) })
    } catch (error) {
      if (isInvoice) fill(invoiceRefusal(error))
      ignoreReported(error)
    } finally {
      if (isInvoice) invoicesUnderWay.value--
    }
  }

  return reactive({
    of,
    readingInvoice: computed(() => invoicesUnderWay.value > 0),
    add(file: StoredFile, fileType = '', field?: Field) {
      form.change({ [displayKey()]: addFile(groups(), fileType, file) })
      if (field) void recognise(field, file)
    },
    remove: (file: StoredFile, fileType = '') => form.change({ [displayKey()]: removeFile(groups(), fileType, file) }),
  })
}

export type FormFiles = ReturnType<typeof useFormFiles>
