/*
 * Reads a car's detail page as users with different rights see it, and follows the ways that lead
 * from it to photos, remarks, memos and customers. The tests open the page by `carId` and decide
 * with `app.lose`, `app.hold` and `app.reply` how its queries end, then check what stays on
 * screen. Going back to the detail reloads the car, which several tests use to let that reload
 * fail. `expectAlbum` starts on the detail and returns to it, so its calls can be chained.
 */
import { expect, test, type App } from '../support/app'
import { backTo, tab } from '../support/steps'

const DETAIL = 'pages/carMent/detail'

async function expectAlbum(app: App, button: string, pictures: string[]) {
  await app.button(button).click()
  await app.isOn('pages/common/imageList')
  const shown = app.screen.getByRole('button', { name: '查看图片' }).locator('img')
  // The name is taken from the element's markup: `/pictures/car-5.webp` gives 'car-5'. An image
  // without such a name gives undefined and fails the comparison.
  const names = () => shown.evaluateAll((all) => all.map((img) => /([\w-]+)\.webp/.exec(img.outerHTML)?.[1]))
  await expect.poll(names).toEqual(pictures)
  await backTo(app, DETAIL)
}

test('a car is read with the right to its inside prices, which a reload leaves open', async ({ app, context }) => {
  // Without this grant the clipboard could not be read back further down.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await app.start(`${DETAIL}?carId=1`)
  await expect(app.screen).toContainText('销售标价:13.80万元')
  await expect(app.row('批发底价')).toHaveCount(0)
  await app.button('查看内部价').click()
  await expect(app.row('批发底价')).toContainText('12.90万元')

  // Only the last six characters are tapped, but the whole VIN must be copied.
  await app.row('VIN码').getByText('183294').click()
  await expect(app.toast).toHaveText('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe('LMC3A8B26N0183294')
  await expect(app.row('行驶证')).toBeVisible()
  await expect(app.row('新车合格证')).toHaveCount(0)

  await app.row('车辆配置').click()
  await expect(app.row('轮胎规格')).toContainText('215/55 R17, 225/45 R18')
  // The reload on the way back fails. The alert says so, while the gross profit tapped next proves
  // that the inside prices are still open.
  await app.lose('inventoryDetailQuery')
  await backTo(app, DETAIL)
  await expect(app.screen.getByRole('alert')).toContainText('刷新失败')

  await app.button(/预估毛利\s*14,640\.00/).click()
  await app.isOn('pages/accountMent/profitMode/detail')
  await backTo(app, DETAIL)
  await app.row('库存开始时间').getByRole('button', { name: '修改' }).click()
  await app.isOn('pages/carMent/enterTimeUpt')
})

test('without the rights there is the list price, but no inside price and no change of the start date', async ({
  app,
}) => {
  await app.start(`${DETAIL}?carId=1`, 'sales')
  await expect(app.screen).toContainText('销售标价:13.80万元')
  await expect(app.screen).not.toContainText(/内部价|底价|采购价|成本|毛利/)
  // The pattern ends with the time, so a 修改 button after it would break the match.
  await expect(app.row('库存开始时间')).toHaveText(/09:30:00$/)

  await app.open(`${DETAIL}?carId=5`)
  await expect(app.screen).toContainText('未标价')
  await expect(app.screen).not.toContainText('销售标价')
})

test('cars open above each other keep their own photos', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  await expect(app.button('对外照片共3张')).toBeVisible()
  // The pages pile up as cars 1, 4 and 3, and are left in reverse with 0, 1 and 3 photos.
  await app.open(`${DETAIL}?carId=4`)
  await expect(app.row('新车合格证')).toBeVisible()
  await expect(app.row('行驶证')).toHaveCount(0)
  await expect(app.row('商业险金额(元)')).toHaveCount(0)
  await app.open(`${DETAIL}?carId=3`)
  await expectAlbum(app, '对外照片共0张', [])

  await backTo(app, DETAIL)
  await expectAlbum(app, '对外照片共1张', ['car-5'])

  // Not even a reload may be needed to get them right.
  await app.lose('inventoryDetailQuery')
  await backTo(app, DETAIL)
  await expectAlbum(app, '对外照片共3张', ['car-detail', 'car-7', 'car-4'])
})

test('a remark opens once its order has arrived, and not when that failed', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  await app.lose('ordDetailQry')
  await app.row('采购备注').click()
  await expect(app.toast).toContainText('网络连接')

  // Recording starts after the lost query, so the single request counted at the end belongs to the
  // double tap.
  const asked = app.sent('ordDetailQry')
  const release = await app.hold('ordDetailQry')
  await app.doubleTap(app.row('采购备注'))
  // As long as the order is held, the remark must not open.
  await app.isOn(DETAIL)
  await release()
  await expect(app.title).toHaveText('采购备注')
  await expect(app.screen).toContainText('个人车主')
  expect(asked).toHaveLength(1)
})

