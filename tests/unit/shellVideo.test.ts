/*
 * Runs the path of a recorded video in the iOS shell: record, check the length, compress, read the
 * copy, upload it and delete it. The native plugins are mocked, and fetch serves both as the disk
 * and as the back end. The lists read and uploaded show which version was touched. When
 * compression gives nothing usable, the original goes up in its place.
 */
import type { CameraPlugin } from '@capacitor/camera'
import type { VideoEditorPlugin } from '@whiteguru/capacitor-plugin-video-editor'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { pickAndUpload } from '@/composables/useUpload'
import { masks } from '@/platform/messages'

const { edit, recordVideo, deleteFile } = vi.hoisted(() => ({
  edit: vi.fn<VideoEditorPlugin['edit']>(),
  recordVideo: vi.fn<CameraPlugin['recordVideo']>(),
  deleteFile: vi.fn(),
}))
vi.mock('@/platform/device', () => ({ isNative: true, os: 'ios' }))
vi.mock('@whiteguru/capacitor-plugin-video-editor', () => ({ VideoEditor: { edit } }))
vi.mock('@capacitor/filesystem', () => ({ Filesystem: { deleteFile } }))
vi.mock('@capacitor/camera', async (original) => ({ ...(await original<object>()), Camera: { recordVideo } }))

const PICKED = 'https://localhost/_file_/picked.mov'
const COPY = 'file:///cache/copy.mp4'
const disk: Record<string, string> = { [PICKED]: 'the large original', [COPY]: 'small' }
/**
 * The size is what the editor claims. The text 'small' has 5 bytes, so 5 agrees with what is read
 * and 5000 stands for a copy cut short.
 */
const copyOf = (size: number) => ({ file: { name: 'copy.mp4', path: COPY, type: 'video/mp4', size } })

let read: string[]
let uploaded: string[]

function record(seconds: number) {
  vi.spyOn(HTMLMediaElement.prototype, 'duration', 'get').mockReturnValue(seconds)
  // Setting src reports the metadata at once, so the mocked duration is available without any
  // media being loaded.
  vi.spyOn(HTMLMediaElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLMediaElement) {
    this.dispatchEvent(new Event('loadedmetadata'))
  })
  return pickAndUpload({ video: true, source: 'camera' })
}

beforeEach(() => {
  vi.resetAllMocks()
  setActivePinia(createPinia())
  read = []
  uploaded = []
  deleteFile.mockResolvedValue(undefined)
  recordVideo.mockResolvedValue({ type: 1, uri: 'file:///picked.mov', webPath: PICKED, saved: false })
  vi.stubGlobal('fetch', async (url: string, init?: { body: FormData }) => {
    // A call without init reads a local file, one with init is an upload. push returns the new
    // length, which is at least 1, so the Response follows.
    if (!init) return read.push(url) && new Response(disk[url])
    uploaded.push(await (init.body.get('file') as File).text())
    return Response.json({ code: '000000', data: { filePath: 'stored.mp4' } })
  })
})

test('a video goes up compressed, under a mask; the original is never read, and the copy is removed', async () => {
  edit.mockImplementation(async ({ path }) => {
    // Checked within the edit itself, since the mask matters while the compression runs.
    expect([path, masks.size]).toEqual(['file:///picked.mov', 1])
    return copyOf(5)
  })
  expect(await record(30)).toMatchObject([{ filePath: 'stored.mp4' }])
  expect([read, uploaded]).toEqual([[COPY], ['small']])
  expect(deleteFile).toHaveBeenCalledWith({ path: COPY })
})

// Both a rejected edit and a copy whose size disagrees with what was read fall back to the
// original, and the user gets no error.
test.each<[string, VideoEditorPlugin['edit']]>([
  ['fails', () => Promise.reject(new Error('Transcode failed'))],
  ['gives a copy that is not read whole', async () => copyOf(5000)],
])('when compression %s, the original goes up', async (_, outcome) => {
  edit.mockImplementation(outcome)
  await record(30)
  expect(uploaded).toEqual(['the large original'])
})

// 75 seconds is over the limit of 60 and raises an error, whereas a cancelled recording simply
// yields an empty list.
test('a video that is too long, or cancelled, is neither compressed nor read', async () => {
  await expect(record(75)).rejects.toThrow('视频时长需小于60秒')
  // The camera mock spreads the real module, so this is the plugin's own error code.
  const { CameraErrorCode } = await import('@capacitor/camera')
  recordVideo.mockRejectedValue({ code: CameraErrorCode.RecordVideoCancelled })
  expect(await record(30)).toEqual([])
  expect([edit.mock.calls, read, uploaded]).toEqual([[], [], []])
})
