/*
 * Takes files through the gallery's Files and Photos shelves: picking, uploading, viewing, saving,
 * sorting and deleting. Most tests end by sending the shelf's form and comparing file names per
 * group, since the order and content of what is sent matter more than the thumbnails. Uploads are
 * lost, held or answered out of order to show that the form survives it. Listeners and routes are
 * set before the tap that needs them, or the event could be missed.
 */
import { readFileSync } from 'node:fs'
import type { Locator, Route } from '@playwright/test'
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { face } from '../../support/steps'

const FILES = 'pages/gallery?shelf=Files'
const PHOTOS = 'pages/gallery?shelf=Photos'
const UPLOAD = '/pubbase/file/upload'

const panel = (app: App) => app.screen.locator('.car-popup:visible')
const viewer = (app: App) => app.screen.locator('.picture-viewer')

/** Sends the shelf's form, and gives the names of the files in each group. */
async function send(app: App) {
  await app.button('提交').click()
  const groups: FileSlotSubmit[] = JSON.parse(await app.screen.locator('output').innerText())
  // The last part of each path is enough to tell the files apart. Groups are keyed by type, so a
  // second group of the same type would replace the first.
  return Object.fromEntries(
    groups.map((group) => [group.fileType, group.filePathList.map((path) => path.split('/').at(-1))]),
  )
}

async function centre(target: Locator): Promise<[number, number]> {
  // A hidden element has no box, so the target must be visible. The point is fixed when measured
  // and does not follow a later scroll.
  const { x, y, width, height } = (await target.boundingBox())!
  return [x + width / 2, y + height / 2]
}

