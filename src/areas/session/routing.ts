import { userPartnerDetail } from '@/api/staff'
import type { Page } from '@/platform/page'
import { PARTNER, useUserStore } from '@/store/modules/user'

export const WORKBENCH = '/pages/work/index'

// Each leads on from the page that asked. A pull asks again, and the later answer must close nothing opened since.

/** Loads the session and leads on: to the workbench, or a partner who has not signed yet to the gate. */
export async function routeAfterSignIn(page: Page) {
  const { userType, userId } = (await useUserStore().GetInfo()).user
  const partner = userType === PARTNER ? await userPartnerDetail(userId) : undefined
  const atGate = partner?.infoComplete === 'N' || (partner?.infoComplete === 'Y' && partner.signFlg === 'N')
  page.redirect(atGate ? '/pages/contractSigning/index' : WORKBENCH)
}

export async function enterWorkbench(page: Page) {
  await useUserStore().GetInfo()
  page.redirect(WORKBENCH)
}

/**
 * The end of a binding and of an SMS check, which lead every user to the workbench.
 * Their key or code works once, so after a success a further try only loads the session again.
 */
export function onceThenEnter(page: Page, getToken: () => Promise<{ token?: string } | undefined>) {
  const user = useUserStore()
  let passed = false
  return async () => {
    if (!passed) user.SET_TOKEN((await getToken())?.token)
    passed = true
    await enterWorkbench(page)
  }
}
