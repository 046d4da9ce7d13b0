import { beforeEach, describe, expect, test, vi } from 'vitest'
import { queryFlowProDefId } from '@/api/audit/gate'
import { vehicleLicense } from '@/api/recognition'
import { openChange } from '@/areas/audit/gate'
import { photosToSend } from '@/areas/stock/carPhotos'
import { licenceCheck, type CarForm } from '@/areas/stock/licenceCheck'
import { priceSignForm } from '@/areas/stock/priceSignTemplate'
import { cleanDays, reminderRule } from '@/areas/stock/reminderDays'
import { ruleFault } from '@/composables/useChecks'
import { masks, Reported, shownToast } from '@/platform/messages'
import { parseRoute } from '@/platform/route'
import { fromSubmit } from '@/utils/files/attachments'
import { RequestFailure } from '@/utils/request'
import { onPage } from '../support/screen'

vi.mock('@/api/audit/gate')
vi.mock('@/api/recognition')

describe('the gate', () => {
  async function opened(isEnd: boolean | number | string | null | undefined) {
    vi.mocked(queryFlowProDefId).mockResolvedValue({ isEnd, procInsId: 'P', ordTaskId: 7 })
    const open = vi.fn()
    await openChange({ open }, '360', { carOrderNo: 'OD1', remark: { note: '5% & 急' } })
    return parseRoute(open.mock.calls[0]![0])
  }

  test.each([false, 0, ''])('isEnd %j is a running flow', async (isEnd) => {
    expect(await opened(isEnd)).toEqual({
      path: 'pages/fromH5/auditRemark',
      query: { val: 'SELL_REMARK_PARM', dis: 'true', procInsId: 'P', ordTaskId: '7' },
    })
  })

  test.each([true, null, undefined, 'null'])('isEnd %j opens the form', async (isEnd) => {
    expect(await opened(isEnd)).toEqual({
      path: 'pages/fromH5/index',
      query: { val: 'SELL_REMARK_PARM', formData: '{"note":"5% & 急"}', update: 'true', carOrderNo: 'OD1' },
    })
  })
})

test('a configuration brings the rows of costs, hides and requires, but suggests no price', () => {
  const form = priceSignForm([
    { name: 'networkPrice', isShow: false },
    { name: 'inventMtFee', isShow: true, isRequired: true, defaultValue: '500' },
  ])
  expect(priceSignForm([]).at(-1)?.name).toBe('priceChangeReason')
  expect(form).toHaveLength(9)
  expect(form.filter(({ required }) => required)).toMatchObject([{ name: 'inventMtFee', errorMsg: '请输入整备费' }])
  expect(JSON.stringify(form)).not.toMatch(/500|networkPrice/)
})

test.each([
  ['0012', '9', '12', undefined],
  ['1500', '999', '1000', undefined],
  ['9天', '26', '9', '库龄提醒天数不允许低于当前库存天数'],
  ['26', '26', '26', '库龄提醒天数不允许低于当前库存天数'],
  ['null', '', '', '库龄提醒天数不能为空'],
])('a reminder typed as %j after %j days in stock', (typed, inventoryDays, inventoryReminderCycle, fault) => {
  expect(cleanDays(typed)).toBe(inventoryReminderCycle)
  const form = { inventoryDays, inventoryReminderCycle }
  expect(ruleFault({ inventoryReminderCycle: reminderRule }, 'inventoryReminderCycle', form)).toBe(fault)
})

test('files that the form does not edit are sent along', () => {
  const contract = { fileType: '113', filePathList: ['a.jpg', 'b.jpg'] }
  expect(photosToSend(fromSubmit([contract])).slice(12)).toEqual([contract])
})

describe('the licence photo', () => {
  const read = vi.mocked(vehicleLicense)
  const licence = (filePath: string) => fromSubmit([{ fileType: '142', filePathList: [filePath] }])
  let form: CarForm
  let onReturn: () => Promise<void>

  beforeEach(() => {
    read.mockReset().mockResolvedValue({ vinNo: 'VIN1', engineNo: 'READ', carNo: '浙A1', carProp: '' })
    form = { vinNo: 'VIN1', engineNo: 'OLD', carProp: '非营运', ordCarFiles: licence('stored'), photos: licence('new') }
    onReturn = onPage(() => licenceCheck(() => form))
  })

  test('that was stored fills nothing, and warns of another car too', async () => {
    shownToast.value = undefined
    form.photos = licence('stored')
    await onReturn()
    expect([form.engineNo, shownToast.value]).toEqual(['OLD', undefined])

    form.vinNo = 'VIN2'
    await onReturn()
    expect(shownToast.value).toMatchObject({ text: '车辆信息不符，请更换行驶证照片' })
  })

  test('of another car warns at each return, and fills once the VIN is put right', async () => {
    form.vinNo = 'VIN2'
    for (const _ of ['first', 'second']) {
      shownToast.value = undefined
      await onReturn()
      expect(shownToast.value).toMatchObject({ text: '车辆信息不符，请更换行驶证照片' })
    }
    expect(form.engineNo).toBe('OLD')

    form.vinNo = 'VIN1'
    await onReturn()
    expect(form.engineNo).toBe('READ')
    expect(read).toHaveBeenCalledOnce()
  })

  test('that was stored is read once and without a mask, also when it can’t be read', async () => {
    form.photos = licence('stored')
    let fail!: (error: Error) => void
    read.mockReturnValue(new Promise((_, reject) => (fail = reject)))
    const returns = [onReturn(), onReturn()]
    expect(masks.size).toBe(0)
    fail(new RequestFailure('图片不清晰', { code: 500 }))
    await Promise.all(returns)
    await onReturn()
    expect(read).toHaveBeenCalledOnce()
  })

  test('is read again after a lost connection, sparing what was typed since and what it could not read', async () => {
    read.mockRejectedValueOnce(new Reported())
    await onReturn()
    form.engineNo = 'TYPED'
    await onReturn()
    expect(form).toMatchObject({ engineNo: 'TYPED', carNo: '浙A1', carProp: '非营运' })
  })
})
