import { refuse, toast, withMask } from '@/platform/messages'
import type { StoredFile } from './attachments'
import { request, RequestFailure } from '@/utils/request'

export const TRANSFER_MS = 60_000
/** About 2 Mbit/s. A large video gets the time that it needs at this speed. */
const SLOW_BYTES_PER_MS = 250

export interface UploadResult {
  data?: { filePath?: string; /** Thumbnail and full-size URL. */ picPaths?: string[] | null } | null
}

/** Sends one file as a multipart form, and resolves with the whole answer. */
export function sendFile<T>(url: string, field: string, file: File) {
  const data = new FormData()
  data.append(field, file)
  return request<T>({ url, method: 'post', data, timeout: Math.max(TRANSFER_MS, file.size / SLOW_BYTES_PER_MS) })
}

async function upload(file: File, failure: string): Promise<StoredFile> {
  const { code, msg, data } = await sendFile<UploadResult>('/pubbase/file/upload', 'file', file).catch((error) => {
    if (error instanceof RequestFailure && !error.answer) refuse(failure)
    throw error
  })
  // The message beside a code of success would say that all went well.
  if (code !== '000000' || !data?.filePath) refuse((!code && msg) || failure)
  return { ...data, filePath: data.filePath, ossFilePathList: data.picPaths ?? [] }
}

/** Resolves only with a stored file; a failure has been shown. */
export const uploadImg = (image: File) => withMask('图片上传中', () => upload(image, '上传图片失败'))

export async function uploadVideo(video: File) {
  const stored = await withMask('视频上传中', () => upload(video, '上传视频失败'))
  toast('上传视频成功')
  return stored
}
