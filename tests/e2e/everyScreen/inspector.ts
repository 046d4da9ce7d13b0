import type { Request } from '@playwright/test'
import { expect, type App } from '../../support/app'

/** Watches a browser tab, and tells what is wrong with the screen on top. */
export class Inspector {
  private underWay = new Set<Request>()
  private begun = 0
  private heard: string[] = []
  private asked: string[] = []

  constructor(private app: App) {}

  async watch() {
    const { page } = this.app
    page.on('pageerror', (error) => this.heard.push(`uncaught: ${error.message}`))
    page.on('request', (request) => {
      // A video streams for as long as it likes, and an outside page is not ours.
      if (request.resourceType() === 'media' || request.frame() !== page.mainFrame()) return
      if (request.isNavigationRequest()) this.underWay.clear()
      this.begun++
      this.underWay.add(request)
      if (asksForData(request)) this.asked.push(new URL(request.url()).pathname)
    })
    page.on('requestfailed', (request) => this.underWay.delete(request))
    page.on('requestfinished', async (request) => {
      // An answer is gone once its page is.
      const fault = await faultOfAnswer(request).catch(() => undefined)
      if (this.underWay.delete(request) && fault) this.heard.push(fault)
    })
    // A toast may be gone by the time the screen is at rest.
    await page.exposeFunction('heardToast', (text: string) => this.heard.push(`toast: ${text}`))
    await page.addInitScript(() => {
      let last: string | undefined
      new MutationObserver(() => {
        const text = document.querySelector('.toast')?.textContent.trim()
        if (text && text !== last) Reflect.get(window, 'heardToast')(text)
        last = text
      }).observe(document, { childList: true, characterData: true, subtree: true })
    })
  }

  /** Waits until frames pass in which nothing is asked, loads or moves. What waits for a held request goes on turning. */
  async rest(isHeld?: (request: Request) => boolean) {
    const unrest = async () => {
      const before = this.begun
      const asked = [...this.underWay].flatMap((request) => (isHeld?.(request) ? [] : request.url()))
      const moving = await this.app.page.evaluate(whatMoves, !isHeld)
      return [...asked, ...moving, ...(this.begun > before ? ['a new request'] : [])]
    }
    await expect.poll(unrest, { message: 'comes to rest', intervals: [20] }).toEqual([])
  }

  /** What has gone wrong since the last call. */
  takeHeard() {
    return this.heard.splice(0)
  }

  /** What the screen has asked of the back end since the last call. */
  takeAsked() {
    return this.asked.splice(0)
  }

  texts() {
    return this.app.screen.evaluate(textsOf)
  }

  async shown() {
    return this.app.screen.evaluate(faultsShown, await this.texts())
  }

  tooWide() {
    return this.app.screen.evaluate(whatSticksOut)
  }
}

export const asksForData = (request: Request) =>
  /fetch|xhr/.test(request.resourceType()) && new URL(request.url()).pathname.startsWith('/api/')

async function faultOfAnswer(request: Request) {
  const response = (await request.response())!
  const { pathname } = new URL(request.url())
  if (response.status() >= 400) return `unanswered: ${pathname} (${response.status()})`
  if (!pathname.startsWith('/api/') || !response.headers()['content-type']?.includes('json')) return
  const { code = 200, msg } = await response.json()
  if (code !== 200 && code !== '000000') return `refused: ${pathname} (${code} ${msg})`
}

// The functions below run in the browser.

async function whatMoves(loadingToo: boolean) {
  await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)))
  const moving = '.sliding, [class*=-enter-active], [class*=-leave-active]'
  const loading = '.mask, .top :is(.van-loading, [aria-busy=true])'
  return [...document.querySelectorAll(loadingToo ? `${moving}, ${loading}` : moving)]
    .filter((element) => element.checkVisibility())
    .map((element) => element.className)
}

function textsOf(screen: HTMLElement) {
  const typed = [...screen.querySelectorAll<HTMLInputElement>('input, textarea')]
    .filter((input) => input.checkVisibility())
    .flatMap((input) => [input.value, input.placeholder])
  return [screen.innerText, ...typed].join('\n').split('\n')
}

function faultsShown(screen: HTMLElement, texts: string[]) {
  const all = <T extends HTMLElement>(selector: string, root: ParentNode = screen) =>
    [...root.querySelectorAll<T>(selector)].filter((element) => element.checkVisibility())
  const wrong = /undefined|null|NaN|\[object Object\]|Invalid Date|加载失败|刷新失败|重试$|缺少必要的参数/m
  const content = screen.querySelector<HTMLElement>('.scroller')!
  const blank = !content.innerText.trim() && !all('img, canvas, iframe, video, textarea', content).length
  return [
    ...texts.flatMap((line) => (wrong.test(line) ? `reads: ${line}` : [])),
    ...all('.dialog', document).map((dialog) => `dialog: ${dialog.innerText}`),
    ...all('.van-empty').map((picture) => `empty: ${picture.innerText}`),
    ...(blank ? ['empty: nothing is drawn'] : []),
  ]
}

function whatSticksOut(screen: HTMLElement) {
  const { width } = screen.getBoundingClientRect()
  // Meant to be wider: what scrolls or is swiped sideways, what ends in an ellipsis, and the inside of a drawing.
  const holdsMore = (element: Element) => {
    const { overflowX, textOverflow } = getComputedStyle(element)
    return (
      /auto|scroll/.test(overflowX) ||
      textOverflow === 'ellipsis' ||
      element.matches('.van-swipe, .van-swipe-cell, svg')
    )
  }
  const search = (node: Node): string[] => {
    if (node instanceof Element && !node.checkVisibility() && getComputedStyle(node).display !== 'contents') return []
    // The service button is docked over the edge.
    if (node instanceof Element && node.matches('.service')) return []
    const range = new Range()
    range.selectNode(node)
    const { left, right } = (node instanceof Element ? node : range).getBoundingClientRect()
    if (left < -1 || right > width + 1) {
      const name = node.textContent?.trim().slice(0, 30) || (node as Element).className
      return [`wider than ${width}: ${name}`]
    }
    return node instanceof Element && holdsMore(node) ? [] : [...node.childNodes].flatMap(search)
  }
  return search(screen)
}
