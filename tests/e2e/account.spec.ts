/*
 * Drives the account pages in a browser: avatar, password, profile, social binding, announcement
 * switch, cancellation, hotline, update check, invitation and help centre. A test opens a page
 * through the `app` fixture and, where it matters, arms a fault for one path: a request that
 * fails, an answer that is lost or held, or a made-up reply. The fault must be armed before the
 * tap or page load that sends the request. Lists from `app.sent` go on filling while the test
 * runs, so a test counts from the moment it asks for one.
 */
import { SAMPLE_PASSWORD } from '../../sample/kit/company'
import { expect, test, type App } from '../support/app'
import { fillSignIn } from '../support/signIn'
import { lastOf, OFFLINE, told } from '../support/steps'

const MINE = 'pages/mine/index'
const field = (app: App, label: string) => app.row(label).locator('input, textarea')

/** 1200 × 600: a blue circle of 100 across on the red left half, beside a green right half. */
async function widePicture(app: App) {
  const url = await app.page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1200, height: 600 })
    const pen = canvas.getContext('2d')!
    for (const [color, x] of [['red', 0] as const, ['lime', 600] as const]) {
      pen.fillStyle = color
      pen.fillRect(x, 0, 600, 600)
    }
    pen.fillStyle = 'blue'
    pen.arc(300, 300, 50, 0, 2 * Math.PI)
    pen.fill()
    return canvas.toDataURL()
  })
  return { name: 'wide.png', mimeType: 'image/png', buffer: Buffer.from(url.split(',')[1]!, 'base64') }
}

async function spreadFingers(app: App, x: number, y: number, distances: number[]) {
  const touch = await app.page.context().newCDPSession(app.page)
  for (const [index, distance] of distances.entries()) {
    // The fingers lie half the distance to either side of x: around 195, a distance of 100 puts
    // them at 145 and 245, and 200 at 95 and 295.
    const touchPoints = [-1, 1].map((way, id) => ({ id, x: x + (way * distance) / 2, y }))
    await touch.send('Input.dispatchTouchEvent', { type: index ? 'touchMove' : 'touchStart', touchPoints })
  }
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a new avatar is cropped as it was framed, survives a failed upload and is seen at once', async ({
  app,
  page,
}) => {
  await app.start(MINE)
  await app.button('修改头像').click()
  const frame = app.screen.getByRole('img', { name: '头像裁剪' })
  await expect(frame).toBeVisible()
  const file = await widePicture(app)
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), app.button('选择头像').click()])
  await chooser.setFiles(file)
  // 780 wide makes the 2:1 picture 390 high, a scale of 0.65, so the circle is 65 across with its
  // centre 195 from the left and top edges of the picture.
  await expect(frame.locator('img')).toHaveCSS('width', '780px')
  // A trial click taps nothing but waits until the frame is visible and still, so the position
  // read next holds for the gestures.
  await frame.click({ trial: true })

  // The circle goes to the middle and doubles to 130 across; the box shrinks to 200 and goes to the middle too.
  const top = (await frame.boundingBox())!.y
  const drag = (...points: [number, number][]) => app.drag(points.map(([x, y]) => [x, top + y]))
  await drag([100, 10], [200, 10], [380, 10])
  await spreadFingers(app, 195, top + 195, [100, 150, 200])
  // The corner comes to 250, so a box of 200 spans 50 to 250; the move by 45 then takes it to 95
  // to 295, centred on 195.
  await drag([340, 340], [300, 300], [250, 250])
  await drag([150, 150], [170, 170], [195, 195])

  // A success code with nothing beside it must count as a failure. The second tap on 提交 follows
  // without a new gesture, so the pixels below also prove that the framing was kept.
  await app.reply('/profile/avatar', { code: 200 })
  await app.button('提交').click()
  await expect(app.toast).toHaveText('上传图片失败')
  await app.button('提交').click()
  await app.isOn(MINE)

  const avatar = app.button('修改头像').locator('img')
  const seen = await avatar.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const pen = new OffscreenCanvas(200, 200).getContext('2d')!
    pen.drawImage(image, 0, 0)
    const hueAt = (x: number, y: number) => 'rgb'[pen.getImageData(x, y, 1, 1).data.findIndex((part) => part > 200)]
    // In the crop of 200 the circle of 130 reaches from 35 to 165, so 25 and 175 must be red, 45
    // and 155 blue. Each step is probed across and down, which shows a shift either way.
    const steps = [25, 45, 155, 175]
    return [image.naturalWidth, image.naturalHeight, ...steps.map((step) => `${hueAt(step, 100)}${hueAt(100, step)}`)]
  })
  expect(seen).toEqual([200, 200, 'rr', 'bb', 'bb', 'rr'])

  await app.button('修改头像').click()
  await expect(frame.locator('img')).toHaveJSProperty('naturalWidth', 200)
})

