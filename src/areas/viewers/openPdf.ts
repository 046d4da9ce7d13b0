import { Unreadable } from '@/utils/files/outsideFiles'
import { fetchWithin } from '@/utils/request'

const folders = { cMapUrl: 'cmaps', standardFontDataUrl: 'standard_fonts', wasmUrl: 'wasm' }

const reasons: Record<string, string> = {
  InvalidPDFException: '文件已损坏或不是PDF文件',
  PasswordException: '文件已加密，无法预览',
}

/** Fetches character maps, fonts and decoders. Without one the library would leave out text or scans, and say nothing. */
const dataFactory = (files: string, onLost: () => void) =>
  class {
    fetch({ kind, filename }: { kind: keyof typeof folders; filename: string }) {
      const bytes = fetchWithin(60_000, `${files}${folders[kind]}/${filename}`, {}, async (got) => {
        if (!got.ok) throw new Error(`${filename} answered ${got.status}`)
        return new Uint8Array(await got.arrayBuffer())
      })
      bytes.catch(onLost)
      return bytes
    }
  }

/**
 * The pages of a PDF, which can be drawn until `signal` ends them. Nothing in the document is ever run.
 * After `onIncomplete` they would be drawn with gaps.
 */
export async function openPdf(bytes: Promise<Uint8Array>, signal: AbortSignal, onIncomplete: () => void) {
  // The legacy build also runs in the web views of phones that get no updates.
  const [pdfjs, data] = await Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), bytes])
  if (signal.aborted) return []
  const files = new URL(`${import.meta.env.BASE_URL}pdfjs/${pdfjs.version}/`, location.href).href

  // A worker of our own: once the library's has failed to load, it never tries again.
  const port = new Worker(new URL('pdfjs-dist/legacy/build/pdf.worker.min.mjs', import.meta.url), { type: 'module' })
  const workerLost = new Promise<never>((_, reject) => port.addEventListener('error', reject))
  const task = pdfjs.getDocument({
    data,
    worker: pdfjs.PDFWorker.create({ port }),
    BinaryDataFactory: dataFactory(files, onIncomplete),
    // Where WebAssembly is missing, the worker loads a decoder in JavaScript from here.
    wasmUrl: `${files}wasm/`,
    isEvalSupported: false,
    verbosity: pdfjs.VerbosityLevel.ERRORS,
  })
  const close = () => task.destroy().finally(() => port.terminate())
  signal.addEventListener('abort', close)

  try {
    const pdf = await Promise.race([task.promise, workerLost])
    return await Promise.all(Array.from({ length: pdf.numPages }, (_, index) => pdf.getPage(index + 1)))
  } catch (error) {
    signal.removeEventListener('abort', close)
    port.terminate()
    const reason = error instanceof Error && reasons[error.name]
    throw reason ? new Unreadable(reason) : error
  }
}
