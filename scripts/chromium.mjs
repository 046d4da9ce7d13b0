// Finds the machine's own Chromium. As a command it prints the path, or fails when there is none.
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const wholeBrowsers = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const folders = (process.env.PATH ?? '').split(delimiter)

const launching = (names) => ({
  executablePath: [
    process.env.CHROMIUM_PATH,
    ...names.flatMap((name) => folders.map((folder) => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ].find((path) => path && existsSync(path)),
  args: ['--disable-gpu', '--disable-quic'],
})

/** The tests take the shell made for them where there is one: it needs less than half the processor time. */
export const launchOptions = launching(['chromium-headless-shell', ...wholeBrowsers])
/** Measurements are only worth something in the browser that users have. */
export const wholeBrowser = launching(wholeBrowsers)

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const { executablePath } = process.argv[2] === '--whole-browser' ? wholeBrowser : launchOptions
  if (executablePath) console.log(executablePath)
  else process.exitCode = 1
}
