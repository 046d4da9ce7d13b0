/*
 * Checks that a request whose answer was lost is not blindly sent a second time. A small back end
 * held in memory stands behind composables mounted on a page: tests push fates onto its `line` and
 * `reads` queues, `tap` runs an action and answers the questions that open, and the assertions
 * count questions, sends and completions. New records are recognised among rows by likeness,
 * changes by what the record now shows. The queues are used up in order, so a fate must be pushed
 * before the tap that is to meet it.
 */
import { describe, expect, it, vi } from 'vitest'
import { h } from 'vue'
import CarBottomView from '@/components/car-bottom-view/car-bottom-view.vue'
import CarLoadState from '@/components/car-load-state/car-load-state.vue'
import { changeOnce, makeOnce } from '@/composables/once'
import { useAction } from '@/composables/useAction'
import { useEditForm } from '@/composables/useEditForm'
import { useLoad } from '@/composables/useLoad'
import { dialogs, shownToast } from '@/platform/messages'
import { useUserStore } from '@/store/modules/user'
import { NO_CONNECTION, RequestFailure, setToken } from '@/utils/request'
import { byHand, onPage, settled } from '../support/screen'

const lost = new RequestFailure(NO_CONNECTION)
/** What a gateway says: an answer, but not the back end's. */
const faulty = new RequestFailure('系统接口500异常')
/**
 * Carries a code, so it stands for a definite no: nothing was booked, and the same entry may go
 * out again without a question.
 */
const refused = new RequestFailure('没有权限', { code: 403 })

interface Receipt {
  no: number
  amount: number
  by?: string
}

/** A back end with one order, on which `line` decides what becomes of the next requests. */
function backEnd() {
  const stored = { due: 800, sts: 'U', receipts: [{ no: 1, amount: 50, by: '旧' }] as Receipt[] }
  // Fates are taken first in, first out, and an empty queue means 'ok'. To the sender 'lost
  // before' and 'lost after' look alike, since both throw `lost`; they differ in whether the work
  // was done, which is what the code under test has to find out.
  const line: ('ok' | 'refused' | 'lost before' | 'lost after')[] = []
  const reads: ('ok' | 'slow' | 'refused' | 'faulty' | 'lost')[] = []
  return {
    stored,
    line,
    reads,
    async read() {
      const fate = reads.shift() ?? 'ok'
      // Copied before any waiting, so a slow read answers with the record as it stood when it was
      // asked for, even if a receipt is booked meanwhile. The copy also keeps a screen from
      // holding the same objects as `stored`.
      const answer = structuredClone(stored)
      if (fate === 'slow') await settled()
      else if (fate !== 'ok') throw { lost, faulty, refused }[fate]
      return answer
    },
    send: vi.fn(async (work: () => void) => {
      const fate = line.shift() ?? 'ok'
      if (fate === 'refused') throw refused
      if (fate !== 'lost before') work()
      if (fate !== 'ok') throw lost
    }),
  }
}

const lastToast = () => shownToast.value?.text

/** Taps, answers the questions that come, and gives them with the last message. */
async function tap(run: () => unknown, ...answers: ('confirm' | 'cancel')[]) {
  const asked: (string | undefined)[] = []
  shownToast.value = undefined
  let over = false
  const end = Promise.resolve(run()).then(() => (over = true))
  // Each turn lets pending work finish, then closes the topmost question. Twenty turns bound the
  // loop. Once `answers` has run out, a question is closed with 'left', which is neither a yes nor
  // a no.
  for (let turn = 0; !over && turn < 20; turn++) {
    await settled()
    const dialog = dialogs.value.at(-1)
    if (!dialog) continue
    asked.push(dialog.options.content)
    dialog.close(answers.shift() ?? 'left')
  }
  await end
  return { asked, said: lastToast() }
}

