/*
 * Drives the collection pages in a browser and checks both what the user sees and which requests
 * leave the page. A test starts recording an endpoint with `app.sent`, acts on the page, then
 * compares the recorded bodies with an exact list, so a repeated or superfluous request fails it
 * as surely as a wrong field. Recording has to begin before the action that sends. Answers are
 * held, lost or replaced along the way to show that late, failed or repeated calls neither book
 * money twice nor leave a former code or amount in view. Payment codes are compared as pictures,
 * by `showsCode`.
 */
import QRCode from 'qrcode'
import { childId, COLLECTION, numberOf } from '../../sample/collections/seeds'
import { RECEIPT } from '../../sample/presale/numbers'
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { fillArrival, tapUntil } from '../support/errands'
import { photo } from '../support/files'
import {
  backTo,
  bodies,
  bodyOf,
  face,
  input,
  keyIn,
  qrCode,
  rows,
  sheet,
  success,
  tab,
  tapTo,
  told,
  turn,
  value,
} from '../support/steps'

const LIST = 'pages/collectionMent/collList/index'
const FORM = 'pages/collectionMent/collAdd/index'
const DETAIL = 'pages/collectionMent/collDetail/index'
/**
 * Stands in for an arrival time that is only known at run time; the format is still checked to the
 * second.
 */
const MOMENT = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)
const [MERCHANT, OTHER_MERCHANT] = ['898320555210036', '898320555210072']
const WAITING = childId(COLLECTION.partlyPaid, 3)

const categoryList = ['SELL', 'SELL_006']
/**
 * The complete filter that the list sends while nothing is chosen. Bodies are compared key by key,
 * so a field added to the page's query has to be added here too. Tests override single lists by
 * spreading this first and their own value after it.
 */
const FILTER = {
  stsList: ['U', 'S', 'RS', 'RP', 'CS', 'P'],
  modTypList: [],
  supplyStatusList: [],
  relatedContractFlgList: [],
  startTotalAmount: '',
  endTotalAmount: '',
  carBrand: '',
  vinNo: '',
  startCrateTime: '',
  endCreateTime: '',
  startFinTime: '',
  endFinTime: '',
  startMileage: '',
  endMileage: '',
}

const keysOf = (id: number) => ({ id, bizNo: numberOf(id) })
/**
 * The body of the chosen payment tab. A count of zero is how the tests state that a collection can
 * no longer be paid from the page.
 */
const panel = (app: App) => app.screen.getByRole('tabpanel')

/** Reads the picture in view, module by module. */
async function showsCode(app: App, text: string) {
  // The expected modules are computed from the text itself. The correction level must equal the
  // one the page draws with: another level gives a different pattern for the same text.
  const { size, data } = QRCode.create(text, { errorCorrectionLevel: 'H' }).modules
  // Runs inside the page, where variables of the test don't exist; that is why the module count is
  // handed over as an argument.
  const read = () =>
    qrCode(app).evaluate(async (image: HTMLImageElement, count) => {
      // Without this wait the width could still be 0 and nothing would be drawn on the canvas.
      await image.decode()
      const width = image.naturalWidth
      const canvas = new OffscreenCanvas(width, width).getContext('2d')!
      canvas.drawImage(image, 0, 0)
      const pixels = canvas.getImageData(0, 0, width, width).data
      // Looks at the red byte alone, which is enough for a black and white picture. Each pixel
      // takes four bytes, hence the factor. The result is 0 or 1, as in the expected data.
      const dark = (x: number, y: number) => Number(pixels[(Math.floor(y) * width + Math.floor(x)) * 4]! < 128)
      let margin = 0
      // Walks down the diagonal to the first dark pixel. The corner module of a QR code is dark,
      // so this gives the width of the white border, taken to be the same on all four sides.
      while (!dark(margin, margin)) margin++
      // Gives the pixel at the centre of a module, where blurred edges don't matter. With a width
      // of 290, a border of 20 and 25 modules, a module is 10 wide: module 0 is read at 25 and
      // module 24 at 265.
      const middle = (module: number) => margin + ((module + 0.5) * (width - 2 * margin)) / count
      // Goes row by row, the order of the expected data. With 25 modules a side, position 26 is
      // column 1 of row 1.
      return Array.from({ length: count ** 2 }, (_, at) =>
        dark(middle(at % count), middle(Math.floor(at / count))),
      ).join('')
    }, size)
  // Polled, because the picture may still be the former one when the first reading is taken.
  await expect.poll(read).toBe(data.join(''))
}

