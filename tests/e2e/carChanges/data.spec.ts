/*
 * Edits the data of cars through their forms: photos, licence readings, models, insurance, and a
 * quick entry from creation to deletion. A licence picture that is uploaded gets read, and the
 * result flows into the form's fields; the tests check which fields it may fill and which it must
 * leave alone. What was typed, stored and uploaded then meets in one saved body, compared with
 * what the screens showed. The photo pages hand their pictures back to the form, so the tests
 * return to it before saving.
 */
import { readFileSync } from 'node:fs'
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { backTo, bodies, input, pickByTaps, tapTo } from '../../support/steps'
import { DETAIL, more } from './steps'

const EDIT = 'pages/carMent/carInfoUpt'
const PHOTOS = 'pages/carMent/footer/replenishData'
const QUICK = 'pages/carFastEnter/index'
const LIST = 'pages/carMent/carMentList/index'
const MODEL = { carBrand: '沐川E5 2020款 1.5T 自动精英型', carModelId: 522 }

/**
 * The picture is the same for all licences and only the file name differs. The tests rely on the
 * reading to return the VIN in that name, which is how they get a matching or a foreign licence.
 */
const licenceOf = (vinNo: string) => ({
  name: `${vinNo}.webp`,
  mimeType: 'image/webp',
  buffer: readFileSync('sample/pictures/paper-licence.webp'),
})

async function pickModel(app: App, opener: string) {
  await tapTo(app, app.row('品牌车型'), 'pages/vehicle/index')
  await app.button('沐川').click()
  await app.button('沐川E5').click()
  // The years come newest first, and waiting for them makes sure that the models are there before
  // one is tapped.
  await expect(app.screen.getByRole('heading', { name: /^20/ })).toHaveText(['2021', '2020', '2019'])
  await tapTo(app, MODEL.carBrand, opener)
  await expect(app.row('品牌车型')).toContainText(MODEL.carBrand)
}

test('a car without files gets its licence, a correction, a model and sorted photos', async ({ app }) => {
  test.slow()
  await app.start(`${DETAIL}?carId=${CAR.withoutFiles.carId}`)
  const [readings, saves] = [app.sent('/vehicleLicense'), app.sent('/carInfoUpdate')]
  await app.button('更多').click()
  const folded = app.screen.getByRole('menuitem')
  await expect(folded).toHaveText(['资料修改', '修改库存开始时间', '修改库龄提醒天数', '修改车辆标签'])
  await tapTo(app, folded.first(), EDIT)
  // Taken from the form so that the licence below matches this car; another VIN would bring the
  // warning tested further down.
  const vinNo = await input(app, 'VIN码').inputValue()
  await tapTo(app, '证件照片共0张', PHOTOS)
  await pickFiles(app.row('行驶证照片').getByRole('button'), licenceOf(vinNo))
  await expect(app.button('查看图片')).toHaveCount(1)
  await backTo(app, EDIT)
  await expect(input(app, '发动机号')).toHaveValue('MC15T210486')

  await input(app, '发动机号').fill('mc15t-9')
  await pickModel(app, EDIT)
  // What was typed in small letters is shown in capitals, and choosing a model doesn't bring back
  // the engine number from the licence.
  await expect(input(app, '发动机号')).toHaveValue('MC15T-9')

  await tapTo(app, '对外照片共0张', PHOTOS)
  await pickFiles(app.button('添加图片'), photo(1), photo(2), photo(3))
  const tiles = app.button('查看图片')
  await expect(tiles).toHaveCount(3)
  // Tiles appear before their uploads are done, so the drag waits for the last one to finish.
  await expect(app.page.getByText('图片上传中')).toHaveCount(0)
  // Takes a point 50 right of and 60 below each tile's corner. Reversed, the path runs from the
  // third tile over the second to the first, so photos 1, 2, 3 become 3, 1, 2.
  const centres = await tiles.evaluateAll((all) =>
    all.map((tile) => tile.getBoundingClientRect()).map(({ x, y }): [number, number] => [x + 50, y + 60]),
  )
  await app.drag(centres.reverse(), 600)
  await backTo(app, EDIT)

  await app.button('确定').click()
  // Declining the question must send nothing; the single body in `saves` covers this.
  await app.answer('取消')
  await app.button('确定').click()
  await app.answer('确定')
  await app.isOn(DETAIL)
  await expect(app.toast).toHaveText('修改成功')
  const licence = expect.stringContaining(vinNo)
  expect(bodies(readings)).toEqual([{ type: 'VEH', filePath: licence }])
  // Expected files by type. Types not listed here fall back to an empty list below.
  const files: Record<string, unknown[]> = {
    142: [licence],
    OUT: [3, 1, 2].map((number) => expect.stringContaining(`/car-${number}.`)),
  }
  // Each of these types is sent even without files, and in this order, since arrays are compared
  // by position.
  const types = ['108', '142', '170', '178', '185', '186', '145', '146', '149', '175', 'INT', 'OUT']
  expect(bodies(saves)).toMatchObject([
    {
      ...CAR.withoutFiles,
      ...MODEL,
      vinNo,
      ownerAccProperty: 'PERSONAL',
      carBrandModel: '沐川牌MC7150',
      carNo: '浙A6K218',
      firstLicDt: '2021-06-18',
      engineNo: 'MC15T-9',
      qeltFileDtoList: types.map((fileType) => ({ fileType, filePathList: files[fileType] ?? [] })),
    },
  ])

  await tapTo(app, '对外照片共3张', 'pages/common/imageList')
  // Reads the photo number out of each image's markup, because the pictures themselves can't be
  // compared. It is polled as they may still be loading.
  const shown = () => tiles.locator('img').evaluateAll((all) => all.map((img) => /car-(\d)/.exec(img.outerHTML)?.[1]))
  await expect.poll(shown).toEqual(['3', '1', '2'])
})

