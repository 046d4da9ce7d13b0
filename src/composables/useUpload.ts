import { nextTick, reactive, ref } from 'vue'
import { os } from '@/platform/device'
import { askForSource, filmsByPlugin, pickImages, pickVideo, type MediaSource } from '@/platform/media'
import { ignoreReported, withMask } from '@/platform/messages'
import { usePermissionStore } from '@/store/modules/permission'
import type { StoredFile } from '@/utils/files/attachments'
import { uploadImg, uploadVideo } from '@/utils/files/upload'
import { useAction } from './useAction'

async function mayUse(source: MediaSource) {
  const { requestPermissions } = usePermissionStore()
  if (source !== 'camera' && (await requestPermissions('WRITE_EXTERNAL_STORAGE')) !== 1) return false
  return source === 'album' || (await requestPermissions('CAMERA')) === 1
}

/** Asks for the permissions and lets the user pick, without an upload. Empty when refused or cancelled. */
export const chooseImages = async (source: MediaSource = 'any', count = 1) =>
  (await mayUse(source)) ? pickImages(source, count) : []

async function chooseVideo(): Promise<File[]> {
  // The source is chosen first, so that the album asks for no camera.
  const source = os === 'android' || filmsByPlugin() ? await askForSource() : 'any'
  if (!source || !(await mayUse(source))) return []
  // The system's question can outlast the tap that the chooser needs.
  if (os === 'android' && !navigator.userActivation.isActive) return chooseVideo()
  const video = await pickVideo(source)
  return video ? [video] : []
}

interface PickOptions {
  /** Where pictures come from. */
  source?: MediaSource
  /** One video in place of pictures. */
  video?: boolean
  /** The most pictures. */
  count?: number
  /** All go up at once and a failure costs only its own file. Otherwise it ends the sequence. */
  together?: boolean
  /** Sees the pick before its upload; `false` drops it. */
  accept?: (picked: File[]) => boolean | Promise<boolean>
  /** Gets each file as soon as it is stored, in the order of the pick. */
  each?: (file: StoredFile) => void
}

/**
 * Resolves with what was stored: nothing when the user cancels. From the pick to the last answer a mask lies over
 * the app, so no form is sent without a file that is on its way.
 */
export async function pickAndUpload({ source = 'any', video, count, together, accept, each }: PickOptions = {}) {
  const stored: StoredFile[] = []
  const picked = await (video ? chooseVideo() : chooseImages(source, count))
  if (!picked.length || (await accept?.(picked)) === false) return stored

  const upload = video ? uploadVideo : uploadImg
  await withMask(video ? '视频上传中' : '图片上传中', async () => {
    const started = together ? picked.map((file) => upload(file).catch(ignoreReported)) : []
    for (const [index, pick] of picked.entries()) {
      const file = await (started[index] ?? upload(pick))
      if (!file) continue
      stored.push(file)
      each?.(file)
      // The owner's new list must have come back down before the next file joins it.
      await nextTick()
    }
  })
  return stored
}

/** `pickAndUpload` as a slot's action. `pending` files are on their way. */
export function useUpload(receive: (file: StoredFile) => void) {
  const pending = ref(0)

  const { run } = useAction(
    (options: Omit<PickOptions, 'each'> = {}) =>
      pickAndUpload({
        ...options,
        async accept(picked) {
          if ((await options.accept?.(picked)) !== false) pending.value = picked.length
          return pending.value > 0
        },
        each(file) {
          pending.value--
          receive(file)
        },
      }).finally(() => (pending.value = 0)),
    // The upload has its mask, and a chooser that never answers must not hold the page.
    { onlyReads: true },
  )

  return reactive({ pending, run })
}
