/*
 * Dials the configured hotline once the phone permission is answered with 1, or shows its number
 * if dialling fails.
 */
import { dial } from '@/platform/device'
import { toast } from '@/platform/messages'
import { usePermissionStore } from '@/store/modules/permission'
import { config } from '@/utils/settings'

export async function callHotline() {
  if ((await usePermissionStore().requestPermissions('CALL_PHONE')) !== 1) return
  if (!(await dial(config.hotline))) toast(`无法呼出，请手动拨打 ${config.hotline}`)
}
