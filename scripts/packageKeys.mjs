// Makes the key pair of update packages: the private half signs them, the public one lets phones check that.
import { generateKeyPairSync } from 'node:crypto'
import { writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/** The private half as PEM, the public one as one line of Base64. iPhones check with keys of this length. */
export function makeKeys() {
  const { privateKey, publicKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
  return {
    privateKey: privateKey.export({ type: 'pkcs8', format: 'pem' }),
    publicKey: publicKey.export({ type: 'spki', format: 'der' }).toString('base64'),
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const { privateKey, publicKey } = makeKeys()
  // Never over an older one, whose phones would take no package of this one.
  writeFileSync('update-key.pem', privateKey, { flag: 'wx', mode: 0o600 })
  console.log(`update-key.pem signs update packages: keep it safe, and give it to nobody.
Set the other half in .env.local before you make the shells:

VITE_UPDATE_PUBLIC_KEY=${publicKey}`)
}