test('a new password of 32 characters signs in', async ({ app }) => {
  // 12 characters, many with a meaning in URLs or forms, and 20 more to reach 32. The sign-in at
  // the end works only if none was changed on the way.
  const password = 'a1 &=+%#?/密码'.padEnd(32, '车')
  await app.start('pages/mine/setting/index')
  await app.button('修改密码').click()
  const changes = app.sent('/updatePwd')
  await field(app, '新密码').fill(password)
  await field(app, '确认密码').fill('other')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('旧密码不能为空')
  await expect(app.screen.getByRole('alert')).toHaveText(['旧密码不能为空'])

  await field(app, '旧密码').fill('wrong')
  await app.button('提交').click()
  await expect(app.screen.getByRole('alert')).toHaveText(['两次输入的密码不一致'])
  await field(app, '确认密码').fill(password)
  await app.button('提交').click()
  await expect(app.toast).toHaveText('旧密码不正确')
  await field(app, '旧密码').fill(SAMPLE_PASSWORD)
  await app.doubleTap(app.button('提交'))
  await app.isOn('pages/mine/setting/index')
  // One request for the wrong old password and one for the double tap; the two tries that the form
  // refused sent nothing.
  expect(changes).toHaveLength(2)

  await app.button('退出登录').click()
  await app.answer('确定')
  await fillSignIn(app, 'admin', password)
  await app.button('登录').click()
  await app.isOn('pages/work/index')
})

test('a lost change of the password explains itself, with no toast over it', async ({ app }) => {
  await app.start('pages/mine/pwd/index')
  await field(app, '旧密码').fill(SAMPLE_PASSWORD)
  for (const label of ['新密码', '确认密码']) await field(app, label).fill('lanzhou2026')
  await app.lose('/updatePwd')
  await app.button('提交').click()
  await expect(app.dialog).toContainText('新密码可能已经生效')
  // The short limit matters: with a longer wait, a toast that fades by itself could be gone before
  // the check gives up.
  await expect(app.toast).toHaveCount(0, { timeout: 500 })
})

test('the profile is saved whole, whatever its locked fields hold, and a social account is bound and unbound', async ({
  app,
}) => {
  // The email is missing, and the empty name and the odd phone number must not raise alerts of
  // their own.
  const stored = { userId: 1, nickName: '', phonenumber: '021-5550', sex: '0', remark: '原样带回' }
  await app.reply('/user/profile', { code: 200, data: stored })
  await app.start('pages/mine/info/edit')
  await app.button('提交').click()
  await expect(app.screen.getByRole('alert')).toHaveText(['邮箱地址不能为空'])
  // Asked for after the page has loaded the same path, so that the first entry is the save.
  const saves = app.sent('/user/profile')
  await field(app, '邮箱').fill('zhou@example.cn')
  await app.button('女').click()
  await app.button('提交').click()
  await expect(app.toast).toHaveText('修改成功')
  expect(saves[0]!.postDataJSON()).toMatchObject({ ...stored, email: 'zhou@example.cn', sex: '1' })

  await app.open('pages/mine/info/index')
  await expect(app.row('邮箱')).toContainText('zhou@example.cn')
  await app.button('绑定').click()
  await app.answer('允许')
  await expect(app.screen.getByText('微信绑定 (已绑定:一路顺风)')).toBeVisible()
  // Small buttons drop a tap that follows another too closely.
  await expect(async () => {
    await app.button('解绑').click()
    await expect(app.dialog).toBeVisible({ timeout: 500 })
  }).toPass()
  await app.answer('确定')
  await expect(app.screen.getByText('微信绑定 (未绑定)')).toBeVisible()
})