test('a quick collection is made once, its detail takes the form’s place, and the list holds it', async ({ app }) => {
  const [made, items] = [app.sent('/createOtherOrder'), app.sent('/feeDownList')]
  await app.start()
  await tapTo(app, /快捷收款/, LIST)
  await tapTo(app, '新增收款', FORM)
  // Tapped with an empty form first. The single body expected in `made` further down also proves
  // that this tap sent nothing.
  await app.button('去收款').click()
  await expect(app.toast).toHaveText('本次收款金额不能为空')

  await keyIn(app, face(app, '本次收款金额'), '736.5')
  await turn(app, face(app, '费用类型'), '车辆费用')
  await tapTo(app, face(app, '关联车辆'), 'pages/procurementPayment/payCheck/selectCar')
  await tapTo(app, new RegExp(CAR.overdue.carOrderNo), FORM)
  // This car is traded by a person, who is none of the receiving bodies.
  await expect(app.row('收款方')).toContainText('陆景行')
  await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
  await tapTo(app, '延保收入', FORM)
  expect(bodies(items)).toEqual([
    { catalogTyp: 'CAR_FEE', feeTyp: 'INCOME', pageNum: 1, pageSize: 100, qryFeeStsFlg: 'Y' },
  ])

  // Both taps land on the same button, yet exactly one request may be recorded.
  await app.doubleTap(app.button('去收款'))
  await app.isOn(DETAIL)
  await expect(app.title).toHaveText('收款中')
  const text = expect.any(String)
  expect(bodies(made)).toEqual([
    {
      payAmount: '736.5',
      payeeId: 21,
      feeTyp: 'CAR_FEE',
      carBrand: text,
      carOrderNo: CAR.overdue.carOrderNo,
      vinNo: text,
      traderName: '陆景行',
      traderTyp: 'P',
      feeNm: '延保收入',
      feeId: 226,
      payMode: '07',
    },
  ])

  await backTo(app, LIST)
  await expect(rows(app).first()).toContainText('收款中')
  await tapTo(app, rows(app).first(), DETAIL)
  await tab(app, '扫码收款').click()
  await expect(qrCode(app)).toBeVisible()
  await app.button('查询收款状态').click()
  await told(app, '收款中，还需收款736.50元')
  // The first query has just reported 736.50 as still due, so the query is repeated until the
  // title changes to success.
  await tapUntil(app.button('查询收款状态'), app.title.filter({ hasText: '收款成功' }))
  await backTo(app, LIST)
  await expect(rows(app).first()).toContainText(/收款成功.*736.50|736.50.*收款成功/)
})

