/*
 * Fills a form with many kinds of control, hands its record back to the shelf, and opens that
 * record again in three other ways. The value from the first hand-back is the yardstick for the
 * later ones, so the steps build on each other and their order matters.
 */
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { input, pickByTaps } from '../../support/steps'

const SHELF = 'pages/gallery'

async function open(app: App, opener: string, route = 'pages/fromH5/index') {
  await app.row(opener).click()
  await app.isOn(route)
}

/**
 * The output stands on the shelf, so it is read only once the form has closed.
 */
async function handBack(app: App) {
  await app.button('提交').click()
  await app.isOn(SHELF)
  return JSON.parse(await app.screen.locator('output').innerText())
}

test('a remark of every kind of control is filled, handed back, opened again and shown read-only', async ({ app }) => {
  // Pickers confirmed without a choice give the current time, so the clock is fixed; the expected
  // 08:05 holds for a page running at +08:00.
  await app.page.clock.setFixedTime('2025-04-10T08:05:00+08:00')
  await app.start(`${SHELF}?shelf=DesignerForm`)
  await open(app, '填写')
  await input(app, '介绍人电话').fill('139')
  await expect(app.screen.getByRole('alert')).toHaveText(['手机号格式错误'])
  await input(app, '介绍人电话').fill('13900001111')
  await app.button('提交').click()
  // The phone's alert is gone after the correction, and the three fields still empty report
  // together.
  await expect(app.screen.getByRole('alert')).toHaveText(['请输入钥匙数量', '请输入收车渠道', '请输入抵押情况'])

  await input(app, '钥匙数量').fill('2')
  await pickByTaps(app, '收车渠道', '同行批发')
  for (const name of ['已解押', '保养手册', '完税证明']) await app.button(name).click()
  await pickByTaps(app, '保险到期日', '11日')
  for (const label of ['延保期限', '交车时间', '验车时段']) await pickByTaps(app, label)
  await input(app, '其他说明').fill('[急] 周五前 [过户]')
  await app.button('提交').click()
  // Choosing 已解押 calls for a proof, which is asked for once the other fields pass.
  await expect(app.toast).toHaveText('解押证明不能为空')
  await app.button('添加图片').click()
  await pickFiles(app.button('相册选择'), photo(1))
  await expect(app.screen).toContainText('文件列表(1)')
  await app.button('关闭').click()

  const remark = await handBack(app)
  expect(remark).toEqual({
    referrerPhone: '13900001111',
    keyCount: '2',
    channel: '2',
    mortgage: [2],
    papers: [1, 4],
    insuredUntil: '2025年04月11日',
    warranty: ['2025-04-10', '2025-04-10'],
    handOverAt: '2025年04月10日 08时05分00秒',
    inspection: ['2025-04-10 08:05:00', '2025-04-10 08:05:00'],
    note: '[急] 周五前 [过户]',
    formFileRespVoList: [expect.objectContaining({ fileType: 'releaseProof' })],
    formFileDtoList: [{ fileType: 'releaseProof', filePathList: [expect.stringContaining('car-1')] }],
  })

  // Opened from the template form, the same record comes back wrapped with its page key and a
  // display text.
  await open(app, '由模板表单打开')
  expect(await handBack(app)).toEqual({
    toPageKey: 'remark',
    value: { purcRemarkFormParms: remark },
    showValue: '已输入',
  })
  await open(app, '通用表单页', 'pages/common/formRender')
  await expect(app.title).toHaveText('收入类型名称明细')
  expect(await handBack(app)).toEqual(remark)

  await open(app, '只读')
  await expect(app.row('收车渠道')).toContainText('同行批发')
  await expect(app.row('保险到期日')).toContainText('2025年04月11日')
  // The three are 已解押, 保养手册 and 完税证明, pressed above.
  await expect(app.screen.getByRole('button', { pressed: true, disabled: true })).toHaveCount(3)
  await expect(app.screen.getByRole('textbox', { disabled: true })).toHaveCount(2)
  await expect(app.button('文件(1)')).toBeVisible()
  // A tap on a read-only date must open no sheet.
  await app.row('保险到期日').getByRole('button').click()
  await expect(app.screen.locator('.option-sheet')).toHaveCount(0)
  await expect(app.button('提交')).toHaveCount(0)
})
