import type { Context } from 'hono'
import type { StoredFile } from '@/utils/attachments'
import { publicUrl } from './answers'

/** A file of sample/pictures as a record carries it. */
export function storedPicture(c: Context, name: string): StoredFile {
  const url = publicUrl(c, `/pictures/${name}`)
  return { filePath: `pictures/${name}`, ossFilePathList: [`${url}?small`, url] }
}
