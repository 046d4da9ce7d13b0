import { get, post, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface Draft {
  id: Id
  /** "09" a claim, "06" a dealer's opening. */
  draftTyp?: string
  /** Lines of a summary, joined by commas. */
  draftTitle?: string
  /** The form's data. */
  jsonStr?: string
  createTime?: string
}

export const queryDraftList = (query: PageQuery & { draftTyp?: string }) =>
  get<PageResult<Draft> | null>('/mng/pubbase/draft/draftList', query)
export const queryDraftDetail = (data: { id: Id }) =>
  post<Pick<Draft, 'jsonStr'> | null>('/mng/pubbase/draft/draftDetail', data)
export const saveDraft = (data: { draftTyp: string; jsonStr: string }) => post('/mng/pubbase/draft/saveDraft', data)
export const draftDelete = (data: { id: Id }) => post('/mng/pubbase/draft/draftDelete', data)

/** Thumbnail and full-size address of a stored file; those that a draft holds may have expired. */
export const getOssPath = (data: { filePath: string }) =>
  post<{ picPaths?: string[] | null } | null>('/mngApp/file/getOssPath', data)
