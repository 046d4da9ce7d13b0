/*
 * Tests the Papers shelf: regions, bank details that depend on one another, and scans that fill
 * rows. Each test starts the shelf itself, since some must replace or hold back an answer before
 * the page asks for it. Results are read from the sheet's standing entries, from the rows, or from
 * the submitted JSON through send.
 */
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { face, input, pickByTaps, standsOn, tapInSheet } from '../../support/steps'

/**
 * The same photo is given to whichever row scans, so what is read depends on the row and not on
 * the picture.
 */
const scan = (app: App, label: string) => pickFiles(app.row(label).getByLabel('扫描识别'), photo(4))

async function send(app: App) {
  await app.button('提交').click()
  return JSON.parse(await app.screen.locator('output.note').innerText())
}

test('a region follows its province, and a city without districts keeps none of the former', async ({ app }) => {
  await app.start('pages/gallery?shelf=Papers')
  await face(app, '所在省市区').click()
  await tapInSheet(app, '苏州市')
  await tapInSheet(app, '虎丘区')
  await tapInSheet(app, '上海市')
  // Choosing 上海市 as the province resets both columns to its right; 苏州市 and 虎丘区 must be gone.
  await expect(standsOn(app)).toHaveText(['上海市', '上海市', '黄浦区'])
  // 东莞市 has no districts, so compDistrict is empty and proCity ends after the city, without a
  // trailing hyphen.
  for (const name of ['广东省', '东莞市', '确定']) await tapInSheet(app, name)
  await pickByTaps(app, '归属地', '浙江省', '宁波市')
  expect(await send(app)).toMatchObject({
    compProvince: '广东省',
    compCity: '东莞市',
    compDistrict: '',
    proCity: '广东省-东莞市',
    province: '浙江省',
    city: '宁波市',
    home: '浙江省-宁波市',
  })
})

test('regions that did not come are asked again, and half a region is not taken', async ({ app, page }) => {
  let answer: object = { code: 500, msg: '系统繁忙' }
  // The handler reads answer anew for each request, so assigning it later changes what the next
  // opening of the sheet receives.
  await page.route('**/cityName/listQuery', (route) => route.fulfill({ json: answer }))
  await app.start('pages/gallery?shelf=Papers')
  await face(app, '所在省市区').click()
  await expect(app.button('确定')).toBeDisabled()
  await tapInSheet(app, '取消')

  answer = { code: '000000', data: [{ provinceName: '海南省', cityRespVos: null }] }
  // Opening the sheet again must repeat the failed request. The answer has a province without
  // cities, so there is one column and nothing complete to confirm.
  await face(app, '所在省市区').click()
  await expect(standsOn(app)).toHaveText(['海南省'])
  await expect(app.button('确定')).toBeDisabled()
  await expect(app.row('所在省市区')).toContainText('浙江省-杭州市-西湖区')
})

test('another bank or city empties what follows it, and the same one does not', async ({ app }) => {
  await app.start('pages/gallery?shelf=Papers')
  // This bank is the one already set, so choosing it again must leave the branch code alone.
  await pickByTaps(app, '开户银行', '澜江银行')
  await pickByTaps(app, '开户行城市', '杭州市')
  expect(await send(app)).toMatchObject({ accountCity: '杭州市', openBankCode: '901100410002' })

  await pickByTaps(app, '开户行城市', '宁波市')
  // Another city keeps the bank but empties the branch name and its code.
  expect(await send(app)).toMatchObject({ selectBankProCity: '浙江省--宁波市', openAccBank: '', openBankCode: '' })
  await face(app, '开户行支行').click()
  await app.isOn('pages/openingBank/index')
  await app.button('澜江银行宁波市滨江支行').click()
  await app.isOn('pages/gallery')
  expect(await send(app)).toMatchObject({ openAccBank: '澜江银行宁波市滨江支行', openBankCode: '901100510004' })

  await pickByTaps(app, '开户银行', '岫山商业银行')
  // The change of bank has emptied the city, so the branch page must not open.
  await face(app, '开户行支行').click()
  await expect(app.toast).toHaveText('请先选择开户银行和开户行城市')
  expect(await send(app)).toMatchObject({
    bankName: '岫山商业银行',
    selectBankProCity: '',
    accountProvince: '',
    accountCity: '',
    openAccBank: '',
    openBankCode: '',
  })
})

test('the cities of a former bank are dropped', async ({ app, page }) => {
  const proCitys = [{ provinceName: '海南省', cityNms: ['海口市'] }]
  await page.route('**/bankCityName/listQuery', (route) =>
    route.fulfill({ json: { code: '000000', data: { proCitys } } }),
  )
  // The first question goes on to the sample back end, which has other provinces.
  const answerFormer = await app.hold('/bankCityName/listQuery')
  await app.start('pages/gallery?shelf=Papers')
  await expect(app.row('开户银行')).toContainText('澜江银行')
  await pickByTaps(app, '开户银行', '岫山商业银行')
  // The former bank's cities arrive only now, after the new bank was chosen, and must not replace
  // 海南省.
  await answerFormer()
  await face(app, '开户行城市').click()
  await expect(standsOn(app)).toHaveText(['海南省', '海口市'])
})

test('scans fill their rows, 长期 follows the value, and photos known by path alone show and go back', async ({
  app,
}) => {
  await app.start('pages/gallery?shelf=Papers')
  const endless = app.screen.getByRole('checkbox', { name: '长期' })
  await scan(app, '主体名称')
  await expect(input(app, '主体名称')).toHaveValue('临澜市望舟汽车贸易有限公司')
  await expect(endless).toBeChecked()
  // Unticking 长期 leaves no date behind, so businessTermEd is sent empty.
  await endless.click()
  await expect(app.row('营业期限到期日')).toContainText('请选择')

  await scan(app, '收款银行卡号')
  await expect(input(app, '银行卡开户行')).toHaveValue('中国工商银行')

  // A picture that failed to load has a natural width of 0, so this waits until it has really
  // loaded.
  await expect(app.row('其他照片').locator('img')).not.toHaveJSProperty('naturalWidth', 0)
  // Groups without files are sent too, with an empty list, and photos that were not touched keep
  // their paths.
  expect(await send(app)).toMatchObject({
    businessTermEd: '',
    recCardNo: '6299990012345678903',
    qeltFileDtoList: [
      { fileType: '1001', filePathList: ['pictures/car-3.webp'] },
      { fileType: '1002', filePathList: [] },
      { fileType: '1006', filePathList: [expect.stringContaining('car-4')] },
      { fileType: '1010', filePathList: ['pictures/car-1.webp', 'pictures/car-2.webp'] },
    ],
  })
  await app.row('经销商logo').getByLabel('查看图片').click()
  await expect(app.screen.locator('.picture-viewer img')).toHaveAttribute('src', /^data:image\/png/)
})
