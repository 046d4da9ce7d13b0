import { withMask } from '@/platform/messages'
import { onShow } from '@/platform/page'
import type { StoredFile } from '@/utils/files/attachments'
import { chooseMsgFile, getFileFromWX } from '@/utils/files/chatFiles'
import { useAction } from './useAction'

/** The slot that asked last. It alone collects, also when the user goes to the mini program a second time. */
let asker: symbol | undefined

/** Asks the mini program for a file, and gives it to `receive` when the app is in front again. */
export function useChatFile(receive: (file: StoredFile) => void) {
  const me = Symbol()
  let expected = false

  onShow(async () => {
    if (asker !== me) return
    // The mask keeps the form from being sent in the moment before its file is there.
    const collecting = expected ? withMask('', getFileFromWX) : getFileFromWX()
    expected = false
    const file = await collecting
    if (file) receive({ filePath: file.filePath, ossFilePathList: [file.fileUrl] })
  })

  return useAction(
    async (fileType: string) => {
      asker = me
      expected = await chooseMsgFile(fileType)
    },
    { onlyReads: true },
  )
}
