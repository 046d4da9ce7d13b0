import deskFrame from './deskFrame.html?raw'

/** The caller and the chat, in the words of the vendor's script. */
export interface DeskCaller {
  uid: string
  name: string
  /** The JSON text of what the service shows of the caller. */
  data: string
  groupid?: number
  title: string
}

const LONGEST_WAIT_MS = 20_000

/**
 * Introduces the caller to the online customer service, and gives the address of the chat.
 * The vendor's script runs only meanwhile, in a hidden frame without the app's origin, and so without the token.
 */
export async function deskChat(appKey: string, caller: DeskCaller) {
  const frame = document.createElement('iframe')
  frame.hidden = true
  // A `data:` page never has the app's origin. The second right is for the vendor's own frames in it: their storage.
  frame.setAttribute('sandbox', 'allow-scripts allow-same-origin')
  frame.name = JSON.stringify({ appKey, caller })
  frame.src = `data:text/html,${encodeURIComponent(deskFrame)}`

  const over = new AbortController()
  try {
    return await new Promise<string>((resolve, reject) => {
      function hear({ source, data }: MessageEvent) {
        if (source !== frame.contentWindow) return
        if (typeof data?.chat === 'string') resolve(data.chat)
        else reject(new Error('the desk gave no chat'))
      }
      addEventListener('message', hear, { signal: over.signal })
      setTimeout(() => reject(new Error('the desk did not answer')), LONGEST_WAIT_MS)
      document.body.append(frame)
    })
  } finally {
    over.abort()
    frame.remove()
  }
}