describe('a new record', () => {
  // The form starts at an amount of 80, and a row is like the entry when the amounts agree. The
  // receipt of 50 that is there from the start is therefore no candidate, whereas a booked 80 is
  // one, whoever entered it. `done` counts the saves that were taken as finished.
  function receiptForm(back: ReturnType<typeof backEnd>, options: { insists?: boolean } = {}) {
    const done = vi.fn()
    const { form, order } = onPage(() => {
      const order = useLoad(back.read)
      const form = useEditForm<{ amount: number }>({
        empty: () => ({ amount: 80 }),
        save: makeOnce({
          ...options,
          of: order,
          seen: (now) => ({ 待收金额: now?.due }),
          rows: (now) => now.receipts,
          id: ({ no }) => no,
          like: (row, sent) => row.amount === sent.amount,
          tell: ({ amount, by }) => [amount, by],
          send: ({ amount }) => back.send(() => back.stored.receipts.push({ no: 10, amount, by: '本人' })),
          done,
        }),
      })
      return { form, order }
    })
    return { form, order, done }
  }
  const colleagues = { no: 7, amount: 80, by: '同事' }

  // The columns are the fate of the first send, the rows others add before the second tap, the
  // answers, and the totals of sends and completions. With 'lost after' and a confirm, the 80
  // already booked is accepted as one's own: one send, one completion. A cancel says it is someone
  // else's, so the entry is sent a second time. After a refusal a like row raises no question.
  it.each([
    ['refused: sent again', 'refused', [], [], 2, 1],
    ['lost before: sent again', 'lost before', [], [], 2, 1],
    ['lost after: shown, and taken for one’s own', 'lost after', [], ['confirm'], 1, 1],
    ['lost after: shown, and left unanswered', 'lost after', [], [], 1, 0],
    ['lost before, a colleague’s like: shown, and sent again', 'lost before', [colleagues], ['cancel'], 2, 1],
    ['refused, a colleague’s like: sent again', 'refused', [colleagues], [], 2, 1],
  ] as const)('%s', async (_, fate, others, answers, sent, done) => {
    const back = backEnd()
    const { form, done: followed } = receiptForm(back)
    await settled()
    back.line.push(fate)
    await tap(form.submit)
    back.stored.receipts.push(...others)
    const { asked } = await tap(form.submit, ...answers)
    expect([asked.length, back.send.mock.calls.length, followed.mock.calls.length]).toEqual([
      fate === 'lost after' || answers.length ? 1 : 0,
      sent,
      done,
    ])
    if (others.length && answers.length) expect(asked[0]).toContain('同事')
  })

  // Here a confirm means the opposite of accepting the found row: the form now says 30 while the
  // booked receipt says 80, so the question is whether to send the 30 besides. A cancel leaves one
  // send and keeps the 30 in the form.
  it.each([
    ['stays in the form', 'cancel', 1],
    ['is sent as well', 'confirm', 2],
  ] as const)('what was corrected after a lost answer %s', async (_, answer, sent) => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    back.line.push('lost after')
    await tap(form.submit)
    form.form.amount = 30
    const { asked } = await tap(form.submit, answer)
    expect(asked).toEqual([expect.stringMatching(/80　本人\n是否将现在的内容另行提交/)])
    expect([back.send.mock.calls.length, form.form.amount]).toEqual([sent, 30])
    expect(back.stored.receipts.map(({ amount }) => amount)).toEqual([50, 80, ...(sent > 1 ? [30] : [])])
  })

  it.each([
    ['submit', '不是，重新提交'],
    ['saveDraft', '不是，保存草稿'],
  ] as const)('after a lost answer, %s offers %s', async (action, no) => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    back.line.push('lost after')
    await tap(form.submit)
    // Run without `tap`, because the dialog has to be inspected while it is still open. The label
    // of its cancel button must name what a no leads to, which differs between submitting and
    // saving a draft.
    const over = form[action]()
    await settled()
    const { options, close } = dialogs.value.at(-1)!
    close('left')
    await over
    expect(options.cancelText).toBe(no)
  })

  it('is looked for anew, though an older look is under way, from before it was booked', async () => {
    const back = backEnd()
    const { form, order } = receiptForm(back)
    await settled()
    back.line.push('lost before')
    await tap(form.submit)
    // The slow fate is used up by `order.look()`, whose copy is taken before receipt 10 is added.
    // Had the submit joined that look, it would have found nothing and sent again; it has to start
    // a read of its own.
    back.reads.push('slow')
    void order.look()
    back.stored.receipts.push({ no: 10, amount: 80, by: '本人' })
    const { asked } = await tap(form.submit)
    expect([asked.length, back.send.mock.calls.length]).toEqual([1, 1])
  })

  it('asks about a former one once for each other entry, though that is refused', async () => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    // After the first tap one 'refused' is left in the queue, and another is added below. The 30
    // is thus refused twice but asked about once, as the answer is remembered for that entry.
    // Going back to 80 makes it a different entry, so the question returns.
    back.line.push('lost after', 'refused')
    await tap(form.submit)
    form.form.amount = 30
    back.line.push('refused')
    const taps = [await tap(form.submit, 'confirm'), await tap(form.submit)]
    form.form.amount = 80
    taps.push(await tap(form.submit))
    expect(taps.map(({ asked }) => asked.length)).toEqual([1, 0, 1])
  })

  it('says what has changed and keeps what was typed, at the first tap too', async () => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    form.form.amount = 300
    back.stored.due = 200
    // The tap ends with the question even though it is confirmed: a confirm acknowledges the new
    // figure and does not send. The next tap, with nothing further changed, sends.
    expect((await tap(form.submit, 'confirm')).asked[0]).toContain('待收金额：800 → 200')
    expect([back.send.mock.calls.length, form.form.amount]).toEqual([0, 300])
    await tap(form.submit)
    expect(back.send).toHaveBeenCalledOnce()
  })

  it.each([
    ['goes on without a look that is refused', 'refused', false, 1],
    ['goes on without a look that a gateway answers', 'faulty', false, 1],
    ['stops at one that insists', 'refused', true, 0],
    ['stops at one that is lost', 'lost', false, 0],
  ] as const)('%s', async (_, look, insists, sent) => {
    const back = backEnd()
    const { form } = receiptForm(back, { insists })
    await settled()
    // Queued twice so that a second read within the same tap would meet the same fate. A refused
    // look does not hold the save unless the caller insists on it, but a lost one does, since the
    // connection itself is in doubt.
    back.reads.push(look, look)
    await tap(form.submit)
    expect([back.send.mock.calls.length, form.busy]).toEqual([sent, false])
  })

  it('asks before it sends again what may still be on its way after a long silence', async () => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    back.line.push('lost before')
    // The first two readings of the clock are 30 seconds apart, so the lost send appears to have
    // lasted that long. Finding no receipt is then no proof that none will come, and the user must
    // decide.
    const clock = vi.spyOn(performance, 'now').mockReturnValueOnce(0).mockReturnValueOnce(30_000)
    await tap(form.submit)
    clock.mockRestore()
    for (const [answer, sent] of [['cancel', 1] as const, ['confirm', 2] as const]) {
      const { asked } = await tap(form.submit, answer)
      expect([asked, back.send.mock.calls.length]).toEqual([[expect.stringContaining('未收到结果')], sent])
    }
  })

  it('asks before it sends again what nobody may look up', async () => {
    const back = backEnd()
    const { form } = receiptForm(back)
    await settled()
    back.line.push('lost after')
    await tap(form.submit)
    for (const [answer, sent] of [['cancel', 1] as const, ['confirm', 2] as const]) {
      // Both reads of this tap are refused, so there is no way to see whether the first send was
      // booked. A cancel keeps the count at 1, a confirm raises it to 2.
      back.reads.push('refused', 'refused')
      const { asked } = await tap(form.submit, answer)
      expect([asked[0], back.send.mock.calls.length]).toEqual([expect.stringContaining('未收到结果'), sent])
    }
  })
})