test('a slip in the profile that was saved is put right, also over a lost connection', async ({ app }) => {
  await app.start('pages/mine/info/edit')
  // Waits for the loaded address, since `inputValue` reads at once and could give an empty text.
  await expect(field(app, '邮箱')).toHaveValue(/@/)
  const right = await field(app, '邮箱').inputValue()
  await field(app, '邮箱').fill('slip@example.cn')
  await app.button('提交').click()
  await told(app, '修改成功')

  // This is the value the page first loaded, so a form that compared with that load instead of the
  // last save would find nothing to send.
  await field(app, '邮箱').fill(right)
  await app.lose('/user/profile')
  // The lost save brings no response, so the one awaited belongs to another request for the
  // profile. The wait starts before the tap lest it be missed.
  await Promise.all([app.page.waitForResponse(/user\/profile/), app.button('提交').click()])
  await told(app, OFFLINE)
  const saves = app.sent('/user/profile')
  await app.button('提交').click()
  await told(app, '修改成功')
  await lastOf(saves).toMatchObject({ email: right })
})

test('after a lost answer the app says what may hold: a password, a binding, a switch', async ({ app }) => {
  await app.start('pages/mine/pwd/index')
  for (const [label, text] of Object.entries({ 旧密码: SAMPLE_PASSWORD, 新密码: 'abcd1234', 确认密码: 'abcd1234' }))
    await field(app, label).fill(text)
  // Unlike `lose`, this lets the back end do the work and drops only its answer.
  await app.loseAnswer('/updatePwd')
  await app.button('提交').click()
  await expect(app.dialog).toContainText('新密码可能已经生效')
  await app.answer('知道了')

  await app.open('pages/mine/info/index')
  await app.loseAnswer('/zykBindInside')
  await app.button('绑定').click()
  await app.answer('允许')
  await expect(app.screen.getByText('微信绑定 (已绑定:一路顺风)')).toBeVisible()

  await app.open('pages/mine/notifySetting/notifySetting')
  const announce = app.screen.getByRole('switch')
  await announce.click()
  await expect(announce).not.toBeChecked()
  await expect(announce).not.toHaveClass(/loading/)
  await app.loseAnswer('/ringSwitchSet')
  await announce.click()
  await told(app, OFFLINE)
  // The toast tells of the loss, yet the switch shows what the back end now holds and doesn't fall
  // back.
  await expect(announce).toBeChecked()
})

test('the announcement switch waits for its load, is locked while it is set and returns on failure', async ({
  app,
}) => {
  const announce = app.screen.getByRole('switch')
  await app.lose('/ringSwitchDetail')
  await app.start('pages/mine/notifySetting/notifySetting')
  await expect(app.button('重试')).toBeVisible()
  await expect(announce).toHaveCount(0)
  await app.button('重试').click()

  const changes = app.sent('/ringSwitchSet')
  const answer = await app.hold('/ringSwitchSet')
  await app.doubleTap(announce)
  await answer()
  await expect(announce).not.toHaveClass(/loading/)
  await expect(announce).not.toBeChecked()
  expect(changes.map((change) => change.url())).toEqual([expect.stringContaining('?id=1&configValue=N')])

  await app.reply('/ringSwitchSet', { code: 500, msg: '设置失败' })
  await announce.click()
  await expect(app.toast).toHaveText('设置失败')
  await expect(announce).not.toBeChecked()
})

test('a cancellation is thanked for only once the back end has it', async ({ app }) => {
  await app.start(MINE, 'guest')
  await expect(app.button('帮助中心')).toBeVisible()
  await expect(app.button('客户邀请')).toHaveCount(0)
  await app.button('应用设置').click()
  await app.button('账户注销').click()
  const applications = app.sent('/cancelApply')
  await field(app, '账户注销原因:').fill(' ')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('请输入账号注销原因')

  await field(app, '账户注销原因:').fill('已离职')
  await app.lose('/cancelApply')
  await app.button('提交').click()
  await expect(app.toast).toHaveText(OFFLINE)
  const release = await app.hold('/cancelApply')
  await app.doubleTap(app.button('提交'))
  // Whoever could leave now could open the form anew and apply twice.
  await app.pressBack()
  await expect(app.toast).toHaveText('正在处理，请稍候')
  await app.isOn('pages/mine/xiaohu/index')
  await release()
  await expect(app.toast).toHaveText('您的销户申请已提交，系统将会在近期处理您的申请')
  await app.isOn(MINE)
  // The first is the lost request, the second the held one; the space, the second tap and the back
  // button added none.
  expect(applications.map((sent) => sent.postDataJSON().reason)).toEqual(['已离职', '已离职'])
})

