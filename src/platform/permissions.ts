import type { PermissionState } from '@capacitor/core'
import { device, os } from './device'

export type PermissionName = 'WRITE_EXTERNAL_STORAGE' | 'CAMERA' | 'CALL_PHONE'
export type AskedPermission = Exclude<PermissionName, 'CALL_PHONE'>

const ANDROID_13 = 33

/** Browsers and iOS ask by themselves; Android's dialler and, from 13 on, its photo picker need no permission. */
export const needsAsking = (name: PermissionName): name is AskedPermission =>
  os === 'android' && (name === 'CAMERA' || (name === 'WRITE_EXTERNAL_STORAGE' && device.androidSdk < ANDROID_13))

/** `denied` is a refusal for ever; after a single refusal the state is one of the two prompts. */
export async function askSystem(name: AskedPermission): Promise<PermissionState> {
  if (name === 'CAMERA') {
    const { Camera } = await import('@capacitor/camera')
    const { camera } = await Camera.requestPermissions({ permissions: ['camera'] })
    return camera === 'limited' ? 'granted' : camera
  }
  const { Filesystem } = await import('@capacitor/filesystem')
  return (await Filesystem.requestPermissions()).publicStorage
}

/** Opens the app's own page in the system settings; tells whether it could. */
export async function openAppSettings() {
  try {
    const { NativeSettings, AndroidSettings, IOSSettings } = await import('capacitor-native-settings')
    await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
    return true
  } catch {
    return false
  }
}
