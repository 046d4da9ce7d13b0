import { Capacitor, registerPlugin } from '@capacitor/core'

export const isNative = Capacitor.isNativePlatform()
export const os = Capacitor.getPlatform() as 'android' | 'ios' | 'web'

/** Filled by `readDevice` before the first screen. */
export const device = { brand: '', androidSdk: 0 }

/** The device plugin tells only the manufacturer, so `scripts/native.mjs` gives the Android shell this one. */
const readBrand = () => registerPlugin<{ read(): Promise<{ brand?: string }> }>('Brand').read()

export async function readDevice() {
  if (!isNative) return
  const { Device } = await import('@capacitor/device')
  const [info, told] = await Promise.all([Device.getInfo().catch(() => undefined), readBrand().catch(() => undefined)])
  device.brand = told?.brand || info?.manufacturer || ''
  device.androidSdk = info?.androidSDKVersion ?? 0
}

export async function lockPortrait() {
  if (!isNative) return
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  // Tablets in split view refuse.
  await ScreenOrientation.lock({ orientation: 'portrait-primary' }).catch(() => {})
}

export async function closeSplash() {
  if (!isNative) return
  const { SplashScreen } = await import('@capacitor/splash-screen')
  await SplashScreen.hide()
}

/** Tells whether the text is on the clipboard now. */
export async function copyText(text: string) {
  try {
    // Safari takes it only during the tap, so a browser waits for no code.
    if (isNative) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text })
    else await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

/** Hands a number to the phone's dialler; tells whether it took it. */
export async function dial(number: string) {
  const digits = number.replace(/[^\d+,]/g, '')
  if (!digits) return false
  if (isNative) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return AppLauncher.openUrl({ url: `tel:${digits}` }).then(
      ({ completed }) => completed,
      () => false,
    )
  }
  window.open(`tel:${digits}`, '_self')
  return true
}
