import { CapacitorHttp } from '@capacitor/core'
import type { OpenInWebViewParameterModel } from '@capacitor/inappbrowser'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { xmlText } from '@/areas/viewers/xmlText'
import OutsidePage from '@/components/car-outside-page/car-outside-page.vue'
import { usePage } from '@/platform/page'
import { readOutsideFile } from '@/utils/files/outsideFiles'
import { onPage } from '../support/screen'

const shell = vi.hoisted(() => ({ opened: [] as unknown[], userCloses: () => {} }))

vi.mock('@/platform/device', async (original) => ({ ...(await original<object>()), isNative: true }))
vi.mock('@capacitor/core', async (original) => ({ ...(await original<object>()), CapacitorHttp: { get: vi.fn() } }))
vi.mock('@capacitor/inappbrowser', () => ({
  DefaultWebViewOptions: {},
  InAppBrowser: {
    openInWebView: async ({ url, options }: OpenInWebViewParameterModel) => shell.opened.push([url, options.showURL]),
    addListener: async (_: string, listener: () => void) => ((shell.userCloses = listener), { remove() {} }),
  },
}))

test('a native shell puts no outside page into a frame, shows its address, and leaves the screen when it is closed', async () => {
  const back = onPage(
    () => vi.spyOn(usePage(), 'back'),
    () => h(OutsidePage, { url: 'https://pay.example/1' }),
  )
  await vi.waitFor(() => expect(shell.opened).toEqual([['https://pay.example/1', true]]))
  expect(document.querySelector('iframe')).toBeNull()
  expect(back).not.toHaveBeenCalled()
  shell.userCloses()
  await vi.waitFor(() => expect(back).toHaveBeenCalledOnce())
})

test.each([
  [200, 'JVD/AA==', [0x25, 0x50, 0xff, 0]],
  [403, '<Error>过期</Error>', '文件不存在或链接已失效'],
  [200, { code: 500 }, '文件加载失败'],
])('a native shell downloads a file itself: %i %j', async (status, data, outcome) => {
  vi.mocked(CapacitorHttp.get).mockResolvedValue({ status, data, headers: {}, url: '' })
  const got = await readOutsideFile(new URL('https://files.example/a.pdf')).then(
    (bytes) => [...bytes],
    (error) => error.message,
  )
  expect(got).toEqual(outcome)
})

test.each([
  ['UTF-8', Buffer.from('\ufeff<a>发票')],
  ['UTF-16', Buffer.from('\ufeff<a>发票', 'utf16le')],
  ['GBK', Buffer.from('<?xml version="1.0" encoding="GBK"?><a>\xb7\xa2\xc6\xb1', 'latin1')],
])('an XML file in %s keeps its Chinese text', (_, bytes) => {
  expect(xmlText(bytes)).toMatch(/^(<\?xml.*)?<a>发票$/)
})
