import type { Route } from '@playwright/test'
import type { App } from '../../support/app'
import { asksForData, type Inspector } from './inspector'

/** All that a screen asks beyond the record or list that it is about: kept waiting, and then failed. */
export class SideRequests {
  private held: Route[] = []
  private failing = false
  private readonly take = (route: Route) => {
    if (!asksForData(route.request())) return route.fallback()
    return this.failing ? route.abort() : void this.held.push(route)
  }

  constructor(
    private app: App,
    private inspector: Inspector,
  ) {}

  readonly hold = () => this.app.page.route(/\/api\//, this.take)

  /** Answers until the screen has something to read; the newest first, as a list asks for its choices before its rows. */
  async letRecordThrough(screen: string) {
    while (true) {
      await this.inspector.rest((request) => this.held.some((route) => route.request() === request))
      const text = await this.app.screen.locator('.scroller').innerText()
      const isOpen = (await this.app.screen.getAttribute('data-route')) === screen
      if (!this.held.length || (isOpen && text.replace(/加载中(\.\.\.)?/g, '').trim())) return
      await this.held.pop()!.continue()
    }
  }

  async fail() {
    this.failing = true
    await Promise.all(this.held.splice(0).map((route) => route.abort()))
    await this.inspector.rest()
  }

  readonly end = () => this.app.page.unroute(/\/api\//, this.take)
}
