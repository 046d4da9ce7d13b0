import { Hono } from 'hono'
import type { CarMemoVo } from '@/api/stock/memos'
import type { Id } from '@/utils/request'
import { ok, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { withId } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { CAR } from '../world/lot'

type Memo = CarMemoVo & { carId: Id }

const memo = (id: Id, days: number, updaterNickNm: string, memoName: string, carMemoContent: string): Memo => ({
  id,
  carId: CAR.showpiece.carId,
  updaterNickNm,
  memoName,
  carMemoContent,
  createTime: daysAgo(days, '10:18:00'),
})

export const memos = perCompany('car memos', () => [
  memo(701, 2, '沈若溪', '客户反馈', '两位客户都问到右前门的划痕，建议补漆后再拍照。'),
  memo(702, 20, '周启航', '整备', '已换机油机滤，备用钥匙在前台。'),
])

export default new Hono().delete('/order/carMemo/:id', (c) => {
  const meant = withId(memos(c), c.req.param('id')) ?? refuse('备注不存在')
  memos(c).splice(memos(c).indexOf(meant), 1)
  return ok(c)
})
