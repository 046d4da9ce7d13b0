/*
 * Fills in and saves a store's share settings, once from nothing and once on top of existing ones.
 * The first test saves too early several times to meet the messages in turn, then compares the one
 * request that went out and reopens the page to find the values again. The second makes loading
 * and saving fail first and checks that fields nobody touched are sent back with the edited one.
 */
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { face, input, sheet, tapAndRead, tapInSheet } from '../support/steps'

const LIST = 'pages/carMent/carMentList/index'
const SETTINGS = 'pages/carMent/shareSet/index'

/**
 * Picks the names, if there are any, in the open sheet and confirms. It waits until the sheet is
 * gone, so that the next tap doesn't land on it. Without names it accepts what is already
 * selected.
 */
async function confirm(app: App, ...names: string[]) {
  await tapInSheet(app, ...names, '确定')
  await expect(sheet(app)).toHaveCount(0)
}

test('a company without settings fills them in, and finds them again with the photo', async ({ app }) => {
  const saved = app.sent('/updateShare')
  await app.start(LIST, 'admin~storePage')
  await app.button('分享设置').click()
  await app.isOn(SETTINGS)
  await tapAndRead(app, '保存', '请输入门店简称')
  await input(app, '门店简称').fill('望舟车行')
  await tapAndRead(app, '保存', '请选择门店所在地区')

  await face(app, '门店所在地区').click()
  // The province is changed last, after a city and a district of another one. Both must be
  // replaced then: the request below holds 杭州市 and 上城区, not 苏州市 and 虎丘区.
  await tapInSheet(app, '苏州市', '虎丘区', '浙江省')
  await confirm(app)
  await input(app, '门店详细地址').fill('江城路8号')
  await tapAndRead(app, '保存', '请选择分享页面是否展示车辆出险报告')
  for (const [report, answer] of Object.entries({ 车辆出险: '否', 车辆维保: '是', 线下检测: '否' })) {
    await face(app, `分享页面是否展示${report}报告`).click()
    await confirm(app, answer)
  }

  await face(app, '门头照片').click()
  await app.isOn('pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(2))
  await expect(app.button('查看图片')).toBeVisible()
  await app.pressBack()
  await app.isOn(SETTINGS)
  await tapAndRead(app, '保存', '保存成功')
  // An array is matched with its length, so this also proves that the saves stopped by a message
  // sent nothing.
  expect(saved.map((request) => request.postDataJSON())).toMatchObject([
    {
      mercShortName: '望舟车行',
      carMercProvince: '浙江省',
      carMercCity: '杭州市',
      carMercDistrict: '上城区',
      city: '浙江省-杭州市-上城区',
      carMercAddress: '江城路8号',
      showAccidentReport: 'N',
      showMaintenReport: 'Y',
      showDetectionReport: 'N',
      shareInfoFlag: false,
      qeltFileDtoList: [
        { fileType: '210', filePathList: [expect.stringContaining('car-2')] },
        { fileType: '211', filePathList: [] },
        { fileType: '215', filePathList: [] },
      ],
    },
  ])

  await app.pressBack()
  await app.isOn(LIST)
  await app.button('分享设置').click()
  await expect(input(app, '门店简称')).toHaveValue('望舟车行')
  await expect(input(app, '门店详细地址')).toHaveValue('江城路8号')
  await expect(app.row('门店所在地区')).toContainText('浙江省-杭州市-上城区')
  await expect(app.row('分享页面是否展示车辆出险报告').getByRole('button')).toHaveText('否')
  // An image that isn't loaded or is broken has a natural width of 0, so this waits until the
  // photo can really be seen.
  await expect(app.row('门头照片').locator('img')).not.toHaveJSProperty('naturalWidth', 0)
})

test('nothing is typed before the settings have come, and what is not edited travels back', async ({ app }) => {
  const saved = app.sent('/updateShare')
  await app.lose('/qryShare')
  await app.start(SETTINGS)
  await expect(app.button('重试')).toBeVisible()
  await expect(app.screen.getByRole('textbox').or(app.button('保存'))).toHaveCount(0)
  // The back end names somebody to turn to with the first save.
  await app.page.route(/qryShare$/, async (route) => {
    // Passes on the real answer and blanks applyNm as long as no save was sent. saved.length is
    // read at each request, so the value appears from the first save on, even if that one is
    // refused.
    const { data, ...answer } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...answer, data: { ...data, applyNm: saved.length ? data.applyNm : null } } })
  })
  await app.button('重试').click()

  await input(app, '门店简称').fill('澜舟旗舰店')
  // Replaces the answer to one save. The second tap then reaches the back end with the same input.
  await app.reply('/updateShare', { code: 200, msg: '门店资料审核中' })
  await tapAndRead(app, '保存', '门店资料审核中')
  await tapAndRead(app, '保存', '保存成功')
  // Index 1 is the second save. Its applyNm was null when the form was loaded, so the settings
  // must have been read again after the first save, and the edited name had to survive that. The
  // longitude and the pictures were never touched and must be sent all the same.
  expect(saved[1]!.postDataJSON()).toMatchObject({
    mercShortName: '澜舟旗舰店',
    city: '江苏省-苏州市-吴中区',
    applyNm: '周启航',
    longitude: '120.6319',
    shareInfoFlag: true,
    qeltFileDtoList: [
      { fileType: '210', filePathList: ['pictures/car-2.webp', 'pictures/car-6.webp'] },
      { fileType: '211', filePathList: ['pictures/car-4.webp'] },
      { fileType: '215', filePathList: ['pictures/car-1.webp'] },
    ],
  })
})
