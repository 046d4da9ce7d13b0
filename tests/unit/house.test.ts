// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { createServer, preview, type InlineConfig } from 'vite'
import { expect, onTestFinished, test } from 'vitest'
import { faults } from '../../sample/kit/app'
import { sampleBackEnd } from '../../sample/kit/vitePlugin'
import { foundInSources } from '../../scripts/sources'

/** A throwaway project with these files of ours, and some of its own. */
function project(ours: string[], own: Record<string, string>) {
  const root = mkdtempSync(join(tmpdir(), 'house-'))
  // Registered before the copying, so the folder is removed even when a later step throws.
  onTestFinished(() => rmSync(root, { recursive: true }))
  for (const name of ours) cpSync(name, join(root, name), { recursive: true })
  for (const [name, text] of Object.entries(own)) {
    // writeFileSync creates no folders, so the parent is made first; recursive also accepts one
    // that exists.
    mkdirSync(dirname(join(root, name)), { recursive: true })
    writeFileSync(join(root, name), text)
  }
  return root
}

test('the linter holds the order of layers and of areas', () => {
  // Orders may import from stock but not the reverse, and a relative path is refused just as the
  // alias is. The folder areas/unlisted may neither import from another area here nor be imported
  // by one.
  const cases: [folder: string, target: string, allowed: boolean][] = [
    ['areas/orders', '@/areas/stock/rows', true],
    ['areas/reviews/panels', '@/areas/reviews/rows', true],
    ['areas/reviews/panels', '@/areas/fees/cards/Payee.vue', true],
    ['areas/stock', '@/areas/orders/rows', false],
    ['areas/stock/cards', '@/areas/orders/cards/Order.vue', false],
    ['areas/stock', '../orders/rows', false],
    ['areas/stock', '@/pages/login.vue', false],
    ['areas/stock', '@/areas/unlisted/rows', false],
    ['areas/unlisted', '@/areas/picking/rows', false],
    ['pages/fees', '@/areas/reviews/rows', true],
    ['pages/fees', './detail.vue', false],
    ['components/car-x', '@/api/lookups', true],
    ['components/car-x', '@/api/lookups/banks', true],
    ['components/car-x', '@/api/orders', false],
    ['components/car-x', '@/api/stock/cars', false],
    ['composables', '@/api/orders', false],
    ['platform', '@/utils/request', false],
  ]
  // The index in the file name ties a line of the linter's output back to its case.
  const files = cases.map(([folder, target], at) => [
    `src/${folder}/case${at}.vue`,
    `<script lang="ts">\nimport it from '${target}'\nexport default it\n</script>`,
  ])
  const cwd = project(['oxlint.config.mjs'], Object.fromEntries(files))
  // The binary is given by its full path, since the throwaway project has no node_modules; cwd
  // points the linter at that project's src.
  const lint = spawnSync(resolve('node_modules/.bin/oxlint'), ['-c', 'oxlint.config.mjs', '-f', 'unix'], { cwd })
  const refused = (at: number) => new RegExp(`case${at}\\.vue.*no-restricted-imports`).test(String(lint.stdout))

  expect(cases.map(([folder, target], at) => [folder, target, !refused(at)])).toEqual(cases)
  // Exit status 1 means that the linter ran and found errors.
  expect(lint.status).toBe(1)
})

test('every Vant control in use has its style sheets', () => {
  const controls = foundInSources(/<van-([a-z-]+)/g)
  // A control's style/index.mjs imports its own sheet as ../index.css and those it builds on by
  // folder. Writing the control's name into its own path lets one pattern match both: for button,
  // ../index.css becomes button/index.css.
  const needed = controls.flatMap(
    (name) =>
      readFileSync(`node_modules/vant/es/${name}/style/index.mjs`, 'utf8')
        .replace('../index.css', `${name}/index.css`)
        .match(/[a-z-]+\/\w+\.css/g) ?? [],
  )
  const sheets = readFileSync('src/styles/vant.css', 'utf8')
  // The icon sheet is left out because the next test keeps the controls from drawing a glyph.
  const missing = [...new Set(needed)]
    .filter((sheet) => sheet !== 'icon/index.css')
    .map((sheet) => `@import 'vant/es/${sheet}';`)
    .filter((line) => !sheets.includes(line))

  expect(needed).toContain('button/index.css')
  expect(missing, 'to be added to src/styles/vant.css').toEqual([])
})

test('no Vant control asks for a glyph of the icon font, which would be a solid square', () => {
  // These draw one unless the slot is filled.
  const slots: Record<string, string> = { search: '#left-icon', uploader: '#default', step: '#active-icon' }
  // The class after the name makes it end there, so image does not also catch image-preview.
  const always = /^<van-(icon|rate|back-top|cascader|calendar|collapse-item|image|share-sheet|action-sheet)[\s/>]/
  const byProp = /\s:?(closeable|is-link|left-arrow|icon|(left|right|clear|close|active|inactive|finish)-icon)[\s=/>]/
  const byMode = /^<van-notice-bar.*\s:?mode=/s

  // A tag, with what follows it up to the next control or its own end.
  const uses = foundInSources(/(<van-[a-z].*?)(?=<\/?van-|$)/gs)
  // Takes the tag up to the first > outside quotes, then drops the quoted values, so that a prop
  // name inside a value does not count: title="a > b" is-link is reduced to title= is-link.
  const tagOf = (use: string) => /^(?:"[^"]*"|[^">])*>/.exec(use)![0].replace(/"[^"]*"/g, '')
  const squares = uses.filter((use) => {
    const slot = slots[/[a-z-]+/.exec(use.slice(5))![0]]
    // The slot is looked for in the whole use, as its template stands after the opening tag.
    return [always, byProp, byMode].some((asks) => asks.test(tagOf(use))) || (slot && !use.includes(slot))
  })

  expect(uses.some((use) => use.startsWith('<van-search'))).toBe(true)
  expect(squares.map(tagOf), 'give it a car-icon in its slot').toEqual([])
})

test('every sample file loads', () => {
  expect(faults).toEqual(new Map())
})

test('a broken sample file costs the development server its own answers, and stops a preview', async () => {
  // Each route file pushes its name into the shared array on loading and answers with that array,
  // so a reply shows which files were loaded and that they share one kinds.
  const answering = (name: string) => `import { Hono } from 'hono'
    import { kinds } from '../world/kinds'
    kinds.push('${name}')
    export const open = new Hono().get('/${name}', (c) => c.json(kinds))`
  const root = project(['sample/kit', 'node_modules/hono'], {
    'sample/world/kinds.ts': 'export const kinds = []',
    'sample/a/first.ts': answering('first'),
    'sample/b.ts': 'export default new Hono(.get(',
    'sample/c/last.ts': answering('last'),
  })
  const config: InlineConfig = { root, configFile: false, logLevel: 'silent', plugins: [sampleBackEnd({})] }
  const server = await (await createServer({ ...config, server: { port: 0, watch: null } })).listen()
  onTestFinished(() => server.close())

  const ask = async (name: string) => (await fetch(`${server.resolvedUrls!.local[0]}api/${name}`)).json()
  // Finding 'last' in both replies proves that the broken b.ts between the two did not stop the
  // loading.
  expect(await Promise.all([ask('first'), ask('last')])).toEqual([
    ['first', 'last'],
    ['first', 'last'],
  ])
  // The preview must refuse to start, and its error must name the broken file.
  await expect(preview({ ...config, preview: { port: 0 } })).rejects.toThrow('/sample/b.ts')
}, 30_000)
