import { copyOf } from '@/utils/copy'

/** One file of a group. */
export interface StoredFile {
  /** The stored path, which requests carry back. */
  filePath: string
  /** Thumbnail and full-size URL; a file from the mini program has one URL only, and one of `fromSubmit` none. */
  ossFilePathList: string[]
}

/** An attachment group as answers carry it and screens show it. */
export interface FileSlot {
  fileType: string
  filePathVoList?: StoredFile[] | null
}

/** An attachment group as requests carry it. */
export interface FileSlotSubmit {
  fileType: string
  filePathList: string[]
}

type Groups = readonly FileSlot[] | null | undefined

export const thumbnailOf = (file: StoredFile) => file.ossFilePathList?.[0] ?? ''
export const fullUrlOf = (file: StoredFile) => file.ossFilePathList?.[1] || thumbnailOf(file)

export const groupsOf = (record: object | null | undefined, displayKey: string) =>
  (record as Record<string, FileSlot[] | null> | null | undefined)?.[displayKey] ?? []

export const filesOf = (groups: Groups, fileType: string) =>
  (groups ?? []).filter((group) => group.fileType === fileType).flatMap((group) => group.filePathVoList ?? [])

/** The stored paths of one group, for a request that takes them as one text. */
export const pathsText = (groups: Groups, fileType: string) =>
  filesOf(groups, fileType)
    .map((file) => file.filePath)
    .join(',')

/** The groups with these files under `fileType`: the group keeps its place, a new one comes last. */
export function withFiles(groups: Groups, fileType: string, files: StoredFile[]): FileSlot[] {
  const all = groups ?? []
  const at = all.findIndex((group) => group.fileType === fileType)
  if (at < 0) return [...all, { fileType, filePathVoList: files }]
  return all.flatMap((group, index) => {
    if (group.fileType !== fileType) return [group]
    return index === at ? [{ ...group, filePathVoList: files }] : []
  })
}

export const addFile = (groups: Groups, fileType: string, file: StoredFile) =>
  withFiles(groups, fileType, [...filesOf(groups, fileType), file])

export const removeFile = (groups: Groups, fileType: string, { filePath }: StoredFile) =>
  withFiles(
    groups,
    fileType,
    filesOf(groups, fileType).filter((file) => file.filePath !== filePath),
  )

const isGroups = (value: unknown): value is FileSlot[] =>
  Array.isArray(value) && value.every((group) => group?.fileType)

/** Lets each group of a form that the user has not touched follow its record, but for files that are `own`. */
export function followFiles<T extends object>(form: T, before: T, now: T, own: (file: StoredFile) => boolean) {
  for (const key of Object.keys({ ...before, ...now })) {
    const lists = [now, before].map((record) => groupsOf(record, key))
    for (const { fileType } of lists.every(isGroups) ? lists.flat() : []) {
      const [had, has, holds] = [before, now, form].map((record) => pathsText(groupsOf(record, key), fileType))
      if (had === has || had !== holds) continue
      const files = filesOf(groupsOf(now, key), fileType).filter((file) => had!.includes(file.filePath) || !own(file))
      Object.assign(form, { [key]: withFiles(groupsOf(form, key), fileType, files) })
    }
  }
}

const inOrder = (groups: Groups, fileTypes: readonly string[]): FileSlot[] =>
  [...new Set(fileTypes)].map((fileType) => ({ fileType, filePathVoList: filesOf(groups, fileType) }))

/**
 * An empty group is sent too: that is how the back end learns of a removal. With `fileTypes` the list has exactly
 * those groups, in that order.
 */
export const toSubmit = (groups: Groups, fileTypes?: readonly string[]): FileSlotSubmit[] =>
  (fileTypes ? inOrder(groups, fileTypes) : (groups ?? [])).map(({ fileType, filePathVoList }) => ({
    fileType,
    filePathList: (filePathVoList ?? []).map((file) => file.filePath),
  }))

/** Groups to show from stored paths alone, as a draft holds them. Their tiles download the pictures. */
export const fromSubmit = (
  sent: readonly { fileType: string; filePathList?: string[] | null }[] | null | undefined,
): FileSlot[] =>
  (sent ?? []).map(({ fileType, filePathList }) => ({
    fileType,
    filePathVoList: (filePathList ?? []).filter(Boolean).map((filePath) => ({ filePath, ossFilePathList: [] })),
  }))

/** A copy of a record for sending: its shown groups, when it has any, stand under `submitKey` in submit form too. */
export function changeFormBeforeSubmit<T extends object>(
  record: T,
  displayKey = 'qeltFileRespVos',
  submitKey = 'qeltFileDtoList',
): T {
  const copy = copyOf(record)
  const groups = groupsOf(copy, displayKey)
  return groups.length ? { ...copy, [submitKey]: toSubmit(groups) } : copy
}

const endsIn = (endings: string) => {
  const pattern = new RegExp(`\\.(${endings})$|.\\.(${endings})\\?`, 'i')
  return (url: string | null | undefined) => pattern.test(url ?? '')
}

export const isFile = endsIn('pdf|xml|excel|doc|docx')
export const isPDF = endsIn('pdf')
export const isXML = endsIn('xml')
const isVideo = endsIn('mp4|mov|avi|flv|wmv|m4v|3gp|webm')

/** A `document` is one that the app has no viewer for. */
export type FileKind = 'pdf' | 'xml' | 'document' | 'video' | 'image'

/** Of a stored path or a URL. */
export function kindOf(path: string): FileKind {
  if (isPDF(path)) return 'pdf'
  if (isXML(path)) return 'xml'
  if (isFile(path)) return 'document'
  return isVideo(path) ? 'video' : 'image'
}

export const imagesOf = (files: readonly StoredFile[]) => files.filter((file) => kindOf(file.filePath) === 'image')