test('the hotline is dialled, and an update check pauses unless the version is current', async ({ app, page }) => {
  await page.clock.install()
  await app.start(MINE)
  await page.evaluate(() => (window.open = (url) => ((document.body.dataset.opened = String(url)), null)))
  await app.button('联系我们').click()
  await expect(page.locator('body')).toHaveAttribute('data-opened', /^tel:\d+$/)

  // The minute ahead keeps the target later than the page's clock, which `pauseAt` can't turn
  // back.
  await page.clock.pauseAt(Date.now() + 60_000)
  const checks = app.sent('/uptQuery')
  const check = app.button(/^检查更新/)
  await check.click()
  await expect(app.toast).toHaveText('当前已是最新版本')
  await app.lose('/uptQuery')
  await check.click()
  await expect(app.toast.last()).toHaveText(OFFLINE)
  await check.click()
  await expect(app.toast.last()).toHaveText('系统正在下载更新，请勿频繁点击')
  // The answer that the version is current starts no pause, so the second tap asks; the lost check
  // starts one, so the third doesn't.
  expect(checks).toHaveLength(2)

  await page.clock.runFor(3000)
  await page.clock.resume()
  await app.reply('/uptQuery', { code: '000000', data: { isUpdate: true, version: '9.0.0', verDesc: '新增对账' } })
  await check.click()
  await expect(page.getByText('新增对账')).toBeVisible()
})

test('the invitation carries the present name, encoded, and the personal centre follows it', async ({ app }) => {
  await app.start(MINE)
  // Unencoded, `&userId=9` would read as a second id and `#` would cut off the rest. Set after the
  // start, so only a name fetched anew can show it.
  await app.reply('/getInfo', { code: 200, user: { userId: 7, nickName: '周 A&userId=9#', userType: '00' } })
  await app.button('客户邀请').click()
  await app.button('朋友圈分享').click()
  await expect(app.dialog).toContainText('【周 A&userId=9#】邀请您注册岫禾澜舟')
  await expect(app.dialog).toContainText(
    '/apps/#/pages/outRegister/index?userId=7&nickName=%E5%91%A8%20A%26userId%3D9%23',
  )
  await app.answer('确定')
  await app.button('返回').click()
  await expect(app.button('用户名：周 A&userId=9#')).toBeVisible()
})

test('the help centre pages, starts each group at page 1, searches after a pause and shows an article', async ({
  app,
  page,
}) => {
  const rows = app.screen.getByRole('listitem')
  // As many as the page size of 30, so the list can't know that it ends here and must ask for page
  // 2.
  const content = Array.from({ length: 30 }, (_, id) => ({ id, title: '旧文章' }))
  await page.clock.install()
  await app.lose('/help_center_group_mng')
  await app.reply('/helpInfo/list', { code: 200, data: { content } })
  const questions = app.sent('/helpInfo/list')
  await app.start('pages/helpCenter/helpList')
  await app.button('重试').click()
  await expect(rows).toHaveCount(30)
  await app.scrollToBottom()
  await expect(app.screen.getByText('没有更多了')).toBeVisible()
  await app.screen.getByRole('tab', { name: '库存管理' }).click()
  await expect(rows).toHaveText(['1、车辆如何入库？', '2、如何修改库位？'])

  await page.clock.pauseAt(Date.now() + 60_000)
  // Each text comes 400 ms after the one before, which is too soon for a search; only 修改库 is left
  // standing long enough once the clock resumes.
  for (const text of ['修', '修改', '修改库']) {
    await app.screen.getByPlaceholder('搜索').fill(text)
    await page.clock.runFor(400)
  }
  await page.clock.resume()
  await expect(rows).toHaveText(['1、如何修改库位？'])
  const asked = questions.map((question) => Object.fromEntries(new URL(question.url()).searchParams))
  // Arrays must match in length here too, so a search for 修 or 修改 would fail the test.
  expect(asked).toMatchObject([
    { groupTyp: 'start', pageNum: '1', title: '', pageSize: '30', typ: '01', status: '1', application: 'MNG' },
    { groupTyp: 'start', pageNum: '2' },
    { groupTyp: 'stock', pageNum: '1' },
    { groupTyp: 'stock', pageNum: '1', title: '修改库' },
  ])

  await rows.click()
  await expect(app.title).toHaveText('如何修改库位？')
  await expect(app.screen.frameLocator('iframe').getByText('选择新的库位')).toBeVisible()
})
