/*
 * Splits one journal entry into parts, from the journal through the entry's form to the split page
 * and the page for a single part. `openEntry` brings a test to the form and `addPart` goes from
 * the split page to a part and back. The tests follow the amount not yet assigned, what is sent on
 * confirming, and what the form holds on return. Several requests are held back or lose their
 * answer so that taps fall into the gap.
 */
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { backTo, bodies, bodyOf, input, OFFLINE, pick, rows, search, tapAndRead, tapTo } from '../../support/steps'
import { pickCar } from '../../support/errands'

const JOURNAL = 'pages/accountMent/runningWater'
const FORM = 'pages/accountMent/remeBrushstroke'
const SPLIT = 'pages/accountMent/waterSplit/index'
const PART = 'pages/accountMent/waterSplit/addChildWater'

/**
 * Shows the amount not yet given to a part. The row disappears when nothing is left, so a count of
 * zero means fully split.
 */
const rest = (app: App) => app.row('待拆分子流水列表')

async function openEntry(app: App, remark: string) {
  await app.start(JOURNAL)
  await search(app, remark)
  await expect(rows(app)).toHaveCount(1)
  await tapTo(app, rows(app).getByText(remark), FORM)
}

async function addPart(app: App, item: string, amount: string, vin?: string) {
  await tapTo(app, '添加子流水', PART)
  await pick(app, '费用项', item)
  if (vin) await pickCar(app, vin, PART)
  await app.row('金额(元)').getByRole('button').click()
  const keypad = app.screen.locator('.keypad')
  // The keypad opens with a proposed amount, which has to be removed first: one tap on delete per
  // character, so "0.2" takes three. The new amount is then typed character by character, the
  // point included.
  const proposed = (await keypad.locator('output').textContent())!
  for (const name of [...[...proposed].map(() => '删除'), ...amount, '确认']) {
    await keypad.getByRole('button', { name, exact: true }).click()
  }
  await expect(keypad).toBeHidden()
  await tapTo(app, '提交', SPLIT)
}

test('an entry is split over two cars, and the rest goes along as a third part', async ({ app }) => {
  await openEntry(app, '展车外观清洗')
  // This amount is never saved. The split works on the stored 100, as the remaining 50.00 and the
  // value in the form at the end show.
  await input(app, '金额').fill('77')
  await tapTo(app, '流水拆分', SPLIT)
  const [items, converted, splits] = [app.sent('/feeDownList'), app.sent('ParamConvert'), app.sent('/flowSplitSubmit')]
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请添加子流水')

  await addPart(app, '精洗美容费', '30', '183294')
  expect(bodyOf(items[0])).toEqual({ feeTyp: 'PAY', catalogTyp: 'CAR_FEE', qryFeeStsFlg: 'N', qrySystemFlg: 'Y' })
  const { id } = bodyOf(converted[0])
  expect(bodyOf(converted[0])).toMatchObject({ catalogId: 'CAR_FEE', feeId: 204, vinNo: 'LMC3A8B26N0183294' })
  await addPart(app, '检测费', '20', '310152')
  await expect(rows(app)).toHaveText([/精洗美容费.*30\.00.*183294/, /检测费.*20\.00.*310152/])
  await expect(rest(app)).toContainText('50.00')

  // The answer is held so that the second tap comes while the first request is still under way;
  // one submission may result.
  const submitted = await app.hold('/flowSplitSubmit')
  await app.doubleTap(app.button('确定'))
  await expect.poll(() => splits.length).toBe(1)
  // Must be in place before the submission is answered, because the form reloads its entry right
  // after that.
  const reloaded = await app.hold('/noteDetail')
  await submitted()
  await app.isOn(FORM)
  await expect(app.toast).toHaveText('拆分成功')
  const updates = app.sent('/accountNoteUpdate')
  // Confirms the form while its fresh data is still held. The change of the split state is then
  // reported in a dialog, and no update built on the old data goes out.
  await app.button('确定').click()
  await reloaded()
  await expect(app.dialog).toContainText('流水拆分：未拆分 → 已拆分')
  await app.answer('知道了')
  expect(updates).toEqual([])
  await expect(input(app, '金额')).toHaveValue(/^100/)
  const part = (feeAmt: unknown, car: { carOrderNo: string }) => ({
    feeAmt,
    carOrderNo: car.carOrderNo,
    catalogId: 'CAR_FEE',
  })
  // Parts that were typed carry their amount as text, while the remainder is added as the number
  // 50, with a car that was not picked here. Order counts in this comparison.
  expect(bodies(splits)).toMatchObject([
    { id, subFlowList: [part('30.00', CAR.showpiece), part('20.00', CAR.sold), part(50, CAR.brandNew)] },
  ])

  await backTo(app, JOURNAL)
  const asked = app.sent('/subBookJrnList')
  await tapTo(app, '查看子流水', 'pages/accountMent/substreamList')
  await expect(rows(app)).toHaveText([/30\.00/, /20\.00/, /50\.00/])
  expect(bodies(asked)).toEqual([{ pid: id }])
  await tapTo(app, rows(app).nth(1), FORM)
  await expect(app.row('费用项目')).toContainText('检测费')
  // A part opens for reading only, so it has no button to confirm.
  await expect(app.button('确定')).toHaveCount(0)
})

