import { get, post, type PageQuery, type PageResult } from '@/utils/request'

/** '01' to-do, '02' notice. */
export type MessageKind = '01' | '02'

export interface MessageRecord {
  messageNo: string
  tmplTyp?: MessageKind
  /** '01' for a system message. */
  messageTyp?: string
  /** '00' read, '01' unread. */
  readFlag?: '00' | '01'
  sendNm?: string
  avatar?: string
  sendTime?: string
  title?: string
  content?: string
  /** Empty, or the JSON text of the link `{ url, jno }`. */
  praLst?: string | null
}

interface MessageQuery extends PageQuery {
  tmplTyp: MessageKind
  /** '01' for unread only, empty for all. */
  readFlag: '01' | ''
}

export const queryMsg = (query: MessageQuery) =>
  get<PageResult<MessageRecord>>('/pubbase/mng/pubMsgInfo/queryMsg', query)
export const querySysMsg = (query: PageQuery) =>
  get<PageResult<MessageRecord>>('/pubbase/mng/pubMsgInfo/queryMngSysMsg', query)
// Despite its name it counts the unread ones.
export const countRead = (data: { tmplTyp: MessageKind }) => post<number>('/pubbase/mng/pubMsgInfo/countRead', data)
export const modifyRead = (data: { readFlag: '00'; messageNo: string }) =>
  post('/pubbase/mng/pubMsgInfo/modifyRead', data)
export const batModifyRead = () => post('/pubbase/mng/pubMsgInfo/batModifyRead')
