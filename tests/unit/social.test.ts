/*
 * Exercises the work with WeChat: authorising, sharing a link and fetching a file through a mini
 * program. The other app may give no answer, so much depends on whether this app is in front and
 * for how long. Fake timers and inFront play the user's coming and going, while outcomeOf watches
 * a promise without waiting for it. The settings are stubbed before the imports, and the last
 * cases load the module again under different ones.
 */
import type { CapacitorWechatPlugin } from '@capgo/capacitor-wechat'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { inFront } from '@/platform/lifecycle'
import { dialogs } from '@/platform/messages'
import { Social, socialInstalled } from '@/platform/social'
import { chooseMsgFile, getFileFromWX } from '@/utils/files/chatFiles'
import { sharePage } from '@/utils/sharing'

const phone = vi.hoisted(() => {
  vi.stubEnv('VITE_SOCIAL_APP_ID', 'wx1')
  vi.stubEnv('VITE_SOCIAL_LINK', 'https://app.example/')
  vi.stubEnv('VITE_MINI_PROGRAM_ID', 'gh_1')
  return { isNative: true }
})
vi.mock('@/platform/device', () => phone)

const { plugin, httpGet } = vi.hoisted(() => ({
  plugin: {
    isInstalled: vi.fn<CapacitorWechatPlugin['isInstalled']>(),
    auth: vi.fn<CapacitorWechatPlugin['auth']>(),
    share: vi.fn<CapacitorWechatPlugin['share']>(),
    openMiniProgram: vi.fn<CapacitorWechatPlugin['openMiniProgram']>(),
  },
  httpGet: vi.fn(),
}))
vi.mock('@capgo/capacitor-wechat', () => ({ CapacitorWechat: plugin }))
vi.mock('@capacitor/core', async (original) => ({ ...(await original<object>()), CapacitorHttp: { get: httpGet } }))

const never = () => new Promise<never>(() => {})

async function stay(where: 'here' | 'away', ms: number) {
  // Lets work that is already due run first, so that the calls under test are under way before the
  // app changes place.
  await vi.advanceTimersByTimeAsync(0)
  inFront.value = where === 'here'
  await vi.advanceTimersByTimeAsync(ms)
}

/**
 * Awaiting a promise that may stay open would hang, so its state is noted here and can be looked
 * at whenever the clock has moved. A rejection is handled as well and reads 'refused'.
 */
function outcomeOf(asking: Promise<unknown>) {
  const seen = { outcome: 'waiting' as unknown }
  asking.then(
    (answer) => (seen.outcome = answer),
    () => (seen.outcome = 'refused'),
  )
  return seen
}

