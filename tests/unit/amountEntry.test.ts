/*
 * Checks how amounts are typed, pasted, entered on a keypad, displayed and compared with a limit.
 * Typing and keypad rows are replayed one character at a time, each result being the input of the
 * next step, so they also cover the half-written states in between. Text that cannot be read as
 * one clear amount is expected to stay visible instead of turning into another number.
 */
import { expect, test } from 'vitest'
import {
  AMOUNT,
  exceeds,
  heldAmount,
  keypadStart,
  magnitudeOf,
  plainAmount,
  pressKey,
  typedAmount,
  type KeypadKey,
} from '@/utils/amountEntry'

const written = (typed: string) => [...typed].reduce((text, letter) => typedAmount(text + letter), '')

test.each([
  ['0012.999', '0012.99', true],
  ['.5', '.5', false],
  ['1,234,567.89', '1234567.89', true],
  ['300,50', '300,50', false],
  ['1,234,50', '1234,50', false],
  ['1.234.50', '1.23.50', false],
  ['-5', '-5', false],
  ['.', '.', false],
  ['0.', '0.', true],
])('typing %s leaves "%s", an amount: %s', (typed, left, isAmount) => {
  expect(written(typed)).toBe(left)
  expect(AMOUNT[0].test(left)).toBe(isAmount)
})

test.each([
  ['1,234', '1234'],
  [' ¥1,234,567.89 元', '1234567.89'],
  ['￥１，２３４。５', '1234.5'],
  ['12,34', '12,34'],
  ['0,850', '0,850'],
  ['1,234,5', '1,234,5'],
])('a copied "%s" reads "%s"', (written, plain) => expect(plainAmount(written)).toBe(plain))

test.each([
  [null, ''],
  ['99.99', ''],
  [-99, ''],
  [999, '百'],
  ['119500.00', '十万'],
  ['123456789012', '千亿'],
  ['1234567890123', ''],
])('the magnitude of %s is "%s"', (amount, word) => expect(magnitudeOf(amount)).toBe(word))

test.each([
  ['005', '5'],
  ['.05', '0.05'],
  ['5..1.', '5.1'],
  ['12.345<', '12.3'],
  ['7<<', '0'],
  ['123456789012.', '12345678901'],
  ['300,50', '300,50'],
  ['1,234,567', '1234567'],
])('the keys %s (< deletes) give %s', (keys, text) => {
  const pressed = [...keys].map((key) => (key === '<' ? 'backspace' : key) as KeypadKey | ',')
  expect(pressed.reduce(pressKey, '0')).toBe(text)
})

test.each([
  [undefined, '0'],
  ['0.00', '0'],
  [-20, '-20'],
  ['1,5', '1,5'],
  ['12.3800', '12.38'],
  [12.5, '12.5'],
  ['12.349', '12.349'],
  [0.1 + 0.7, '0.8'],
  ['.5', '0.50'],
])('from %s the keypad starts at %s', (amount, text) => expect(keypadStart(amount)).toBe(text))

test('a key does not cut a held amount that has too many decimals', () =>
  expect(pressKey('12.385', '1')).toBe('12.385'))

test.each([
  ['1234.5', '1,234.50'],
  [-20, '-20.00'],
  ['4280.5000', '4,280.50'],
  ['12.385', '12.385'],
  ['1,5', '1,5'],
  ['1-2', '1-2'],
])('a field that holds %s reads %s', (held, text) => expect(heldAmount(held)).toBe(text))

test.each([
  ['500.01', 500, true],
  ['500.', '500.00', false],
  ['90', '500', false],
  ['0.8', 0.1 + 0.7, false],
  ['1', 0, false],
  ['1', '', false],
])('%s over the limit "%s": %s', (amount, limit, over) => expect(exceeds(amount, limit)).toBe(over))