test('0.30 less 0.10 leaves 0.20, and leaving changes nothing', async ({ app }) => {
  await openEntry(app, '合同复印')
  await input(app, '备注').fill('还没保存')
  const splits = app.sent('/flowSplitSubmit')
  await tapTo(app, '流水拆分', SPLIT)
  await addPart(app, '差旅费', '0.1')
  // In binary floating point 0.3 - 0.1 gives 0.19999999999999998, so an amount that is subtracted
  // and cut off carelessly would show 0.19.
  await expect(rest(app)).toContainText('0.20')

  await tapTo(app, '添加子流水', PART)
  // The next part is offered the remainder as its amount. Taking it unchanged uses up the entry.
  await expect(app.row('金额(元)')).toContainText('0.2')
  await pick(app, '费用项', '办公用品')
  await tapTo(app, '提交', SPLIT)
  await expect(rest(app)).toHaveCount(0)

  await tapTo(app, '添加子流水', PART)
  await pick(app, '费用项', '办公用品')
  // With nothing left there is no amount to propose, so this part can't be submitted as it stands.
  await tapAndRead(app, '提交', '请输入金额')
  await backTo(app, SPLIT)
  await backTo(app, FORM)
  await expect(input(app, '备注')).toHaveValue('还没保存')
  await tapTo(app, '流水拆分', SPLIT)
  // Parts that were not submitted are dropped on leaving: the full 0.30 is open again, while the
  // unsaved remark in the form survived.
  await expect(rest(app)).toContainText('0.30')
  await expect(rows(app)).toHaveCount(0)
  expect(splits).toEqual([])
})

test('a stored part is swiped away, and a split whose answer is lost is not sent again', async ({ app }) => {
  await openEntry(app, '三台车精洗')
  await input(app, '备注').fill('旧的内容')
  await tapTo(app, '流水拆分', SPLIT)
  await expect(rows(app)).toHaveCount(3)
  for (const left of [2, 1]) {
    // Measured anew in each round, since the first row is a different one after a deletion. The
    // drag runs leftwards 30 pixels below its top edge and uncovers the delete button.
    const { y } = (await rows(app).first().boundingBox())!
    await app.drag([320, 280, 220, 160].map((x) => [x, y + 30]))
    await rows(app).first().getByRole('button', { name: '删除' }).click()
    await expect(app.dialog).toContainText('您确认删除该条子流水吗？')
    await app.answer('确定')
    await expect(rows(app)).toHaveCount(left)
  }
  await expect(rest(app)).toContainText('600.00')

  const splits = app.sent('/flowSplitSubmit')
  // The server carries out the split but the app never hears of it. The second confirmation has to
  // find that out and go on without another submission, hence the single request at the end.
  await app.loseAnswer('/flowSplitSubmit')
  await app.button('确定').click()
  await expect(app.toast).toHaveText(OFFLINE)
  await tapTo(app, '确定', FORM)
  await expect(app.toast).toHaveText('上次提交已生效，本次未重复提交')
  await expect(input(app, '备注')).toHaveValue('旧的内容')
  expect(splits).toHaveLength(1)
})
