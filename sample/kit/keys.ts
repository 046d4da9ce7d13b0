import { constants, createPublicKey, generateKeyPairSync, privateDecrypt } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'

const FOLDER = 'sample/.keys'
const FILE = `${FOLDER}/private.pem`
const BLOCK_BYTES = 128

/** Made once for each checkout, and never committed. */
function privateKey() {
  if (!existsSync(FILE)) {
    const pair = generateKeyPairSync('rsa', { modulusLength: BLOCK_BYTES * 8 })
    mkdirSync(FOLDER, { recursive: true })
    writeFileSync(FILE, pair.privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
  }
  return readFileSync(FILE, 'utf8')
}

export const samplePublicKey = () =>
  createPublicKey(privateKey()).export({ type: 'spki', format: 'der' }).toString('base64')

/** Nothing for a text that was not encrypted with the public key. */
export function decryptPassword(text: string) {
  const cipher = Buffer.from(text, 'base64')
  if (!cipher.length || cipher.length % BLOCK_BYTES) return
  const pieces = []
  for (let at = 0; at < cipher.length; at += BLOCK_BYTES) {
    // Node 20 refuses to take off PKCS#1 v1.5 padding, so it is cut by hand.
    const block = privateDecrypt(
      { key: privateKey(), padding: constants.RSA_NO_PADDING },
      cipher.subarray(at, at + BLOCK_BYTES),
    )
    if (block[0] !== 0 || block[1] !== 2) return
    pieces.push(block.subarray(block.indexOf(0, 2) + 1))
  }
  return Buffer.concat(pieces).toString()
}
