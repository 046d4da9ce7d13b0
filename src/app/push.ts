import { os } from '@/platform/device'
import { toast } from '@/platform/messages'
import { loadPushService, type PushMessage, type PushService } from '@/platform/push'
import { $tab } from '@/platform/stack'
import { storage } from '@/platform/storage'
import { readRecord } from '@/utils/json'
import { messageTarget, type MessageLink } from '@/utils/links'
import { config } from '@/utils/settings'

interface PushPayload extends MessageLink {
  sound?: string
}

const sounds = import.meta.glob<string>('/src/static/mp3/*.mp3', {
  eager: true,
  query: '?no-inline',
  import: 'default',
})

const readPayload = (payload: unknown) => readRecord<PushPayload>(payload) ?? {}

/** The link to a sale or purchase order is whole as it is. */
const isWhole = (url: string) => /.type=(sell|purc)/.test(url)

function offlineTarget(text: string) {
  const [url, jno] = [/\burl:([^,}]*)/, /\bjno:([^,}]*)/].map((value) => value.exec(text)?.[1]?.trim())
  if (!url) return ''
  if (isWhole(url)) return url
  return jno ? url + jno : ''
}

/** The URL that a tap on a push opens; empty when its payload names none. */
export function pushTarget({ title, payload }: Pick<PushMessage, 'title' | 'payload'>) {
  if (title === 'offline' && typeof payload === 'string') return offlineTarget(payload)
  const { url, jno } = readPayload(payload)
  return messageTarget({ url, jno: isWhole(String(url)) ? '' : jno })
}

function playSound(name: unknown) {
  const file = sounds[`/src/static/mp3/${String(name).trim()}.mp3`]
  if (!file) return
  new Audio(file).play().catch((error: Error) => toast(JSON.stringify(error.message), { duration: 25_000 }))
}

function announce(service: PushService, message: PushMessage) {
  const { payload } = message
  service
    .createMessage({ ...message, payload: typeof payload === 'string' ? payload : JSON.stringify(payload) })
    // The user has turned notifications off.
    .catch(() => toast(message.content || message.title))
  playSound(readPayload(payload).sound)
}

export async function listenForPush() {
  try {
    const service = await loadPushService()
    await service.listen({
      clientId: (id) => id && id !== 'null' && storage.set('clientid', id),
      received: (message) => os !== 'ios' && announce(service, message),
      tapped(message) {
        const target = pushTarget(message)
        if (target) $tab.openLink(target)
      },
    })
    // Registering without the service's file would end the Android process.
    if (os !== 'android' || config.hasAndroidPush) await service.register()
  } catch {
    // The user can't mend it, and the message centre has every message.
  }
}
