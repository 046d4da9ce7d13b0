export type Query = Record<string, string | number | boolean | null | undefined>

/** Adds values to an address, each encoded once; absent ones are left out. */
export function withQuery(url: string, query: object = {}) {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => {
      const text = typeof value === 'object' ? JSON.stringify(value) : String(value)
      return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`
    })
  return pairs.length ? url + (url.includes('?') ? '&' : '?') + pairs.join('&') : url
}

/** The URL of a screen. `path` may already carry a query. */
export const route = (path: string, query?: Query) => withQuery(path.replace(/^\/?/, '/'), query)

// Links in messages are written by hand, so a lone % or a + stands for itself.
function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function cutAt(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark)
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)]
}

export function parseRoute(url: string) {
  const [path, search] = cutAt(url, '?')
  const pairs = search.split('&').filter(Boolean)
  const query: Record<string, string> = Object.fromEntries(pairs.map((pair) => cutAt(pair, '=').map(decode)))
  return { path: path.replace(/^\//, ''), query }
}

/**
 * Leads `url` to the `allowed` screen with the values that are named there: one with `?id` takes its `id`, and needs it.
 * A bare `?id` is the screen of `url` itself, with nothing but `id`.
 */
export function narrowTo(allowed: string, url: string) {
  const [to, from] = [parseRoute(allowed), parseRoute(url)]
  const names = Object.keys(to.query)
  if (to.path && !from.query[names[0]!]) return undefined
  const query = Object.fromEntries(names.map((name) => [name, to.query[name] || from.query[name]]))
  return route(to.path || from.path, query)
}
