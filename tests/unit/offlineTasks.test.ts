import { expect, test, vi } from 'vitest'
import type { OfflineTask } from '@/api/offlineTasks'
import { results } from '@/areas/offlineTasks/results'
import { buttonRows } from '@/areas/offlineTasks/taskDetail'
import { fromSubmit } from '@/utils/files/attachments'
import { submit } from '@/utils/request'

vi.mock('@/utils/request', async (original) => ({ ...(await original<object>()), submit: vi.fn() }))

const keys = { ordTaskId: 'T1', carOrderNo: 'OD1' }

test.each<[Partial<OfflineTask>, string]>([
  [{ ordTaskType: '10', ordTaskStatus: 'W' }, '联系经销商'],
  [
    { ordTaskType: '10', ordTaskStatus: 'P' },
    '放弃任务 联系经销商 | 拒绝>assessreJect 回退>assessRoll 通过>assessPass',
  ],
  [{ ordTaskType: '20', ordTaskStatus: 'P' }, '放弃任务 联系经销商 | 异常>panAbnormal 正常>panNormal'],
  [{ ordTaskType: '30', ordTaskStatus: 'P' }, '放弃任务 联系经销商 | 入库>enterWare'],
  [{ ordTaskType: '10', ordTaskStatus: 'F', carAssessResult: 'S' }, '联系经销商 评估通过详情>assessPass'],
  [{ ordTaskType: '10', ordTaskStatus: 'F', carAssessResult: 'F' }, '联系经销商 评估拒绝详情>assessreJect'],
  [{ ordTaskType: '10', ordTaskStatus: 'F', carAssessResult: 'BACK' }, '联系经销商 评估回退详情>assessRoll'],
  [{ ordTaskType: '10', ordTaskStatus: 'F', inventoryResult: '00' }, '联系经销商'],
  [{ ordTaskType: '20', ordTaskStatus: 'F', inventoryResult: '00' }, '联系经销商 | 盘库正常详情>panNormal'],
  [{ ordTaskType: '20', ordTaskStatus: 'F', inventoryResult: '01' }, '联系经销商 | 盘库异常详情>panAbnormal'],
  [{ ordTaskType: '30', ordTaskStatus: 'F', carAssessResult: 'S' }, '联系经销商 | 入库信息>enterWare'],
])('the buttons of %o', (task, expected) => {
  const rows = buttonRows({ ...keys, ...task }, { giveBack() {}, call() {} }).map((row) =>
    row.map(({ name, url }) => [name.replaceAll(' ', ''), ...(url?.match(/\w+(?=\/index)/) ?? [])].join('>')).join(' '),
  )
  expect(rows.join(' | ')).toBe(expected)
})

const groups = (...fileTypes: string[]) => ({
  qeltFileDtoList: fileTypes.map((fileType) => ({ fileType, filePathList: fileType === '114' ? ['a.jpg'] : [] })),
})

test.each<[keyof typeof results, string, object]>([
  ['pass', 'uploadCarAssess', { carOrderNo: 'OD1', carAssessResult: 'S', assessPrice: '', ...groups('111') }],
  ['reject', 'uploadCarAssess', { carOrderNo: 'OD1', carAssessResult: 'F', ...groups('111') }],
  ['rollBack', 'uploadCarAssess', { carOrderNo: 'OD1', carAssessResult: 'BACK' }],
  ['abnormal', 'inventory', { inventoryResult: '01', ...groups('112') }],
  ['entry', 'enterWare', groups('122', '113', '114', '121')],
])('%s sends its own fields and groups, and no others', async (kind, endpoint, own) => {
  const photos = fromSubmit(groups('114').qeltFileDtoList)
  await results[kind].send({ ...keys, taskResultDesc: '说明', assessPrice: '', photos })
  const body = { ordTaskId: 'T1', taskResultDesc: '说明', ...own }
  expect(submit).toHaveBeenLastCalledWith(`/order/offlineTask/mngApp/${endpoint}`, body)
})
