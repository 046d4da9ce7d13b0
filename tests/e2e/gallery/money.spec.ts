/*
 * Tests how amounts are entered and shown on the Money shelf, by the keypad layer and by the
 * inline text field. The shelf is started before each test, and press taps the named keys in turn.
 * The keypad works on its own copy of the amount: an invalid one stays there with an alert, and
 * the field takes the amount only when 确认 accepts it.
 */
import { expect, test, type App } from '../../support/app'

test.beforeEach(({ app }) => app.start('pages/gallery?shelf=Money'))

async function press(app: App, ...keys: string[]) {
  for (const key of keys) await app.button(key).click()
}

test('the keypad keeps a refused amount to be corrected, and confirms once', async ({ app }) => {
  const error = app.row('输入金额键盘').getByRole('alert')
  await press(app, '修改金额')
  await expect(app.row('输入金额键盘')).toContainText('输入不能超过500')
  // A zero is not complained about on opening, only once it is confirmed.
  await expect(error).toBeHidden()
  await press(app, '确认')
  await expect(error).toHaveText('输入不能为0')

  await press(app, '5', '0', '1', '确认')
  await expect(error).toHaveText('输入不能超过500')
  // The refused 501 is still there, so one deletion gives 50 and the two keys make it 50.5.
  await press(app, '删除', '.', '5')
  // A trial click waits until the button can be clicked without clicking it, so the double tap
  // that follows is the only confirmation.
  await app.button('确认').click({ trial: true })
  await app.doubleTap(app.button('确认'))
  await expect(app.row('输入金额键盘')).toBeHidden()
  await expect(app.row('本次收款')).toHaveText(/\s*本次收款\s*50\.5$/)
  // The non-digit before the 1 keeps a count such as 11 from passing.
  await expect(app.row('确认次数')).toHaveText(/\D1$/)
})

test('a figure that falls away says why, and 删除 held down goes on deleting', async ({ app, page }) => {
  const keypad = app.row('输入金额键盘')
  await press(app, '修改金额', '1', '3', '.', '8', '0', '5')
  await expect(keypad.getByRole('alert')).toContainText('最多两位小数')
  await app.button('删除').hover()
  // The button stays down, so a single press has to clear the whole 13.80.
  await page.mouse.down()
  await expect(keypad.getByRole('status')).toHaveText('0')
  await press(app, '7', '1')
  await expect(keypad.getByRole('status')).toHaveText('71')
})

test('a field changes only on 确认, and its keypad starts from it at every opening', async ({ app, page }) => {
  const field = app.row('采购价').getByRole('button')
  const keypad = app.row('采购价键盘')
  // Both ways of leaving must drop the 9. The second round proves it, since its keypad starts from
  // 119500 again and not from 1195009.
  for (const leave of [() => press(app, '取消'), () => app.pressBack()]) {
    await field.click()
    await expect(keypad.getByRole('status')).toHaveText('119500')
    await press(app, '9')
    await page.mouse.click(195, 120)
    await expect(keypad.getByRole('status')).toHaveText('1195009')
    await leave()
    await expect(keypad).toBeHidden()
    await expect(field).toHaveText('十万¥119,500.00')
  }

  await field.click()
  // Four zeros after 119500 give 1,195,000,000, which also moves the label from 十万 to 十亿.
  await press(app, '0', '0', '0', '0', '确认')
  await expect(field).toHaveText('十亿¥1,195,000,000.00')
  await expect(keypad).toBeHidden()

  await app.row('定金').getByRole('button').click()
  // Zero is accepted for this field, unlike in the keypad behind 修改金额.
  await press(app, '确认')
  await expect(app.row('定金').getByRole('button')).toHaveText('¥0.00')
  await expect(app.row('积分').getByRole('button')).toHaveText('0.00')
  await expect(app.row('合同价').getByRole('button')).toBeDisabled()
})

test('the inline field takes a pasted amount whole, and keeps what is none to be corrected', async ({ app }) => {
  const input = app.row('整备费').getByRole('textbox')
  await input.fill('¥1,234.5')
  await expect(app.row('整备费')).toContainText('记为 1234.5')

  await input.clear()
  // Grouping commas are dropped from 1,234.5, but 0,85 is no grouped number and is kept as typed.
  await input.pressSequentially('0,85')
  await expect(app.row('整备费')).toContainText('记为 0,85')
})

test('an amount that the keyboard composes is written once', async ({ app, page }) => {
  await app.row('整备费').getByRole('textbox').clear()
  const keyboard = await page.context().newCDPSession(page)
  // These are unfinished compositions; insertText then commits the text, and 元 is left out of the
  // recorded amount.
  for (const text of ['12', '1200元'])
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  await keyboard.send('Input.insertText', { text: '1200元' })
  await expect(app.row('整备费')).toHaveText(/千¥\s*记为 1200$/)
})

test('a held value that is no amount is shown as it is, until the user corrects it', async ({ app }) => {
  const field = app.row('利息').getByRole('button')
  await expect(field).toHaveText('¥12.385')
  await field.click()
  await press(app, '确认')
  await expect(app.row('输入金额键盘').getByRole('alert')).toHaveText('金额格式有误，请核对')
  await expect(field).toHaveText('¥12.385')
  // Two deletions turn 12.385 into 12.3, and the 9 makes it 12.39.
  await press(app, '删除', '删除', '9', '确认')
  await expect(field).toHaveText('¥12.39')
})

test('the inline field takes no third decimal, and a long amount shrinks', async ({ app }) => {
  const input = app.row('整备费').getByRole('textbox')
  await input.pressSequentially('3200.999')
  await expect(input).toHaveValue('3200.99')
  await expect(app.row('整备费')).toHaveText(/千¥\s*记为 3200\.99$/)

  const size = (row: string) =>
    app
      .row(row)
      .locator('.money-count')
      .evaluate((count) => parseFloat(getComputedStyle(count).fontSize))
  await expect(app.row('冲正')).toContainText('¥-1,234.50')
  // Comparing the two sizes as a ratio, here 0.8, keeps the check independent of how the page is
  // scaled.
  expect((await size('累计')) / (await size('冲正'))).toBeCloseTo(12 / 15)
})
