import { hasSocialKeys, usesSample } from './build'
import { isNative } from './device'

export interface SharedPage {
  scene: 'WXSceneSession' | 'WXSceneTimeline'
  href: string
  title: string
  summary?: string
  imageUrl: string
}

/** What the app needs of the social platform. */
export interface SocialPlugin {
  isInstalled(): Promise<{ installed: boolean }>
  /** Rejects when the user cancels. */
  authorize(): Promise<{ code: string }>
  sharePage(page: SharedPage): Promise<void>
  /** Resolves once the mini program is open. */
  launchMiniProgram(program: { id: string; path: string; type: 0 }): Promise<void>
  /** What the mini program handed back, once: reading clears it. */
  takeLaunchArguments(): Promise<{ value: string }>
}

/** Where it is false, screens show nothing of the social platform, and every call rejects. */
export const socialOffered = isNative ? hasSocialKeys : usesSample

async function load() {
  if (!socialOffered) throw new Error('the social platform is not offered')
  return isNative ? (await import('./native/social')).nativeSocial : (await import('./standIns/social')).socialStandIn
}

export const Social: SocialPlugin = {
  isInstalled: async () => (await load()).isInstalled(),
  authorize: async () => (await load()).authorize(),
  sharePage: async (page) => (await load()).sharePage(page),
  launchMiniProgram: async (program) => (await load()).launchMiniProgram(program),
  takeLaunchArguments: async () => (await load()).takeLaunchArguments(),
}

/** False too where it is not offered. */
export const socialInstalled = () =>
  Social.isInstalled().then(
    ({ installed }) => installed,
    () => false,
  )
