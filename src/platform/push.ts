import { isNative } from './device'

export interface PushMessage {
  title: string
  content: string
  /** A record, or a text that holds one. */
  payload: unknown
}

export interface PushListeners {
  /** Whenever the service gives this phone an id, which may take seconds. */
  clientId(id: string): unknown
  /** While the app runs. */
  received(message: PushMessage): unknown
  /** Also for the tap that started the app. */
  tapped(message: PushMessage): unknown
}

export interface PushService {
  listen(listeners: PushListeners): Promise<void>
  /** Asks for leave to show notifications, and for the client id. */
  register(): Promise<void>
  /** Shows a notification; a tap on it arrives as `tapped`. */
  createMessage(message: PushMessage): Promise<void>
}

export const loadPushService = async (): Promise<PushService> =>
  isNative ? (await import('./native/push')).nativePush : (await import('./standIns/push')).pushStandIn
