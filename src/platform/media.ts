import { isNative, os } from './device'
import { openDialog, refuse, toast, withMask } from './messages'

/** `any` leaves the choice to the user. */
export type MediaSource = 'camera' | 'album' | 'any'
type MediaKind = 'image' | 'video'

const LONGEST_SIDE = 2048
const QUALITY = 0.8
const SMALL_BYTES = 300_000
const LONGEST_SECONDS = 60
const TOO_LONG = '视频时长需小于60秒'
const UNREADABLE = '获取视频信息失败'
/** Where the connection is too poor to bring the compression, the video itself has to go up. */
const CODE_MS = 20_000
const ALBUM = '岫禾澜舟'
/** What an app of Android can send in one piece through its bridge, which holds it several times. */
const MOST_BYTES = 100_000_000
/** A slow phone needs as long to open its album, and the user taps again. */
const OPENING_MS = 3000
/** An old iPhone turns picked photos into JPEG after its album has closed. */
const HANDING_OVER_MS = 'GestureEvent' in window ? 10_000 : 0
/** Whether the engine tells of a cancelled pick: Chromium since `getSetCookie`, Safari since `userActivation`. */
const tellsOfCancel = 'getSetCookie' in Headers.prototype || ('GestureEvent' in window && 'userActivation' in navigator)

/** Opens the engine's own chooser, which it allows only shortly after a tap. */
function chooseFiles(kind: MediaKind, source: MediaSource, count = 1) {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: `${kind}/*`,
    multiple: count > 1 && source !== 'camera',
    hidden: true,
  })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  // Safari forgets an input that is not in the document.
  document.body.append(input)
  // Android's shell writes one byte of each character, which with 上 or 不 breaks the upload.
  const plain = (file: File) => new File([file], file.name.replace(/[^\w.-]/g, '_'), { type: file.type })
  const picked = () => Array.from(input.files ?? [], (file) => (os === 'android' ? plain(file) : file))
  return new Promise<File[]>((resolve) => {
    input.addEventListener('change', () => resolve(picked()))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
    if (tellsOfCancel) return
    // The next tap does.
    const hearTap = () => (HANDING_OVER_MS ? setTimeout(resolve, HANDING_OVER_MS, []) : resolve([]))
    setTimeout(() => addEventListener('pointerup', hearTap, { once: true, capture: true }), OPENING_MS)
  }).finally(() => input.remove())
}

/**
 * An iPhone's chooser films in 480 × 360 points, in which no chassis number can be read. An engine that can't compress
 * stays with it, as a sharp film is too large to go up.
 */
export const filmsByPlugin = () => os === 'ios' && 'VideoEncoder' in window

/** Where a phone's chooser is no good for the camera. */
export async function askForSource() {
  const question = { title: '请选择上传类型', confirmText: '拍摄', leaveText: '相册选择' }
  const answer = await openDialog(question).answer
  return answer === 'confirm' ? 'camera' : answer === 'leave' ? 'album' : undefined
}

/** Android's plugins leave a copy of each photo and video in the app. */
async function removeCopies() {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const directory = Directory.Cache
  const { files } = await Filesystem.readdir({ directory, path: '' })
  const copies = files.filter(
    ({ name, type }) => type === 'file' && /\.(jpe?g|png|webp|gif|mp4|mov|avi|flv|wmv)$/i.test(name),
  )
  await Promise.all(copies.map(({ name }) => Filesystem.deleteFile({ directory, path: name })))
}

/** Photos as JPEG: the chooser of Android's web view hands over HEIC too, which that can't read. */
async function pickOnAndroid(offered: MediaSource, count: number) {
  const source = offered === 'any' ? await askForSource() : offered
  if (!source) return []
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')

  /** `chooseFromGallery` would send a large preview of each photo along, more than the memory takes. */
  async function pickInAlbum() {
    // The plugin scales coarsely, so most photos come as they are, and are scaled here.
    const size = { width: 2 * LONGEST_SIDE, height: 2 * LONGEST_SIDE }
    if (count > 1) return (await Camera.pickImages({ ...size, limit: count })).photos
    return [await Camera.getPhoto({ ...size, source: CameraSource.Photos, resultType: CameraResultType.Uri })]
  }
  // The size is that of the preview. Without a camera app the plugin never answers, so no mask waits for it.
  const takePhoto = async () => [await Camera.takePhoto({ targetWidth: 100, targetHeight: 100 })]

  try {
    const picked: { webPath?: string }[] = await (source === 'camera' ? takePhoto() : withMask('', pickInAlbum))
    return await withMask('', async () => {
      const photos: File[] = []
      for (const { webPath = '' } of picked)
        photos.push(new File([await (await fetch(webPath)).blob()], 'photo.jpg', { type: 'image/jpeg' }))
      return photos
    })
  } catch (error) {
    if (/cancell?ed/.test(String(error))) return []
    return refuse(source === 'camera' ? '无法使用相机，请检查权限设置' : '获取图片信息失败')
  } finally {
    void removeCopies().catch(() => {})
  }
}

