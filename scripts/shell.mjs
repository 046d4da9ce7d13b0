import { readFileSync, writeFileSync } from 'node:fs'

const RECORD = 'scripts/shell.json'
const read = (file) => JSON.parse(readFileSync(file, 'utf8'))

/** The plugins whose native half is in the shells. A patch of one adds no call that web files could make. */
const pluginsInUse = () =>
  Object.entries(read('package.json').dependencies)
    .filter(([name]) => read(`node_modules/${name}/package.json`).capacitor)
    .map(([name, version]) => `${name} ${version.replace(/\.\d+$/, '')}`)

/** The oldest version whose shells have all the plugins in use; none if no shells with them have been made. */
export function oldestShell() {
  const { version, plugins } = read(RECORD)
  return String(plugins) === String(pluginsInUse()) ? version : undefined
}

/** Notes the version of shells with other plugins than before. False if phones could mistake older ones for them. */
export function recordShell() {
  if (oldestShell()) return true
  const { version } = read('package.json')
  const isNewer = version !== read(RECORD).version
  writeFileSync(RECORD, `${JSON.stringify({ version, plugins: pluginsInUse() }, null, 2)}\n`)
  return isNewer
}
