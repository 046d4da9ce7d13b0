import { computed, ref, shallowReactive, shallowRef, type Component } from 'vue'
import type { IconName } from '@/styles/icons'
import { dialogs, masks, toast } from './messages'
import { notify } from './news'
import { narrowTo, parseRoute } from './route'

/** What the registry says of a route. */
export interface PageRow {
  title?: string
  /** The back key leaves the app. */
  isQuit?: true
  isTabBar?: true
  /** Always opened as the only page. */
  alone?: true
  /** A step of signing in, which no link opens. */
  signIn?: true
  /**
   * Where a link to this screen leads, if it acts or states facts on its opener's word: nowhere, to the record that it
   * is about, or with nothing but numbers to itself. See `narrowTo`.
   */
  link?: string | false
  /** Pulling down runs the screen's `onPullDownRefresh`. */
  refresh?: true
  /** The screen gives the bar its title, or draws a bar of its own. */
  customBar?: true
  bounce?: false
  /** Paper instead of ground behind the screen. */
  white?: true
}

interface PageSetup {
  rows: Record<string, PageRow>
  defaultTitle: string
  load: (path: string) => Promise<Component>
  /** The URL to relaunch instead, for a route that may not open now. */
  guard: (path: string) => string | undefined
}

type BarButton = { text: string; icon?: IconName; tap: () => unknown }

export interface Page<Key extends string = string, Given = unknown> {
  readonly path: string
  readonly query: Partial<Record<Key, string>>
  /** The opener's own record; nothing when a link opened the page. */
  readonly given: Given | undefined
  /** Opened by a link, which anybody can write. */
  readonly linked: boolean
  title: string
  /** With an `icon`, the text is only read out. */
  button: BarButton | undefined
  /** The page is the top one. */
  readonly shown: boolean
  readonly closed: boolean
  /** Opens a page above this one and gives its answer. Only the top page opens anything. */
  open<Answer = void>(url: string, given?: unknown): Promise<Answer | undefined>
  /** Answers the opener and goes back. */
  reply(answer: unknown): void
  /** Closes this page and, from 2 on, those beneath it; never the lowest. */
  back(steps?: number): void
  /** The end of a form that was sent: the message, the news ("queryParams" unless named), and the way back. */
  finish(message: string, options?: { news?: string; steps?: number }): void
  redirect(url: string, given?: unknown): void
  scrollToTop(): void
}

/** Something open on a page that the way back closes first. */
export interface Layer {
  close: () => void
}

export type Place = 'bar' | 'head' | 'foot' | 'layer'

/** A page as the phone layer sees it. */
export interface OpenPage extends Page {
  readonly id: number
  readonly row: PageRow
  readonly layers: Set<Layer>
  readonly places: Partial<Record<Place | 'scroller', HTMLElement>>
  readonly hooks: {
    pullDown: Set<() => unknown>
    reachBottom: Set<() => unknown>
    scroll: Set<() => unknown>
    backPress: Set<() => unknown>
  }
  /** How many of its actions are sending. */
  sending: number
  ownBar: boolean
  slidesIn: boolean
  settle?: (answer: unknown) => void
}

const SLIDE_MS = 250
const PLEASE_WAIT = '正在处理，请稍候'
const NO_LINK = '该页面不能通过链接打开'

let setup: PageSetup
let lastId = 0
let waitingLink: string | undefined
let slideTimer: ReturnType<typeof setTimeout> | undefined

/** The open pages, lowest first. Of the tab pages only the current one is among them. */
export const stack = shallowRef<OpenPage[]>([])
const tabs = shallowRef<OpenPage[]>([])
/** The closed page that is still sliding out. */
export const leaving = shallowRef<OpenPage>()
export const sliding = ref(false)
export const topPage = computed(() => stack.value.at(-1))
/** In order of opening: moving an element would cost it its scroll position. */
export const drawnPages = computed(() =>
  [...new Set([...tabs.value, ...stack.value, ...(leaving.value ? [leaving.value] : [])])].sort((a, b) => a.id - b.id),
)

export function setUpPages(given: PageSetup) {
  setup = given
}

export const loadScreen = (path: string) => setup.load(path)

const rowOf = (path: string) => (Object.prototype.hasOwnProperty.call(setup.rows, path) ? setup.rows[path] : undefined)

function createPage(url: string, given?: unknown, linked = false) {
  const { path, query } = parseRoute(url)
  const row = rowOf(path)
  if (!row) return
  const page: OpenPage = shallowReactive({
    id: ++lastId,
    path,
    query,
    given,
    linked,
    row,
    title: row.title ?? (row.customBar ? '' : setup.defaultTitle),
    button: undefined,
    sending: 0,
    ownBar: false,
    slidesIn: false,
    layers: shallowReactive(new Set<Layer>()),
    places: {},
    hooks: { pullDown: shallowReactive(new Set()), reachBottom: new Set(), scroll: new Set(), backPress: new Set() },
    get shown() {
      return topPage.value === page
    },
    get closed() {
      return !stack.value.includes(page) && !tabs.value.includes(page)
    },
    open: <Answer>(target: string, record?: unknown) =>
      page.shown ? push<Answer>(target, record) : Promise.resolve(undefined),
    reply(answer) {
      page.settle?.(answer)
      page.back()
    },
    back: (steps = 1) => remove(page, steps),
    finish(message, { news = 'queryParams', steps } = {}) {
      toast(message)
      // While it is still covered, a list that also reloads on show asks only once.
      notify(news)
      page.back(steps)
    },
    redirect: (target, record) => replace(page, target, record),
    scrollToTop: () => page.places.scroller?.scrollTo({ top: 0 }),
  })
  return page
}

