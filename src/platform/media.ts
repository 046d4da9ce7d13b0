import type { MediaResult } from '@capacitor/camera'
import { isNative, os } from './device'
import { openDialog, refuse, toast, withMask } from './messages'

/** `any` leaves the choice to the user. */
export type MediaSource = 'camera' | 'album' | 'any'
type MediaKind = 'image' | 'video'

const LONGEST_SIDE = 2048
const QUALITY = 80
const SMALL_BYTES = 300_000
const ALBUM = '岫禾澜舟'
/** A slow phone needs as long to open its album, and the user taps again. */
const OPENING_MS = 3000
const NO_VIDEO = '获取视频信息失败'

function pickInBrowser(kind: MediaKind, source: MediaSource, count: number) {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: `${kind}/*`,
    multiple: count > 1 && source !== 'camera',
    hidden: true,
  })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  // Safari forgets an input that is not in the document.
  document.body.append(input)
  return new Promise<File[]>((resolve) => {
    input.addEventListener('change', () => resolve(Array.from(input.files ?? [])))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
    // Chromium tells of a cancelled pick since the version that brought `getSetCookie`. Before, the next tap does.
    if (!('getSetCookie' in Headers.prototype)) {
      const hearTap = () => addEventListener('pointerup', () => resolve([]), { once: true, capture: true })
      setTimeout(hearTap, OPENING_MS)
    }
  }).finally(() => input.remove())
}

export async function askForSource() {
  const question = { title: '请选择上传类型', confirmText: '拍摄', leaveText: '相册选择' }
  const answer = await openDialog(question).answer
  return answer === 'confirm' ? 'camera' : answer === 'leave' ? 'album' : undefined
}

async function readFromPhone({ webPath = '' }: MediaResult, kind: MediaKind) {
  const blob = await (await fetch(webPath)).blob()
  // The back end and the tiles tell a file's kind by its ending, which an album's address may lack.
  const name = /[^/]+\.\w{3,4}$/.exec(webPath)?.[0] ?? (kind === 'video' ? 'video.mp4' : 'image.jpg')
  return new File([blob], name, { type: blob.type })
}

async function pickOnPhone(kind: MediaKind, source: MediaSource, count: number): Promise<MediaResult[]> {
  const from = source === 'any' ? await askForSource() : source
  if (!from) return []
  const { Camera, CameraErrorCode, MediaTypeSelection } = await import('@capacitor/camera')
  const size = { quality: QUALITY, targetWidth: LONGEST_SIDE, targetHeight: LONGEST_SIDE, correctOrientation: true }
  const mediaType = kind === 'video' ? MediaTypeSelection.Video : MediaTypeSelection.Photo
  try {
    return from === 'album'
      ? (await Camera.chooseFromGallery({ ...size, mediaType, allowMultipleSelection: count > 1, limit: count }))
          .results
      : [await (kind === 'video' ? Camera.recordVideo({ isPersistent: false }) : Camera.takePhoto(size))]
  } catch (error) {
    const { TakePhotoCancelled, RecordVideoCancelled, ChooseMediaCancelled } = CameraErrorCode
    const cancelled: unknown[] = [TakePhotoCancelled, RecordVideoCancelled, ChooseMediaCancelled]
    if (cancelled.includes((error as { code?: string }).code)) return []
    return refuse(from === 'camera' ? '无法使用相机，请检查权限设置' : '无法读取相册，请检查权限设置')
  }
}

async function pickImagesOnPhone(source: MediaSource, count: number) {
  const picked = await pickOnPhone('image', source, count)
  const reading = () => Promise.all(picked.map((result) => readFromPhone(result, 'image')))
  return withMask('', reading).catch(() => refuse('获取图片信息失败'))
}