test('a daily fee names no car, though its trading party stays, and is made once though its answer is lost', async ({
  app,
}) => {
  const made = app.sent('/createOtherOrder')
  await app.start(FORM)
  await keyIn(app, face(app, '本次收款金额'), '9')
  await turn(app, face(app, '费用类型'), '车辆费用')
  await tapTo(app, face(app, '关联车辆'), 'pages/procurementPayment/payCheck/selectCar')
  await tapTo(app, new RegExp(CAR.overdue.carOrderNo), FORM)
  // Leaving the car fee removes the car row and sets the car's brand and order number to null,
  // while the trader and the `vinNo` picked with the car are still sent.
  await turn(app, face(app, '费用类型'), '日常费用')
  await expect(app.row('关联车辆')).toHaveCount(0)
  await expect(app.row('收款方')).toContainText('陆景行')
  await turn(app, face(app, '收款方'), '澜舟二手车经纪有限公司')
  await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
  await tapTo(app, '车位转租', FORM)
  // Here the order is created and just the answer gets lost, so the page sees a network error
  // although the collection exists. The next tap finds it in the list and asks; answering yes
  // opens it without a second request.
  await app.loseAnswer('/createOtherOrder')
  await app.button('去收款').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await app.button('去收款').click()
  await expect(app.dialog).toContainText('9.00　车位转租')
  await app.answer('是')
  await app.isOn(DETAIL)
  await expect(value(app, '本次收款金额')).toHaveText('9.00')
  // Null has to be on the wire: the comparison would not accept a missing key in its place.
  const noCar = { carBrand: null, carOrderNo: null }
  const trader = { vinNo: expect.any(String), traderName: '陆景行', traderTyp: 'P' }
  expect(bodies(made)).toEqual([
    {
      ...noCar,
      ...trader,
      payAmount: '9',
      payeeId: 12,
      feeTyp: 'DAILY_FEE',
      feeNm: '车位转租',
      feeId: 261,
      payMode: '07',
    },
  ])
})

/**
 * Has the amount and the fee name that the form below submits, which is what makes the page ask
 * before it sends again.
 */
const itsLike = { content: [{ id: COLLECTION.dailyFee, totalAmount: 9, feeName: '车位转租' }] }
for (const [name, data, answer] of [
  ['after a question where the list holds its like', itsLike, '不是，重新提交'],
  ['at once where the list is empty, and comes as null', null, undefined],
] as const)
  test(`a request that never arrived is sent again, ${name}`, async ({ app }) => {
    const made = app.sent('/createOtherOrder')
    await app.start(FORM)
    await keyIn(app, face(app, '本次收款金额'), '9')
    await turn(app, face(app, '收款方'), '澜舟二手车经纪有限公司')
    await turn(app, face(app, '费用类型'), '日常费用')
    await tapTo(app, face(app, '费用项'), 'pages/collectionMent/collAdd/feeList')
    await tapTo(app, '车位转租', FORM)
    // Decides what the page finds when it looks for an earlier request of the same kind: one entry
    // in the first case, null in the second.
    await app.page.route('**/quickReceList', (route) => route.fulfill({ json: { code: '000000', data } }))
    await app.lose('/createOtherOrder')
    await app.button('去收款').click()
    await expect(app.toast).toBeVisible()
    await app.button('去收款').click()
    // In the second case no question may appear. An unexpected dialog would stay unanswered, and
    // the detail page would not be reached.
    if (answer) await app.answer(answer)
    await app.isOn(DETAIL)
    expect(made).toHaveLength(2)
  })

