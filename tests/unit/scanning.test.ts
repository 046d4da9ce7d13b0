/*
 * Checks how answers from text recognition and card look-ups reach a form, first for a
 * photographed paper and then for a bank card number. The stubbed fetch keeps a request open until
 * the test answers it, so a case can type, swap the photo or submit while the answer is still out.
 * What was typed before asking, what was typed since and what an earlier answer filled in are
 * treated differently, and the tables vary just that. A submit begun during a card look-up waits
 * for its answer.
 */
import { describe, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useBankCard, useScan } from '@/composables/ocr'
import { useEditForm } from '@/composables/useEditForm'
import { shownToast } from '@/platform/messages'
import { fromSubmit } from '@/utils/files/attachments'
import { byHand, onPage, settled } from '../support/screen'

function backEnd() {
  const { asked, ask } = byHand<void, object>()
  // Builds a fresh Response per call, because a body can be read just once.
  vi.stubGlobal('fetch', async () => Response.json(await ask()))
  // Answers the newest request and then lets the page settle, so that assertions right after it
  // see what the answer did to the form.
  return { asked, answer: (answer: object) => asked.at(-1)!.answer(answer).then(settled) }
}

describe('a paper', () => {
  const typed = { name: '手填', from: '2001-01-01', to: '长期' }
  const photo = (path: string) => fromSubmit([{ fileType: '1006', filePathList: [path] }])

  function reading() {
    const form = ref({ ...typed, qeltFileDtoList: photo('a.jpg') })
    const fills = { name: 'unitName', from: 'validityStartDate', to: 'validity' } as const
    const { answer } = backEnd()
    // Left unawaited, because the reading stays pending until the test calls answer; awaiting it
    // here would hang.
    void onPage(() => useScan(form, 'businessLicense', { fileType: '1006', fills })).read('a.jpg')
    return { form, answer }
  }

  // Success is the string '000000': the number 200 changes nothing even with a good name beside
  // it. Blank text, 无 as a date and null count as no value, so the typed entry stays. A compact
  // date gets dashes, 20360408 becoming 2036-04-08.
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

  // Typing after the question wins field by field: name keeps 改过, while the untouched date still
  // takes the answer.
  test('leaves alone what was typed meanwhile', async () => {
    const { form, answer } = reading()
    form.value.name = '改过'
    await answer({ code: '000000', data: { unitName: '望舟', validity: '20360408' } })
    expect(form.value).toMatchObject({ name: '改过', to: '2036-04-08' })
  })

  const second = (data: object, code = '000000') => ({ code, data })
  // The first answer put 望舟 into name and a date into to, which the user then changed to
  // 2040-01-01. A second reading without usable text changes nothing. One with some text clears
  // what the first had filled and the user left alone, so name becomes empty while the typed date
  // stays. A value that the second reading does bring replaces even that date, as 长期 shows.
  test.each<[string, object | undefined, object]>([
    ['is removed', undefined, {}],
    ['gives way to one that can’t be read', second({}, 'OCR01'), {}],
    ['gives way to one without a text', second({ unitName: ' ' }), {}],
    ['gives way to one that tells less', second({ validityStartDate: '20020202' }), { name: '', from: '2002-02-02' }],
    ['gives way to one that tells all', second({ unitName: '启棹', validity: '长期' }), { name: '启棹', to: '长期' }],
  ])('that %s changes %j, though its rows were drawn anew', async (_, next, changed) => {
    const form = ref({ name: '手填', from: '', to: '', no: '手填', qeltFileDtoList: photo('a.jpg') })
    const fills = { name: 'unitName', from: 'validityStartDate', to: 'validity', no: 'socialCreditCode' } as const
    const { answer } = backEnd()
    // Calls useScan afresh for each reading, as newly drawn rows do, so what the first one filled
    // must be known beyond that single call.
    const read = (path: string) =>
      void onPage(() => useScan(form, 'businessLicense', { fileType: '1006', fills })).read(path)
    read('a.jpg')
    await answer(second({ unitName: '望舟', validity: '20360408' }))
    form.value.to = '2040-01-01'

    form.value.qeltFileDtoList = photo(next ? 'b.jpg' : '')
    if (next) read('b.jpg')
    if (next) await answer(next)
    expect(form.value).toMatchObject({ name: '望舟', from: '', to: '2040-01-01', no: '手填', ...changed })
  })

  test('fills nothing once the record has another photo', async () => {
    const { form, answer } = reading()
    // Replaces the whole value, photo included, so the pending answer for a.jpg no longer belongs
    // to what the form shows.
    form.value = { ...typed, qeltFileDtoList: photo('b.jpg') }
    await answer({ code: '000000', data: { unitName: '望舟' } })
    expect(form.value).toMatchObject(typed)
  })
})

