import { registerPlugin } from '@capacitor/core'

export interface SharedPage {
  scene: 'WXSceneSession' | 'WXSceneTimeline'
  href: string
  title: string
  summary?: string
  imageUrl: string
}

/** What the app needs of the social platform's native part. */
export interface SocialPlugin {
  isInstalled(): Promise<{ installed: boolean }>
  /** Rejects when the user cancels. */
  authorize(): Promise<{ code: string }>
  sharePage(page: SharedPage): Promise<void>
  launchMiniProgram(program: { id: string; path: string; type: 0 }): Promise<void>
  /** What the mini program handed back, once: reading clears it. */
  takeLaunchArguments(): Promise<{ value: string }>
}

export const Social = registerPlugin<SocialPlugin>('Social', {
  web: async () => (await import('./standIns/social')).socialStandIn,
})

/** False too in a shell that was built without the native part. */
export const socialInstalled = () =>
  Social.isInstalled().then(
    ({ installed }) => installed,
    () => false,
  )
