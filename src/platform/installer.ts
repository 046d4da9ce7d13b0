import { usesSample } from './build'
import { isNative } from './device'

/**
 * Why a phone can't take a package: it is not signed, needs a newer shell, did not start here before, or holds no newer
 * version than the one that runs.
 */
export type PackageFault = 'unsigned' | 'old shell' | 'did not start' | 'not newer'

/** The way of an update package onto the phone, where whoever installs it checks its signature. */
export interface PackageInstaller {
  /** What can be told before the download. Rejects when the server doesn't answer. */
  findFault?(url: string): Promise<PackageFault | undefined>
  /**
   * Gives the local path. `progress` gets the share that has arrived, from 0 to 1. The message of a rejection is a
   * `PackageFault` where that is the reason.
   */
  download(url: string, progress: (share: number) => void): Promise<string>
  /** Resolves once the system's installer is open. If the user agrees there, or none is needed, the app restarts. */
  install(path: string): Promise<void>
}

export const hasInstaller = isNative || usesSample

/** A package of the app's web files, which the shell exchanges by itself. */
export const isWebPackage = (name: string) => /\.wgt([?#]|$)/i.test(name)

/** Without the public key a shell could not tell who made such a package. */
export const takesWebPackages = isNative ? !!import.meta.env.VITE_UPDATE_PUBLIC_KEY : usesSample

export async function loadInstaller(name: string): Promise<PackageInstaller> {
  if (!hasInstaller) throw new Error('a browser installs nothing')
  if (!isNative) return (await import('./standIns/installer')).installerStandIn
  return isWebPackage(name)
    ? (await import('./native/webInstaller')).webInstaller
    : (await import('./native/installer')).nativeInstaller
}

/** Tells the shell that this `version` starts. Without that it goes back to the one that it was built with. */
export async function confirmStart(version: string) {
  if (isNative) await (await import('./native/webInstaller')).confirmStart(version)
}
