import type { AppVersionRow } from '@/api/versions'

export const isVersion = (text: string) => /^\d+(\.\d+){2,3}$/.test(text)

const versionOfFile = /\d+(\.\d+){2,3}(?=\.wgt)/

/** A copy of the row that names `version`, also in its package's file name. */
export function movedTo(version: string, row: AppVersionRow): AppVersionRow {
  if (!row.verUrl) return { ...row, version }
  const place = versionOfFile.test(row.verUrl) ? versionOfFile : /(?=\.wgt)/
  return { ...row, version, verUrl: row.verUrl.replace(place, version) }
}
