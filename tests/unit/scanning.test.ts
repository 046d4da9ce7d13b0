import { describe, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useBankCard, useScan } from '@/composables/ocr'
import { useEditForm } from '@/composables/useEditForm'
import { fromSubmit } from '@/utils/files/attachments'
import { byHand, onPage, settled } from '../support/screen'

function backEnd() {
  const { asked, ask } = byHand<void, object>()
  vi.stubGlobal('fetch', async () => Response.json(await ask()))
  return { asked, answer: (answer: object) => asked.at(-1)!.answer(answer).then(settled) }
}

describe('a paper', () => {
  const typed = { name: '手填', from: '2001-01-01', to: '长期' }
  const photo = (path: string) => fromSubmit([{ fileType: '1006', filePathList: [path] }])

  function reading() {
    const form = ref({ ...typed, qeltFileDtoList: photo('a.jpg') })
    const fills = { name: 'unitName', from: 'validityStartDate', to: 'validity' } as const
    const { answer } = backEnd()
    void onPage(() => useScan(form, 'businessLicense', { fileType: '1006', fills })).read('a.jpg')
    return { form, answer }
  }

  test.each([
    ['000000', { unitName: '望舟', validity: '20360408' }, { name: '望舟', to: '2036-04-08' }],
    ['000000', { unitName: ' ', validityStartDate: '无', validity: null }, {}],
    ['000000', null, {}],
    [200, { unitName: '望舟' }, {}],
    ['OCR01', { unitName: '望舟' }, {}],
  ])('answered with %s and %j changes %j', async (code, data, changed) => {
    const { form, answer } = reading()
    await answer({ code, data })
    expect(form.value).toMatchObject({ ...typed, ...changed })
  })

  test('fills nothing once the record has another photo', async () => {
    const { form, answer } = reading()
    form.value = { ...typed, qeltFileDtoList: photo('b.jpg') }
    await answer({ code: '000000', data: { unitName: '望舟' } })
    expect(form.value).toMatchObject(typed)
  })
})

describe('a card number', () => {
  const [first, second] = ['6299990012345', '6299990054321']
  const found = { code: '000000', data: { issuingBankNm: '澜江银行' } }

  async function lookUp(number: string) {
    const back = backEnd()
    const saved: object[] = []
    const { payee, card } = onPage(() => {
      const payee = useEditForm({ empty: () => ({ number, bank: '手填' }), save: (body) => saved.push(body) })
      return { payee, card: useBankCard(payee, { number: 'number', bank: 'bank' }) }
    })
    await settled()
    card.lookUp()
    return { payee, saved, ...back }
  }

  test.each([
    [found, first, { number: first, bank: '澜江银行' }],
    [{ code: 'CHNL10018' }, first, { number: '', bank: '' }],
    [{ code: 500 }, first, { number: first, bank: '手填' }],
    [found, second, { number: second, bank: '手填' }],
    [{ code: 'CHNL10018' }, second, { number: second, bank: '手填' }],
  ])('answered with %j while the field holds %s leaves %j', async (reply, meanwhile, left) => {
    const { payee, answer } = await lookUp(first)
    payee.form.number = meanwhile
    await answer(reply)
    expect(payee.form).toEqual(left)
  })

  test('is sent with its own bank when the form is submitted during the look-up', async () => {
    const { payee, saved, answer } = await lookUp(first)
    void payee.submit()
    await settled()
    await answer(found)
    expect(saved).toEqual([{ number: first, bank: '澜江银行' }])
  })

  test('of twelve digits is not looked up', async () => {
    expect((await lookUp(first.slice(0, 12))).asked).toEqual([])
  })
})
