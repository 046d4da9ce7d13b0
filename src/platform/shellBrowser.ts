import { os } from './device'

/** Resolves once the user is back in the app. Beside another app on the screen it is never hidden, and only gets the focus. */
function comeBack() {
  return new Promise<void>((resolve) => {
    const heard = new AbortController()
    function look() {
      if (document.hidden) return
      heard.abort()
      resolve()
    }
    document.addEventListener('visibilitychange', look, heard)
    addEventListener('focus', look, heard)
  })
}

/**
 * Shows a page outside of the app's web view, without its bridge and storage. Resolves when the user has closed it, or
 * `signal` has; rejects when it does not open. A page that `callsApps` may hand over to another one, such as a bank's.
 */
export async function showInShellBrowser(address: URL, signal: AbortSignal, callsApps = false) {
  const plugin = await import('@capacitor/inappbrowser')
  const { InAppBrowser, DefaultWebViewOptions: defaults } = plugin
  const url = address.href
  if (signal.aborted) return
  // The second web view answers another app's address with an error page. So pages that have some open in the system's
  // view on an iPhone, and on Android, where that is missing on many phones, in the phone's own browser.
  if (callsApps && os === 'android') {
    const back = comeBack()
    await InAppBrowser.openInExternalBrowser({ url })
    return back
  }

  let ended!: () => void
  const end = new Promise<void>((done) => (ended = done))
  const listener = await InAppBrowser.addListener('browserClosed', ended)
  try {
    if (signal.aborted) return
    signal.addEventListener('abort', ended)
    if (callsApps) await InAppBrowser.openInSystemBrowser({ url, options: plugin.DefaultSystemBrowserOptions })
    else
      await InAppBrowser.openInWebView({
        url,
        options: {
          ...defaults,
          closeButtonText: '关闭',
          showURL: true,
          android: { ...defaults.android, allowZoom: true, isIsolated: true },
          iOS: { ...defaults.iOS, enableViewportScale: true, allowInLineMediaPlayback: true },
        },
      })
    await end
    if (signal.aborted) await InAppBrowser.close()
  } finally {
    await listener.remove()
  }
}
