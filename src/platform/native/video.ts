import { Capacitor } from '@capacitor/core'
import { Filesystem } from '@capacitor/filesystem'
import { VideoEditor } from '@whiteguru/capacitor-plugin-video-editor'

/** Medium quality: about 2 Mbit/s, or 16 MB a minute. */
const LONGEST_SIDE = 960

/** Transcodes from disk to disk, so only the small copy comes into memory. Rejects when the phone can't. */
export async function compressVideo(path: string) {
  const transcode = { width: LONGEST_SIDE, height: LONGEST_SIDE, keepAspectRatio: true }
  const { file } = await VideoEditor.edit({ path, transcode })
  try {
    const copy = await fetch(Capacitor.convertFileSrc(file.path))
    const bytes = await copy.blob()
    if (!bytes.size || bytes.size !== file.size) throw new Error('the copy is not whole')
    return new File([bytes], 'video.mp4', { type: 'video/mp4' })
  } finally {
    Filesystem.deleteFile({ path: file.path }).catch(() => {})
  }
}
