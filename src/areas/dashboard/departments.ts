import type { DeptNode } from '@/api/dashboard/figures'
import { storage } from '@/platform/storage'
import { readList } from '@/utils/json'
import type { Id } from '@/utils/request'

export type Department = Pick<DeptNode, 'id' | 'label'>

// A link carries an id as text.
export const isDepartment = ({ id }: Department, other: Id | undefined) => String(id) === String(other)

/** From a root down to the first department with this id; empty if there is none. */
export function wayTo(nodes: DeptNode[], id: Id | undefined): DeptNode[] {
  for (const node of nodes) {
    if (isDepartment(node, id)) return [node]
    const rest = wayTo(node.children ?? [], id)
    if (rest.length) return [node, ...rest]
  }
  return []
}

/** Newest first. */
export const recentDepartments = () => readList<Department>(storage.get('lastSelectedList'))

export function rememberDepartment({ id, label }: Department) {
  const others = recentDepartments().filter((other) => !isDepartment(other, id))
  void storage.set('lastSelectedList', [{ id, label }, ...others])
}
