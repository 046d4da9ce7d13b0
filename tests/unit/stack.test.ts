import { readdirSync } from 'node:fs'
import { beforeEach, expect, it, vi } from 'vitest'
import { guard } from '@/app/permission'
import { registry } from '@/app/registry'
import { confirm } from '@/platform/messages'
import { $tab, goBack, setUpPages, stack, startAt, topPage } from '@/platform/stack'
import { removeToken, setToken } from '@/utils/request'

const WORK = 'pages/work/index'
const LIST = 'pages/carMent/list'
const CAR = 'pages/carMent/detail'
const FORM = 'pages/carMent/carInfoUpt'

const paths = () => stack.value.map((page) => page.path)
function open(...routes: string[]) {
  for (const url of routes) $tab.navigateTo(url)
  return stack.value.slice(-routes.length) as [Open, Open, Open]
}
type Open = NonNullable<typeof topPage.value>

beforeEach(() => {
  void setToken('token')
  setUpPages({ rows: registry, defaultTitle: '', guard, load: async () => ({}) })
  startAt(WORK)
})

it('has a row for each screen, and a screen for each row', () => {
  const files = readdirSync('src/pages', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.vue'))
  expect(files.map((file) => `pages/${file.slice(0, -4)}`).sort()).toEqual(Object.keys(registry).sort())
})

it('gives an answer to the opener and to nobody else', async () => {
  const first = topPage.value!.open(LIST)
  const second = topPage.value!.open(CAR)
  topPage.value!.reply('for the list')
  goBack()
  expect([await first, await second]).toEqual([undefined, 'for the list'])
})

it('lets a page act on its own place only', () => {
  const [list, car, form] = open(LIST, CAR, FORM)
  void list.open(FORM)
  car.redirect(LIST)
  expect(paths()).toEqual([WORK, LIST, LIST, FORM])
  list.back()
  expect(paths()).toEqual([WORK, LIST, FORM])
  expect(form.shown).toBe(true)

  for (const closed of [list, car]) {
    closed.back(2)
    closed.redirect(CAR)
    closed.reply('late')
    void closed.open(CAR)
  }
  expect(paths()).toEqual([WORK, LIST, FORM])
  form.back(9)
  expect(paths()).toEqual([WORK])
})

it('opens nothing for an unknown route, and names it to the developer', async () => {
  await expect(topPage.value!.open('/pages/nowhere')).rejects.toThrow('/pages/nowhere')
  vi.stubEnv('DEV', false)
  for (const url of ['/pages/nowhere', 'constructor', 'https://a.example/']) {
    expect(await topPage.value!.open(url)).toBeUndefined()
    $tab.reLaunch(url)
  }
  vi.unstubAllEnvs()
  expect(paths()).toEqual([WORK])
})

it('keeps tab pages until the next relaunch, and never stacks them', () => {
  const work = topPage.value!
  open(LIST, 'pages/mine/index')
  expect(paths()).toEqual(['pages/mine/index'])
  $tab.switchTab(WORK)
  expect(topPage.value).toBe(work)
  $tab.reLaunch(WORK)
  expect(work.closed).toBe(true)
})

it.each([
  'index',
  'login',
  'contractSigning/index',
  'work/index',
  'repayment/message',
  'dataDoard/index',
  'mine/index',
])('leaves the app from pages/%s', (route) => {
  open(LIST, `pages/${route}`)
  expect(goBack()).toBe(false)
})

it('goes back through dialog, popup and a page that refuses, in this order', async () => {
  const [form] = open(FORM)
  const steps: string[] = []
  const popup = { close: () => steps.push('popup') && form.layers.delete(popup) }
  form.layers.add(popup)
  form.hooks.backPress.add(() => steps.push('asked') === 2)
  const question = confirm('?')

  goBack()
  expect(await question).toBe(false)
  goBack()
  goBack()
  expect([steps, form.closed]).toEqual([['popup', 'asked'], false])
  goBack()
  expect(form.closed).toBe(true)
})

it('answers no to a question whose page is covered', async () => {
  const question = confirm('?')
  open(LIST)
  expect(await question).toBe(false)
})

it.each(['login', 'weixinLogin/verifyLogin?phone=1', 'contractSigning/index'])('holds no link to pages/%s', (link) => {
  $tab.reLaunch('pages/login')
  $tab.openLink(`/pages/${link}`)
  $tab.reLaunch(WORK)
  expect(paths()).toEqual([WORK])
})

it('turns a user without a session back to sign-in, and keeps a link until the workbench is there', () => {
  void removeToken()
  open(LIST)
  $tab.openLink(`/${CAR}?carId=1`)
  open('/pages/common/webview/index?url=x')
  expect(paths()).toEqual(['pages/login', 'pages/common/webview/index'])

  void setToken('token')
  $tab.reLaunch('pages/contractSigning/index')
  expect(paths()).toEqual(['pages/contractSigning/index'])
  $tab.reLaunch(WORK)
  expect([paths(), topPage.value!.query]).toEqual([[WORK, CAR], { carId: '1' }])
})