test('a slot takes files up to its limit, and a cancelled or failed pick costs nothing', async ({ app }) => {
  await app.start(FILES)
  await face(app, '车辆照片').click()
  // No file is given here, which stands for a cancelled pick; the next one has the name of a
  // picture but not its bytes.
  await pickFiles(app.button('相册选择'))
  await pickFiles(app.button('相册选择'), { name: 'torn.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('torn') })
  await expect(app.toast).toHaveText('获取图片信息失败')
  await pickFiles(app.button('视频上传'), 'tests/e2e/files/over-a-minute.mp4')
  await expect(app.toast).toHaveText('视频时长需小于60秒')

  await app.lose(UPLOAD)
  await pickFiles(app.button('相册选择'), photo(1), photo(2))
  await expect(app.toast).toHaveText('上传图片失败')

  // Three of these four still fit under the limit of five. They keep the order of the pick, 7, 5,
  // 6, and photo(1) is left over.
  await pickFiles(app.button('相册选择'), photo(7), photo(5), photo(6), photo(1))
  await expect(panel(app)).toContainText('文件列表(5)')
  await app.button('拍照上传').click()
  await expect(app.toast).toHaveText('最多选择5个文件')
  // The double tap may delete one file only: five become the four sent below.
  await app.doubleTap(panel(app).getByRole('button', { name: '删除' }).first())
  await app.button('关闭').click()

  expect(await send(app)).toEqual({
    OUT: ['car-4.webp', 'car-7.webp', 'car-5.webp', 'car-6.webp'],
    1622: ['contract.pdf'],
    110: [],
  })
})

test('a video of a phone held upright goes up smaller, upright and with its sound', async ({ app, page }) => {
  const film = 'tests/e2e/files/held-upright.mov'
  await app.start(FILES)
  await face(app, '车辆照片').click()
  // The wait begins before the pick, so a quick answer cannot slip by.
  const stored = page.waitForResponse((answer) => answer.url().endsWith(UPLOAD))
  await pickFiles(app.button('视频上传'), film)
  const { data } = await (await stored).json()
  expect(data.filePath).toMatch(/held-upright\.mp4$/)
  const copy = await (await page.request.get(data.picPaths[1])).body()
  expect(copy.length).toBeLessThan(readFileSync(film).length)
  // mp4a is the name an MP4 file gives to an AAC sound track, so finding it in the bytes shows
  // that the sound was kept.
  expect(copy.includes('mp4a')).toBe(true)

  const seen = await page.evaluate(async (src) => {
    // Muted, the video may play without a tap by the user.
    const video = Object.assign(document.createElement('video'), { src, muted: true })
    await video.play()
    // Before the first frame is presented the canvas would be drawn empty.
    await new Promise((done) => video.requestVideoFrameCallback(done))
    const pen = document.createElement('canvas').getContext('2d')!
    // Squeezed into two by two pixels, the upper half of the film lands in row 0 and the lower
    // half in row 1. Blue above and red below therefore prove that the picture is neither turned
    // nor upside down.
    pen.drawImage(video, 0, 0, 2, 2)
    const [above, below] = [0, 1].map((y) => pen.getImageData(0, y, 1, 1).data)
    const { videoWidth, videoHeight } = video
    return { videoWidth, videoHeight, blueAbove: above![2]! > 150, redBelow: below![0]! > 150 }
  }, data.picPaths[1])
  expect(seen).toEqual({ videoWidth: 368, videoHeight: 640, blueAbove: true, redBelow: true })
})

test('a large photo goes up small, and its form can be neither sent nor left meanwhile', async ({ app, page }) => {
  await app.start(PHOTOS)
  // The picture is drawn in the browser, so no large file has to be stored; the part after the
  // comma of the data URL is its base64.
  const large = await page.evaluate(() =>
    Object.assign(document.createElement('canvas'), { width: 4096, height: 3072 }).toDataURL(),
  )
  const release = await app.hold(UPLOAD)
  const buffer = Buffer.from(large.split(',')[1]!, 'base64')
  await pickFiles(face(app, '身份证人像面'), { name: 'card.png', mimeType: 'image/png', buffer })

  await expect(page.getByRole('progressbar', { name: '图片上传中' })).toBeVisible()
  // A locator's click would wait until nothing covers the button. A tap at its coordinates lands
  // at once, as a finger would, and must send nothing.
  await page.touchscreen.tap(...(await centre(app.button('提交'))))
  await app.pressBack()
  await expect(app.toast).toHaveText('正在处理，请稍候')
  await expect(app.screen.locator('output')).toBeEmpty()

  await release()
  await expect(app.toast).toHaveText('识别到陆星野')
  // The width is halved from 4096 to 2048, and the name sent below changes from png to jpg.
  await expect(app.row('身份证人像面').locator('img')).toHaveJSProperty('naturalWidth', 2048)
  expect((await send(app))[145]).toEqual(['card.jpg'])
  await app.row('身份证人像面').getByRole('button', { name: '删除' }).click()
  // An emptied slot is still sent, with an empty list.
  expect((await send(app))[145]).toEqual([])
})

test('a file from a chat reaches the slot that asked, and no other form', async ({ app }) => {
  await app.start(FILES)
  await face(app, '车辆登记证').click()
  await app.button('微信文件').click()
  await app.answer('取消')
  await app.button('关闭').click()

  // The second form has the same slot as the first, which has already asked once and been
  // cancelled. The file must reach the form that asked last.
  await app.button('再开一张表单').click()
  await face(app, '车辆登记证').click()
  await app.button('微信文件').click()
  await app.answer('发票.xml')
  await expect(face(app, '车辆登记证')).toHaveAccessibleName('XML文件')
  expect(await send(app)).toMatchObject({ 108: ['invoice.xml'], 1622: ['contract.pdf'] })

  await app.pressBack()
  await expect(app.screen.locator('output')).toBeEmpty()
  // Back on the first form the group is absent altogether, so nothing leaked from the form above
  // it.
  expect(await send(app)).not.toHaveProperty('108')
})

test('each file of a mixed set opens in its viewer', async ({ app, page }) => {
  await app.start(FILES)
  await app.button('文件预览').click()

  async function back() {
    await app.pressBack()
    await app.isOn('pages/carFilesPreview/carFilesPreview')
  }

  await app.button('PDF文件').click()
  await app.isOn('pages/agreement/index')
  // The development server sends the PDF library and its worker whole, with their source maps: 10 MB to parse.
  await expect(app.screen.locator('canvas').first()).toBeVisible({ timeout: 30_000 })
  await back()
  await app.button('Xml文件').click()
  await expect(app.screen).toContainText('<Invoice>')
  await back()

  await app.button('视频文件').click()
  await app.isOn('pages/common/carVideo')
  await expect(app.screen.locator('video')).toHaveJSProperty('videoWidth', 320)
  // Waiting and clicking start together, as the download may begin before the click resolves.
  const [video] = await Promise.all([page.waitForEvent('download'), app.button('保存视频').click()])
  expect(video.suggestedFilename()).toMatch(/\.mp4$/)
  await back()

  await app.button('查看图片').last().click()
  // The last picture opens at its own place, not at the start of the set.
  await expect(viewer(app)).toContainText('2 / 2')
  await back()
  await expect(viewer(app)).toHaveCount(0)
})

test('the preview saves the picture in view, and tells of a failure', async ({ app, page }) => {
  await app.start(FILES)
  await face(app, '线下合同').click()
  await panel(app).getByRole('button', { name: '查看图片' }).first().click()
  await expect(viewer(app).locator('img').first()).toBeVisible()
  // The finger moves from right to left at one height, which turns to the next picture.
  await app.drag([340, 260, 160, 40].map((x) => [x, 420]))
  await expect(viewer(app)).toContainText('2 / 2')

  // A single point does not move, so this is a long press, which brings up the save buttons.
  await app.drag([[195, 420]], 800)
  await app.lose('/car-2.webp')
  await app.button('保存图片').click()
  await expect(app.toast).toHaveText('保存失败')

  const saved: unknown[] = []
  // Attached after the failed save, so the two downloads counted below come from 保存全部图片 alone.
  page.on('download', (download) => saved.push(download))
  // The next long press has to wait until the former sheet is gone.
  await expect(app.button('保存图片')).toBeHidden()
  await app.drag([[195, 420]], 800)
  await app.button('保存全部图片').click()
  await expect(app.toast).toHaveText('保存成功')
  await expect.poll(() => saved.length).toBe(2)

  await app.pressBack()
  await expect(viewer(app)).toHaveCount(0)
  // Back closes the viewer and leaves the panel beneath it open.
  await expect(app.button('关闭')).toBeVisible()
})

test('photos are sorted by finger and by mouse, and the new order is what is sent', async ({ app, page }) => {
  await app.start(PHOTOS)
  await app.button('照片管理').click()
  await app.isOn('pages/common/imageList')
  // Measured once before any drag: pictures change places, but the places stay.
  const places = await Promise.all([0, 1, 2, 3].map((index) => centre(app.button('查看图片').nth(index))))

  // From 1, 2, 3, 4 the finger takes the last to the front, giving 4, 1, 2, 3. The mouse then
  // moves the second one place on, giving 4, 2, 1, 3.
  await app.drag([places[3]!, places[1]!, places[0]!], 900)
  await page.mouse.move(...places[1]!)
  await page.mouse.down()
  await page.mouse.move(...places[2]!, { steps: 4 })
  await page.mouse.up()
  // The end of a drag must not count as a tap, which would open the viewer.
  await expect(viewer(app)).toHaveCount(0)

  await app.screen.getByRole('tab', { name: '对内照片' }).click()
  await pickFiles(app.button('添加图片'), photo(6), photo(7))
  await expect(app.button('查看图片')).toHaveCount(2)
  await app.pressBack()
  expect(await send(app)).toMatchObject({
    OUT: ['car-4.webp', 'car-2.webp', 'car-1.webp', 'car-3.webp'],
    INT: ['car-6.webp', 'car-7.webp'],
  })
})

test('the upload screen keeps the order of the pick, whichever answer is late or lost', async ({ app, page }) => {
  await app.start(PHOTOS)
  await face(app, '登记证').click()
  await app.isOn('pages/common/uploadImg')
  await app.button('删除').first().click()

  const uploads = new Map<string, Route>()
  // Each upload is kept unanswered under the picture's name found in its body, so the test can
  // settle them in an order of its own.
  await page.route(`**${UPLOAD}`, (route) => void uploads.set(/car-\d/.exec(route.request().postData()!)![0], route))
  await pickFiles(app.button('添加图片'), photo(1), photo(2), photo(3), photo(4))
  await expect(app.button('上传中')).toHaveCount(4)
  // All four must be under way together, or the ones below could not be looked up.
  await expect.poll(() => uploads.size).toBe(4)
  await uploads.get('car-2')!.abort()
  for (const name of ['car-4', 'car-3', 'car-1']) {
    await uploads.get(name)!.continue()
    // Waiting for each response makes the answers arrive as 4, 3, 1.
    await uploads.get(name)!.request().response()
  }
  await expect(app.button('上传中')).toHaveCount(0)

  await app.pressBack()
  // car-6 was in the slot before. The new files follow in the order of the pick, without the lost
  // car-2.
  expect((await send(app))[108]).toEqual(['car-6.webp', 'car-1.webp', 'car-3.webp', 'car-4.webp'])
})

test('photo management starts with what the form holds, and read-only changes nothing', async ({ app }) => {
  await app.start(PHOTOS)
  await app.button('查看照片').click()
  for (const name of ['对外照片', '证件照片']) {
    await app.screen.getByRole('tab', { name }).click()
    await expect(app.button('查看图片').first()).toBeVisible()
    // The wait for a picture comes first, so the missing buttons are not just a page still
    // loading.
    await expect(app.button(/删除|添加/)).toHaveCount(0)
  }
  await app.button('图片(2)').click()
  await app.isOn('pages/common/carImg')
  await expect(app.button('查看图片')).toHaveCount(2)
  await app.pressBack()
  await app.isOn('pages/common/imageList')
  await app.pressBack()

  await app.button('照片管理').click()
  await app.screen.getByRole('tab', { name: '证件照片' }).click()
  await app.row('车主身份证国徽面').getByRole('button', { name: '删除' }).click()
  await pickFiles(app.button('添加视频'), 'sample/pictures/car-video.mp4')
  await expect(app.toast).toHaveText('上传视频成功')
  await app.pressBack()
  // The emptied slot is sent as an empty list, the video joins its group, and the untouched group
  // keeps both files.
  expect(await send(app)).toMatchObject({ 146: [], 149: ['car-video.mp4'], 108: ['car-5.webp', 'car-6.webp'] })
})
