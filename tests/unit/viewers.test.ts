import { CapacitorHttp } from '@capacitor/core'
import type { OpenInWebViewParameterModel } from '@capacitor/inappbrowser'
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { xmlText } from '@/areas/viewers/xmlText'
import OutsidePage from '@/components/car-outside-page/car-outside-page.vue'
import { usePage } from '@/platform/page'
import { readOutsideFile } from '@/utils/files/outsideFiles'
import { onPage } from '../support/screen'

const shell = vi.hoisted(() => ({
  isNative: true,
  os: 'ios',
  opened: [] as unknown[],
  userCloses: () => {},
}))

vi.mock('@/platform/device', () => shell)
vi.mock('@capacitor/core', async (original) => ({ ...(await original<object>()), CapacitorHttp: { get: vi.fn() } }))
vi.mock('@capacitor/inappbrowser', () => ({
  DefaultWebViewOptions: {},
  DefaultSystemBrowserOptions: {},
  InAppBrowser: {
    openInSystemBrowser: async ({ url }: { url: string }) => shell.opened.push([url, 'system']),
    openInExternalBrowser: async ({ url }: { url: string }) => shell.opened.push([url, 'external']),
    openInWebView: async ({ url, options }: OpenInWebViewParameterModel) => shell.opened.push([url, options.showURL]),
    addListener: async (_: string, listener: () => void) => ((shell.userCloses = listener), { remove() {} }),
  },
}))

const closed = () => shell.userCloses()
/** The phone's browser lies over the app, or beside it, until the user returns. */
const returned = () => void document.dispatchEvent(new Event('visibilitychange'))
const focused = () => void dispatchEvent(new Event('focus'))

test.each([
  ['ios', false, true, closed],
  ['android', false, true, closed],
  ['ios', true, 'system', closed],
  ['android', true, 'external', returned],
  ['android', true, 'external', focused],
])(
  'a shell (%s) puts no outside page into a frame, and leaves the screen when the user does; it calls apps: %s',
  async (os, callsApps, where, leave) => {
    Object.assign(shell, { os, opened: [] })
    const back = onPage(
      () => vi.spyOn(usePage(), 'back'),
      () => h(OutsidePage, { url: 'https://pay.example/1', callsApps }),
    )
    await vi.waitFor(() => expect(shell.opened).toEqual([['https://pay.example/1', where]]))
    expect(document.querySelector('iframe')).toBeNull()
    expect(back).not.toHaveBeenCalled()
    leave()
    await vi.waitFor(() => expect(back).toHaveBeenCalledOnce())
  },
)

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
