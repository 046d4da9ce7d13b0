/*
 * Builds the link to a salesman's page, within a department if given.
 */
import { route } from '@/platform/route'
import type { Id } from '@/utils/request'

export const salesmanLink = ({ carUsrId }: { carUsrId?: Id }, deptId?: Id) =>
  route('pages/dataDoard/userDetail', { carUsrId, deptId })