test('each panel shows its own code, made for the amount above it, and never a former one', async ({ app }) => {
  const opened = app.sent('/stdreceDetails')
  await app.start(`${DETAIL}?id=${COLLECTION.open}`)
  await expect(value(app, '账号')).toHaveText('8801 2025 0001 1009 001')
  await tab(app, 'POS收款').click()
  // The text ends with the amount in hundredths: 500000 for 5,000.00 here, 30000 once the amount
  // is changed to 300.
  await showsCode(app, 'POS90010036500000')

  // Keeps the answer for the POS code of 300 back while the user moves on to the scan tab. Until
  // it comes, no code may stand beside the new amount, since the former one was made for 5,000.00.
  const answer = await app.hold('/stdreceDetails')
  await keyIn(app, app.button('修改金额'), '300')
  await expect(panel(app)).toContainText('300.00')
  await expect(qrCode(app)).toHaveCount(0)
  await tab(app, '扫码收款').click()
  await showsCode(app, 'https://pay.example.com/cashier/9001003630000')
  await answer()
  // Same expectation as before the release: the late POS answer must not replace the scan code now
  // in view.
  await showsCode(app, 'https://pay.example.com/cashier/9001003630000')
  await tab(app, 'POS收款').click()
  await showsCode(app, 'POS9001003630000')

  // The request for the other merchant fails. An error with a retry button has to appear in place
  // of the code, which still belonged to the former merchant.
  await app.lose('/stdreceDetails')
  await turn(app, app.button('更换收款商户'), '岫禾澜舟滨江店展厅')
  await expect(app.button('重试')).toBeVisible()
  await expect(qrCode(app)).toHaveCount(0)
  await app.button('重试').click()
  await showsCode(app, 'POS9001007230000')

  await tab(app, '银企直联').click()
  await expect(value(app, '转账金额')).toHaveText('300.00')
  await expect(panel(app)).toContainText('转账附言必须填900171,')
  const sent = (payType: string, incomeAmt: number, more?: object) => ({
    ...keysOf(COLLECTION.open),
    payType,
    posMercNo: MERCHANT,
    payeeId: 11,
    incomeAmt,
    accNo: '',
    ...more,
  })
  // One entry for each opening, in order: the e-account on arrival, POS, POS for 300, the scan,
  // POS again on return, the other merchant lost and then retried, and last the bank transfer.
  // Coming back to a tab asks anew.
  expect(bodies(opened)).toEqual([
    sent('06', 5000),
    sent('02', 5000),
    sent('02', 300),
    sent('07', 300),
    sent('02', 300),
    sent('02', 300, { posMercNo: OTHER_MERCHANT }),
    sent('02', 300, { posMercNo: OTHER_MERCHANT }),
    sent('10', 300, { payeeId: 71, accNo: '6299010188007730152' }),
  ])
})

test('another e-account shows its own number, and asking for the state opens no channel', async ({ app }) => {
  const record = `/quickReceDetails/${COLLECTION.open}`
  const [opened, asked] = [app.sent('/stdreceDetails'), app.sent(record)]
  await app.start(`${DETAIL}?id=${COLLECTION.open}`)
  await expect(value(app, '账号')).toHaveText('8801 2025 0001 1009 001')
  await turn(app, app.button('更换收款电子账户'), '澜舟二手车经纪有限公司')
  await expect(value(app, '账号')).toHaveText('8801 2025 0001 2009 001')

  // From here on the record reads as paid. The state query must fetch the record a second time but
  // open no further channel, so `opened` stays at two entries.
  await app.reply(record, { data: { ...keysOf(COLLECTION.open), sts: 'S' } })
  await app.button('查询收款状态').click()
  await told(app, '收款成功')
  await expect(app.screen.getByRole('tab')).toHaveCount(0)
  expect(asked).toHaveLength(2)
  expect(bodies(opened)).toMatchObject([{ payeeId: 11 }, { payType: '06', payeeId: 12, incomeAmt: 5000 }])
})

test('the button that sends an arrival stays in sight on a small phone, while its wheel shows four ways', async ({
  app,
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 600 })
  await app.start(`${DETAIL}?id=${COLLECTION.open}`)
  await tab(app, '线下收款').click()
  // A ratio of 1 demands that the whole button is visible, not merely its edge.
  await expect(app.button('提交收款信息')).toBeInViewport({ ratio: 1 })
  await face(app, '人工收款类型').click()
  await expect(sheet(app).getByRole('button', { name: '现金' })).toBeInViewport({ ratio: 1 })
})

