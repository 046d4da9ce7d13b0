import { expect, test } from 'vitest'
import { parse } from 'vue/compiler-sfc'

type Root = NonNullable<NonNullable<ReturnType<typeof parse>['descriptor']['template']>['ast']>
type Tag = Extract<Root['children'][number], { tagType: unknown }>

/** These take Enter or Space as they are. */
const OPERABLE = ['button', 'a', 'input', 'textarea', 'van-button', 'van-checkbox', 'van-switch']

const tagsIn = (parent: Root | Tag) => parent.children.filter((child): child is Tag => 'tagType' in child)
const allTags = (parent: Root | Tag): Tag[] => tagsIn(parent).flatMap((tag) => [tag, ...allTags(tag)])
const has = (tag: Tag, written: RegExp) => tag.props.some((prop) => written.test(prop.loc.source))
const plain = (name: string) => name.replaceAll('-', '').toLowerCase()

/** Each "file:line" that takes a tap which no key can give. */
function outOfReach(sources: Record<string, string>) {
  const files = Object.entries(sources).map(([path, source]) => {
    const { template, scriptSetup } = parse(source).descriptor
    return { path, root: template?.ast, script: scriptSetup?.content ?? '' }
  })

  function operable(tag: Tag): boolean {
    if (OPERABLE.includes(tag.tag) || has(tag, /^(tabindex="0"|:tabindex=|data-pointer-only)/)) return true
    const components = files.filter(({ path }) => plain(path).endsWith(`/${plain(tag.tag)}.vue`))
    // A component that reports clicks itself answers for them in its own template; any other passes them to its root.
    return components.some(({ script, root }) => /\b(click|onClick\?):/.test(script) || tagsIn(root!).every(operable))
  }

  // `.self` marks a shade, for which there is Escape.
  const takesTap = (tag: Tag) => has(tag, /^(@|v-on:)click(?![\w.]*\.self)(\.\w+)*=/)
  return files.flatMap(({ path, root }) =>
    (root ? allTags(root) : [])
      .filter((tag) => takesTap(tag) && !operable(tag))
      .map((tag) => `${path}:${tag.loc.start.line}`),
  )
}

test('whatever takes a tap is a button or has tabindex="0"', () => {
  const sources = import.meta.glob<string>('@/**/*.vue', { query: '?raw', import: 'default', eager: true })
  expect(Object.keys(sources)).toContain('/src/pages/login.vue')
  expect(outOfReach(sources)).toEqual([])
})

test.each([
  ['<div><p @click.stop="go" /></div>', true],
  ['<div tabindex="-1" @click="go" />', true],
  ['<plain-card @click="go" />', true],
  ['<van-icon @click="go" />', true],
  ['<plain-card tabindex="0" @click="go" />', false],
  ['<button-card @click="go" />', false],
])('%s is out of reach: %s', (template, found) => {
  const sources = {
    '/PlainCard.vue': '<template><article /></template>',
    '/ButtonCard.vue': '<template><button /></template>',
    '/screen.vue': `<template>${template}</template>`,
  }
  expect(outOfReach(sources)).toEqual(found ? ['/screen.vue:1'] : [])
})
