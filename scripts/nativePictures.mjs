// Draws the app's logo over the icons and splash screens of the native projects, each in the size that it has.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { crc32, deflateSync } from 'node:zlib'
import { createCanvas, loadImage } from '@napi-rs/canvas'

const logo = readFileSync(new URL('../src/static/logo.svg', import.meta.url), 'utf8')
const [, blue] = /<rect[^>]* fill="(#\w+)"/.exec(logo)

/** The store refuses an icon with an alpha channel, and the canvas always writes one. */
function opaquePng(canvas) {
  const { width, height } = canvas
  const rgba = canvas.getContext('2d').getImageData(0, 0, width, height).data
  // Each row starts with a byte that names its filter: none.
  const rows = Buffer.alloc(height * (1 + width * 3))
  for (let from = 0, to = 0; from < rgba.length; from++) {
    if (from % (width * 4) === 0) to++
    if (from % 4 < 3) rows[to++] = rgba[from]
  }
  const number = (value) => Buffer.from(value.toString(16).padStart(8, '0'), 'hex')
  function chunk(name, ...parts) {
    const body = Buffer.concat([Buffer.from(name), ...parts])
    return Buffer.concat([number(body.length - 4), body, number(crc32(body))])
  }
  const header = chunk('IHDR', number(width), number(height), Buffer.from([8, 2, 0, 0, 0]))
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    header,
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND'),
  ])
}

/** `share` is the logo's part of the longer side, which is the one that a screen shows whole. */
async function redraw(folder, names, { share, ground }) {
  const files = readdirSync(folder, { recursive: true }).filter((file) => names.test(file))
  if (!files.length) throw new Error(`${folder} has no ${names}`)
  for (const file of files) {
    const { width, height } = await loadImage(`${folder}/${file}`)
    const side = Math.round(Math.max(width, height) * share)
    const canvas = createCanvas(width, height)
    const pen = canvas.getContext('2d')
    pen.fillStyle = ground ?? 'transparent'
    pen.fillRect(0, 0, width, height)
    const sized = await loadImage(Buffer.from(logo.replace('<svg', `<svg width="${side}" height="${side}"`)))
    pen.drawImage(sized, (width - side) >> 1, (height - side) >> 1)
    writeFileSync(`${folder}/${file}`, ground ? opaquePng(canvas) : canvas.toBuffer('image/png'))
  }
}

const splash = { share: 0.12, ground: 'white' }

export async function drawAndroidPictures() {
  const res = 'android/app/src/main/res'
  await redraw(res, /ic_launcher(_round)?\.png$/, { share: 1 })
  // A launcher cuts its own shape out of the middle two thirds.
  await redraw(res, /ic_launcher_foreground\.png$/, { share: 0.62, ground: blue })
  await redraw(res, /splash\.png$/, splash)
}

export async function drawIosPictures() {
  const assets = 'ios/App/App/Assets.xcassets'
  await redraw(`${assets}/AppIcon.appiconset`, /\.png$/, { share: 1, ground: blue })
  await redraw(`${assets}/Splash.imageset`, /\.png$/, splash)
}