test('a scan is capped by the company’s limit, the terminal is not', async ({ app }) => {
  const opened = app.sent('/stdreceDetails')
  // The workbench asks for the limit, and its answer comes late.
  const limit = await app.hold('/pubbase/configData/queryConfigList')
  await app.start()
  await expect(app.button(/快捷收款/)).toBeVisible()
  await app.open(`${DETAIL}?id=${COLLECTION.aboveScanLimit}`)
  await tab(app, '扫码收款').click()
  await expect(qrCode(app)).toBeVisible()
  // The limit arrives when a code is already shown. That code has to give way to one for
  // 50,000.00, while the POS tab goes on asking for the full 80,000.
  await limit()
  await showsCode(app, 'https://pay.example.com/cashier/900600365000000')
  await expect(panel(app)).toContainText('50,000.00')
  await tab(app, 'POS收款').click()
  await expect.poll(() => bodyOf(opened.at(-1))).toMatchObject({ payType: '02', incomeAmt: 80_000 })
})

test('a missing account is told apart from a failure, and nothing is opened without a merchant', async ({ app }) => {
  const opened = app.sent('/stdreceDetails')
  // Both requests fail on the first load, which must read as a failure. After the retry the
  // account list is answered, and only then may the page say that there is no account.
  await app.lose('/wpqAcc/allList')
  await app.lose('/stdreceDetails')
  await app.start(`${DETAIL}?id=${COLLECTION.withoutAccounts}`, 'admin~pos')
  await expect(panel(app)).toContainText('加载失败')
  await app.button('重试').click()
  await expect(panel(app)).toContainText('该交易主体暂未开通电子账户')
  await app.lose('/wpqAcc/allList')
  await tab(app, '银企直联').click()
  await app.button('重试').click()
  await expect(panel(app)).toContainText('未开通银企直联账户')
  await tab(app, 'POS收款').click()
  await expect(panel(app)).toContainText('暂无二维码')
  // The two entries are the first load and its retry. Neither the bank transfer tab without an
  // account nor the POS tab without a merchant has added one.
  expect(bodies(opened).map(({ payType }) => payType)).toEqual(['06', '06'])
})

test('an offline arrival whose answer was lost is not booked again', async ({ app }) => {
  await app.start(LIST)
  await tapTo(app, rows(app).first(), DETAIL)
  await fillArrival(app, photo(1), photo(2))
  // A detour to another tab and back. The pictures filled in before it are expected in the body
  // below, so the form has to survive the change of tabs.
  await tab(app, 'POS收款').click()
  await expect(qrCode(app)).toBeVisible()
  await tab(app, '线下收款').click()
  await turn(app, app.button('更换收款账户'), '门店现金')
  await keyIn(app, app.button('修改金额'), '2000')

  // Recorded from here, because the POS tab has already used the same endpoint for its code.
  const sent = app.sent('/stdreceDetails')
  await app.loseAnswer('/stdreceDetails')
  await app.button('提交收款信息').click()
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await app.button('提交收款信息').click()
  await app.answer('是')
  await app.isOn(LIST)
  expect(bodies(sent)).toEqual([
    {
      ...keysOf(COLLECTION.open),
      payType: '01',
      incomeAmt: 2000,
      accNo: 'XJ0011',
      paymentTime: MOMENT,
      offlinePayType: 294,
      qeltFileDtoList: [{ fileType: '01', filePathList: [expect.any(String), expect.any(String)] }],
      qeltFileRespVos: [{ fileType: '01', filePathVoList: [expect.anything(), expect.anything()] }],
    },
  ])
  await tab(app, '待确认').click()
  await expect(rows(app).filter({ hasText: '购车定金' })).toHaveText([/2,000\.00/])
})

