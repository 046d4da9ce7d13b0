const WIDTH = 192
const HEIGHT = 72
const SHADES = 128

// Each sign is a few strokes on a grid of 5 × 9; a point is its two digits.
const strokes: Record<string, string> = {
  1: '1220 2028',
  2: '02103041430848',
  3: '01103041432445473818 1807',
  4: '383006 0646',
  5: '4000043445473808',
  6: '3010020718384745340405',
  7: '004018',
  8: '14030110304143341405071838474534',
  9: '1838464130100103144443',
  '+': '0444 2226',
  '=': '0343 0545',
}

type Point = [x: number, y: number]

function distance([x, y]: Point, [ax, ay]: Point, [bx, by]: Point) {
  const along = ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2)
  const share = Math.max(0, Math.min(1, along))
  return Math.hypot(x - ax - share * (bx - ax), y - ay - share * (by - ay))
}

function linesOf(text: string) {
  return [...text].flatMap((sign, place) => {
    const slant = Math.random() - 0.4
    return strokes[sign]!.split(' ').flatMap((stroke) => {
      const points = stroke
        .match(/../g)!
        .map(([x, y]): Point => [24 + place * 40 + +x! * 5 - (+y! - 4) * slant, 18 + +y! * 4.5])
      return points.slice(1).map((end, index) => [points[index]!, end] as const)
    })
  })
}

/** A text as a GIF in Base64, dark blue on a pale ground. */
export function drawCaptcha(text: string) {
  const lines = linesOf(text)
  const pixels = Array.from({ length: WIDTH * HEIGHT }, (_, index) => {
    const nearest = Math.min(...lines.map((line) => distance([index % WIDTH, Math.floor(index / WIDTH)], ...line)))
    return Math.round(Math.max(0, Math.min(1, 2.6 - nearest)) * (SHADES - 1))
  })
  const palette = Array.from({ length: SHADES }, (_, shade) => [
    238 - shade * 1.5,
    242 - shade * 1.3,
    247 - shade * 0.9,
  ])

  // Clearing the code table every 100 pixels keeps each code one byte long, so nothing needs packing.
  const data = []
  for (let at = 0; at < pixels.length; at += 100) {
    const run = pixels.slice(at, at + 100)
    data.push(run.length + 1, SHADES, ...run)
  }
  const size = [WIDTH, 0, HEIGHT, 0]
  const head = [...Buffer.from('GIF87a'), ...size, 0xf6, 0, 0, ...palette.flat(), 0x2c, 0, 0, 0, 0, ...size, 0, 7]
  return Buffer.from([...head, ...data, 1, SHADES + 1, 0, 0x3b]).toString('base64')
}
