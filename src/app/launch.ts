import { watch } from 'vue'
import { uptQuery } from '@/api/session'
import { offerUpdate } from '@/composables/useUpdateCheck'
import { closeSplash, isNative, lockPortrait } from '@/platform/device'
import { confirmStart } from '@/platform/installer'
import { inFront } from '@/platform/lifecycle'
import { stack } from '@/platform/stack'
import { storage } from '@/platform/storage'
import { config } from '@/utils/settings'

async function checkVersion() {
  const { data } = await uptQuery()
  void storage.set('IS_UPDATE', data?.isUpdate ? 'Y' : 'N')
  if (data?.isUpdate) await offerUpdate(data)
}

async function startPush() {
  // Only a browser without a connection can miss the code, and no real push reaches a browser.
  const push = await import('./push').catch(() => undefined)
  await push?.listenForPush()
}

/** Comes while the user looks at the workbench. What screens share is built into one file: one part brings all. */
const fetchCommonParts = () => Promise.allSettled([import('./screens'), import('@/composables/usePagedList')])

/** What happens once in a run, while the first screen loads. */
export function launch() {
  // Without a page on the screen the app has not started, whatever else runs.
  // A shell that can't exchange its files has nothing to confirm.
  if (document.querySelector('.page')) confirmStart(config.appInfo.version).catch(() => {})
  void lockPortrait()
  void checkVersion()
  // In a browser the code comes over the network, and must not hold up the first screen.
  setTimeout(startPush, isNative ? 0 : 1000)
  watch(
    () => stack.value[0]?.row.isTabBar,
    () => setTimeout(fetchCommonParts, 300),
    { once: true },
  )
  watch(inFront, (front) => front && setTimeout(closeSplash, 1000), { immediate: true })
}
