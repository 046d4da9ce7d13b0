/*
 * Exercises the gallery's Sharing shelf: cards that show a link as a QR code and can share, copy
 * or save it, and pickers that hand a chosen item back to the page that opened them. The codes are
 * compared without being decoded: the expected grid of modules is built from the text and held
 * against the pixels on the screen.
 */
import { readFile } from 'node:fs/promises'
import type { Locator } from '@playwright/test'
import QRCode from 'qrcode'
import { expect, test } from '../../support/app'

const SHELF = 'pages/gallery?shelf=Sharing'

/** Reads the picture module by module, from its first dark corner, and compares it with the code of `text`. */
async function expectCodeOf(card: Locator, text: string) {
  // The level must be the one the picture was made with, as another level gives a different grid
  // for the same text.
  const { size, data } = QRCode.create(text, { errorCorrectionLevel: 'H' }).modules
  const read = () =>
    card.getByAltText('二维码').evaluate(async (image: HTMLImageElement, modules) => {
      await image.decode()
      const side = image.naturalWidth
      const pen = new OffscreenCanvas(side, side).getContext('2d')!
      pen.drawImage(image, 0, 0)
      const pixels = pen.getImageData(0, 0, side, side).data
      // The first zero byte belongs to the first dark pixel, provided the picture is opaque. With
      // a side of 100 and a margin of 10 that is byte 4040, pixel 1010, column 10.
      const margin = (pixels.indexOf(0) / 4) % side
      // Aims at the middle of a module, away from blurred edges. With a side of 290, a margin of
      // 20 and 25 modules, module 0 is read at 25 and module 24 at 265.
      const at = (module: number) => Math.floor(margin + ((module + 0.5) * (side - 2 * margin)) / modules)
      const dark = (index: number) => pixels[(at(Math.floor(index / modules)) * side + at(index % modules)) * 4] === 0
      return Array.from({ length: modules ** 2 }, (_, index) => Number(dark(index))).join('')
    }, size)
  // Polled, because a new link may be drawn some time after the tap that changed it.
  await expect.poll(read).toBe(data.join(''))
}

test('each signing card shows, shares and saves its own present link', async ({ app, page, baseURL }) => {
  await app.start(SHELF)
  const card = (index: number) => app.screen.locator('.sign-qrcode').nth(index)
  await expectCodeOf(card(0), 'https://sign.example/contract?round=1')
  await app.button('更换链接').click()
  await expectCodeOf(card(0), 'https://sign.example/contract?round=2')
  await expectCodeOf(card(1), 'https://pay.example/order/1')
  await expect(card(1).getByRole('button')).toHaveText(['好友分享', '复制链接', '保存图片'])

  await card(0).getByText('好友分享').click()
  await expect(app.dialog).toContainText('合同签署 https://sign.example/contract?round=2')
  await app.answer('确定')

  // The wait for the download starts together with the click, since the event could otherwise pass
  // before anyone listens.
  const [saved] = await Promise.all([page.waitForEvent('download'), card(1).getByText('保存图片').click()])
  const picture = await readFile(await saved.path(), 'base64')
  await expect(card(1).getByAltText('二维码')).toHaveAttribute('src', `data:image/png;base64,${picture}`)
  await expect(app.toast).toHaveText('图片保存成功')

  // The third card has no link, so saving and copying each have to end in a message.
  await card(2).getByText('保存图片').click()
  await expect(app.toast).toHaveText('图片保存失败')
  await card(2).getByText('复制链接').click()
  await expect(app.toast).toHaveText('暂无链接')

  await app.button('点击签约').click()
  await app.isOn('pages/paymentManagement/previewFile')
  // The link has a query of its own, and its `&b=2` must survive the way through the app's page
  // address.
  await expect(app.screen.locator('iframe')).toHaveAttribute('src', `${baseURL}/api/share/terms.html?a=1&b=2`)
})

test('the pickers answer their opener with the whole item', async ({ app }) => {
  await app.start(SHELF)
  await app.button('未选城市').click()
  await expect(app.toast).toHaveText('请先选择开户银行和开户行城市')

  await app.button('选费用项').click()
  await expect(app.title).toHaveText('选择费用项')
  // The second tap must not lead back a further page: the row checked next is on the gallery
  // itself.
  await app.doubleTap(app.button('过户费'))
  await expect(app.row('选中')).toContainText('{"text":"过户费","value":"02","catalogId":7}')

  await app.button('选支行').click()
  await app.button('澜江银行杭州市城东支行').click()
  await expect(app.row('选中')).toContainText('{"unionBankName":"澜江银行杭州市城东支行","unionBankId":"901100410002"}')
})
