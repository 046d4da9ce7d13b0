/*
 * Takes a car's maintenance, accident and offline test reports through upload, reading and
 * deletion. Each test opens a list by car and report type, goes through the matching upload form
 * or a row, and compares the recorded requests with what was entered. Pictures or a PDF and a link
 * live side by side in one form, and a save sends both. The tab chosen last decides under which
 * type the report is filed. Double taps and lost answers check that nothing is sent twice or
 * forgotten.
 */
import { expect, test, type App } from '../support/app'
import { addFiles, photo } from '../support/files'
import { backTo, bodies, radio, rows, tapTo } from '../support/steps'

const LIST = 'pages/carMent/reportList'
const DETAIL = 'pages/carMent/reportDetail'
const VIEWER = 'pages/agreement/index'
const SAVE = '/order/file/mntInsUrl/add'
/**
 * The `?` and `&` are there on purpose: the link must reach the request and the detail unchanged.
 */
const LINK = 'https://reports.example/a?b=1&c=2'

const reportedCar = { vinNo: 'LMC3A8B26N0183294' }
/**
 * The upload sends `carOrderNo`, so it is part of this car's address; the other car's reports are
 * only read and deleted.
 */
const bareCar = { vinNo: 'LLY7K2D51L2046718', carOrderNo: 'OD20250328001746' }

const choose = (app: App, name: string) => radio(app, name).click()
/**
 * `URLSearchParams` escapes the values, and `type` is passed in just the spelling given: 'ins',
 * 'Offline' or 'mnt'.
 */
const listOf = (app: App, car: object, type: string) =>
  `${LIST}?${new URLSearchParams({ ...car, compId: app.company, type })}`
/**
 * The upload decides the folder and full name of a file, so only the part known beforehand is
 * compared.
 */
const stored = (name: string) => expect.stringContaining(name)

async function expectPdf(app: App) {
  await app.isOn(VIEWER)
  // A canvas inside the first page shows that the PDF was drawn and not merely that the viewer
  // opened.
  await expect(app.screen.getByRole('img', { name: '第1页' }).locator('canvas')).toBeVisible()
}

test('a car gets a report of three pictures once, shows it read-only, and loses it once', async ({ app }) => {
  const [asked, saved, removed] = [app.sent('/report/queryList'), app.sent(SAVE), app.sent('/report/remove')]
  await app.start('pages/carMent/detail?carId=2')
  await app.row('维保记录').click()
  await app.isOn(LIST)
  await expect(app.title).toHaveText('维保记录')
  await expect(app.screen).toContainText('暂无记录')
  expect(bodies(asked)).toEqual([
    { pageNum: 1, pageSize: 1000, vinNo: bareCar.vinNo, compId: app.company, reportType: 'MNT' },
  ])

  await tapTo(app, '上传报告', 'pages/carMent/mance/index')
  await addFiles(app, app.button('添加图片'), photo(1), photo(2), photo(3))
  // Two taps, but the list of saved bodies below has a single entry.
  await app.doubleTap(app.button('保存'))
  await expect(app.toast).toHaveText('保存成功')
  await app.isOn(LIST)
  await expect(rows(app)).toHaveText([/文件.*046718.*删除/])
  expect(bodies(saved)).toEqual([
    {
      carOrderNo: bareCar.carOrderNo,
      cnlTyp: '03',
      reportUrl: '',
      qeltFileDtoList: [{ fileType: '155', filePathList: ['car-1', 'car-2', 'car-3'].map(stored) }],
      repoertLogType: 'FILE',
    },
  ])

  await rows(app).click()
  await app.isOn(DETAIL)
  await app.button('文件(3)').click()
  // The first button closes the popup; the three without text are the pictures.
  await expect(app.screen.locator('.car-popup').getByRole('button')).toHaveText(['关闭', '', '', ''])
  await app.button('关闭').click()
  await backTo(app, LIST)

  await app.button('删除').click()
  await app.answer('取消')
  await app.button('删除').click()
  await expect(app.dialog).toContainText('确定删除当前记录吗')
  // Lost before the confirmation, so the deletion succeeds and only the reload of the list fails.
  // The retry must then reload without deleting again.
  await app.lose('/report/queryList')
  await app.doubleTap(app.dialog.getByRole('button', { name: '确定' }))
  await app.button('重试').click()
  await expect(app.screen).toContainText('暂无记录')
  // One request in all: the cancelled question sent none, and the double tap just one.
  expect(bodies(removed)).toEqual([{ reportLogNo: expect.any(String) }])
})

