/*
 * Drives the gallery's Form shelf as a user would and judges it by toasts, row alerts and the JSON
 * that the page prints into its note after a submission. The shelf is started before each test, so
 * expected values that a test never enters were in the form from the start. Most tests end in
 * send, whose result goes to toMatchObject: fields that are not listed there are not checked,
 * while listed ones must agree in type as well as in value.
 */
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { face, input, pickByTaps, sheet } from '../../support/steps'

/**
 * The note is read once, without retrying, so it must be written by the time the click is done. A
 * refused first submission leaves the note empty, and JSON.parse then throws.
 */
async function send(app: App, button = '提交') {
  await app.button(button).click()
  return JSON.parse(await app.screen.locator('output.note').innerText())
}

test.beforeEach(({ app }) => app.start('pages/gallery?shelf=Form'))

test('show, required and clear rules react at once, and a failed check leads to its row', async ({ app }) => {
  // The phone row exists only while 商业险 stands on 是, so it has to be absent before that choice is
  // made.
  await expect(app.row('保险公司电话')).toHaveCount(0)
  await pickByTaps(app, '商业险', '是')
  await input(app, '保险公司电话').fill('95500')
  await input(app, 'VIN码').fill('LMC3A8B26N')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('请输入正确的VIN码')
  // Ten characters were refused and six digits pass. The alert must go on typing alone, before the
  // next submit.
  await input(app, 'VIN码').fill('183294')
  await expect(app.screen.getByRole('alert')).toHaveCount(0)

  await app.button('提交').click()
  // The phone was wrong at the first submit too, yet no alert was left once the VIN was corrected:
  // a submit marks one row at a time.
  await expect(app.row('保险公司电话').getByRole('alert')).toHaveText('请输入正确的保险公司电话')
  await expect(app.row('保险公司电话')).toBeInViewport()
  await expect(app.screen.locator('output.note')).toBeEmpty()
  // Hiding the row also drops its value, which is why insurerPhone is null below and not 95500.
  await pickByTaps(app, '商业险', '否')

  await pickByTaps(app, '交易模式', '经纪模式')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('交易方不能为空')
  await pickByTaps(app, '交易方', '陆景行')

  // The city depends on the bank, so a tap without a bank gives a toast. Once a bank is chosen the
  // city becomes required.
  await face(app, '开户行城市').click()
  await expect(app.toast).toHaveText('请选择开户银行')
  await pickByTaps(app, '开户银行', '岫山商业银行')
  await expect(app.row('开户行城市').locator('.required')).toBeVisible()
  await pickByTaps(app, '开户行城市', '苏州市')
  await face(app, '开户行支行').click()
  await app.isOn('pages/openingBank/index')
  await app.button('岫山商业银行苏州市城东支行').click()
  await app.isOn('pages/gallery')
  expect(await send(app)).toMatchObject({
    vinNo: '183294',
    insurerPhone: null,
    traderId: 21,
    traderName: '陆景行',
    selectBankProCity: '江苏省--苏州市',
    accountCity: '苏州市',
    acctBrBnkNo: '902100210002',
  })

  // Another bank empties the city and the branch. The draft button is used because the required
  // city is now blank.
  await pickByTaps(app, '开户银行', '澜江银行')
  expect(await send(app, '存草稿')).toMatchObject({
    acctBnk: '澜江银行',
    selectBankProCity: '',
    accountCity: '',
    acctBrBnkNo: '',
  })
})

test('every control writes its value in the form that the back end takes', async ({ app }) => {
  await pickByTaps(app, '采购部门', '滨江收车部')
  // No option is named here, so the check below covers the form of the time and not its value.
  await pickByTaps(app, '成交时间')
  await face(app, '车辆标签').click()
  await app.screen.getByRole('option', { name: '准新车' }).click()
  await app.button('确定').click()
  await face(app, '车辆颜色').click()
  await sheet(app).getByText('黑色', { exact: true }).click()
  await face(app, '采购价').click()
  // 删除 takes off the last digit and 5 replaces it, which makes the price end in .05.
  for (const key of ['删除', '5', '确认'])
    await app.screen.locator('.car-popup:visible').getByRole('button', { name: key, exact: true }).click()
  await app.row('收款人信息').getByRole('button', { name: '清除' }).click()

  expect(await send(app)).toMatchObject({
    deptId: 102,
    dealTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
    tagIdList: [1, 3],
    appeColor: '03',
    purcPrice: '119500.05',
    payee: '',
  })
})

test('a select tells how its options stand, and a time ends at its latest', async ({ app, page }) => {
  // With the clock fixed, the last year on the wheel is 2025 on whatever day the test runs.
  await page.clock.setFixedTime('2025-03-04T10:20:30')
  await face(app, '成交时间').click()
  await expect(sheet(app).getByRole('button', { name: /年$/ }).last()).toHaveText('2025年')
  await sheet(app).getByRole('button', { name: '取消' }).click()

  // This has to come before the reload, because the list is requested while the page loads. The
  // row must still name its department without that list.
  await app.lose('/treeselect')
  await page.reload()
  await app.open('pages/gallery?shelf=Form')
  await expect(app.toast).toContainText('网络')
  await expect(app.row('采购部门')).toContainText('城北收车部')
  await app.lose('/treeselect')
  await face(app, '采购部门').click()
  await expect(sheet(app)).toContainText('加载失败')
  // The answer is held back until departments() is called, so the loading text can be seen for
  // certain.
  const departments = await app.hold('/treeselect')
  await sheet(app).getByRole('button', { name: '重试' }).click()
  await expect(sheet(app)).toContainText('加载中...')
  await departments()
  await expect(sheet(app)).toContainText('滨江收车部')
})

