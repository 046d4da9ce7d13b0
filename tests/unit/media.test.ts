import { CameraErrorCode, MediaType, type CameraPlugin } from '@capacitor/camera'
import { beforeEach, expect, test, vi } from 'vitest'
import { masks } from '@/platform/messages'
import { pickImages, pickVideo } from '@/platform/media'

const phone = vi.hoisted(() => ({
  os: 'web',
  compressVideo: vi.fn<(film: File) => Promise<File>>(),
  pickImages: vi.fn<CameraPlugin['pickImages']>(),
  recordVideo: vi.fn<CameraPlugin['recordVideo']>(),
  readdir: vi.fn(),
  deleteFile: vi.fn(),
}))
vi.mock('@/platform/device', () => phone)
vi.mock('@/platform/video', () => ({ compressVideo: phone.compressVideo }))
vi.mock('@capacitor/camera', async (original) => ({ ...(await original<object>()), Camera: phone }))
vi.mock('@capacitor/filesystem', async (original) => ({ ...(await original<object>()), Filesystem: phone }))

const film = new File(['the large original'], '上牌.mov')

function lasts(seconds: number) {
  vi.spyOn(HTMLMediaElement.prototype, 'duration', 'get').mockReturnValue(seconds)
  vi.spyOn(HTMLMediaElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLMediaElement) {
    this.dispatchEvent(new Event('loadedmetadata'))
  })
}

function pick(seconds: number, ...files: File[]) {
  lasts(seconds)
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  })
  return pickVideo('any')
}

beforeEach(() => {
  vi.resetAllMocks()
  phone.os = 'web'
})

test('a video is compressed, under a mask', async () => {
  phone.os = 'android'
  const small = new File(['small'], 'film.mp4')
  phone.compressVideo.mockImplementation(async (picked) => {
    expect([picked.name, masks.size]).toEqual(['__.mov', 1])
    return small
  })
  expect(await pick(60.4, film)).toBe(small)
})

test.each<[string, () => Promise<File>]>([
  ['fails', () => Promise.reject(new Error('no encoder'))],
  ['makes it larger', async () => new File(['larger than the original'], 'film.mp4')],
])('when compression %s, the original goes up', async (_, outcome) => {
  phone.compressVideo.mockImplementation(outcome)
  expect(await (await pick(30, film))?.text()).toBe('the large original')
})

test('a video that is too long, or cancelled, is not compressed', async () => {
  await expect(pick(75, film)).rejects.toThrow('视频时长需小于60秒')
  expect(await pick(30)).toBeUndefined()
  expect(phone.compressVideo).not.toHaveBeenCalled()
})

test('a film that would end an app of Android is refused', async () => {
  const long = new File([], 'long.mp4')
  vi.spyOn(Blob.prototype, 'size', 'get').mockReturnValue(130_000_000)
  phone.compressVideo.mockRejectedValue(new Error('no encoder'))
  expect((await pick(60, long))?.name).toBe('long.mp4')
  phone.os = 'android'
  await expect(pick(60, long)).rejects.toThrow('视频过大')
})

test('an iPhone films by its plugin, whose film is read only if it is short enough, and doesn’t stay behind', async () => {
  phone.os = 'ios'
  vi.stubGlobal('VideoEncoder', class {})
  const read = vi.fn(async () => new Response('sharp'))
  vi.stubGlobal('fetch', read)
  phone.compressVideo.mockImplementation(async (picked) => picked)
  const filmed = (duration: number) => {
    lasts(duration)
    const answer = { type: MediaType.Video, saved: false, webPath: 'capacitor://localhost/film.mov' }
    const metadata = { format: 'mov', duration: Math.round(duration) }
    phone.recordVideo.mockResolvedValueOnce({ ...answer, uri: `file:///tmp/${duration}.mov`, metadata })
    return pickVideo('camera')
  }

  const leftNothing = (path: string) =>
    vi.waitFor(() => expect(phone.deleteFile.mock.lastCall).toEqual([{ path: `file:///tmp/${path}` }]))

  const short = await filmed(60.8)
  expect([await short?.text(), short?.type]).toEqual(['sharp', 'video/quicktime'])
  await leftNothing('60.8.mov')
  await expect(filmed(300)).rejects.toThrow('视频时长需小于60秒')
  await leftNothing('300.mov')
  expect(read).toHaveBeenCalledTimes(1)

  phone.recordVideo.mockRejectedValueOnce({ code: CameraErrorCode.RecordVideoCancelled })
  expect(await pickVideo('camera')).toBeUndefined()
  expect(await pick(30, film)).toBe(film)
})

test('photos of an Android album come in their order, and leave no copy on the phone', async () => {
  phone.os = 'android'
  const names = ['2.jpg', '1.jpg']
  const webPath = (name: string) => `https://localhost/_file_/cache/${name}`
  const others = [
    { name: 'left-by-a-crash.jpeg', type: 'file' },
    { name: 'update.wgt', type: 'file' },
    { name: 'WebView.jpg', type: 'directory' },
  ]
  phone.readdir.mockResolvedValue({ files: [...names.map((name) => ({ name, type: 'file' })), ...others] })
  vi.spyOn(Image.prototype, 'decode').mockResolvedValue(undefined)
  vi.stubGlobal('fetch', async (url: string) => new Response(url.slice(-5)))
  phone.pickImages.mockResolvedValue({ photos: names.map((name) => ({ format: 'jpeg', webPath: webPath(name) })) })

  const picked = await pickImages('album', 9)
  expect(await Promise.all(picked.map((photo) => photo.text()))).toEqual(names)
  await vi.waitFor(() =>
    expect(phone.deleteFile.mock.calls.map(([{ path }]) => path)).toEqual([...names, 'left-by-a-crash.jpeg']),
  )

  phone.pickImages.mockRejectedValue(new Error('User cancelled photos app'))
  expect(await pickImages('album', 9)).toEqual([])
})
