import { computed, reactive, ref, watch } from 'vue'
import { withMask } from '@/platform/messages'
import { route, usePage } from '@/platform/page'
import { fullUrlOf, imagesOf, kindOf, thumbnailOf, type FileKind, type StoredFile } from '@/utils/files/attachments'
import { getImage } from '@/utils/files/imageCache'

/** What `car-image-preview` shows. */
export interface Pictures {
  urls: string[]
  start: number
}

const viewers: Partial<Record<FileKind, string>> = {
  pdf: 'pages/agreement/index',
  xml: 'pages/carFilesPreviewXml/carFilesPreviewXml',
}

/** The address for a tile's picture. One of which only the stored path is known is downloaded. */
export function useThumbnail(file: () => StoredFile | undefined) {
  const downloaded = ref('')
  function barePath() {
    const shown = file()
    return shown && !thumbnailOf(shown) && kindOf(shown.filePath) === 'image' ? shown.filePath : ''
  }

  watch(
    barePath,
    async (filePath) => {
      downloaded.value = ''
      const picture = filePath ? await getImage(filePath) : ''
      // A tile has a placeholder of its own.
      if (filePath === barePath() && picture.startsWith('data:image/png')) downloaded.value = picture
    },
    { immediate: true },
  )

  return computed(() => file()?.ossFilePathList?.[0] || downloaded.value)
}

const fullPictures = (images: StoredFile[]) =>
  withMask('', () => Promise.all(images.map((image) => fullUrlOf(image) || getImage(image.filePath))))

/** Opens files by their kind. For pictures, draw `<car-image-preview v-model="preview.pictures" />`. */
export function useFilePreview() {
  const page = usePage()
  const pictures = ref<Pictures>()

  /** A PDF or XML link opens in its viewer; other links open nothing. */
  function openFile(url: string, kind = kindOf(url)) {
    if (viewers[kind]) void page.open(route(viewers[kind], { url }))
  }

  /** From a picture the user can swipe to the others `among` its neighbours. */
  async function open(file: StoredFile, among: readonly StoredFile[] = [], kind = kindOf(file.filePath)) {
    if (kind === 'video') return void page.open(route('pages/common/carVideo'), fullUrlOf(file))
    if (kind !== 'image') return openFile(fullUrlOf(file), kind)
    const images = imagesOf(among).includes(file) ? imagesOf(among) : [file]
    const urls = images.every(fullUrlOf) ? images.map(fullUrlOf) : await fullPictures(images)
    pictures.value = { urls, start: images.indexOf(file) }
  }

  return reactive({ pictures, open, openFile })
}