/** The page for a URL, if it is registered and the guard lets it open. */
function admit(url: string, given?: unknown, linked?: boolean) {
  const page = createPage(url, given, linked)
  // To whoever writes a screen, its tile would else seem dead.
  if (!page && import.meta.env.DEV) throw new Error(`Not in the registry: ${url}`)
  const instead = page && setup.guard(page.path)
  if (!instead) return page
  $tab.reLaunch(instead)
}

function slide(out?: OpenPage) {
  leaving.value = out
  sliding.value = true
  clearTimeout(slideTimer)
  slideTimer = setTimeout(() => {
    sliding.value = false
    leaving.value = undefined
  }, SLIDE_MS)
}

function commit(pages: OpenPage[]) {
  for (const page of stack.value) if (!pages.includes(page)) page.settle?.(undefined)
  if (pages.at(-1) !== topPage.value) {
    for (const dialog of dialogs.value) dialog.close('left')
    // Typing would go on into the covered field.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  }
  stack.value = pages
  if (waitingLink) $tab.openLink(waitingLink)
}

function relaunch(page: OpenPage) {
  tabs.value = page.row.isTabBar ? [page] : []
  leaving.value = undefined
  commit([page])
}

/** Tab pages and pages that lie alone are never stacked. Tells whether `page` was one of them. */
function openAsLowest(page: OpenPage) {
  if (page.row.isTabBar) {
    const kept = tabs.value.find((tab) => tab.path === page.path)
    if (!kept) tabs.value = [...tabs.value, page]
    commit([kept ?? page])
  } else if (page.row.alone) relaunch(page)
  return page.row.isTabBar || page.row.alone
}

function push<Answer>(url: string, given?: unknown, linked?: boolean) {
  return new Promise<Answer | undefined>((resolve) => {
    const page = admit(url, given, linked)
    if (!page || openAsLowest(page)) return resolve(undefined)
    page.settle = resolve as OpenPage['settle']
    page.slidesIn = true
    slide()
    commit([...stack.value, page])
  })
}

function remove(page: OpenPage, steps: number) {
  const at = stack.value.indexOf(page)
  if (at < 1) return
  if (page.shown) slide(page)
  commit(stack.value.filter((_, index) => index === 0 || index > at || index <= at - steps))
}

function replace(old: OpenPage, url: string, given?: unknown) {
  if (old.closed) return
  if (old.row.isTabBar) return void old.open(url, given)
  const page = admit(url, given)
  if (!page || openAsLowest(page)) return
  if (old.shown) slide()
  commit(stack.value.map((other) => (other === old ? page : other)))
}

function followLink(url: string) {
  const { path } = parseRoute(url)
  const row = rowOf(path)
  if (!row) return
  const allowed = row.signIn ? false : row.link
  const target = allowed === undefined ? url : allowed && narrowTo(allowed, url)
  if (!target) return toast(NO_LINK)
  if (parseRoute(target).path !== path) toast(`${NO_LINK}，已转到相关记录`)
  void push(target, undefined, true)
}

/** The first page of a run; it passes no guard. */
export function startAt(url: string) {
  const page = createPage(url)
  if (page) relaunch(page)
}

/** Navigation for code that has no page of its own. */
export const $tab = {
  navigateTo: (url: string) => void push(url),
  redirectTo: (url: string) => topPage.value?.redirect(url),
  switchTab: (url: string) => void push(url),
  navigateBack: (steps = 1) => topPage.value?.back(steps),
  reLaunch(url: string) {
    const page = admit(url)
    if (page) relaunch(page)
  },
  /** A link from outside: it waits until the workbench is there, and opens on top of it. */
  openLink(url: string) {
    if (stack.value[0]?.row.isTabBar) {
      waitingLink = undefined
      followLink(url)
    } else if (!rowOf(parseRoute(url).path)?.signIn) waitingLink = url
  },
}

/** What lies over every page and is no dialog, such as the update prompt. */
export const appLayers = shallowReactive(new Set<Layer>())

/** How often the user can go back before leaving the app, plus one. */
export const depth = computed(
  () => stack.value.reduce((sum, page) => sum + 1 + page.layers.size, 0) + dialogs.value.length + appLayers.size,
)

/** The user's way back: bar arrow, back key, browser button, edge swipe. False when only leaving the app is left. */
export function goBack() {
  const page = topPage.value
  const dialog = dialogs.value.at(-1)
  const layer = [...(page?.layers ?? []), ...appLayers].at(-1)
  if (dialog) dialog.close('left')
  // The mask would stay over the page beneath, and what it waits for would reach nobody.
  else if (masks.size) toast(PLEASE_WAIT)
  else if (layer) layer.close()
  // The page beneath would show the old state, and a form opened anew could send the same again.
  else if (page?.sending) toast(PLEASE_WAIT)
  else if (!page || page.row.isQuit || page === stack.value[0]) return false
  else if (![...page.hooks.backPress].some((keeps) => keeps() === true)) page.back()
  return true
}
