/*
 * Drives the phone and ID card fields of the payee form with real keys and caret positions and
 * reads back what they keep of pasted, typed and stored text.
 */
import { PAYEE } from '../../sample/world/parties'
import { expect, test } from '../support/app'
import { input, success } from '../support/steps'

const PAYEE_FORM = 'pages/procurementPayment/payCheck/addCollPerson'
const PHONE = '银行卡绑定手机号'

test('a copied number arrives whole, and one figure too many changes nothing', async ({ app, page }) => {
  await app.start(`${PAYEE_FORM}?id=${PAYEE.usual}`)
  const phone = input(app, PHONE)
  async function paste(text: string) {
    await phone.press('Control+A')
    await page.keyboard.insertText(text)
  }
  for (const copied of ['\u202d+86 138 0013 8000\u202c', '138-0013-8000', '(86)13800138000，']) {
    await phone.fill('')
    await paste(copied)
    await expect(phone).toHaveValue('13800138000')
  }

  // A 9 behind 138 would make twelve digits, so it is refused. Backspace then takes the 8, which
  // shows that the caret stayed at 3.
  await phone.evaluate((field: HTMLInputElement) => field.setSelectionRange(3, 3))
  await page.keyboard.insertText('9')
  await expect(phone).toHaveValue('13800138000')
  await phone.press('Backspace')
  await expect(phone).toHaveValue('1300138000')
  await paste('139 0001 1111')
  await expect(phone).toHaveValue('13900011111')
})

test('the number of an ID card is corrected where the caret stands', async ({ app, page }) => {
  await app.start(`${PAYEE_FORM}?id=${PAYEE.usual}`)
  const number = input(app, '收款人身份证号')
  await number.press('Control+A')
  await page.keyboard.insertText('990101 19900307 451x')
  // Without spaces the caret stands behind 19900307. The 7 becomes 8, ArrowRight passes the 4 and
  // Backspace takes it; a caret thrown to the end would lose the x instead.
  await number.evaluate((field: HTMLInputElement) => field.setSelectionRange(14, 14))
  await number.press('Backspace')
  await page.keyboard.insertText(' 8')
  await number.press('ArrowRight')
  await number.press('Backspace')
  await expect(number).toHaveValue('9901011990030851x')
})

test('a stored number stands as it is until it is changed', async ({ app }) => {
  const stored = { id: PAYEE.usual, recAcctInfoType: 'COMPLETE', recName: '程牧之', recPhone: '138 0013 8000' }
  await app.reply('/feeRecInfo/detailQuery', success(stored))
  await app.start(`${PAYEE_FORM}?id=${PAYEE.usual}`)
  const phone = input(app, PHONE)
  await phone.focus()
  await input(app, '收款人姓名').focus()
  await expect(phone).toHaveValue('138 0013 8000')
  // Eleven digits are full, so the 1 changes nothing, not even the spaces; Backspace drops the
  // last 0 and the spaces together.
  await phone.press('End')
  await phone.press('1')
  await expect(phone).toHaveValue('138 0013 8000')
  await phone.press('Backspace')
  await expect(phone).toHaveValue('1380013800')
})
