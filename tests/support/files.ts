import type { Locator } from '@playwright/test'
import { expect, type App } from './app'
import { tapTo } from './steps'

/** The path of one of the sample's seven car photos. */
export const photo = (number: number) => `sample/pictures/car-${number}.webp`

/** Taps `opener` and picks these files in the chooser that comes up; none is a cancelled pick. */
export async function pickFiles(
  opener: Locator,
  ...files: (string | { name: string; mimeType: string; buffer: Buffer })[]
) {
  const [chooser] = await Promise.all([opener.page().waitForEvent('filechooser'), opener.click()])
  if (files.length) await chooser.setFiles(files as string[])
  else await chooser.element().dispatchEvent('cancel')
}

/** Gives an empty slot a photo on the upload screen, and returns to `form`. */
export async function addPhoto(app: App, slot: string | Locator, number: number, form: string) {
  await tapTo(app, slot, 'pages/common/uploadImg')
  await pickFiles(app.button('添加图片'), photo(number))
  await expect(app.button('查看图片')).toBeVisible()
  await tapTo(app, '返回', form)
}

/** Gives an empty tile these files from the album, and closes its list. */
export async function addFiles(app: App, tile: Locator, ...files: string[]) {
  await tile.click()
  await pickFiles(app.button('相册选择'), ...files)
  await expect(app.screen.getByRole('heading', { name: `文件列表(${files.length})` })).toBeVisible()
  await app.button('关闭').click()
}