it('a new record of a list asks for it only after a lost answer, in one question, on whatever screen that is', async () => {
  const back = backEnd()
  // The first page holds the live array, so it includes receipt 10 booked by the first send. The
  // second shows no row but counts 90, which proves nothing about the entry. The third has null
  // for content and is taken as an empty list.
  const pages = [{ content: back.stored.receipts }, { content: [], totalElements: 90 }, { content: null }]
  const list = vi.fn(async (_amount: number) => pages.shift()!)
  const open = () =>
    onPage(() => {
      const once = makeOnce({
        of: list,
        id: ({ no }: Receipt) => no,
        like: (row, amount) => row.amount === amount,
        tell: ({ no }) => [`第${no}笔`],
        send: (amount: number) => back.send(() => back.stored.receipts.push({ no: 10, amount })),
        done: () => {},
      })
      return useAction(once)
    })
  back.line.push('lost after', 'lost before', 'lost before')
  await tap(() => open().run(50))
  expect(list).not.toHaveBeenCalled()
  for (const [amount, asked] of [
    [50, ['第1笔\n第10笔\n是否将现在的内容另行提交？']],
    [80, [expect.stringContaining('未收到结果')]],
    [80, []],
  ] as const)
    expect((await tap(() => open().run(amount), 'confirm')).asked).toEqual(asked)
  // Each look asks for the amount whose answer was lost before, hence 50, 50 and 80, while the
  // first send goes out without a look. Each tap opens a new screen, so what was lost has to be
  // remembered outside it.
  expect([list.mock.calls, back.send.mock.calls.length]).toEqual([[[50], [50], [80]], 4])
})

