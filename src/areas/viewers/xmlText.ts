/** The text of an XML file, in the encoding that it declares: older invoices are in GBK. */
export function xmlText(bytes: Uint8Array) {
  const start = String.fromCharCode(...bytes.subarray(0, 200))
  if (start.startsWith('\xff\xfe')) return new TextDecoder('utf-16le').decode(bytes)
  if (start.startsWith('\xfe\xff')) return new TextDecoder('utf-16be').decode(bytes)
  return new TextDecoder(/^<\?xml[^>]*encoding\s*=\s*["']gb/i.test(start) ? 'gb18030' : 'utf-8').decode(bytes)
}
