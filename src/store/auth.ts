import type { FormConfigEntry } from '@/api/forms'
import { useUserStore } from './modules/user'

const hasPermi = (permission: string) => useUserStore().permissions.includes(permission)
const hasRole = (role: string) => useUserStore().roles.includes(role)

const flagOf =
  (flag: 'isShow' | 'isRequired') =>
  (entries: FormConfigEntry[] | null | undefined, name: string, otherwise = false) => {
    const entry = entries?.find((candidate) => candidate.name === name)
    return entry ? !!entry[flag] : otherwise
  }

/** What the signed-in user may do, and what the company's form configuration says of a field. All reactive. */
export const $auth = {
  hasPermi,
  hasPermiOr: (permissions: string[]) => permissions.some(hasPermi),
  hasPermiAnd: (permissions: string[]) => permissions.every(hasPermi),
  hasRole,
  hasRoleOr: (roles: string[]) => roles.some(hasRole),
  hasRoleAnd: (roles: string[]) => roles.every(hasRole),
  isShow: flagOf('isShow'),
  isRequired: flagOf('isRequired'),
}

export const checkPermi = $auth.hasPermiOr
