import { gzipSync } from 'node:zlib'

/** Script and style before the sign-in screen, however many screens there are. */
export const startLimits = { KB: 100, requests: 10 }

/**
 * The answers of these types that came over the network: their paths, and their size in gzip.
 * @param {import('@playwright/test').Response[]} responses
 * @param {string[]} types
 */
export async function weigh(responses, types) {
  const counted = responses.filter(
    (got) => got.url().startsWith('http') && types.includes(got.request().resourceType()),
  )
  const bodies = await Promise.all(counted.map((got) => got.body()))
  return {
    files: counted.map((got) => new URL(got.url()).pathname),
    KB: bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1024,
  }
}