beforeEach(async () => {
  vi.resetAllMocks()
  plugin.isInstalled.mockResolvedValue({ installed: true })
  dialogs.value = []
  // Fake time does not wait for the adapter's code.
  await socialInstalled()
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

// The state that comes back must equal the one sent, and the code must not be empty. The result
// carries the code without the state. If the other app does not open, staying in front for thirty
// seconds is enough to give up.
test.each<[string, CapacitorWechatPlugin['auth'], unknown]>([
  ['is granted', async ({ state }) => ({ code: 'c1', state }), { code: 'c1' }],
  ['is cancelled or denied', () => Promise.reject(new Error('User cancelled')), 'refused'],
  ['is answered by somebody who was not asked', async () => ({ code: 'c1', state: 'other' }), 'refused'],
  ['is answered without a code', async ({ state }) => ({ code: '', state }), 'refused'],
  ['never opens the other app', never, 'refused'],
])('an authorisation that %s', async (_, auth, outcome) => {
  plugin.auth.mockImplementation(auth)
  const asking = outcomeOf(Social.authorize())
  await stay('here', 30_000)
  expect(asking.outcome).toEqual(outcome)
})

test('an authorisation waits as long as the user is away, and ends when they come back without an answer', async () => {
  plugin.auth.mockImplementation(never)
  const asking = outcomeOf(Social.authorize())
  await stay('away', 60_000)
  // At first use iOS comes back for a moment, to check the link.
  await stay('here', 500)
  await stay('away', 60_000)
  expect(asking.outcome).toBe('waiting')
  // Half a second in front was too short to give up, three seconds are enough; the two minutes
  // away did not count.
  await stay('here', 3000)
  expect(asking.outcome).toBe('refused')
})

// The line breaks in the picture data have to go before it becomes a data URL. A picture that
// can't be fetched does not hold up the share, which then goes out with thumbUrl undefined.
test.each([
  [{ status: 200, data: 'QUJD\nREVG\n' }, 'data:image/png;base64,QUJDREVG'],
  [{ status: 404, data: 'no such file' }, undefined],
])('a link is shared when its picture answers %j, and a cancelled share says nothing', async (picture, thumbUrl) => {
  httpGet.mockResolvedValue(picture)
  plugin.share.mockRejectedValue(new Error('User cancelled'))
  await sharePage({ href: 'https://sign.example/1', title: '合同', summary: '请签署', scene: 'WXSceneTimeline' })
  expect(plugin.share.mock.calls).toEqual([
    [{ type: 'link', scene: 1, link: 'https://sign.example/1', title: '合同', description: '请签署', thumbUrl }],
  ])
  // The plugin rejects when the user cancels, yet sharePage resolves and opens no dialog.
  expect(dialogs.value).toEqual([])
})

test('the file that the mini program hands back is collected once, however long the visit took', async () => {
  const file = { fileType: '1622', fileUrl: 'https://files.example/a.pdf', filePath: 'chat/a.pdf' }
  // Keeps the visit open until the test hands the file back, as the plugin's promise settles at
  // the end of it.
  let handBack!: (answer: { extMsg?: string }) => void
  plugin.openMiniProgram.mockReturnValue(new Promise((resolve) => (handBack = resolve)))
  const opening = outcomeOf(chooseMsgFile('1622'))
  await stay('away', 600_000)
  // Choosing is done once the mini program has taken over; it does not wait for the file, which
  // getFileFromWX collects separately.
  expect(opening.outcome).toBe(true)
  expect(plugin.openMiniProgram).toHaveBeenCalledWith({
    username: 'gh_1',
    path: '/pages/applet/fileUpload?fileType=1622',
    type: 0,
  })

  // This first collector asks before the file is there and gets it later. The second one asks
  // after the hand-over and ends with undefined, so one file can't be attached twice.
  const collected = [outcomeOf(getFileFromWX())]
  await stay('here', 100)
  handBack({ extMsg: JSON.stringify(file) })
  collected.push(outcomeOf(getFileFromWX()))
  await stay('here', 1000)
  expect(collected).toEqual([{ outcome: file }, { outcome: undefined }])
})

test.each([
  ['sharing without the app', false, 'share'],
  ['a chat file without the app', false, 'file'],
  ['a mini program that does not open', true, 'file'],
])('%s is told', async (_, installed, asked) => {
  plugin.isInstalled.mockResolvedValue({ installed })
  plugin.openMiniProgram.mockRejectedValue(new Error('Failed to send request'))
  void (asked === 'share' ? sharePage({ href: 'https://a.example', title: '' }) : chooseMsgFile('1622'))
  // No time has to pass here; the call just lets the pending promises run up to the dialog.
  await stay('here', 0)
  expect(dialogs.value.map(({ options }) => options.content)).toEqual(['当前环境不支持微信操作!'])
})

test.each([
  ['a shell without the link', true, { VITE_SOCIAL_LINK: '' }],
  ['a browser on a real back end', false, { VITE_API_URL: 'https://real.example/api' }],
])('%s offers nothing and makes up no code', async (_, isNative, settings) => {
  phone.isNative = isNative
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value)
  // The module has to be loaded anew to see the changed settings, because the copy imported at the
  // top was set up under the former ones.
  vi.resetModules()
  const other = await import('@/platform/social')
  expect(await other.socialInstalled()).toBe(false)
  // Refusing matters here as much as hiding the offer: a caller that asks regardless must get an
  // error and no invented code.
  await expect(other.Social.authorize()).rejects.toThrow('not offered')
})
