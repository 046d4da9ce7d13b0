import { LocalNotifications } from '@capacitor/local-notifications'
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications'
import type { PushMessage, PushService } from '@/platform/push'

// Android tells only the data of a tapped or silent message, so the texts may stand there too.
const toMessage = ({ title, body, data }: PushNotificationSchema): PushMessage => ({
  title: title ?? data?.title ?? '',
  content: body ?? data?.content ?? '',
  payload: data?.payload ?? data,
})

// Android takes 32-bit ids, and a second notification of an id replaces the first.
let lastId = Date.now() % 2 ** 30

export const nativePush: PushService = {
  async listen({ clientId, received, tapped }) {
    await Promise.all([
      PushNotifications.addListener('registration', ({ value }) => clientId(value)),
      PushNotifications.addListener('pushNotificationReceived', (push) => received(toMessage(push))),
      PushNotifications.addListener('pushNotificationActionPerformed', (tap) => tapped(toMessage(tap.notification))),
      LocalNotifications.addListener('localNotificationActionPerformed', ({ notification: { title, body, extra } }) =>
        tapped({ title, content: body, payload: extra?.payload }),
      ),
    ])
  },
  async register() {
    // The id first: sign-in sends it, whatever the user answers and however late.
    await PushNotifications.register()
    await PushNotifications.requestPermissions()
  },
  async createMessage({ title, content, payload }) {
    // An exact one would lead the user to the system's alarm settings.
    const notification = { id: ++lastId, title, body: content, extra: { payload }, isExactNotification: false }
    await LocalNotifications.schedule({ notifications: [notification] })
  },
}