describe('a change', () => {
  function payment(back: ReturnType<typeof backEnd>, { confirm, pays }: { confirm?: string; pays?: boolean } = {}) {
    const done = vi.fn()
    const { pay, order } = onPage(() => {
      const order = useLoad(back.read)
      const once = changeOnce({
        of: order,
        pays,
        seen: (now) => ({ 状态: now?.sts }),
        // Status 'S' counts as the effect of one's own change, but merely after a lost answer.
        // After a refusal the same 'S' must be someone else's doing and is shown as a change.
        mine: (now) => now.sts === 'S',
        send: () => back.send(() => (back.stored.sts = 'S')),
        done,
      })
      return { pay: useAction(once, { confirm }), order }
    })
    return { pay, order, done }
  }

  it.each([
    ['lost before', 'U', undefined, [], 2, 1],
    ['lost after', 'S', '上次提交已生效，本次未重复提交', [], 1, 1],
    ['lost before', 'N', undefined, ['状态：U → N'], 1, 0],
    ['refused', 'S', undefined, ['状态：U → S'], 1, 0],
    ['refused', 'N', undefined, ['状态：U → N'], 1, 0],
  ] as const)('%s, and then found at %s', async (fate, sts, said, told, sent, done) => {
    const back = backEnd()
    const { pay, done: followed } = payment(back)
    await settled()
    back.line.push(fate)
    await tap(pay.run)
    // Set by hand whatever the send did, so each row fixes what the second tap finds. With 'N' the
    // user is told U → N, and even a confirm sends nothing, leaving the count at 1.
    back.stored.sts = sts
    const next = await tap(pay.run, 'confirm')
    expect([next.said, next.asked]).toEqual([said, told.map((text) => expect.stringContaining(text))])
    expect([back.send.mock.calls.length, followed.mock.calls.length]).toEqual([sent, done])
  })

  it('that pays is sent again after a success only if the user says so, until the record has followed', async () => {
    const back = backEnd()
    const { pay } = payment(back, { pays: true })
    await settled()
    await tap(pay.run)
    // Puts the record back as if it had not yet followed the successful payment. Until it does, a
    // further tap asks, also when the look is refused, and the count rises from 1 to 2 only with
    // the confirm.
    back.stored.sts = 'U'
    for (const [look, answer, sent] of [
      ['ok', 'cancel', 1],
      ['refused', 'cancel', 1],
      ['ok', 'confirm', 2],
    ] as const) {
      back.reads.push(look)
      const { asked } = await tap(pay.run, answer)
      expect([asked[0], back.send.mock.calls.length]).toEqual([expect.stringContaining('状态尚未更新'), sent])
    }
  })

  it('that pays is remembered when the screen is opened again, but not for the next user of the phone', async () => {
    const back = backEnd()
    const open = () =>
      onPage(() => {
        const once = changeOnce({
          of: useLoad(back.read),
          pays: true,
          name: () => 'payment 1',
          // While the status is 'U' this gives 'unknown', neither proof nor disproof that the
          // payment went through, so the memory of the lost send alone must raise the question.
          mine: (now) => now.sts === 'U' && 'unknown',
          send: () => back.send(() => {}),
          done: () => {},
        })
        return useAction(once)
      })
    back.line.push('lost after')
    await tap(open().run)
    await setToken('the same user, signed in anew')
    for (const [user, asks] of [
      ['', 1],
      ['next', 0],
    ] as const) {
      const pay = open()
      // Set after the screen is opened, so the user has to be read later than at set-up. A new
      // token for the same user keeps the memory; another user id hides it.
      useUserStore().userId = user
      await settled()
      expect((await tap(pay.run)).asked).toHaveLength(asks)
    }
  })

  it('that pays is not found in what a colleague has changed', async () => {
    const back = backEnd()
    const pay = onPage(() =>
      useAction(
        changeOnce({
          of: useLoad(back.read),
          pays: true,
          seen: (now) => ({ 金额: now?.due }),
          mine: () => 'unknown',
          send: () => back.send(() => {}),
          done: () => {},
        }),
      ),
    )
    await settled()
    await tap(pay.run)
    back.stored.due = 700
    // One question must carry both facts: that the payment has not shown up yet, and that the
    // amount went from 800 to 700. The colleague's change does not count as the payment's effect.
    expect((await tap(pay.run)).asked).toEqual([expect.stringMatching(/尚未更新.*\n金额：800 → 700/)])
  })

  it('is not sent when the record changes while its question is open', async () => {
    const back = backEnd()
    const { pay, order } = payment(back, { confirm: '确认付款?' })
    await settled()
    const over = pay.run()
    await settled()
    back.stored.sts = 'N'
    await order.reload()
    dialogs.value[0]!.close('confirm')
    await over
    expect([dialogs.value.at(-1)?.options.title, back.send.mock.calls]).toEqual(['内容已变化', []])
    // The notice of the change is now the first dialog; it is closed so that it does not stay open
    // for the next test.
    dialogs.value[0]!.close('confirm')
  })
})

it('after any failed request the page’s record is asked anew, and an action that it no longer offers is not taken', async () => {
  const loads = byHand<void, string>()
  const send = vi.fn(() => Promise.reject(refused))
  const { of } = onPage(
    () => ({ of: useLoad(loads.ask), pass: useAction(send) }),
    ({ of, pass }) => {
      const actions = [{ name: '通过', show: of.data === '待审核', handleClick: pass.run }]
      return h(CarLoadState, { of }, () => h(CarBottomView, { actions }))
    },
  )
  // Looks the button up at each press, since a render may have replaced it.
  const press = () => [...document.querySelectorAll('button')].find((one) => one.textContent.includes('通过'))!.click()
  await loads.asked[0]!.answer('待审核')
  press()
  await settled()
  expect([loads.asked.length, of.fresh]).toEqual([2, false])
  // Pressed while the second load is still open. The action has to wait for that answer, which no
  // longer offers it, so `send` stays at one call and a message appears instead.
  press()
  await loads.asked[1]!.answer('已通过')
  expect([send.mock.calls.length, shownToast.value?.text]).toEqual([1, '状态已变化，请核对后再操作'])
})
