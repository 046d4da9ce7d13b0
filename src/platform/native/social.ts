import { CapacitorHttp } from '@capacitor/core'
import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { watch } from 'vue'
import { inFront } from '@/platform/lifecycle'
import type { SocialPlugin } from '@/platform/social'

const SCENES = { WXSceneSession: 0, WXSceneTimeline: 1 }
const OPENING_MS = 20_000
const ANSWER_MS = 2000
const PICTURE_MS = 3000

/** The plugin waits for ever for a user who comes back without answering; so does the button that asked. */
function unlessAbandoned<T>(asking: Promise<T>) {
  return new Promise<T>((resolve, reject) => {
    function giveUp() {
      stop()
      reject(new Error('the other app gave no answer'))
    }
    let timer = setTimeout(giveUp, OPENING_MS)
    const stop = watch(inFront, (front) => {
      clearTimeout(timer)
      if (front) timer = setTimeout(giveUp, ANSWER_MS)
    })
    void asking.then(resolve, reject).finally(() => {
      stop()
      clearTimeout(timer)
    })
  })
}

/** The plugin would fetch the picture itself, and share nothing if that failed. */
async function cardPicture(url: string) {
  const patience = { connectTimeout: PICTURE_MS, readTimeout: PICTURE_MS }
  const got = await CapacitorHttp.get({ url, responseType: 'blob', ...patience }).catch(() => undefined)
  if (got?.status === 200 && typeof got.data === 'string') return `data:image/png;base64,${got.data.replace(/\s/g, '')}`
}

let handedBack = ''

export const nativeSocial: SocialPlugin = {
  isInstalled: () => CapacitorWechat.isInstalled(),
  async authorize() {
    // Any app can send an answer; only the one that was asked knows this.
    const state = crypto.getRandomValues(new Uint32Array(4)).join('')
    const answer = await unlessAbandoned(CapacitorWechat.auth({ scope: 'snsapi_userinfo', state }))
    if (!answer.code || answer.state !== state) throw new Error('not the answer to this question')
    return { code: answer.code }
  },
  async sharePage({ scene, href, title, summary, imageUrl }) {
    const card = { link: href, title, description: summary, thumbUrl: await cardPicture(imageUrl) }
    await unlessAbandoned(CapacitorWechat.share({ type: 'link', scene: SCENES[scene], ...card }))
  },
  async launchMiniProgram({ id, path, type }) {
    // The plugin answers when the mini program hands back, which it may never do.
    const visit = CapacitorWechat.openMiniProgram({ username: id, path, type }).then(({ extMsg }) => {
      handedBack = extMsg ?? ''
    })
    const left = new Promise((done) => watch(inFront, done, { once: true }))
    await unlessAbandoned(Promise.race([visit, left]))
  },
  async takeLaunchArguments() {
    const value = handedBack
    handedBack = ''
    return { value }
  },
}
