import { JSEncrypt } from 'jsencrypt'
import { refuse } from '@/platform/messages'
import { config } from './settings'

// A block of a 1024-bit key holds 117 bytes; the library takes up to six for a character.
const BLOCK_BYTES = 117
const CIPHER_BYTES = 128

function blocksOf(text: string) {
  const blocks = ['']
  let bytes = 0
  for (const character of text) {
    const size = character.length > 1 ? 6 : new TextEncoder().encode(character).length
    if (bytes + size > BLOCK_BYTES) {
      blocks.push('')
      bytes = 0
    }
    blocks[blocks.length - 1] += character
    bytes += size
  }
  return blocks
}

/** A password of any length as the back end takes it: its RSA blocks one after the other, in Base64. */
export function resPassWd(password: string) {
  const encryptor = new JSEncrypt()
  encryptor.setPublicKey(config.publicKey)
  const cipher = blocksOf(password).map((block) => encryptor.encrypt(block) || refuse('密码加密失败'))
  return btoa(cipher.map((block) => atob(block).padStart(CIPHER_BYTES, '\0')).join(''))
}
