import { relative } from 'node:path'
import { normalizePath, type Rolldown } from 'vite'
import { areas } from '../oxlint.config.mjs'

const inProject = (file: string) => normalizePath(relative('.', file))
const files = (pattern: RegExp) => (file: string) => pattern.test(inProject(file))
const areaOf = (file: string) => /^src\/areas\/(\w+)/.exec(inProject(file))?.[1]

const belowAreas = files(/^src\/(?!pages|areas)|node_modules\/(@?vant|dayjs|@phosphor-icons)\//)
// The small areas that all others stand on would each cost a screen two more requests.
const lowAreas = new Set<string | undefined>(areas.slice(areas.indexOf('audit')))

// What two screens share imports nothing but what they share too, so nothing needs taking along.
const shared = { minShareCount: 2, includeDependenciesRecursively: false }

/**
 * The files of the build, in the order in which the app needs them. A module goes to the first group that takes it,
 * so a file imports only earlier ones, and an area's only those of the areas after it: there is no circle.
 * What one screen alone uses stays with that screen, and a package that is loaded by `import()` stays apart.
 */
export const chunkGroups: Rolldown.CodeSplittingGroup[] = [
  { name: 'start', tags: ['$initial'] },
  { name: 'push', test: files(/^src\/(app|platform\/standIns)\/push\.ts/) },
  { name: 'workbench', test: files(/^src\/(pages\/work\/index\.vue|styles\/icons\.ts)/) },
  { name: 'common', test: (file) => belowAreas(file) || lowAreas.has(areaOf(file)), ...shared },
  { name: areaOf, debugName: 'areas', ...shared },
]
