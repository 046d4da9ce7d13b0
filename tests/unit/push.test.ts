/*
 * Follows a push from its payload to the link it opens. The link rules are checked first as plain
 * functions, then the listeners are registered on a fake shell, and the test plays the plugin by
 * calling them itself.
 */
import { expect, test, vi } from 'vitest'
import { listenForPush, pushTarget } from '@/app/push'
import { shownToast } from '@/platform/messages'
import { $tab } from '@/platform/stack'
import { messageTarget } from '@/utils/links'

vi.mock('@/platform/device', () => ({ os: 'android', isNative: true }))

/**
 * One fake stands in for both plugins. Listeners are kept by event name, so registering again
 * replaces the earlier one instead of adding a second call.
 */
const shell = vi.hoisted(() => {
  const listeners: Record<string, (event: unknown) => void> = {}
  const addListener = async (name: string, listener: (event: unknown) => void) => (listeners[name] = listener)
  return { listeners, addListener, register: vi.fn(), schedule: vi.fn() }
})
vi.mock('@capacitor/push-notifications', () => ({ PushNotifications: shell }))
vi.mock('@capacitor/local-notifications', () => ({ LocalNotifications: shell }))

// A number is appended only to a link ending in id=, whereas a jno that is itself a parameter,
// such as id=7, follows a question mark. A bare 7 leaves /a untouched.
test.each([
  ['/a?id=', '', '/a?id='],
  ['/a?id=', 7, '/a?id=7'],
  ['/a', 'id=7', '/a?id=7'],
  ['/a', '7', '/a'],
  ['/a?type=sell&id=', '7', '/a?type=sell&id=7'],
  [undefined, 'id=7', ''],
])('the message link %s with %s leads to "%s"', (url, jno, target) => expect(messageTarget({ url, jno })).toBe(target))

// The payload may be an object, JSON text or, under the title offline, brace text without quotes,
// where url and jno are simply joined: /a and 7 give /a7. A link with a type there goes without
// the jno; otherwise both parts are needed. Unreadable or absent payloads give an empty link.
test.each([
  ['待办', { url: '/a', jno: 'id=7' }, '/a?id=7'],
  ['待办', '{"url":"/a?id=","jno":"7"}', '/a?id=7'],
  ['待办', { url: '/a?type=purc&id=', jno: '7' }, '/a?type=purc&id='],
  ['待办', 'no JSON', ''],
  ['待办', undefined, ''],
  ['offline', '{sound:default, url: /a , jno: 7 }', '/a7'],
  ['offline', '{url:/a?type=sell&id=1,jno:7}', '/a?type=sell&id=1'],
  ['offline', '{url:/a?type=sell}', '/a?type=sell'],
  ['offline', '{url:/a}', ''],
  ['offline', '{jno:7}', ''],
])('the push "%s" with %j leads to "%s"', (title, payload, target) =>
  expect(pushTarget({ title, payload })).toBe(target),
)

test('an Android shell without the push service starts without a message and does not register, which would crash it', async () => {
  await listenForPush()
  expect(shell.register).not.toHaveBeenCalled()
  expect(shownToast.value).toBeUndefined()
})

test('in a shell, the notification made of a received push leads to its link', async () => {
  // The stub keeps the link from really being opened and records it.
  const openLink = vi.spyOn($tab, 'openLink').mockReturnValue()
  await listenForPush()
  shell.listeners.pushNotificationReceived!({ title: '待办', body: '请审核', data: { url: '/a?id=', jno: '7' } })

  const [notification] = shell.schedule.mock.lastCall![0].notifications
  expect(notification).toMatchObject({ title: '待办', body: '请审核' })
  // Hands back exactly what was scheduled, so the link has to travel inside the notification.
  shell.listeners.localNotificationActionPerformed!({ notification })
  expect(openLink).toHaveBeenCalledExactlyOnceWith('/a?id=7')
})
