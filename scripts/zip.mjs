import { crc32, deflateRawSync } from 'node:zlib'

const UTF8_NAMES = 0x0800
const DEFLATED = 8
// The same files give the same zip, so all carry the format's first day.
const FIRST_DAY = 0x21

/** Numbers as the format has them: each with its width in bytes, the lowest byte first. */
function record(...numbers) {
  const bytes = Buffer.alloc(numbers.reduce((sum, [width]) => sum + width, 0))
  let at = 0
  for (const [width, value] of numbers) at = bytes.writeUIntLE(value, at, width)
  return bytes
}

/**
 * A zip of these files.
 * @param {{ name: string, bytes: Buffer }[]} files
 */
export function zip(files) {
  const parts = []
  const directory = []
  let offset = 0
  for (const { name, bytes } of files) {
    const path = Buffer.from(name)
    const packed = deflateRawSync(bytes, { level: 9 })
    const facts = record(
      [2, 20],
      [2, UTF8_NAMES],
      [2, DEFLATED],
      [2, 0],
      [2, FIRST_DAY],
      [4, crc32(bytes)],
      [4, packed.length],
      [4, bytes.length],
      [2, path.length],
      [2, 0],
    )
    const file = [record([4, 0x04034b50]), facts, path, packed]
    directory.push(record([4, 0x02014b50], [2, 20]), facts, record([6, 0], [4, 0], [4, offset]), path)
    parts.push(...file)
    offset += file.reduce((sum, part) => sum + part.length, 0)
  }
  const listed = Buffer.concat(directory)
  const count = files.length
  const end = record([4, 0x06054b50], [4, 0], [2, count], [2, count], [4, listed.length], [4, offset], [2, 0])
  return Buffer.concat([...parts, listed, end])
}
