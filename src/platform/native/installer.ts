import { FileOpener } from '@capacitor-community/file-opener'
import { Directory, Filesystem } from '@capacitor/filesystem'
import type { PackageInstaller } from '@/platform/installer'

// In the app's own cache no other app can exchange the package.
const file = { path: 'update.apk', directory: Directory.Cache }
const PATIENCE_MS = 30_000

/** Android only: an iPhone is updated by its store. */
export const nativeInstaller: PackageInstaller = {
  async download(url, progress) {
    const listener = await Filesystem.addListener('progress', (status) => {
      if (status.url === url && status.contentLength > 0) progress(status.bytes / status.contentLength)
    })
    try {
      await Filesystem.downloadFile({
        ...file,
        url,
        progress: true,
        connectTimeout: PATIENCE_MS,
        readTimeout: PATIENCE_MS,
      })
      return (await Filesystem.getUri(file)).uri
    } finally {
      await listener.remove()
    }
  },
  install: (filePath) =>
    FileOpener.open({ filePath, contentType: 'application/vnd.android.package-archive', openWithDefault: true }),
}
