import { describe, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useBankCard, useScan } from '@/composables/ocr'
import { useEditForm } from '@/composables/useEditForm'
import { shownToast } from '@/platform/messages'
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

  test('leaves alone what was typed meanwhile', async () => {
    const { form, answer } = reading()
    form.value.name = '改过'
    await answer({ code: '000000', data: { unitName: '望舟', validity: '20360408' } })
    expect(form.value).toMatchObject({ name: '改过', to: '2036-04-08' })
  })

  test('that replaces another leaves nothing that only the former one told', async () => {
    const form = ref({ name: '', from: '2001-01-01', to: '', qeltFileDtoList: photo('a.jpg') })
    const fills = { name: 'unitName', from: 'validityStartDate', to: 'validity' } as const
    const { answer } = backEnd()
    const { read } = onPage(() => useScan(form, 'businessLicense', { fileType: '1006', fills }))
    for (const data of [{ unitName: '望舟', validity: '20360408' }, { unitName: '澜江' }]) {
      void read('a.jpg')
      await answer({ code: '000000', data })
    }
    expect(form.value).toMatchObject({ name: '澜江', from: '2001-01-01', to: '' })
  })

  test('fills nothing once the record has another photo', async () => {
    const { form, answer } = reading()
    form.value = { ...typed, qeltFileDtoList: photo('b.jpg') }
    await answer({ code: '000000', data: { unitName: '望舟' } })
    expect(form.value).toMatchObject(typed)
  })
})

describe('a card number', () => {
  const [former, first, second] = ['6299990000000', '6299990012345', '6299990054321']
  const found = { code: '000000', data: { issuingBankNm: '澜江银行' } }

  /** A payee whose number was `former` until the user typed `first` and left the field. */
  async function lookUp(number = first) {
    const back = backEnd()
    const saved: object[] = []
    const { payee, card } = onPage(() => {
      const load = async () => ({ number: former, bank: '旧行' })
      const payee = useEditForm({ empty: () => ({ number: '', bank: '' }), load, save: (body) => saved.push(body) })
      return { payee, card: useBankCard(payee, { number: 'number', bank: 'bank' }) }
    })
    await settled()
    payee.form.number = number
    card.lookUp()
    return { payee, card, saved, ...back }
  }

  test.each([
    [found, {}, { number: first, bank: '澜江银行' }],
    [found, { bank: '手填' }, { number: first, bank: '手填' }],
    [{ code: '000000', data: {} }, {}, { number: first, bank: '' }],
    [{ code: 'CHNL10018' }, {}, { number: '', bank: '' }],
    [{ code: 500 }, {}, { number: first, bank: '' }],
    [found, { number: second, bank: '手填' }, { number: second, bank: '手填' }],
    [{ code: 'CHNL10018' }, { number: second }, { number: second, bank: '' }],
  ])('answered with %j after the user has typed %j leaves %j', async (reply, meanwhile, left) => {
    const { payee, answer } = await lookUp()
    Object.assign(payee.form, meanwhile)
    await answer(reply)
    expect(payee.form).toEqual(left)
  })

  test.each([
    [found, '识别结果已填入，请核对后再提交'],
    [{ code: 'CHNL10018', msg: '卡号有误' }, '卡号有误'],
    [{ code: 500, msg: '系统繁忙' }, undefined],
  ])('answered with %j lets a submit go only with what the user has seen', async (reply, stopped) => {
    const { payee, saved, answer } = await lookUp()
    void payee.submit()
    await settled()
    expect(saved).toEqual([])
    await answer(reply)
    if (stopped) expect([saved, shownToast.value?.text]).toEqual([[], stopped])
    else expect(saved).toEqual([{ number: first, bank: '' }])
  })

  test('is looked up from thirteen digits on, and once', async () => {
    expect((await lookUp(first.slice(0, 12))).asked).toEqual([])
    const { payee, card, asked, answer } = await lookUp()
    await answer(found)
    payee.form.bank = '手填'
    card.lookUp()
    expect(asked).toHaveLength(1)
  })
})
