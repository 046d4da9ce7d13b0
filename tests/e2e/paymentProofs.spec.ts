/*
 * Follows payments and collections through their side screens: filters, the proof of a payment,
 * splitting, the printed voucher and the payee's details. The filter tests compare what the screen
 * shows with the bodies that were sent, as criteria have to reach the rows, the totals and later
 * pages alike. The other tests hold, lose or replace answers at a chosen moment and then check
 * that the screen waits, recovers and sends a change once. Requests are collected by app.sent from
 * before the action and read after the screen has settled.
 */
import { money, sumAmounts } from '../../src/utils/money'
import { CLAIM } from '../../sample/fees/seeds'
import { dueNumber } from '../../sample/world/dues'
import { FEE } from '../../sample/world/feeItems'
import { CAR } from '../../sample/world/lot'
import { expect, test, type App } from '../support/app'
import { photo, pickFiles } from '../support/files'
import { backTo, bodies, bodyOf, input, rows, tab, tapTo, turn } from '../support/steps'

const LIST = 'pages/paymentManagement/list'
const FILTER = 'pages/paymentManagement/queryPages'
const ORDER = 'pages/paymentManagement/basicInfo'
const PAYMENT = 'pages/paymentManagement/payDispose'
const PROOF = 'pages/paymentManagement/offlineProof'
const SPLIT = 'pages/paymentManagement/splitPay'
const VOUCHER = 'pages/paymentManagement/payPoofTable'
const COLLECTIONS = 'pages/collectionMent/collList/index'
const COLLECTION_FILTER = 'pages/collectionMent/collList/queryPages'
const PAYEE = 'pages/payeeDetail/index'

const purchase = dueNumber('purchase', 'out', CAR.partlyPaid.carOrderNo)
/**
 * A range has two faces in its row: 0 is the start and 1 is the end.
 */
const end = (app: App, section: string, at: number) => app.row(section).locator('.face').nth(at)
/**
 * text-is compares the whole label, so 金额 would not match 金额（大写）. The plus sign takes the cell
 * directly after it.
 */
const cell = (app: App, label: string) => app.screen.locator(`th:text-is("${label}") + td`)

test('payments are filtered: rows, totals and the second page keep to the criteria', async ({ app }) => {
  const [pages, sums, fees] = [app.sent('/mobilePayInfo'), app.sent('/payAmountSummary'), app.sent('/feeDownList')]
  // A start in another year than the current one shows that the picked value is sent and not
  // today's date.
  const lastYear = new Date().getFullYear() - 1
  await app.start()
  await tapTo(app, /付款管理/, LIST)
  await tab(app, '费用付款').click()
  await tapTo(app, '筛选', FILTER)
  await tapTo(app, app.row('费用项').getByRole('button'), 'pages/common/selectPages')
  await tapTo(app, app.screen.getByText('介绍佣金'), FILTER)
  // One request for the fee items, although the filter was left for the selection page and entered
  // again.
  expect(bodies(fees)).toEqual([{ feeTyp: 'PAY', catalogTyp: 'CAR_FEE', isCompFeeConfig: 'Y' }])
  await app.button('部分退回').click()
  await app.button('退回未发起').click()
  await turn(app, end(app, '付款申请时间', 0), `${lastYear}年`)
  await turn(app, end(app, '付款申请时间', 1))
  await tapTo(app, '确定', LIST)
  await expect(rows(app).first()).toContainText('分佣付款')
  // Loads the remaining rows. The sum below is taken from the rows on the screen, so it can only
  // equal the total once the list has ended.
  await app.scrollToBottom()
  await expect(app.screen.getByText('没有更多了')).toBeAttached()
  // One claim is for a commission too.
  await expect(rows(app).filter({ hasNotText: '分佣付款' })).toHaveText([/应付 1500\.00/])
  // Takes the number after 应付 out of each row, so the expected total comes from what is displayed
  // and not from a fixed figure.
  const owed = sumAmounts((await rows(app).allInnerTexts()).map((text) => /应付 ([\d.]+)/.exec(text)?.[1]))
  // Sets the unit to plain yuan first, as the rows are added up in yuan.
  await app.row('合计').getByText('元', { exact: true }).click()
  await expect(app.row('合计').locator('p').first()).toHaveText(`应付款总计:${money(owed)}`)
  const criteria = {
    feeId: String(FEE.commission.id),
    feeNm: '介绍佣金',
    formId: '',
    latestUpdateDateStart: expect.stringMatching(`^${lastYear}-\\d\\d-\\d\\d$`),
    latestUpdateDateEnd: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
  }
  // The last page request must still carry the criteria. The list takes the chosen statuses as one
  // text joined by commas, the totals request as an array.
  expect(bodyOf(pages.at(-1))).toMatchObject({ ...criteria, payRefundStsList: '03,01', pageNum: '2' })
  expect(bodyOf(sums.at(-1))).toMatchObject({ ...criteria, payRefundStsList: ['03', '01'] })

  await tapTo(app, '筛选', FILTER)
  await expect(app.row('费用项')).toContainText('介绍佣金')
  // Both statuses are still pressed on return. They are listed in the order of the screen, which
  // differs from the order of the taps above.
  await expect(app.screen.getByRole('button', { pressed: true })).toHaveText(['退回未发起', '部分退回'])
  await expect(end(app, '付款申请时间', 0)).toContainText(`${lastYear}-`)
  // The index is the end that gets a date, and the word is the one left out: with 0 the start is
  // set and the message asks for 结束.
  for (const [at, missing] of ['结束', '开始'].entries()) {
    await turn(app, end(app, '付款完成日期', at))
    await app.button('确定').click()
    await expect(app.toast).toHaveText(`请选择付款完成${missing}时间`)
    // Clears the date again. Otherwise the second round would have both ends and no message would
    // appear.
    await app.button('重置').click()
  }
  await tapTo(app, '确定', LIST)
  // Polls, because the list is on the screen before its new request has to be out.
  await expect.poll(() => bodyOf(pages.at(-1))).toMatchObject({ feeId: '', payRefundStsList: '', pageNum: '1' })
  expect(bodyOf(pages.at(-1))).not.toHaveProperty('formId')
})