test("another car's licence in place of the stored one warns, and the other stored photos are sent", async ({
  app,
}) => {
  await app.start(`${EDIT}?carId=1`)
  const saves = app.sent('/carInfoUpdate')
  // Remembered so that the check after saving can show that the foreign licence left it alone.
  const engineNo = await input(app, '发动机号').inputValue()
  await tapTo(app, '证件照片共1张', PHOTOS)
  const slot = app.row('行驶证照片')
  await slot.getByRole('button', { name: /删除/ }).click()
  await pickFiles(slot.getByRole('button'), licenceOf('LMC3A8B26N0000009'))
  await expect(slot.getByRole('button', { name: '查看图片' })).toBeVisible()
  await backTo(app, EDIT)
  await expect(app.toast).toHaveText('车辆信息不符，请更换行驶证照片')

  await app.button('确定').click()
  await app.answer('确定')
  await expect(app.toast).toHaveText('修改成功')
  const [saved] = bodies(saves)
  expect(saved.engineNo).toBe(engineNo)
  // Checks two types and lets others be present. The stored interior photos must go along in their
  // stored order, or replacing the licence would lose them.
  expect(saved.qeltFileDtoList).toEqual(
    expect.arrayContaining([
      { fileType: '142', filePathList: [expect.stringContaining('N0000009')] },
      { fileType: 'INT', filePathList: ['pictures/car-4.webp', 'pictures/car-1.webp'] },
    ]),
  )
})

test('an insurance that is switched off loses its date and amount', async ({ app }) => {
  await app.start(`${EDIT}?carId=1`)
  await expect(app.row('商业险金额(元)')).toContainText('4,280.50')
  await pickByTaps(app, '商业险', '否')
  await expect(app.row('商业险到期')).toHaveCount(0)
  // Switching the insurance back on must not revive the old values: both rows ask for input again,
  // while the compulsory insurance keeps its date.
  await pickByTaps(app, '商业险', '是')
  await expect(app.row('商业险到期')).toContainText('请选择')
  await expect(app.row('商业险金额(元)')).toContainText('请输入')
  await expect(app.row('交强险到期')).toContainText(/\d{4}-/)
})

test('a car is entered, found, edited and deleted, and the list reloads with its filter', async ({ app }) => {
  test.slow()
  const vinNo = 'LMC3A8B26N0777001'
  await app.start(QUICK)
  const [entries, deletions] = [app.sent('/quickEnter/submit'), app.sent('/quickEnter/delete')]
  const queries = app.sent('/inventoryListQuery')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('请输入VIN码')
  // Differs from the VIN on the licence on purpose, so that the replacement by the reading can be
  // seen.
  await input(app, 'VIN码').fill('LMC3A8B26N0000009')
  await app.row('行驶证').getByRole('button').click()
  // Holding the reading leaves time to type an engine number and to submit before its result
  // arrives.
  const readLicence = await app.hold('/vehicleLicense')
  await pickFiles(app.button('相册选择'), licenceOf(vinNo))
  await expect(app.screen.getByRole('dialog')).toHaveCount(0)
  await expect(app.screen.getByRole('progressbar', { name: '识别中' })).toBeVisible()
  await input(app, '发动机号').fill('TYPED')
  await app.button('提交').click()
  // The submission was waiting for the reading. As that changed the form, the user is asked to
  // check it and nothing is sent, hence the empty `entries`.
  await readLicence()
  await expect(app.toast).toHaveText('识别结果已填入，请核对后再提交')
  await expect(input(app, 'VIN码')).toHaveValue(vinNo)
  expect(entries).toEqual([])
  await pickModel(app, QUICK)
  await pickByTaps(app, '车辆类别', '新车')
  await app.doubleTap(app.button('提交'))
  await expect(app.toast).toHaveText('新增成功')
  // The typed engine number won over the one that was read, and the double tap made one entry.
  expect(bodies(entries)).toEqual([
    {
      ...MODEL,
      vinNo,
      carCatetory: 'NEW_CAR',
      carBrandModel: '沐川牌MC7150',
      carNo: '浙A6K218',
      carVehicleType: '小型轿车',
      engineNo: 'TYPED',
      carProp: '非营运',
      firstLicDt: '2021-06-18',
      qeltFileDtoList: [],
    },
  ])

  await app.isOn('pages/work/index')
  await app.open(LIST)
  await app.screen.getByRole('searchbox').fill('777001')
  await app.page.keyboard.press('Enter')
  await expect(app.screen.getByRole('listitem')).toHaveCount(1)
  await tapTo(app, app.screen.getByText('沐川E5'), DETAIL)
  await more(app, '资料修改')
  await app.isOn(QUICK)
  await input(app, '表显里程(万公里)').fill('0.02')
  await tapTo(app, '提交', DETAIL)
  await expect(app.toast).toHaveText('编辑成功')
  await expect(app.row('表显里程(万公里)')).toContainText('0.02')

  await more(app, '删除车辆')
  await app.answer('确定')
  await expect(app.button('该车辆以废弃')).toBeVisible()
  await expect(app.toast).toHaveText('删除成功')
  // An edit uses the same endpoint as a new entry, so index 1 is the edit. That body names the
  // order, which the first one could not.
  expect(bodies(deletions)).toEqual([{ carOrderNo: bodies(entries)[1].carOrderNo }])
  await backTo(app, LIST)
  await expect(app.screen.getByRole('listitem')).toHaveCount(0)
  // The last two queries are the search and the reload after the deletion. Being equal, they show
  // that the filter was kept.
  const [searched, reloaded] = bodies(queries).slice(-2)
  expect(reloaded).toEqual(searched)
})