test('a label does what its value does, and a read-only form asks for nothing', async ({ app }) => {
  const tapLabel = (label: string) => app.row(label).locator('label').first().click()
  await tapLabel('表显里程')
  await expect(app.screen.getByRole('textbox', { name: '表显里程' })).toBeFocused()
  await tapLabel('燃料类型')
  await sheet(app).getByRole('button', { name: '确定' }).click()
  await expect(app.row('采购部门')).toContainText('城北收车部')
  // Among chips the label chooses nothing.
  await tapLabel('钥匙数量')
  // The text is cut at 50 characters and the line break counts: 3 + 1 + 46, so 14 of the 60
  // repeated characters are lost.
  await input(app, '车况说明').fill(`左前门\n${'漆'.repeat(60)}`)
  expect(await send(app)).toMatchObject({ fuelTyp: 1, carKeyNum: '2', carDescription: `左前门\n${'漆'.repeat(46)}` })

  await app.button('切换只读').click()
  await expect(app.screen.locator('.required')).toHaveCount(0)
  await expect(app.screen.getByText(/^请(输入|选择)$/).filter({ visible: true })).toHaveCount(0)
})

test('pictures are taken, read, previewed, removed and sent', async ({ app }) => {
  await face(app, '行驶证').click()
  await pickFiles(app.button('拍照上传'), photo(1))
  await expect(app.row('首次上牌日期')).toContainText('2021-06-18')

  await face(app, '车辆照片').click()
  // The locator is looked up anew at each use and matches a count of 2, so the steps inside the
  // panel must come before the removal changes that count.
  const panel = app.screen.locator('.panel:visible').filter({ hasText: '文件列表(2)' })
  await panel.getByRole('button', { name: '查看图片' }).first().click()
  await expect(app.screen.locator('.picture-viewer img').first()).toHaveAttribute('src', /car-3/)
  // The way back closes the viewer alone; the panel under it must stay open for the next tap.
  await app.pressBack()
  await panel.getByRole('button', { name: '删除' }).first().click()
  await app.button('关闭').click()

  const groups: FileSlotSubmit[] = (await send(app)).qeltFileDtoList
  // toEqual compares the order of the groups too: the groups held from the start come first, and
  // the new licence photo is last.
  expect(groups).toEqual([
    { fileType: 'OUT', filePathList: ['pictures/car-4.webp'] },
    { fileType: '1622', filePathList: ['share/contract.pdf'] },
    { fileType: '142', filePathList: [expect.stringContaining('car-1')] },
  ])
})

test('an answer comes back into the form that asked, and into no other', async ({ app }) => {
  // The form opened here has the same path as the one below it, so isOn can't tell them apart. The
  // field values checked afterwards do.
  async function openAbove() {
    await face(app, '品牌车型').click()
    await app.isOn('pages/gallery')
  }
  async function answerWith(vinNo: string) {
    await input(app, 'VIN码').fill(vinNo)
    await app.button('提交').click()
    await app.isOn('pages/gallery')
  }

  await input(app, 'VIN码').fill('')
  await face(app, '品牌车型').click()
  await expect(app.toast).toHaveText('[VIN码] 不能为空')
  await input(app, 'VIN码').fill('111111')

  await input(app, '表显里程').fill('7.7')
  await openAbove()
  await expect(input(app, '表显里程')).toHaveValue('7.7')
  // Three forms are now stacked. The answer 333333 must land in the second, and the first must
  // still show its own VIN and model after 返回.
  await openAbove()
  await answerWith('333333')
  await expect(app.row('品牌车型')).toContainText('同款 333333')
  await app.button('返回').click()
  await expect(input(app, 'VIN码')).toHaveValue('111111')
  await expect(app.row('品牌车型')).toContainText('沐川E5')

  await openAbove()
  await answerWith('222222')
  // The answer replaces the model's id and name, while the VIN of the asking form stays 111111.
  expect(await send(app)).toMatchObject({ vinNo: '111111', carModelId: '222222', carBrand: '同款 222222' })

  // A read-only form opens only what allows it, read-only too, and takes no answer.
  await app.button('切换只读').click()
  // This tap must open nothing, or the next step would not find the form's rows.
  await face(app, '收款人信息').click()
  await openAbove()
  await expect(app.row('VIN码')).toContainText('LMC3A8B26N0183294')
  await app.button('提交').click()
  await expect(app.row('VIN码')).toContainText('111111')
  await expect(app.row('品牌车型')).toContainText('同款 222222')
})
