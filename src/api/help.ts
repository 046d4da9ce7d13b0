import { get, path, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface HelpRow {
  id: Id
  title?: string
}

export interface HelpArticle {
  title?: string
  /** The web address of its content. */
  contentPath?: string
}

interface HelpQuery extends PageQuery {
  groupTyp: string
  title: string
}

/** The dictionary whose entries are the groups of articles. */
export const HELP_GROUPS = 'help_center_group_mng'

const publishedForThisApp = { typ: '01', status: '1', application: 'MNG' }

export const helpList = (query: HelpQuery) =>
  get<PageResult<HelpRow>>('/manager/system/helpInfo/list', { ...query, ...publishedForThisApp })
export const helpInfo = (id: Id | undefined) => get<HelpArticle | null>(path`/manager/system/helpInfo/${id}`)
