import type { Locator } from '@playwright/test'
import type { App } from '../../support/app'
import { face, rows } from '../../support/steps'

export type Query = Record<string, string | number>
/** The name of a button or the label of a row, or any other step. */
export type Step = string | RegExp | ((app: App) => Locator | Promise<unknown>)

/** How a screen is reached: by a link with this query, or by steps from its opener. */
export interface Way {
  query?: Query
  /** Reached by its own row, unless there is a query. */
  opener?: string
  steps?: Step[]
  /** The screen is nothing but a wait. */
  waits?: true
  /** It only hands on to this screen. */
  becomes?: string
  /** It has no content of its own, or no screen gives it any: this is the text under its empty picture. */
  onlySays?: string
  /** It lays itself out for the phone on which it is opened, so it is opened anew on the small one. */
  measuresOnce?: true
}

export interface Group {
  /** `admin` unless named; `null` is nobody. */
  account?: string | null
  /** By route, without "pages/". */
  screens: Record<string, Way>
}

export const link = (query: Query = {}, ...steps: Step[]): Way => ({ query, steps })

export function from(opener: string | [route: string, query: Query], ...steps: Step[]): Way {
  return typeof opener === 'string' ? { opener, steps } : { opener: opener[0], query: opener[1], steps }
}

export const field = (label: string) => (app: App) => face(app, label)
export const row = (label: string) => (app: App) => app.row(label)
export const firstRow = (app: App) => rows(app).first()
