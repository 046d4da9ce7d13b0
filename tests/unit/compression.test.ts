/*
 * Runs compressVideo against a faked mediabunny Conversion on fake timers and checks that a long
 * silence, not a long run, makes it reject. The stub plays the encoder, and each test moves the
 * clock and then looks at whether the rejection has arrived.
 */
import { Conversion } from 'mediabunny'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { compressVideo } from '@/platform/video'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** An encoder that makes progress for so many seconds, and then says nothing more. */
function stub(seconds: number) {
  const cancel = vi.fn(async () => {})
  const conversion = {
    utilizedTracks: [],
    discardedTracks: [],
    cancel,
    onProgress: () => {},
    // The promise never settles, so the rejection has to come from compressVideo itself.
    execute: () =>
      new Promise(() =>
        Array.from({ length: seconds }, (_, at) => setTimeout(() => conversion.onProgress(), at * 1000)),
      ),
  }
  vi.spyOn(Conversion, 'init').mockResolvedValue(conversion as never)
  return cancel
}

test('an encoder that stands still is given up, a slow one is not', async () => {
  const cancel = stub(90)
  const outcome = vi.fn()
  compressVideo(new File(['film'], 'film.mov'), 9).catch(outcome)
  // Progress comes at 0 to 89 s, so 100 s holds 11 s of silence, and 115 s holds 26 s.
  await vi.advanceTimersByTimeAsync(100_000)
  expect(outcome).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(15_000)
  expect(outcome).toHaveBeenCalled()
  expect(cancel).toHaveBeenCalled()
})

test('an engine that never answers is given up, too', async () => {
  vi.spyOn(Conversion, 'init').mockReturnValue(new Promise(() => {}))
  const outcome = vi.fn()
  compressVideo(new File(['film'], 'film.mov'), 9).catch(outcome)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(outcome).toHaveBeenCalled()
})
