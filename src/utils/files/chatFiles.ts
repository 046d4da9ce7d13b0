import { route } from '@/platform/route'
import { Social, socialInstalled } from '@/platform/social'
import { config } from '@/utils/settings'
import { tellNoSocial } from '@/utils/sharing'

/** A file that the user picked from a chat; the mini program has uploaded it. */
export interface ChatFile {
  fileType: string
  fileUrl: string
  filePath: string
}

/** The app is in front a moment before its launch arguments are there. */
const ARGUMENTS_MS = 500

/** Opens the mini program's file picker, and tells whether it did. */
export async function chooseMsgFile(fileType: string) {
  if (await socialInstalled()) {
    try {
      // A file that nobody collected is not the answer to this question.
      await Social.takeLaunchArguments()
      const path = route('pages/applet/fileUpload', { fileType })
      await Social.launchMiniProgram({ id: config.miniProgramId, path, type: 0 })
      return true
    } catch {
      // Told below.
    }
  }
  await tellNoSocial()
  return false
}

/** The file that the mini program handed back, once; nothing when there is none. */
export async function getFileFromWX(): Promise<ChatFile | undefined> {
  await new Promise((done) => setTimeout(done, ARGUMENTS_MS))
  try {
    const { fileType, fileUrl, filePath } = JSON.parse((await Social.takeLaunchArguments()).value)
    if (fileType && filePath && /^https?:\/\//i.test(fileUrl)) {
      return { fileType: String(fileType), fileUrl: String(fileUrl), filePath: String(filePath) }
    }
  } catch {
    return undefined
  }
}