describe('a card number', () => {
  const [former, first, second] = ['6299990000000', '6299990012345', '6299990054321']
  const found = { code: '000000', data: { issuingBankNm: '澜江银行' } }

  /** A payee whose number was `former` until the user typed `first` and left the field. */
  async function lookUp(number = first, typed = {}) {
    const back = backEnd()
    const saved: object[] = []
    const { payee, card } = onPage(() => {
      const load = async () => ({ number: former, bank: '旧行' })
      const payee = useEditForm({ empty: () => ({ number: '', bank: '' }), load, save: (body) => saved.push(body) })
      return { payee, card: useBankCard(payee, { number: 'number', bank: 'bank' }) }
    })
    // Lets the record arrive first, so that its number and 旧行 are in the form before typing
    // replaces them.
    await settled()
    Object.assign(payee.form, typed)
    payee.form.number = number
    card.lookUp()
    return { payee, card, saved, ...back }
  }

  const none = { code: '000000', data: {} }
  const unusable = { code: 'CHNL10018', msg: '卡号有误' }
  const failed = { code: 500, msg: '系统繁忙' }
  // Hides the imported helper of the same name within this describe; backEnd stands outside it and
  // still gets the helper.
  const byHand = { bank: '手填' }

  // A bank typed while the question is out stays, and an unusable number is cleared together with
  // its bank. Once the number has become another one, the answer is dropped whole, even a refusal.
  test.each([
    [found, {}, { number: first, bank: '澜江银行' }],
    [found, byHand, { number: first, bank: '手填' }],
    [unusable, {}, { number: '', bank: '' }],
    [found, { number: second }, { number: second, bank: '旧行' }],
    [unusable, { number: second }, { number: second, bank: '旧行' }],
  ])('answered with %j after the user has typed %j leaves %j', async (reply, meanwhile, left) => {
    const { payee, answer } = await lookUp()
    Object.assign(payee.form, meanwhile)
    await answer(reply)
    expect(payee.form).toEqual(left)
  })

  // Here the bank was typed before asking, so a found bank replaces it. The submit stops when the
  // answer changed the form, so that the user sees the change first; with none, 旧行 is cleared and
  // that counts as a change, whereas a typed bank stays and the submit goes on.
  test.each<[object, object, string | undefined, object]>([
    [found, {}, '识别结果已填入，请核对后再提交', { number: first, bank: '澜江银行' }],
    [found, byHand, '识别结果已填入，请核对后再提交', { number: first, bank: '澜江银行' }],
    [unusable, {}, '卡号有误', { number: '', bank: '' }],
    [none, {}, '识别结果已填入，请核对后再提交', { number: first, bank: '' }],
    [failed, {}, undefined, { number: first, bank: '旧行' }],
    [none, byHand, undefined, { number: first, bank: '手填' }],
  ])('answered with %j over the typed %j stops a submit once: %s', async (reply, typed, stopped, sent) => {
    const { payee, saved, answer } = await lookUp(first, typed)
    void payee.submit()
    await settled()
    expect(saved).toEqual([])
    await answer(reply)
    // Without a message to expect, the submit that was waiting saves by itself once the answer is
    // there; otherwise a second one has to do it.
    if (stopped) {
      expect([saved, shownToast.value?.text]).toEqual([[], stopped])
      await payee.submit()
    }
    expect(saved).toEqual([sent])
  })

  // A bank filled in for the first number outlives a failed request for the second, but not an
  // answer that knows no bank.
  test.each([
    [failed, {}, '澜江银行'],
    [none, {}, ''],
    [none, byHand, '手填'],
  ])(
    'that follows one with a bank, answered with %j over the typed %j, leaves the bank “%s”',
    async (reply, typed, bank) => {
      const { payee, card, answer } = await lookUp()
      await answer(found)
      Object.assign(payee.form, { number: second, ...typed })
      card.lookUp()
      await answer(reply)
      expect(payee.form).toEqual({ number: second, bank })
    },
  )

  // Comparing the bank with the record's would not do here: 旧行 equals it, yet was typed for the
  // second number and must stay.
  test('leaves a bank that was typed for it, though the record has the same', async () => {
    const { payee, card, answer } = await lookUp(first, { bank: '' })
    await answer(none)
    Object.assign(payee.form, { number: second, bank: '旧行' })
    card.lookUp()
    await answer(none)
    expect(payee.form.bank).toBe('旧行')
  })

  test.each([none, failed])("that is put right again has its record's bank again, answered with %j", async (reply) => {
    const { payee, card, answer } = await lookUp()
    await answer(none)
    expect(payee.form.bank).toBe('')
    payee.form.number = former
    card.lookUp()
    await answer(reply)
    expect(payee.form.bank).toBe('旧行')
  })

  test('is looked up from thirteen digits on, until an answer has come', async () => {
    // Nor is the number that the record brought with its bank.
    for (const number of [first.slice(0, 12), former]) expect((await lookUp(number)).asked).toEqual([])
    const { payee, card, asked, answer } = await lookUp()
    await answer(failed)
    // A failed request does not count as an answer, so the same number is asked again, and the
    // found bank replaces this one. After that answer a further look-up sends nothing, which keeps
    // the count at two.
    payee.form.bank = '手填'
    card.lookUp()
    await answer(found)
    expect(payee.form.bank).toBe('澜江银行')
    payee.form.bank = '手填'
    card.lookUp()
    expect(asked).toHaveLength(2)

    payee.form.number = second
    card.lookUp()
    await answer(unusable)
    // Going back to the first number asks anew, although it was answered before the second one
    // came between.
    payee.form.number = first
    card.lookUp()
    expect(asked).toHaveLength(4)

    // Its own bank has gone meanwhile.
    payee.form.number = former
    card.lookUp()
    expect(asked).toHaveLength(5)
  })
})
