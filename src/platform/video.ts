import {
  BlobSource,
  BufferTarget,
  Conversion,
  EncodedPacketSink,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
  QTFF,
  Quality,
} from 'mediabunny'

/** Medium quality: 2 Mbit/s, or 15 MB a minute. */
const LONGEST_SIDE = 1024
const quality = new Quality({ bitrate: 2_000_000 })
/** Phones cut off what goes beyond a multiple of this. */
const BLOCK = 16
/** The longest pause between two signs of progress; a working encoder makes some of a second. */
const STANDSTILL_SECONDS = 20

const inputOf = (film: Blob) => new Input({ source: new BlobSource(film), formats: [MP4, QTFF] })

/** Frames that show: a film that was cut still holds the others, before its start and after its end. */
async function framesOf(film: Blob, seconds: number) {
  const track = await inputOf(film).getPrimaryVideoTrack()
  let frames = 0
  if (track)
    for await (const { timestamp } of new EncodedPacketSink(track).packets(undefined, undefined, {
      metadataOnly: true,
    }))
      if (timestamp >= 0 && timestamp < seconds) frames++
  return frames
}

/**
 * The first `seconds` as an MP4 that every phone plays. Rejects where the engine can't make one, or not with both
 * picture and sound, and once its encoder stands still.
 */
export async function compressVideo(film: File, seconds: number) {
  let conversion: Conversion | undefined
  let idle = 0
  let clock: ReturnType<typeof setInterval> | undefined
  // Ticks, as no time passes for either while the app is suspended.
  const standstill = new Promise<never>((_, reject) => {
    clock = setInterval(() => ++idle > STANDSTILL_SECONDS && reject(new Error('the encoder stands still')), 1000)
  })

  async function convert() {
    const target = new BufferTarget()
    conversion = await Conversion.init({
      input: inputOf(film),
      output: new Output({ format: new Mp4OutputFormat(), target }),
      async video(track) {
        const sides = [await track.getDisplayWidth(), await track.getDisplayHeight()] as const
        const scale = Math.min(1, LONGEST_SIDE / Math.max(...sides))
        const [width, height] = sides.map((side) => Math.max(1, Math.round((side * scale) / BLOCK)) * BLOCK)
        return { width, height, fit: 'fill', quality, codec: 'avc' }
      },
      audio: { codec: 'aac' },
      trim: { end: seconds },
      showWarnings: false,
    })
    if (idle > STANDSTILL_SECONDS) throw new Error('too late')
    const kept = new Set(conversion.utilizedTracks.map(({ type }) => type))
    if (conversion.discardedTracks.some(({ track }) => !kept.has(track.type))) throw new Error('a track would be lost')
    conversion.onProgress = () => (idle = 0)
    await conversion.execute()
    const copy = new Blob([target.buffer!])
    // An encoder that is interrupted may end early and say nothing.
    if ((await framesOf(copy, seconds)) < 0.95 * (await framesOf(film, seconds)))
      throw new Error('the copy is not whole')
    return copy
  }

  try {
    const copy = await Promise.race([convert(), standstill])
    return new File([copy], film.name.replace(/(\.\w+)?$/, '.mp4'), { type: 'video/mp4' })
  } finally {
    clearInterval(clock)
    // It may not answer either.
    void conversion?.cancel().catch(() => {})
  }
}
