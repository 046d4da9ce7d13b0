/** Where a message or a push leads: a route of the app, and the part that completes it. */
export interface MessageLink {
  url?: string | null
  jno?: string | number | null
}

/** The URL of the linked screen; empty, which opens nothing, for a link without a route. */
export function messageTarget({ url, jno }: MessageLink) {
  if (!url || typeof url !== 'string') return ''
  const completion = String(jno ?? '')
  if (url.endsWith('=')) return url + completion
  return completion.includes('=') ? `${url}?${completion}` : url
}