test('a memo is deleted after a question; a lost track holds nothing up', async ({ app }) => {
  // Set before the start, because the page's first query for the track is the one to lose.
  await app.lose('paramTrack/list')
  await app.start(`${DETAIL}?carId=1`)
  await tab(app, '备注轨迹').click()
  await app.button('重试').click()
  const steps = app.screen.getByRole('listitem')
  // The lookaheads demand that the first and last steps offer no 查看详情, while the middle one does.
  await expect(steps).toHaveText([/价格标记(?!.*查看详情)/, /车辆库存状态.*查看详情/, /车辆录入(?!.*查看详情)/])

  const memos = app.screen.getByRole('article')
  const deletions = app.sent('carMemo/702')
  // Created after the retry, so it counts only the reload that follows a deletion. The cancelled
  // one must not cause any.
  const tracks = app.sent('paramTrack/list')
  const removeLast = async (answer: string) => {
    await memos.last().getByRole('button', { name: '删除' }).click()
    await app.answer(answer)
  }
  await removeLast('取消')
  await removeLast('确定')
  await expect(memos).toHaveText([/客户反馈/])
  expect(deletions.map((request) => request.method())).toEqual(['DELETE'])
  await expect.poll(() => tracks.length).toBe(1)

  // This removes the last memo, and the text 内部备注 goes with it; the three steps of the track stay.
  await removeLast('确定')
  await expect(app.screen).not.toContainText('内部备注')
  await expect(steps).toHaveCount(3)
})

test('a long tag of a memo is cut and leaves the name in sight', async ({ app }) => {
  // Four characters twelve times make 48, too long for one line of the entry.
  const long = '客户反馈'.repeat(12)
  const carMemoVos = [{ id: 1, updaterNickNm: '许知远', memoName: long }]
  await app.reply('inventoryDetailQuery', { code: '000000', data: { carInfoVo: { carId: 1 }, carMemoVos } })
  await app.start(`${DETAIL}?carId=1`)
  await tab(app, '备注轨迹').click()
  const first = app.screen.getByRole('article').first()
  await expect(first).toContainText(long)
  // Zero means that nothing sticks out sideways. The full text is still in the element, so the cut
  // is one of display only.
  expect(await first.evaluate((one) => one.scrollWidth - one.clientWidth)).toBe(0)
  await expect(first.locator('b')).toBeVisible()
})

test('a call to a customer is recorded, but not one that failed or was given up', async ({ app, page }) => {
  // Must be in place before the page loads. It keeps the dialled address in `sessionStorage` for
  // the test to read, and returns null as a blocked window would.
  await page.addInitScript(() => (window.open = (url) => ((sessionStorage.dialled = url), null)))
  await app.start(`${DETAIL}?carId=1`)
  await tab(app, '意向客户').click()
  const contacts = app.sent('updateContacted')

  // The phone field holds a word instead of a number, so tapping it must not ask how a call went.
  await app.reply('userDetail', { code: '000000', data: { userName: '程牧之', phone: '未留' } })
  await app.button(/程牧之/).click()
  await app.isOn('pages/acquisition/userDetail')
  await app.button('未留').click()
  await expect(app.dialog).toHaveCount(0)
  await expect(app.row('获客链接').getByRole('button')).toHaveCount(0)
  await backTo(app, DETAIL)

  await app.button(/苏念安/).click()
  await expect(app.row('跟进状态')).toContainText('待跟进')
  await app.button('13800005501').click()
  await app.answer('未接通')
  await app.button('13800005501').click()
  // The dialog of the second call is awaited first, so that the empty list covers the unanswered
  // call and the one still open.
  await expect(app.dialog).toBeVisible()
  expect(contacts).toEqual([])
  await app.answer('已接通')
  await expect(app.row('跟进状态')).toContainText('已联系')
  expect(await page.evaluate(() => sessionStorage.dialled)).toBe('tel:13800005501')
  expect(contacts.map((request) => request.postDataJSON().userId)).toEqual(['501'])

  await app.row('获客链接').click()
  await expect(app.screen.frameLocator('iframe').getByText('欢迎到岫禾澜舟城东店看车')).toBeVisible()
  // An address with the `javascript:` scheme is answered with 链接无效.
  await app.open('pages/acquisition/viewh5?url=javascript:alert(1)')
  await expect(app.screen).toContainText('链接无效')
})
