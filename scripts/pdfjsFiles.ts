import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import { getMimeType } from 'hono/utils/mime'
import type { Plugin } from 'vite'

const manifest = createRequire(import.meta.url).resolve('pdfjs-dist/package.json')
const home = dirname(manifest)
const folder = `pdfjs/${JSON.parse(readFileSync(manifest, 'utf8')).version}`

// Character maps for Chinese fonts that a document does not carry, the standard fonts, decoders for scans.
const data = ['cmaps', 'standard_fonts', 'wasm'].flatMap((kind) =>
  readdirSync(join(home, kind)).map((name) => `${kind}/${name}`),
)

const sources = new Map(data.map((name) => [`${folder}/${name}`, join(home, name)]))

/** Serves and ships the files that the PDF viewer asks for by name, each only when a document needs it. */
export const pdfjsFiles = (): Plugin => ({
  name: 'pdfjs-files',
  configureServer(server) {
    server.middlewares.use((request, response, next) => {
      const name = request.url?.slice(1) ?? ''
      const source = sources.get(name)
      if (!source) return next()
      response.setHeader('Content-Type', getMimeType(name) ?? 'application/octet-stream').end(readFileSync(source))
    })
  },
  generateBundle() {
    for (const [fileName, source] of sources) this.emitFile({ type: 'asset', fileName, source: readFileSync(source) })
  },
})
