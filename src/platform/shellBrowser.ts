/**
 * Shows a page in the shell's second web view, which has neither the bridge nor the app's storage.
 * Resolves when the user has closed it, or `signal` has; rejects when it does not open.
 */
export async function showInShellBrowser(address: URL, signal: AbortSignal) {
  const { InAppBrowser, DefaultWebViewOptions: defaults } = await import('@capacitor/inappbrowser')
  let ended!: () => void
  const end = new Promise<void>((done) => (ended = done))
  const listener = await InAppBrowser.addListener('browserClosed', ended)
  try {
    if (signal.aborted) return
    signal.addEventListener('abort', ended)
    await InAppBrowser.openInWebView({
      url: address.href,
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
