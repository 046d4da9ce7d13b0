import type { AccountHolder } from '@/api/eAccounts'
import { refuse } from '@/platform/messages'
import { route } from '@/platform/route'
import { filesOf, type StoredFile } from '@/utils/files/attachments'

const PICTURES = 'pages/common/carImg'

/** The screen that shows the file at this address, and what it is given. */
export const viewerOf = (url = ''): string | [string, StoredFile[]] =>
  /pdf/i.test(url) ? route('pages/agreement/index', { url }) : [PICTURES, [{ filePath: url, ossFilePathList: [url] }]]

/** The letter's own file, else the photos of its paper. */
export function letterViewer({ authContractPath, qeltFileDtoList }: AccountHolder, paperType: string) {
  if (authContractPath) return viewerOf(authContractPath)
  const photos = filesOf(qeltFileDtoList, paperType)
  return photos.length ? ([PICTURES, photos] as [string, StoredFile[]]) : refuse('暂无操作授权函')
}
