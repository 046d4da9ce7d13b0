// Each imports only what stands after it.
const layers = 'app pages areas components composables store api codes utils platform styles'.split(' ')
/**
 * Order carries meaning here: an area may import itself and the areas after it, so `reviews` may
 * reach all of them and `picking` no other. A new folder under areas needs a place in this list,
 * or the catch-all entry for the layer forbids it every area.
 */
export const areas =
  `reviews dashboard services offlineTasks eAccounts dealers transfers groupPurchase presale purchase books
  receipts collections payments fees orders stock audit workbench messages account help versions partners staff
  session forms photos viewers picking`.split(/\s+/)

/** Forbids a folder, but for some of its files or subfolders. */
const allBut = (folder, names, message) => ({
  group: [`@/${folder}/**`, ...names.flatMap((name) => [`!@/${folder}/${name}`, `!@/${folder}/${name}/**`])],
  message,
})

/**
 * The two shared layers below may take these four names from `api` and nothing else of it.
 */
const noBusiness = allBut('api', ['lookups', 'forms', 'recognition', 'session'], 'Business belongs in an area.')
const ofLayer = {
  pages: [{ group: ['./**', '@/pages/**'], message: 'No page imports a page: what two need moves down.' }],
  areas: [allBut('areas', [], 'This area has no place in the order of areas yet (oxlint.config.mjs).')],
  components: [noBusiness],
  composables: [noBusiness],
}

/** The last entry that matches a file holds alone, so each carries the rules of its layer. */
function restrict(folder, layer, own = ofLayer[layer] ?? []) {
  // For `components` this gives app, pages and areas, each then forbidden whole; for `app` it is
  // empty.
  const above = layers.slice(0, layers.indexOf(layer))
  const patterns = [
    { group: ['../**', './../**'], message: 'Other folders are imported by @/.' },
    ...above.map((name) => allBut(name, [], 'Imports point down the list of layers, never up.')),
    ...own,
  ]
  return { files: [`src/${folder}/**`], rules: { 'no-restricted-imports': ['error', { patterns }] } }
}

export default {
  plugins: ['typescript', 'unicorn', 'oxc', 'vue', 'import'],
  categories: { correctness: 'error' },
  rules: { 'typescript/no-explicit-any': 'error', 'import/no-cycle': 'error' },
  ignorePatterns: ['src/components.d.ts'],
  overrides: [
    ...layers.map((layer) => restrict(layer, layer)),
    ...areas.map((area, place) =>
      restrict(`areas/${area}`, 'areas', [
        allBut('areas', areas.slice(place), 'An area imports only the areas after it (oxlint.config.mjs).'),
      ]),
    ),
    { files: ['src/**'], rules: { 'no-console': 'error' } },
  ],
}
