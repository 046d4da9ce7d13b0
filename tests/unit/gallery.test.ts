/*
 * Compares the component folders with the tags used on the gallery's shelves and reports
 * components without one.
 */
import { expect, test } from 'vitest'

test('every shared component stands on a shelf of the gallery', () => {
  const shelves = import.meta.glob<string>('@/app/gallery/shelves/*.vue', {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  const tags = new Set(Object.values(shelves).flatMap((shelf) => shelf.match(/(?<=<)[\w-]+/g) ?? []))
  const names = Object.keys(import.meta.glob('@/components/*/*.vue')).flatMap(
    (file) => /\/([\w-]+)\/\1\.vue$/.exec(file)?.[1] ?? [],
  )
  // Guards against an empty glob, with which the next check would pass.
  expect(names).toContain('car-form-dynamic')
  expect(names.filter((name) => !tags.has(name))).toEqual([])
})
