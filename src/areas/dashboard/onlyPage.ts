import type { PageResult } from '@/utils/request'

/** For a list of one request: it hears of no more rows than it got, so it asks for no second page. */
export const onlyPage =
  <Query, Row>(load: (query: Query) => Promise<PageResult<Row> | null>) =>
  async (query: Query) => {
    const { content, totalElements } = (await load(query)) ?? {}
    return { content, totalElements: content?.length, total: totalElements }
  }
