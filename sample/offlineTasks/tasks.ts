import { Hono } from 'hono'
import type { OfflineTask } from '@/api/offlineTasks'
import { ok, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { daysAgo } from '../kit/time'
import { CAR } from '../world/lot'
import { STAFF } from '../world/parties'

const offlineTasks = perCompany('offline tasks', (): OfflineTask[] => [
  {
    ordTaskId: '3001',
    ordTaskType: '10',
    ordTaskStatus: 'F',
    carOrderNo: CAR.withPartners.carOrderNo,
    taskOperatorName: STAFF.sms.nickName,
    finishTm: daysAgo(14, '10:42:00'),
    carAssessResult: 'S',
    taskResultDesc: '无事故、泡水和火烧痕迹，右后门有一处补漆，里程与保养记录一致。',
  },
])

export default new Hono().get('/order/offlineTask/mngApp/getInfo/:id', (c) =>
  ok(c, offlineTasks(c).find(({ ordTaskId }) => ordTaskId === c.req.param('id')) ?? refuse('任务不存在')),
)
