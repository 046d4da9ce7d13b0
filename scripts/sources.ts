import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** What the first group of `pattern` finds in the app's code. It reads text, so a half-written file does no harm. */
export function foundInSources(pattern: RegExp) {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((name) =>
    /(?<!\.d)\.ts$|\.vue$/.test(name),
  )
  const found = files.flatMap((name) => [...readFileSync(join('src', name), 'utf8').matchAll(pattern)])
  return [...new Set(found.map((match) => match[1]!))].sort()
}

/** The scripts that the app imports from its dependencies, as it names them: `dayjs`, `echarts/core`. */
export function packagesInUse() {
  const packages = Object.keys(JSON.parse(readFileSync('package.json', 'utf8')).dependencies)
  return foundInSources(/(?:from |import[ (]\s*)'([^'?]+)(?<!\.css|\.svg)'/g).filter((path) =>
    packages.some((name) => `${path}/`.startsWith(`${name}/`)),
  )
}
