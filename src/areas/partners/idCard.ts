import { toSubmit, type FileSlot } from '@/utils/files/attachments'

export const PORTRAIT_SIDE = 'USER_POS'
export const EMBLEM_SIDE = 'USER_OPP'

/** Both sides are always sent, in this order and even when empty; other groups of the record follow. */
export const groupsToSend = (groups: FileSlot[] | null | undefined) =>
  toSubmit(groups, [EMBLEM_SIDE, PORTRAIT_SIDE, ...(groups ?? []).map(({ fileType }) => fileType)])
