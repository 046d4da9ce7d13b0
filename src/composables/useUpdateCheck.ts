import { uptQuery, type VersionCheck } from '@/api/session'
import { ignoreReported, toast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { useUpdateStore } from '@/store/modules/update'

const PAUSE_MS = 3000

export interface UpdateOffer extends VersionCheck {
  /** Why this phone can't install it. */
  obstacle?: string
}

/** Opens the update prompt. What still keeps this phone from a version is said once, unless the user `asked`. */
export async function offerUpdate(found: VersionCheck, asked = false) {
  // Where the code doesn't arrive, the prompt doesn't either, and the app says so.
  const packages = await import('@/utils/updatePackage').catch(() => undefined)
  const obstacle = await packages?.updateObstacle(found.verUrl ?? '')
  if (obstacle) {
    const refusal = `${found.version} ${obstacle}`
    if (!asked && storage.get('UPDATE_REFUSED') === refusal) return
    void storage.set('UPDATE_REFUSED', refusal)
  }
  const offer: UpdateOffer = { ...found, obstacle }
  useUpdateStore().offer(offer)
}

interface UpdateCheckOptions {
  /** How long a tap that comes too soon is told so. */
  repeatToastMs?: number
  /** The answer that nothing is new ends the pause at once. */
  freeWhenCurrent?: boolean
}

/** Gives what a tap on 检查更新 does. The new-version mark is left to the check at launch. */
export function useUpdateCheck({ repeatToastMs = 2000, freeWhenCurrent = false }: UpdateCheckOptions = {}) {
  let free = true

  return async function checkForUpdate() {
    if (!free) return toast('系统正在下载更新，请勿频繁点击', { duration: repeatToastMs })
    free = false
    setTimeout(() => (free = true), PAUSE_MS)

    const answer = await uptQuery().catch(ignoreReported)
    if (!answer) return
    if (answer.data?.isUpdate) return offerUpdate(answer.data, true)
    toast('当前已是最新版本')
    if (freeWhenCurrent) free = true
  }
}
