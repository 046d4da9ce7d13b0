import { userPartnerDetail } from '@/api/staff'
import { $tab } from '@/platform/stack'
import { PARTNER, useUserStore } from '@/store/modules/user'

export const WORKBENCH = '/pages/work/index'

/** Loads the session and leads on: to the workbench, or a partner who has not signed yet to the gate. */
export async function routeAfterSignIn() {
  const { userType, userId } = (await useUserStore().GetInfo()).user
  const partner = userType === PARTNER ? await userPartnerDetail(userId) : undefined
  const atGate = partner?.infoComplete === 'N' || (partner?.infoComplete === 'Y' && partner.signFlg === 'N')
  $tab.reLaunch(atGate ? '/pages/contractSigning/index' : WORKBENCH)
}

export async function enterWorkbench() {
  await useUserStore().GetInfo()
  $tab.reLaunch(WORKBENCH)
}

/**
 * The end of a binding and of an SMS check, which lead every user to the workbench.
 * Their key or code works once, so after a success a further try only loads the session again.
 */
export function onceThenEnter(getToken: () => Promise<{ token?: string } | undefined>) {
  const user = useUserStore()
  let passed = false
  return async () => {
    if (!passed) user.SET_TOKEN((await getToken())?.token)
    passed = true
    await enterWorkbench()
  }
}
