/** One file of a group. */
export interface StoredFile {
  /** The stored path, which requests carry back. */
  filePath: string
  /** Thumbnail and full-size URL; a file from the mini program has one URL only. */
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
export const fullUrlOf = (file: StoredFile) => file.ossFilePathList?.[1] ?? thumbnailOf(file)

export const filesOf = (groups: Groups, fileType: string) =>
  (groups ?? []).filter((group) => group.fileType === fileType).flatMap((group) => group.filePathVoList ?? [])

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

/** An empty group is sent too: that is how the back end learns of a removal. */
export const toSubmit = (groups: Groups): FileSlotSubmit[] =>
  (groups ?? []).map(({ fileType, filePathVoList }) => ({
    fileType,
    filePathList: (filePathVoList ?? []).map((file) => file.filePath),
  }))