// Each case names the part sent first, what is then left and the whole: 5,000.00 less 1,000 leaves
// 4,000.00, and 1,500.00 less 400 leaves 1,100.00. The second arrival sends that rest, after which
// the whole waits and the form is gone.
for (const [name, link, [part, rest, whole]] of [
  ['a collection', `${DETAIL}?id=${COLLECTION.open}`, ['1000', '4,000.00', '5,000.00']],
  [
    'a pre-sale',
    `pages/preSellManager/preSellPayee/preSellPayDetail?ordNo=${RECEIPT.toCollect}`,
    ['400', '1,100.00', '1,500.00'],
  ],
] as const)
  test(`money of ${name} stays as it was sent, and isn’t asked for again while it waits for confirmation`, async ({
    app,
  }) => {
    await app.start(link)
    await fillArrival(app, photo(1))
    await keyIn(app, app.button('修改金额'), part)
    // The element is taken before sending, so that the very same node can be tested while the
    // request is under way, whatever has become of its role or name.
    const way = await face(app, '人工收款类型').elementHandle()
    const booked = await app.hold('/stdreceDetails')
    await app.button('提交收款信息').click()
    // Tries to focus the button and reports whether it took the focus; one that is locked during
    // sending does not.
    const takesInput = (button: SVGElement | HTMLElement) => (button.focus(), document.activeElement === button)
    expect(await way!.evaluate(takesInput)).toBe(false)
    await booked()
    await app.isOn('pages/work/index')
    await app.open(link)
    await expect(panel(app)).toContainText(rest)
    await fillArrival(app, photo(1))
    await tapTo(app, '提交收款信息', 'pages/work/index')
    await app.open(link)
    await expect(value(app, '待确认金额')).toHaveText(whole)
    await expect(panel(app)).toHaveCount(0)
  })

test('an arrival is not sent for an amount that the user has not seen, and keeps its account', async ({ app }) => {
  await app.start(`${DETAIL}?id=${COLLECTION.open}`)
  await fillArrival(app, photo(1))
  await turn(app, app.button('更换收款账户'), '门店微信')
  const sent = app.sent('/stdreceDetails')
  // The change comes with the look after the failure, and so perhaps under the finger.
  const json = success({ ...keysOf(COLLECTION.open), sts: 'P', incomeAmt: 3500, payeeId: 11 })
  // `sent` grows as requests leave, so the record is the ordinary one until the first arrival has
  // gone out, and shows 3,500 from then on.
  await app.page.route(`**/quickReceDetails/${COLLECTION.open}*`, (route) =>
    sent.length ? route.fulfill({ json }) : route.fallback(),
  )
  await app.lose('/account/allList')
  await app.lose('/stdreceDetails')
  await app.button('提交收款信息').click()
  await expect(panel(app)).toContainText('3,500.00')
  // This tap must bring up the change from 5,000.00 to 3,500.00 instead of sending; `sent` still
  // holds one request after the answer. Only the tap after that sends.
  await app.button('提交收款信息').click()
  await expect(app.dialog).toContainText('待收款金额：5,000.00 → 3,500.00')
  await app.answer('知道了')
  await expect(panel(app)).toContainText('3,500.00')
  expect(sent).toHaveLength(1)
  await app.button('提交收款信息').click()
  await expect.poll(() => sent.length).toBe(2)
  // The second body equals the first but for the amount. The chosen account thus survives the
  // reload, even though the request for the account list was lost as well.
  const [first, last] = bodies(sent)
  expect([first.accNo, last]).toEqual([expect.stringMatching(/\d/), { ...first, incomeAmt: 3500 }])
})

