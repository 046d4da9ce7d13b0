import { request, type PageResult } from '@/utils/request'

/** A page, with the `msg` of its answer: that tells why it has no rows. */
export async function askPage<T>(method: 'get' | 'post', url: string, data: object): Promise<PageResult<T>> {
  const answer = await request<{ data?: PageResult<T> | null }>({ url, method, data })
  return { ...answer.data, msg: answer.msg ?? answer.data?.msg }
}