test('a PDF from a chat joins the link typed before, and is read after saving', async ({ app }) => {
  const saved = app.sent(SAVE)
  await app.start(listOf(app, bareCar, 'ins'))
  await expect(app.title).toHaveText('出险记录')
  await tapTo(app, '上传报告', 'pages/carMent/indanger/index')
  await choose(app, '链接')
  // Entered before the switch to the file tab, to show that neither tab clears the other.
  await app.screen.getByPlaceholder('将车辆出险记录的链接').fill(LINK)
  await choose(app, '文件')
  await app.button('添加图片').click()
  await app.button('微信文件').click()
  await app.answer('合同.pdf')
  await expect(app.screen.getByRole('main').getByRole('button', { name: 'PDF文件' })).toBeVisible()
  await choose(app, '链接')
  await expect(app.screen.getByRole('textbox')).toHaveValue(LINK)
  // Back on the file tab, the report is saved as 'PDF' although the link goes along in
  // `reportUrl`.
  await choose(app, '文件')

  await tapTo(app, '保存', LIST)
  expect(bodies(saved)).toEqual([
    {
      carOrderNo: bareCar.carOrderNo,
      cnlTyp: '04',
      reportUrl: LINK,
      qeltFileDtoList: [{ fileType: '1562', filePathList: [stored('contract.pdf')] }],
      repoertLogType: 'PDF',
    },
  ])
  await rows(app).click()
  await app.button('PDF文件(1)').click()
  await expectPdf(app)
})

test('pictures and link outlast a broken connection, and go through at the second try', async ({ app }) => {
  const saved = app.sent(SAVE)
  await app.start(listOf(app, bareCar, 'Offline'))
  await expect(app.title).toHaveText('线下检测记录')
  await tapTo(app, '上传报告', 'pages/carMent/offlineTestReport/index')
  await addFiles(app, app.button('添加图片'), photo(4), photo(5))
  // The link tab is the last one chosen, so this report becomes 'URL' although two pictures are
  // sent with it.
  await choose(app, '链接')
  await app.screen.getByRole('textbox').fill(LINK)
  await app.lose(SAVE)
  await app.button('保存').click()
  await expect(app.toast).toContainText('网络连接')

  await tapTo(app, '保存', LIST)
  const body = {
    carOrderNo: bareCar.carOrderNo,
    cnlTyp: 'OFFL',
    reportUrl: LINK,
    qeltFileDtoList: [{ fileType: '162', filePathList: ['car-4', 'car-5'].map(stored) }],
    repoertLogType: 'URL',
  }
  // Equal bodies show that the second try sent the same pictures and link without anything being
  // entered again.
  expect(bodies(saved)).toEqual([body, body])
  await rows(app).click()
  await app.isOn(DETAIL)
  // Of a report filed as a link the detail shows the link alone, in a single section.
  await expect(app.screen.locator('section')).toHaveText(`链接${LINK}`)
})

test('a bought report is only its PDF; any other opens its detail', async ({ app }) => {
  const asked = app.sent('/report/detailQuery')
  await app.start(listOf(app, reportedCar, 'mnt'))
  await expect(rows(app)).toHaveCount(12)
  await expect(app.screen).toContainText('没有更多了')
  // Rows from 通道查询 have no button at all, so they cannot be deleted from the list.
  await expect(rows(app).filter({ hasText: '通道查询' }).getByRole('button')).toHaveCount(0)
  await expect(rows(app).first()).toHaveText(/维保查询.*QY\d+.*10:48:00/)

  // The second row has no report yet: its query is sent, but only a toast follows and the list
  // stays.
  await rows(app).nth(1).click()
  await expect(app.toast).toHaveText('暂无生成报告')
  await app.doubleTap(rows(app).first())
  await expectPdf(app)
  // RP1002 comes from the row without a report, RP1001 from the double tap, which asks just once.
  expect(bodies(asked)).toEqual([{ reportLogNo: 'RP1002' }, { reportLogNo: 'RP1001' }])
  await backTo(app, LIST)

  await rows(app).filter({ hasText: 'IMPORT' }).click()
  await expect(app.button('文件(1)')).toBeVisible()
  await expect(app.button('点击预览')).toHaveCount(0)
  await backTo(app, LIST)

  // Unlike the IMPORT row, this one offers a preview in its detail, and that opens the PDF.
  await rows(app).nth(2).click()
  await app.button('点击预览').click()
  await expectPdf(app)
})

test('a lost delete leaves the row, and the second try takes that row alone', async ({ app }) => {
  const removed = app.sent('/report/remove')
  await app.start(listOf(app, reportedCar, 'mnt'))
  const imported = rows(app).filter({ hasText: 'IMPORT' })
  await app.lose('/report/remove')
  // The first round meets the lost request and the second succeeds, so the row must still be there
  // to be tapped again.
  for (const message of [/网络连接/, '删除成功']) {
    await imported.getByRole('button', { name: '删除' }).click()
    await app.answer('确定')
    await expect(app.toast).toHaveText(message)
  }
  // One row fewer than the twelve that this list starts with.
  await expect(rows(app)).toHaveCount(11)
  await expect(imported).toHaveCount(0)
  expect(bodies(removed)).toEqual([{ reportLogNo: 'RP1005' }, { reportLogNo: 'RP1005' }])
})
