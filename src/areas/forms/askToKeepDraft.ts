import { openDialog } from '@/platform/messages'

/** Before a form with drafts is left: `confirm` keeps a draft, `leave` drops what was typed. */
export const askToKeepDraft = (form: string) =>
  openDialog({
    title: `离开${form}`,
    content: '已填写的信息将丢失，或保存至草稿(保存时效为1个月)',
    confirmText: '保存草稿',
    leaveText: '离开',
    leaveColor: 'var(--red)',
  }).answer
