import type { Locator } from '@playwright/test'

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
