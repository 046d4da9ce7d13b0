/*
 * Checks that learnInert supplies a working inert property where the engine has none.
 */
import { expect, test } from 'vitest'
import { learnInert } from '@/platform/inert'

test('what is inert keeps no focus, on an engine that never heard of it either', () => {
  Reflect.deleteProperty(HTMLElement.prototype, 'inert')
  learnInert()

  const form = document.body.appendChild(document.createElement('form'))
  const input = form.appendChild(document.createElement('input'))
  const takesFocus = () => {
    input.focus()
    return document.activeElement === input
  }
  expect(takesFocus()).toBe(true)
  form.inert = true
  // Setting inert must itself take away the focus that the input already holds.
  expect(document.activeElement).not.toBe(input)
  expect(takesFocus()).toBe(false)
  form.inert = false
  expect(takesFocus()).toBe(true)
})