test('criteria left with the back key are dropped, and a refused page leaves its switch in reach', async ({ app }) => {
  const pages = app.sent('/mobilePayInfo')
  await app.start(LIST)
  await tapTo(app, '筛选', FILTER)
  await input(app, '收款人姓名').fill('陆星野')
  await backTo(app, LIST)
  // The service accepts the call but gives a message and no data, so there are no rows to draw.
  // The tabs must stay usable, as the next tap shows.
  await app.reply('/mobilePayInfo', { code: '000000', msg: '暂无费用付款权限', data: null })
  await tab(app, '费用付款').click()
  await expect(app.screen.getByText('暂无费用付款权限')).toBeVisible()
  await tab(app, '月结').click()
  await expect(rows(app).first()).toContainText('月结')
  // The name typed before the back key must not appear in the request, though the tab change sends
  // a new one.
  expect(bodyOf(pages.at(-1))).toMatchObject({ receNm: '', settleType: 'MONTH_SETTLE' })
})

test('collections are filtered; unseen lists travel back, and 重置 chooses the statuses of the start', async ({
  app,
}) => {
  const pages = app.sent('/quickReceList')
  await app.start(`${COLLECTIONS}?relate=02`)
  await expect(rows(app)).toHaveCount(20)
  // Kept as the yardstick: later bodies are compared as a whole with this one, apart from the
  // values named there.
  const first = bodyOf(pages[0])
  await tapTo(app, '筛选', COLLECTION_FILTER)
  await app.button('收款成功').click()
  await app.button('收款取消').click()
  // The first of two amount fields is the lower bound. With 70000 the row of 80,000 stays, and the
  // body has it as startTotalAmount.
  await input(app, '收款金额').first().fill('70000')
  await tapTo(app, '确定', COLLECTIONS)
  await expect(rows(app)).toHaveText([/80,?000/])
  const stsList = ['U', 'RS', 'RP', 'CS', 'P', 'N']
  expect(bodyOf(pages.at(-1))).toEqual({ ...first, stsList, startTotalAmount: '70000', relatedContractFlgList: ['02'] })

  await tapTo(app, '筛选', COLLECTION_FILTER)
  await expect(input(app, '收款金额').first()).toHaveValue('70000')
  await app.button('重置').click()
  await tapTo(app, '确定', COLLECTIONS)
  await expect(rows(app)).toHaveCount(20)
  // Statuses and amounts are those of the first request again, while the relation given in the
  // link is cleared with the rest.
  expect(bodyOf(pages.at(-1))).toEqual({ ...first, relatedContractFlgList: [] })
})

