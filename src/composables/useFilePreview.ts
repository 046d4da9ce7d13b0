import { reactive, ref } from 'vue'
import { route, usePage } from '@/platform/page'
import { fullUrlOf, imagesOf, kindOf, thumbnailOf, type FileKind, type StoredFile } from '@/utils/files/attachments'

/** What `car-image-preview` shows. */
export interface Pictures {
  urls: string[]
  start: number
}

const viewers: Partial<Record<FileKind, string>> = {
  pdf: 'pages/agreement/index',
  xml: 'pages/carFilesPreviewXml/carFilesPreviewXml',
}

/** Opens files by their kind. For pictures, draw `<car-image-preview v-model="preview.pictures" />`. */
export function useFilePreview() {
  const page = usePage()
  const pictures = ref<Pictures>()

  /** A PDF or XML link opens in its viewer; other links open nothing. */
  function openFile(url: string, kind = kindOf(url)) {
    if (viewers[kind]) void page.open(route(viewers[kind], { url }))
  }

  /** From a picture the user can swipe to the others `among` its neighbours. */
  function open(file: StoredFile, among: readonly StoredFile[] = [], kind = kindOf(file.filePath)) {
    // Of a video, the first URL is the video itself.
    if (kind === 'video') return void page.open(route('pages/common/carVideo'), thumbnailOf(file))
    if (kind !== 'image') return openFile(fullUrlOf(file), kind)
    const images = imagesOf(among)
    const start = images.indexOf(file)
    pictures.value = start < 0 ? { urls: [fullUrlOf(file)], start: 0 } : { urls: images.map(fullUrlOf), start }
  }

  return reactive({ pictures, open, openFile })
}
