import { expect, test, vi } from 'vitest'
import { useFilePreview } from '@/composables/useFilePreview'
import { pickAndUpload } from '@/composables/useUpload'
import { askForSource, pickVideo } from '@/platform/media'
import { topPage } from '@/platform/stack'
import { usePermissionStore } from '@/store/modules/permission'
import { onPage } from '../support/screen'

vi.mock('@/platform/device', async (actual) => ({ ...(await actual()), os: 'android' }))
vi.mock('@/platform/media')

test.each([
  ['album', 'WRITE_EXTERNAL_STORAGE'],
  ['camera', 'CAMERA'],
] as const)('a video from the %s asks for %s alone', async (source, permission) => {
  vi.mocked(askForSource).mockResolvedValue(source)
  const asked = vi.spyOn(onPage(usePermissionStore), 'requestPermissions').mockResolvedValue(1)
  vi.stubGlobal('navigator', { userActivation: { isActive: true } })
  await pickAndUpload({ video: true })
  expect(asked.mock.calls).toEqual([[permission]])
  expect(vi.mocked(pickVideo).mock.lastCall?.[0]).toBe(source)
})

test('when the question for the camera outlasts the tap, the source is asked for again', async () => {
  vi.mocked(askForSource).mockResolvedValueOnce('camera').mockResolvedValue('album')
  vi.spyOn(onPage(usePermissionStore), 'requestPermissions').mockResolvedValue(1)
  const isActive = vi.fn().mockReturnValueOnce(false).mockReturnValue(true)
  vi.stubGlobal('navigator', { userActivation: Object.defineProperty({}, 'isActive', { get: isActive }) })
  await pickAndUpload({ video: true })
  expect(vi.mocked(pickVideo).mock.lastCall?.[0]).toBe('album')
})

test('a video is previewed by its full-size address', async () => {
  const preview = onPage(useFilePreview)
  const opened = vi.spyOn(topPage.value!, 'open').mockResolvedValue(undefined)
  await preview.open({ filePath: 'a.mp4', ossFilePathList: ['small.mp4', 'full.mp4'] })
  expect(opened).toHaveBeenCalledWith(expect.stringContaining('carVideo'), 'full.mp4')
})