test('a proof waits for its pictures, is replaced once, and shows on the payment', async ({ app }) => {
  const [asked, sent] = [app.sent('/payProof/download'), app.sent('/proofReUpload')]
  const ordNo = `${purchase}-1`
  await app.start(`${PAYMENT}?ordNo=${ordNo}`)
  // Holds the answer so that the waiting state can be seen: the loading text is there and the
  // upload button is not. A button this early would work on an unknown list of files.
  const answer = await app.hold('/payProof/download')
  await tapTo(app, '查看付款凭证', PROOF)
  await expect(app.screen.getByText('加载中...')).toBeVisible()
  await expect(app.button('重新上传付款凭证')).toHaveCount(0)
  await answer()
  expect(bodies(asked)).toEqual([{ ordNo, payType: '03' }])

  // The double tap falls on a button that becomes another one, and must end in edit mode with its
  // hint, sending nothing.
  await app.doubleTap(app.button('重新上传付款凭证'))
  await expect(app.toast).toHaveText('请点击图片上传')
  await app.button('文件(3)').click()
  // nth counts from 0, so this removes the second of three files. With the new picture the list
  // has 3 again.
  await app.button(/删除/).nth(1).click()
  await pickFiles(app.button('相册选择'), photo(1))
  await expect(app.screen.getByText('文件列表(3)')).toBeVisible()
  await app.button('关闭').click()
  await app.doubleTap(app.button('确定'))
  await app.isOn(PAYMENT)
  // The two files that were kept come first in their old order, and the upload is appended at the
  // end.
  const proof = expect.stringMatching(/^pictures\/paper-voucher.webp,pictures\/paper-registration.webp,uploads\/[^,]+$/)
  // One body, although 确定 was tapped twice.
  expect(bodies(sent)).toEqual([{ ordNo, proof }])
  await app.button('文件(3)').click()
  await expect(app.screen.locator('.panel img[src*=uploads]')).toBeVisible()
})

test('a payment is split once, also after a lost answer, and its order lists the parts', async ({ app }) => {
  const sent = app.sent('/purcPaySubOrdSplit')
  const waiting = app.button(/待处理/)
  // Spreads the text into single keys and ends with 确认: 333.33 makes six taps and then the
  // confirming one. It waits for the keypad to close, which could otherwise cover the next button.
  async function enter(amount: string) {
    await app.row('拆分金额').getByRole('button').click()
    for (const key of [...amount, '确认']) await app.button(key).click()
    await expect(app.row('拆分金额键盘')).toBeHidden()
  }
  await app.start(`${ORDER}?ordNo=${purchase}`)
  await tapTo(app, waiting, PAYMENT)
  await tapTo(app, '拆分付款', SPLIT)
  // Without an amount there are two hints, a and c; b appears once there is something to
  // calculate.
  await expect(app.screen.locator('.hints p')).toHaveText(['a.该付款单原金额为:15,000.00元', /^c\./])
  await app.button('确定').click()
  await expect(app.toast).toHaveText('拆分金额不能为空')
  await enter('1000')
  // The split is booked, but the screen doesn't learn of it. The next tap on 确定 must therefore
  // look at the payment first and not split again.
  await app.loseAnswer('/purcPaySubOrdSplit')
  await app.button('确定').click()
  await app.answer('确认拆分')
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')
  await app.button('确定').click()
  // 15,000 less 1,000 leaves 14,000, which is how the screen can tell that the first attempt went
  // through.
  await expect(app.dialog).toContainText('该付款单现为“待处理”，金额14,000.00元')
  await app.answer('是')
  await app.isOn(ORDER)
  await expect(waiting).toHaveText([/1,000\.00/, /14,000\.00/])

  await tapTo(app, waiting.first(), PAYMENT)
  await tapTo(app, '拆分付款', SPLIT)
  await enter('333.33')
  // The open part is the one of 1,000: 1,000 less 333.33 is 666.67.
  await expect(app.screen.getByText('b.该付款单将拆成金额为666.67元和金额333.33元的2笔付款单。')).toBeVisible()
  await app.button('确定').click()
  await app.answer('我再想想')
  await app.doubleTap(app.button('确定'))
  await expect(app.dialog).toContainText('拆分订单后,不可撤销,请谨慎操作!')
  await app.answer('确认拆分')
  await app.isOn(ORDER)
  await expect(waiting).toHaveText([/333\.33/, /666\.67/, /14,000\.00/])
  // Two bodies for two splits. The repeat after the lost answer, the declined question and the
  // double tap added none.
  expect(bodies(sent)).toEqual([
    { ordNo: `${purchase}-2`, splitAmt: '1000' },
    { ordNo: `${purchase}-3`, splitAmt: '333.33' },
  ])
})

