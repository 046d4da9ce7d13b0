import caretLeftBold from '@phosphor-icons/core/bold/caret-left-bold.svg?raw'
import checkCircle from '@phosphor-icons/core/regular/check-circle.svg?raw'
import eye from '@phosphor-icons/core/regular/eye.svg?raw'
import eyeSlash from '@phosphor-icons/core/regular/eye-slash.svg?raw'
import lockSimple from '@phosphor-icons/core/regular/lock-simple.svg?raw'
import shieldCheck from '@phosphor-icons/core/regular/shield-check.svg?raw'
import user from '@phosphor-icons/core/regular/user.svg?raw'
import warningCircle from '@phosphor-icons/core/regular/warning-circle.svg?raw'
import wechatLogoFill from '@phosphor-icons/core/fill/wechat-logo-fill.svg?raw'
import wifiSlashDuotone from '@phosphor-icons/core/duotone/wifi-slash-duotone.svg?raw'

/** The few icons that come with the start: those of sign-in, and of a page whose code has not arrived. */
export const firstIcons = {
  account: user,
  'arrow-left': caretLeftBold,
  'checkmark-circle': checkCircle,
  'error-circle': warningCircle,
  eye,
  'eye-off': eyeSlash,
  lock: lockSimple,
  'shield-check': shieldCheck,
  wechat: wechatLogoFill,
  'state-failed': wifiSlashDuotone,
}
