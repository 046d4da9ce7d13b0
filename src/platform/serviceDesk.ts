import { registerPlugin } from '@capacitor/core'

interface DeskChat {
  title: string
  source: { title: string; vipLevel: number; openRobotInShuntMode: boolean; groupId: number; ios_sendProduct: boolean }
  openMode: 'push'
}

/** What the app needs of the online customer service's native part. Every call rejects in a shell without it. */
export interface ServiceDeskPlugin {
  initSdk(keys: { appKey: string; appName: string; pkCerName: string }): Promise<void>
  /** `data` is the JSON text of what the service shows of the caller. Code 200: the caller is set. */
  setUserInfo(caller: { userId: string; data: string }): Promise<{ code: number }>
  /** Success 1: the former caller is logged out. */
  logout(): Promise<{ success: number }>
  /** Opens the service's own chat screen on top of the app. */
  openServiceActivity(chat: DeskChat): Promise<void>
}

export const ServiceDesk = registerPlugin<ServiceDeskPlugin>('ServiceDesk', {
  web: async () => (await import('./standIns/serviceDesk')).serviceDeskStandIn,
})