/** Rejects for a file that is no picture, and for a drawing, which may hold a script. */
async function compressed(file: File) {
  if (file.type.startsWith('image/svg')) throw new Error('a drawing')
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  try {
    await picture.decode()
    const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height))
    if (scale === 1 && file.size <= SMALL_BYTES) return file

    const canvas = document.createElement('canvas')
    canvas.width = Math.ceil(picture.width * scale)
    canvas.height = Math.ceil(picture.height * scale)
    const pen = canvas.getContext('2d')!
    // What is transparent would turn black.
    pen.fillStyle = 'white'
    pen.fillRect(0, 0, canvas.width, canvas.height)
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', QUALITY))
    return blob ? new File([blob], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: blob.type }) : file
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}

/** Up to `count` pictures, compressed, in the order of the pick; none when the user cancels. */
export async function pickImages(source: MediaSource, count = 1) {
  const picked = await (os === 'android' ? pickOnAndroid(source, count) : chooseFiles('image', source, count))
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

/** The plugin films without a limit, and a film of five minutes is too large to be read. */
async function filmOnIphone() {
  const { Camera, CameraErrorCode } = await import('@capacitor/camera')
  const taken = await Camera.recordVideo({ isPersistent: false, includeMetadata: true }).catch(({ code }) =>
    code === CameraErrorCode.RecordVideoCancelled ? undefined : refuse('无法使用相机，请检查权限设置'),
  )
  if (!taken) return []
  try {
    // Told in whole seconds, rounded.
    if ((taken.metadata?.duration ?? 0) > LONGEST_SECONDS + 1) refuse(TOO_LONG)
    const read = async () => (await fetch(taken.webPath!)).blob()
    const film = await withMask('', read).catch(() => refuse(UNREADABLE))
    // The shell tells no type, and without one Safari can't read it.
    return [new File([film], 'video.mov', { type: 'video/quicktime' })]
  } finally {
    const remove = async () => (await import('@capacitor/filesystem')).Filesystem.deleteFile({ path: taken.uri! })
    void remove().catch(() => {})
  }
}

async function secondsOf(film: File) {
  const video = Object.assign(document.createElement('video'), { preload: 'metadata', muted: true })
  const url = URL.createObjectURL(film)
  const reading = new Promise<number>((resolve, reject) => {
    video.addEventListener('loadedmetadata', () => resolve(video.duration))
    video.addEventListener('error', reject)
    // A phone that saves power may tell neither.
    setTimeout(reject, 10_000)
    video.src = url
  })
  return withMask('', () => reading)
    .catch(() => refuse(UNREADABLE))
    .finally(() => URL.revokeObjectURL(url))
}

/** One video of up to a minute, compressed where the engine can; nothing when the user cancels. */
export async function pickVideo(source: MediaSource) {
  const [film] = await (source === 'camera' && filmsByPlugin() ? filmOnIphone() : chooseFiles('video', source))
  if (!film) return
  const seconds = await secondsOf(film)
  // A camera that stops at a minute writes a fraction more.
  if (Math.floor(seconds) > LONGEST_SECONDS) refuse(TOO_LONG)
  const late = new Promise<never>((_, reject) => setTimeout(reject, CODE_MS))
  const compress = async () => (await Promise.race([import('./video'), late])).compressVideo(film, seconds)
  const copy = await withMask('视频上传中...', compress).catch(() => film)
  const smaller = copy.size < film.size ? copy : film
  if (os === 'android' && smaller.size > MOST_BYTES) refuse('视频过大，请缩短后重试')
  return smaller
}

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
  const saving = kind === 'video' ? Media.saveVideo(options) : Media.savePhoto(options)
  await saving.finally(() => void (os === 'android' && removeCopies().catch(() => {})))
}
