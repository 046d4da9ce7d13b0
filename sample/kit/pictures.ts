import type { Context } from 'hono'
import type { FileSlot, FileSlotSubmit, StoredFile } from '@/utils/files/attachments'
import { publicUrl } from './answers'

/** A file of sample/pictures as a record carries it. */
export function storedPicture(c: Context, name: string): StoredFile {
  const url = publicUrl(c, `/pictures/${name}`)
  return { filePath: `pictures/${name}`, ossFilePathList: [`${url}?small`, url] }
}

/** The groups that a request carried, as the next answer shows them. */
export const shownGroups = (c: Context, sent: FileSlotSubmit[] | null | undefined): FileSlot[] =>
  (sent ?? []).map(({ fileType, filePathList }) => ({
    fileType,
    filePathVoList: filePathList.map((filePath) => {
      const url = publicUrl(c, `/${filePath}`)
      return { filePath, ossFilePathList: [`${url}?small`, url] }
    }),
  }))