test('a voucher and its seal come with the record and fit the screen; a refused one has no seal', async ({ app }) => {
  const ordNo = `${dueNumber('fee', 'out', CLAIM.paidByHand)}-1`
  const seal = app.screen.getByRole('img', { name: '印章' })
  await app.start(`${PAYMENT}?ordNo=${ordNo}`)
  await expect(app.title).toHaveText('付款成功')
  const [items, methods] = [app.sent('/feeItem/listQuery'), app.sent('/feeDownList')]
  // The record fails on the first opening, and 重试 asks for it again.
  await app.lose(`/purchase/${ordNo}`)
  await tapTo(app, '查看付款单据', VOUCHER)
  await expect(app.button('重试')).toBeVisible()
  // Neither the table nor the seal may show before the record is there, since a seal on an empty
  // voucher would vouch for nothing.
  await expect(app.screen.getByRole('table').or(seal)).toHaveCount(0)
  await app.button('重试').click()
  await expect(cell(app, '金额（大写）')).toHaveText('肆佰伍拾元整')
  await expect(cell(app, '费用明细')).toHaveText('拖车物流费')
  await expect(cell(app, '人工付款方式')).toHaveText('银行转账')
  // Demands 99 percent of both in view, so the voucher can be read without scrolling.
  for (const part of [seal, app.screen.getByRole('table')]) await expect(part).toBeInViewport({ ratio: 0.99 })
  expect(bodies(items)).toEqual([{ subOrdNo: ordNo }])
  expect(bodyOf(methods.at(-1))).toEqual({ catalogTyp: 'PAY_FEE' })

  await app.open(`${VOUCHER}?ordNo=${dueNumber('purchase', 'out', CAR.abandoned.carOrderNo)}-2`)
  await expect(cell(app, '金额（小写）')).toHaveText('100,001,234.00')
  await expect(cell(app, '拒绝原因')).toHaveText('金额栏误填了合同编号，请核对')
  await expect(cell(app, '交易时间')).toContainText('14:36:05')
  // Comes after the cells have been read. Asked earlier, it could pass merely because the voucher
  // was still loading.
  await expect(seal).toHaveCount(0)
})

test("a payee reads the same from an order's row, from a link with its number and as a given record", async ({
  app,
}) => {
  const sheet = app.screen.locator('.sheet')
  await app.start(`pages/viewDetails/index?carOrderNo=${CAR.sold.carOrderNo}`)
  await tab(app, '采购信息').click()
  // The wait starts before the tap, so a quick answer is not missed. Its data is used for the name
  // here and for the other two ways in below.
  const answer = app.page.waitForResponse(/OrdRecipientInfo\/\d+/)
  await tapTo(app, app.screen.getByRole('region', { name: '收款人信息' }).getByRole('group'), PAYEE)
  const { data } = await (await answer).json()
  await expect(app.row('收款人姓名')).toContainText(data.sellerRecName)
  await expect(sheet.locator('img')).toHaveCount(2)
  // Taken after both pictures are there, because this text is the measure for the other two
  // openings.
  const seen = await sheet.ariaSnapshot()

  // A number where the list of files belongs must not break the page; it shows its empty fields.
  await app.enter(PAYEE, { qeltFileDtoList: 7 })
  await expect(app.row('收款人姓名')).toContainText('请输入')
  // The openings are functions, so each runs only after the screen has gone back to the payee page
  // beneath it. The poll gives the data time to arrive.
  for (const open of [() => app.open(`${PAYEE}?id=${data.id}`), () => app.enter(PAYEE, data)]) {
    await backTo(app, PAYEE)
    await open()
    await expect.poll(() => sheet.ariaSnapshot()).toBe(seen)
  }
})
