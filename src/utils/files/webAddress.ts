/** A full http or https address; nothing for any other text. */
export function webAddress(text: string | null | undefined) {
  try {
    const address = new URL(text ?? '')
    return /^https?:$/.test(address.protocol) ? address : undefined
  } catch {
    return undefined
  }
}

/** What a viewer says of a text that `webAddress` does not take. */
export const addressRefusal = (text: string | null | undefined) => (text ? '链接无效，无法打开' : '缺少链接，无法打开')

/** Only these may open in a window of their own: there a page of the app's origin could read the token. */
export const isForeign = (address: URL) => address.origin !== location.origin
