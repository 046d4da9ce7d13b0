import { filesOf, toSubmit, type FileSlot } from '@/utils/files/attachments'

export const PORTRAIT_SIDE = 'USER_POS'
export const EMBLEM_SIDE = 'USER_OPP'

/** Both sides are always sent, in this order and even when empty; other groups of the record follow. */
export function groupsToSend(groups: FileSlot[] | null | undefined) {
  const fileTypes = new Set([EMBLEM_SIDE, PORTRAIT_SIDE, ...(groups ?? []).map(({ fileType }) => fileType)])
  return toSubmit([...fileTypes].map((fileType) => ({ fileType, filePathVoList: filesOf(groups, fileType) })))
}
