import { usesSample } from './build'
import { isNative } from './device'

/** The way of an update package to the system's own installer, which checks its signature. */
export interface PackageInstaller {
  /** Gives the local path. `progress` gets the share that has arrived, from 0 to 1. */
  download(url: string, progress: (share: number) => void): Promise<string>
  /** Resolves once the installer is open. If the user agrees there, the system restarts the app. */
  install(path: string): Promise<void>
}

export const hasInstaller = isNative || usesSample

export async function loadInstaller(): Promise<PackageInstaller> {
  if (!hasInstaller) throw new Error('a browser installs nothing')
  return isNative
    ? (await import('./native/installer')).nativeInstaller
    : (await import('./standIns/installer')).installerStandIn
}
