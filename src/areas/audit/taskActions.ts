import type { AuditFlag } from '@/api/audit/decisions'
import type { AuditTaskDetail } from '@/api/audit/details'
import type { OperPerm } from '@/api/audit/flows'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { readList } from '@/utils/json'

// An action's `id` is the key under which a node of the flow grants or denies it.

export interface Contact {
  id: string
  name: string
  phone: keyof AuditTaskDetail & `${string}Phone`
}

export const APPLICANT: Contact = { id: 'applySon', name: '联系发起人', phone: 'applyPhone' }
export const CREATOR: Contact = { id: 'createSon', name: '联系发起人', phone: 'createByPhone' }
export const PURCHASER: Contact = { id: 'purcSon', name: '联系采购员', phone: 'purcPersonPhone' }
export const SALESPERSON: Contact = { id: 'sellSon', name: '联系销售员', phone: 'salePersonPhone' }

export type Decision = BottomBarAction & { flag: AuditFlag }

export const REJECT: Decision = {
  id: 'reject',
  flag: 'F',
  name: '拒绝',
  icon: 'close-circle-fill',
  color: 'var(--red)',
}
export const PASS: Decision = {
  id: 'pass',
  flag: 'S',
  name: '通过',
  icon: 'checkmark-circle-fill',
  color: 'var(--green)',
}
export const RETURN: Decision = { id: 'back', flag: 'BACK', name: '回退', icon: 'reload', color: 'var(--orange)' }

export const decisionOf = (auditFlag: string | undefined) =>
  [PASS, REJECT, RETURN].find(({ flag }) => flag === auditFlag)

/**
 * How a screen reads the permissions of the node.
 * `granted`: 加签 and 转办 need a grant, which is assumed until the node has answered; all else always stands.
 * `notDenied`: 加签 and 转办 come with any list of permissions, and whatever that denies is dropped.
 */
export type Reading = 'granted' | 'notDenied'

export function allows(reading: Reading | undefined, permissions: OperPerm[] | undefined, id?: string) {
  const passesOn = id === 'plusSign' || id === 'turnD'
  const says = (isShow: boolean) => permissions!.some((entry) => entry?.key === id && entry?.isShow === isShow)
  if (reading === 'granted') return !passesOn || !permissions || says(true)
  return permissions?.length ? !says(false) : !passesOn
}

/** An empty list grants nothing, while a text that is missing or can't be read says nothing. */
export function readPermissions(operPerms: string | null | undefined) {
  const list = readList<OperPerm>(operPerms)
  return list.length || /^\s*(\[\s*\]|null)\s*$/.test(operPerms ?? '') ? list : undefined
}
