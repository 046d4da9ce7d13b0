// All lengths are screen points within the square frame, whose side is `side`.

export interface Point {
  x: number
  y: number
}

/** The distances of the crop box from the frame's edges. */
interface Cut {
  cutL: number
  cutT: number
  cutR: number
  cutB: number
}

/** Where the picture lies. It always covers the frame, so the box never holds an empty part. */
interface Placement extends Point {
  width: number
  height: number
}

export type Handle = 'top' | 'right' | 'bottom' | 'left' | 'corner'

/** A smaller box would hide under its own handles. */
export const LEAST_BOX = 80
const MAX_ZOOM = 5

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

export function firstCut(side: number): Cut {
  const inset = Math.ceil(Math.min(side, 100) / 2)
  return { cutL: inset, cutT: inset, cutR: inset, cutB: inset }
}

export function moveBox({ cutL, cutT, cutR, cutB }: Cut, by: Point): Cut {
  const [x, y] = [within(by.x, -cutL, cutR), within(by.y, -cutT, cutB)]
  return { cutL: cutL + x, cutT: cutT + y, cutR: cutR - x, cutB: cutB - y }
}

export function dragHandle(start: Cut, handle: Handle, by: Point, side: number): Cut {
  const inset = (wanted: number, opposite: number) => within(wanted, 0, side - opposite - LEAST_BOX)
  const cut = { ...start }
  if (handle === 'left') cut.cutL = inset(start.cutL + by.x, start.cutR)
  if (handle === 'top') cut.cutT = inset(start.cutT + by.y, start.cutB)
  if (handle === 'right' || handle === 'corner') cut.cutR = inset(start.cutR - by.x, start.cutL)
  if (handle === 'bottom' || handle === 'corner') cut.cutB = inset(start.cutB - by.y, start.cutT)
  return cut
}

/** Centred, in its own proportions, and just large enough. */
export function firstPlacement(picture: { width: number; height: number }, side: number): Placement {
  const scale = side / Math.min(picture.width, picture.height)
  const [width, height] = [picture.width * scale, picture.height * scale]
  return { x: (side - width) / 2, y: (side - height) / 2, width, height }
}

/** What lay under `from` comes to lie under `to`, `zoom` times as large. */
export function movePicture(place: Placement, from: Point, to: Point, zoom: number, side: number): Placement {
  const least = side / Math.min(place.width, place.height)
  const scale = within(zoom, least, least * MAX_ZOOM)
  const [width, height] = [place.width * scale, place.height * scale]
  return {
    x: within(to.x - (from.x - place.x) * scale, side - width, 0),
    y: within(to.y - (from.y - place.y) * scale, side - height, 0),
    width,
    height,
  }
}

/** What the box holds, one pixel for each point; nothing when the device can't draw it. */
export async function exportCrop(picture: HTMLImageElement, place: Placement, cut: Cut, side: number) {
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(side - cut.cutL - cut.cutR)
  canvas.height = Math.round(side - cut.cutT - cut.cutB)
  const pen = canvas.getContext('2d')
  if (!pen) return
  // What is transparent would turn black.
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(picture, place.x - cut.cutL, place.y - cut.cutT, place.width, place.height)
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.5))
  return blob ? new File([blob], 'avatar.jpg', { type: blob.type }) : undefined
}
