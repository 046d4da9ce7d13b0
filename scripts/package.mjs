// Makes a signed update package from the production build, and beside it the note that tells phones about it.
import { createPublicKey, sign } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { oldestShell } from './shell.mjs'
import { zip } from './zip.mjs'

/**
 * The package of the files in a folder, and its note: the version, the oldest shell that it runs in, the package's
 * signature, and that of these three lines.
 * @param {{ folder: string, version: string, shell: string, privateKey: string | Buffer }} of
 */
export function makePackage({ folder, version, shell, privateKey }) {
  const names = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) =>
      join(entry.parentPath ?? entry.path, entry.name)
        .slice(folder.length + 1)
        .replaceAll('\\', '/'),
    )
    .sort()
  const bytes = zip(names.map((name) => ({ name, bytes: readFileSync(join(folder, name)) })))
  const signatureOf = (data) => sign('sha256', data, privateKey).toString('base64')
  const facts = [version, shell, signatureOf(bytes)].join('\n')
  return { bytes, note: `${facts}\n${signatureOf(Buffer.from(facts))}\n` }
}

function isPublicKey(text = '') {
  try {
    return !!createPublicKey({ key: Buffer.from(text, 'base64'), format: 'der', type: 'spki' })
  } catch {
    return false
  }
}

async function main() {
  const { build, loadEnv } = await import('vite')
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'))
  const env = loadEnv('production', '.')

  const shell = oldestShell()
  if (!shell) throw new Error('No shell has the plugins in use: run `npm run native`, and publish its shells first.')
  if (!existsSync('update-key.pem')) throw new Error('There is no update-key.pem: see `npm run package:keys`.')
  if (!env.VITE_API_URL?.startsWith('https://')) {
    throw new Error('VITE_API_URL is no https address: phones would lose their back end.')
  }
  if (!isPublicKey(env.VITE_RSA_PUBLIC_KEY)) {
    throw new Error('VITE_RSA_PUBLIC_KEY is no public key in one line of Base64: nobody could sign in by password.')
  }
  const privateKey = readFileSync('update-key.pem')
  const publicKey = createPublicKey(privateKey).export({ type: 'spki', format: 'der' }).toString('base64')
  if (env.VITE_UPDATE_PUBLIC_KEY !== publicKey) {
    throw new Error('VITE_UPDATE_PUBLIC_KEY is not the other half of update-key.pem: no phone would take the package.')
  }

  await build({ logLevel: 'warn' })
  const { bytes, note } = makePackage({ folder: 'dist', version, shell, privateKey })
  const file = `updates/update-${version}.wgt`
  mkdirSync('updates', { recursive: true })
  writeFileSync(file, bytes)
  writeFileSync(`${file}.sig`, note)
  console.log(`${file} for ${env.VITE_API_URL} (${(bytes.length / 2 ** 20).toFixed(1)} MB) runs in shells from ${shell} on.
Put it and ${file}.sig side by side on the file server, then publish its address.`)
}

if (process.argv[1] === fileURLToPath(import.meta.url)) await main()