test('a child lies above its collection, keeps a corrected time, and is confirmed once', async ({ app }) => {
  const [confirmed, opened] = [app.sent('/standardReceDetailConfirm'), app.sent('/stdreceDetails')]
  await app.start(`${DETAIL}?id=${COLLECTION.partlyPaid}`)
  await expect(app.title).toHaveText('部分收款')
  // What 6,800 leaves after the children of 1,500.00 and 2,000.00 opened below.
  await expect(value(app, '转账金额')).toHaveText('3,300.00')
  await tapTo(app, app.row('1,500.00'), DETAIL)
  await expect(app.title).toHaveText('待确认')
  await expect(value(app, '收款单号')).toHaveText(numberOf(WAITING))
  await expect(panel(app)).toHaveCount(0)

  await turn(app, face(app, '到账时间'), '08时', '07分')
  const corrected = (await face(app, '到账时间').innerText()).trim()
  expect(corrected).toContain(' 08:07:')
  await app.row('收款凭证').getByRole('button').first().click()
  await expect(app.page.locator('.van-image-preview')).toBeVisible()
  await app.pressBack()
  // The wait is set up before the pull, or a quick response could slip by. Awaiting it afterwards
  // makes sure that the corrected time is checked against a page that has really been reloaded.
  const reloaded = app.page.waitForResponse(new RegExp(`quickReceDetails/${WAITING}`))
  await app.pullDown()
  await reloaded
  await expect(app.row('到账时间')).toContainText(corrected)

  await app.doubleTap(app.button('确认收款已到账'))
  await expect(app.dialog).toBeVisible()
  await expect(app.screen.locator('.van-loading')).toHaveCount(0)
  await app.answer('收款已到账')
  await expect(app.title).toHaveText('收款成功')
  await expect(app.button('发起退款')).toBeVisible()
  // One request in spite of the double tap, carrying the corrected time and not the one on record.
  expect(bodies(confirmed)).toEqual([{ id: WAITING, paymentTime: corrected, offlinePayType: '291' }])

  await backTo(app, DETAIL)
  await expect(app.title).toHaveText('部分收款')
  await expect(value(app, '转账金额')).toHaveText('3,300.00')
  await expect(app.button('发起退款')).toHaveCount(0)
  // The e-account is asked for the whole, once for each amount due.
  expect(bodies(opened).map(({ incomeAmt }) => incomeAmt)).toEqual([6800])

  await tapTo(app, app.row('2,000.00'), DETAIL)
  await tapTo(app, /^300\.00.*待退款/, 'pages/collectionMent/collRefund/refundDetail')
})

test('a child needs its time to be confirmed and a reason to be cancelled, and then leaves the list', async ({
  app,
}) => {
  const cancelled = app.sent('/standardReceDetailCancel')
  await app.start(LIST)
  await tab(app, '待确认').click()
  await tapTo(app, app.row('延保收入'), DETAIL)
  // The last button of the row empties the time. Confirming must then point at the row and not
  // open the question.
  await app.row('到账时间').getByRole('button').last().click()
  await app.button('确认收款已到账').click()
  await expect(app.row('到账时间')).toContainText('请选择到账时间')
  await expect(app.dialog).toHaveCount(0)

  await tapTo(app, '取消子收款单', 'pages/collectionMent/collDetail/orderCancel')
  await app.button('确定').click()
  await expect(app.toast.last()).toHaveText('取消原因不能为空')
  await input(app, '取消原因').fill('款项未到账')
  await tapTo(app, '确定', DETAIL)
  await expect(value(app, '取消原因')).toHaveText('款项未到账')
  // The id goes out as a string here but as a number in the confirmation, and the comparison tells
  // the two apart.
  expect(bodies(cancelled)).toEqual([{ id: String(WAITING), cancelReason: '款项未到账' }])
  await backTo(app, LIST)
  // Another row is awaited first; on a list that is still empty the next check would pass without
  // proving anything.
  await expect(app.row('代办服务费')).toBeVisible()
  await expect(app.row('延保收入')).toHaveCount(0)
})

test('a child without an arrival time has no form, and is confirmed after the question alone', async ({ app }) => {
  const confirmed = app.sent('/standardReceDetailConfirm')
  // The record has no arrival time, so the confirmation is expected to carry the id alone.
  const json = { code: '000000', data: { id: WAITING, sts: 'OW' } }
  await app.page.route(`**/quickReceDetails/${WAITING}*`, (route) => route.fulfill({ json }))
  await app.start(`${DETAIL}?id=${WAITING}`)
  await app.button('确认收款已到账').click()
  await app.answer('收款已到账')
  await expect.poll(() => bodies(confirmed)).toEqual([{ id: WAITING }])
})

