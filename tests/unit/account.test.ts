/*
 * Checks form validation and the geometry of picture cropping against worked examples. The rule
 * tables pass a form to ruleFault and expect a message, or undefined for a valid value. The crop
 * tests take the first cut or placement in a frame of 400 and feed it to the move functions.
 */
import { expect, test } from 'vitest'
import { dragHandle, firstCut, firstPlacement, LEAST_BOX, moveBox, movePicture } from '@/areas/account/crop'
import { passwordRules, profileRules } from '@/areas/account/rules'
import { ruleFault } from '@/composables/useChecks'

const LENGTH = '长度在 8 到 32 个字符'
const MIX = '密码必须包含字母和数字'

// Lengths of 7 and 33 fail while 8 passes; Chinese characters count towards the length but not as
// letters.
test.each([
  ['', '新密码不能为空'],
  ['abcdef1', LENGTH],
  [`${'a'.repeat(32)}1`, LENGTH],
  ['abcdefgh', MIX],
  ['12345678', MIX],
  ['密码密码1234', MIX],
  ['abcdefg1', undefined],
  ['1 &=+%#A', undefined],
])('the new password "%s"', (newPassword, fault) => {
  const form = { oldPassword: 'x', newPassword, confirmPassword: newPassword }
  expect(ruleFault(passwordRules, 'newPassword', form)).toBe(fault)
})

test.each([
  [undefined, '邮箱地址不能为空'],
  ['  ', '邮箱地址不能为空'],
  ['zhou@example', '请输入正确的邮箱地址'],
  ['zhou qihang@example.com', '请输入正确的邮箱地址'],
  ['zhou.q+cars@mail.example.cn ', undefined],
])('the e-mail address "%s"', (email, fault) => {
  expect(ruleFault(profileRules, 'email', { email })).toBe(fault)
})

const SIDE = 400

test('the crop box stops at the frame and keeps its size', () => {
  // The first cut is 50 on each side: 50 - 300 stops at 0 and the opposite cut takes the rest, so
  // the pair still adds up to 100.
  expect(moveBox(firstCut(SIDE), { x: -300, y: 20 })).toEqual({ cutL: 0, cutR: 100, cutT: 70, cutB: 30 })
})

test.each([
  ['left', { x: 999, y: 30 }, { cutL: SIDE - 50 - LEAST_BOX }],
  ['top', { x: 30, y: -999 }, { cutT: 0 }],
  ['right', { x: -20, y: 30 }, { cutR: 70 }],
  ['corner', { x: 999, y: -999 }, { cutR: 0, cutB: SIDE - 50 - LEAST_BOX }],
] as const)('the %s handle moves only its own edges, within their limits', (handle, by, changed) => {
  expect(dragHandle(firstCut(SIDE), handle, by, SIDE)).toEqual({ ...firstCut(SIDE), ...changed })
})

test('a wide picture keeps its proportions, zooms about the fingers and never uncovers the frame', () => {
  const first = firstPlacement({ width: 2000, height: 1000 }, SIDE)
  expect(first).toEqual({ x: -200, y: 0, width: 800, height: 400 })

  const fingers = { x: 100, y: 300 }
  const zoomed = movePicture(first, fingers, fingers, 2, SIDE)
  // The left edge goes to 100 - (100 + 200) * 2 = -500, the top to 300 - 300 * 2 = -300.
  expect(zoomed).toEqual({ x: -500, y: -300, width: 1600, height: 800 })
  expect(movePicture(zoomed, fingers, { x: 999, y: -999 }, 0.1, SIDE)).toEqual({ ...first, x: 0 })
})
