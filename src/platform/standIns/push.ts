import { confirm } from '@/platform/messages'
import type { PushListeners, PushMessage, PushService } from '@/platform/push'

const TAPPED_WHILE_CLOSED = 'push-tapped-while-closed'

declare global {
  interface Window {
    /** The sending side, for the browser's console and for tests. */
    pushStandIn?: PushListeners & {
      tappedWhileClosed(message: PushMessage): void
    }
  }
}

/** Push in a browser: `window.pushStandIn` sends, and a notification is a question. */
export const pushStandIn: PushService = {
  async listen({ clientId, received, tapped }) {
    window.pushStandIn = {
      clientId,
      received,
      tapped,
      tappedWhileClosed(message) {
        sessionStorage.setItem(TAPPED_WHILE_CLOSED, JSON.stringify(message))
        location.reload()
      },
    }
    const waiting = sessionStorage.getItem(TAPPED_WHILE_CLOSED)
    sessionStorage.removeItem(TAPPED_WHILE_CLOSED)
    if (waiting) tapped(JSON.parse(waiting))
  },
  // No made-up id: at sign-in it would take the place of the one of the user's phone.
  async register() {},
  async createMessage(message) {
    const question = { title: `${message.title}（浏览器模拟）`, content: message.content, confirmText: '查看' }
    if (await confirm(question)) window.pushStandIn?.tapped(message)
  },
}