test('a collection and a pay-back are cancelled by their own requests; a cancelled one opens nothing', async ({
  app,
}) => {
  const [own, payBack] = [app.sent('/receCancel'), app.sent('/payRefundCancel')]
  const card = ['/stdreceDetails', '/posList', '/qryReceList', '/allList'].map((endpoint) => app.sent(endpoint))
  await app.start(`${DETAIL}?id=${COLLECTION.cancelled}`)
  await expect(app.title).toHaveText('收款取消')
  await app.button('展开明细').click()
  await expect(app.row('取消时间')).toBeVisible()
  // Checked before the loop opens other collections, and after the details are unfolded, so that a
  // stray request has had time to show up.
  expect(card.flat()).toEqual([])

  const prBizNo = numberOf(COLLECTION.payBack)
  // `prBizNo` in the link makes the difference: without it the collection is cancelled by its id,
  // with it the pay-back is cancelled by that number.
  for (const query of [`id=${COLLECTION.dailyFee}`, `id=${COLLECTION.payBack}&prBizNo=${prBizNo}`]) {
    await app.open(`${DETAIL}?${query}`)
    await app.button('取消收款').click()
    await app.answer('确定')
    await expect(app.title).toHaveText('收款取消')
    await expect(panel(app)).toHaveCount(0)
  }
  expect([bodies(own), bodies(payBack)]).toEqual([[{ id: String(COLLECTION.dailyFee) }], [{ bizNo: prBizNo }]])
})

test('the tabs of the list share the criteria, and never their rows', async ({ app }) => {
  const [all, waiting, refunds] = ['/quickReceList', '/queryWaitOrdList', '/queryWaitRefundOrdList'].map((endpoint) =>
    app.sent(endpoint),
  )
  const first = { pageNum: 1, pageSize: 20 }
  const filter = { ...FILTER, modTypList: ['02'] }
  await app.start(`${LIST}?modTyp=02`)
  await expect(rows(app)).toHaveCount(20)
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(40)
  expect(bodies(all!)).toEqual([1, 2].map((pageNum) => ({ ...first, pageNum, carInfo: '', categoryList, ...filter })))

  await app.button('收款状态').click()
  await app.screen.getByRole('dialog').getByText('收款取消').click()
  await expect(rows(app)).toHaveText([/3,000\.00.*收款取消/])
  // Typed but not submitted with Enter. The text appears in neither of the bodies expected for the
  // other two tabs.
  await app.screen.getByRole('searchbox').fill('没有这辆车')

  // The answer for this tab is released only after the next one is open. That tab must show its
  // own empty message and not the late rows.
  const answer = await app.hold('/queryWaitOrdList')
  await tab(app, '待确认').click()
  await expect(rows(app)).toHaveCount(0)
  await tab(app, '待退款').click()
  await answer()
  await expect(app.screen.getByText('暂无待退款的申请')).toBeVisible()
  expect(bodies(waiting!)).toEqual([{ ...first, categoryList }])
  // The shared filter goes along, but with the status fixed to N: the status chosen on the first
  // tab is not passed on.
  expect(bodies(refunds!)).toEqual([{ ...first, ...filter, stsList: ['N'] }])

  await tab(app, '收款管理').click()
  await expect(rows(app)).toHaveCount(1)
  await expect(app.button('收款取消')).toBeVisible()
  const asked = all!.length
  // Tapping the tab that is already open reloads it, with one more request.
  await tab(app, '收款管理').click()
  await expect.poll(() => all!.length).toBe(asked + 1)
  await tapTo(app, '筛选', 'pages/collectionMent/collList/queryPages')
  // Chosen on the filter page but left by going back. The button on the list still reads 收款取消, so
  // the choice was not applied.
  await app.button('收款成功').click()
  await backTo(app, LIST)
  await app.button('收款取消').click()
  await app.screen.getByRole('dialog').getByText('收款成功').click()
  await expect(rows(app).first()).toContainText('收款成功')
})
