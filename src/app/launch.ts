import { watch } from 'vue'
import { uptQuery } from '@/api/session'
import { closeSplash, lockPortrait } from '@/platform/device'
import { inFront } from '@/platform/lifecycle'
import { storage } from '@/platform/storage'

async function checkVersion() {
  const { data } = await uptQuery()
  void storage.set('IS_UPDATE', data?.isUpdate ? 'Y' : 'N')
}

/** What happens once in a run, while the first screen loads. */
export function launch() {
  void lockPortrait()
  void checkVersion()
  watch(inFront, (front) => front && setTimeout(closeSplash, 1000), { immediate: true })
}