/** Rejects for a file that is no picture. */
async function compressed(file: File) {
  const picture = await createImageBitmap(file)
  try {
    const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height))
    if (scale === 1 && (isNative || file.size <= SMALL_BYTES)) return file

    const canvas = document.createElement('canvas')
    canvas.width = Math.ceil(picture.width * scale)
    canvas.height = Math.ceil(picture.height * scale)
    const pen = canvas.getContext('2d')!
    // What is transparent would turn black.
    pen.fillStyle = 'white'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', QUALITY / 100))
    return blob ? new File([blob], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: blob.type }) : file
  } finally {
    picture.close()
  }
}

/** Up to `count` pictures, compressed, in the order of the pick; none when the user cancels. */
export async function pickImages(source: MediaSource, count = 1) {
  const picked = await (isNative ? pickImagesOnPhone(source, count) : pickInBrowser('image', source, count))
  // Not every picker can be given a limit.
  if (picked.length > count) toast(`最多还能选择${count}个文件`)
  return withMask('', async () => {
    const images: File[] = []
    for (const file of picked.slice(0, count)) {
      await compressed(file).then(
        (image) => images.push(image),
        () => toast('获取图片信息失败'),
      )
    }
    return images
  })
}

function secondsOf(url: string) {
  const video = Object.assign(document.createElement('video'), { preload: 'metadata', muted: true })
  const reading = new Promise<number>((resolve, reject) => {
    video.addEventListener('loadedmetadata', () => resolve(video.duration))
    video.addEventListener('error', reject)
    // A phone that saves power may tell neither.
    setTimeout(reject, 10_000)
    video.src = url
  })
  return withMask('', () => reading).catch(() => refuse(NO_VIDEO))
}

/** `file` compresses, which takes a while: ask for it once the length has been accepted. */
interface PickedVideo {
  seconds: number
  file(): Promise<File>
}

async function pickVideoOnPhone(source: MediaSource): Promise<PickedVideo | undefined> {
  const [picked] = await pickOnPhone('video', source, 1)
  if (!picked) return
  const read = () =>
    import('./native/video')
      .then(({ compressVideo }) => compressVideo(picked.uri ?? ''))
      .catch(() => readFromPhone(picked, 'video'))
      .catch(() => refuse(NO_VIDEO))
  return { seconds: await secondsOf(picked.webPath ?? ''), file: () => withMask('视频上传中...', read) }
}

async function pickVideoInBrowser(source: MediaSource): Promise<PickedVideo | undefined> {
  const [file] = await pickInBrowser('video', source, 1)
  if (!file) return
  const url = URL.createObjectURL(file)
  return { seconds: await secondsOf(url).finally(() => URL.revokeObjectURL(url)), file: async () => file }
}

/** One video; nothing when the user cancels. A browser, and a phone that fails to compress it, give it as it is. */
export const pickVideo = isNative ? pickVideoOnPhone : pickVideoInBrowser

async function download(url: string, kind: MediaKind) {
  const limit = new AbortController()
  setTimeout(() => limit.abort(), 60_000)
  const answer = await fetch(url, { signal: limit.signal })
  if (!answer.ok) throw new Error(`the download answered ${answer.status}`)
  const href = URL.createObjectURL(await answer.blob())
  // Without an ending in the name, the browser adds the one that fits the content.
  Object.assign(document.createElement('a'), { href, download: `${kind}-${Date.now()}` }).click()
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
}

/** Android saves into a named album only. */
async function ownAlbum() {
  const { Media } = await import('@capacitor-community/media')
  const find = async () => (await Media.getAlbums()).albums.find(({ name }) => name === ALBUM)?.identifier
  return (await find()) ?? Media.createAlbum({ name: ALBUM }).then(find)
}

/** Takes a web address or a data URL. Shows nothing itself and rejects on failure; a browser downloads the file. */
export async function saveToAlbum(url: string, kind: MediaKind) {
  // The plugin would also copy a file of the phone.
  if (!/^(https?|data):/i.test(url)) throw new Error('not a web address')
  if (!isNative) return download(url, kind)
  const { Media } = await import('@capacitor-community/media')
  const options = { path: url, albumIdentifier: os === 'android' ? await ownAlbum() : undefined }
  await (kind === 'video' ? Media.saveVideo(options) : Media.savePhoto(options))
}
