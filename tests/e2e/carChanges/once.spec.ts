/*
 * Runs a table of bookings through the same course: fill the form, lose the answer to the
 * submission, submit again, and expect one request in total. On the second try the app must
 * recognise its earlier booking in what is stored, even if letters, blanks or line breaks differ
 * there. An entry in the table says how its form is filled and, if needed, what the lookup
 * returns. A last test checks how a quick entry is looked up.
 */
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { backTo, bodies, input, OFFLINE, pick, success, tapTo, told } from '../../support/steps'

const { carId, carOrderNo } = CAR.showpiece
const KEYS = `carId=${carId}&carOrderNo=${carOrderNo}`
const STATUS = 'pages/carMent/footer/inventSts'
const ENTRY = 'pages/carFastEnter/index'
const REMARK = 'pages/fromH5/index'
/**
 * In small letters, while the list below answers in capitals, so a plain comparison of the two
 * would miss the car and book it twice.
 */
const VIN = 'lmc3a8b26n0777003'
const MEMO = '左后轮胎待更换\n'

/**
 * One row of the table below: the page to open, how to fill it, and the request that may go out
 * once.
 */
interface Booking {
  open: string
  /** What its company lacks. */
  lacks?: string
  fill(app: App): Promise<unknown>
  button?: string
  endpoint: string
  /** Where the app looks for it, and what it finds. */
  found?: [endpoint: string, data: object]
}

const bookings: Record<string, Booking> = {
  'a change of the location alone': {
    open: `${STATUS}?${KEYS}`,
    lacks: '~approval',
    async fill(app) {
      await tapTo(app, app.row('库位'), 'pages/carMent/storeLocationStatus')
      await tapTo(app, '展厅', STATUS)
    },
    endpoint: '/inventoryStsFlow',
  },
  'a remark on the status alone': {
    open: `${STATUS}?${KEYS}`,
    lacks: '~approval',
    // The blank at the end is part of the case: the remark has to be recognised whether or not the
    // blank is kept.
    fill: (app) => input(app, '备注内容').fill('已移至展厅门口 '),
    endpoint: '/inventoryStsFlow',
  },
  'photos of the status alone': {
    open: `${STATUS}?${KEYS}`,
    lacks: '~approval',
    async fill(app) {
      await tapTo(app, app.button(/添加图片/), 'pages/common/uploadImg')
      await pickFiles(app.button('添加图片'), photo(1))
      await expect(app.button('查看图片')).toHaveCount(1)
      await backTo(app, STATUS)
    },
    endpoint: '/inventoryStsFlow',
  },
  'a memo that ends in a line break': {
    open: `pages/carMent/footer/enterRemark?${KEYS}`,
    async fill(app) {
      await pick(app, '备注项名称', '整备')
      await input(app, '备注内容').fill(MEMO)
    },
    endpoint: '/order/carMemo',
    found: ['/inventoryDetailQuery', { carMemoVos: [{ id: 1, carMemoContent: MEMO }] }],
  },
  'a storage location that ends in a blank': {
    open: `pages/carMent/storeLocation?${KEYS}`,
    fill: (app) => input(app, '新增：').fill('二号展台 '),
    endpoint: '/position/add',
  },
  'a car that the list writes in capitals': {
    open: ENTRY,
    fill: (app) => input(app, 'VIN码').fill(VIN),
    button: '提交',
    endpoint: '/quickEnter/submit',
    found: ['/inventoryListQuery', { content: [{ carId: 99, vinNo: VIN.toUpperCase() }], totalElements: 1 }],
  },
  'a remark on an order': {
    open: `${REMARK}?val=SELL_REMARK_PARM&update=true&carOrderNo=${carOrderNo}`,
    fill: (app) => input(app, '随车赠品').fill('行车记录仪'),
    button: '提交',
    endpoint: '/ordParam/update',
  },
}

for (const [name, { open, lacks = '', fill, button = '确定', endpoint, found }] of Object.entries(bookings)) {
  test(`${name} is booked once, though its answer is lost`, async ({ app }) => {
    // The exact name keeps the one-character label from matching longer ones that contain it.
    const answered = (label: string) => app.dialog.getByRole('button', { name: label, exact: true })
    await app.start(open, `admin${lacks}`)
    await fill(app)
    // Counting starts after the form is filled, so that only submissions are in the list.
    const sent = app.sent(endpoint)
    await app.loseAnswer(endpoint)
    await app.button(button).click()
    // This form asks for confirmation before it sends, so the first try needs one more tap.
    if (open.startsWith(REMARK)) await answered('确定').click()
    await told(app, OFFLINE)

    // Put in place only after the first try, so that a lookup made before it doesn't already find
    // the booking.
    if (found) await app.page.route(`**${found[0]}`, (route) => route.fulfill({ json: success(found[1]) }))
    await app.button(button).click()
    const route = open.split('?')[0]!
    // Which questions come up, and how many, depends on the booking. The block answers whatever is
    // showing and repeats until the route has changed; the short timeout keeps each round brief.
    await expect(async () => {
      for (const label of ['是', '确定']) if (await answered(label).isVisible()) await answered(label).click()
      await expect(app.screen).not.toHaveAttribute('data-route', route, { timeout: 100 })
    }).toPass()
    // Leaving the page alone isn't enough, as a second booking would also lead there.
    expect(sent).toHaveLength(1)
  })
}

test('a lost quick entry is searched by the end of its VIN', async ({ app }) => {
  await app.start(ENTRY)
  await input(app, 'VIN码').fill(VIN)
  const asked = app.sent('/inventoryListQuery')
  await app.loseAnswer('/quickEnter/submit')
  await app.button('提交').click()
  await told(app, OFFLINE)
  await app.button('提交').click()
  await app.answer('是')
  // The last six characters, "777003", are digits, so the search doesn't depend on how the letters
  // were written.
  expect(bodies(asked)).toMatchObject([{ vinNo: VIN.slice(-6) }])
})
