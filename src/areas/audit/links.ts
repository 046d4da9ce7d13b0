import { refuse } from '@/platform/messages'
import { route } from '@/platform/page'
import type { FileSlot } from '@/utils/files/attachments'
import type { Id } from '@/utils/request'

// Where a task leads. Each gives what the `to` of a record's row takes; those over a record are one as they stand.

export const orderLink = ({ carOrderNo }: { carOrderNo?: string }) => route('pages/viewDetails/index', { carOrderNo })

export const flowLink = ({ procInsId }: { procInsId?: string }) => route('pages/purcSellAudit/checkflow', { procInsId })

export const contractLink = (url: string | null | undefined) =>
  url ? route('pages/agreement/index', { url }) : refuse('暂无合同')

/** The filled form of a scene, or the extra fields of a contract template, to read. */
export const storedFormLink = (form: { val?: string; templateCode?: string }, values: object | null | undefined) =>
  route('pages/fromH5/index', { ...form, formData: values && JSON.stringify(values), dis: true })

/** A payee of an order, by its id or as its record. */
export const payeeLink = (payee: Id | object | null | undefined): string | [string, unknown] =>
  typeof payee === 'object'
    ? [route('pages/payeeDetail/index'), payee]
    : route('pages/payeeDetail/index', { id: payee })

export const photosLink = (type: 'OUT' | 'INT' | 'CER', groups: FileSlot[] | null | undefined): [string, unknown] => [
  route('pages/common/imageList', { type, disabled: true }),
  groups,
]
