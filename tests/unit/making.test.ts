import { expect, test, vi } from 'vitest'
import { useMaking } from '@/composables/useMaking'
import { RequestFailure } from '@/utils/request'
import { onPage } from '../support/screen'

type Row = { id: number; amount: number }
const [old, same, other] = [
  { id: 1, amount: 80 },
  { id: 2, amount: 80 },
  { id: 3, amount: 95 },
]
const refused = new RequestFailure('没有权限', { code: 403 })
const lost = new RequestFailure('网络异常')

/** The list gives these answers in turn. */
function making(...answers: (Row[] | Error)[]) {
  const send = vi.fn(async (_amount: number) => {})
  async function newest() {
    const answer = answers.shift()!
    if (answer instanceof Error) throw answer
    return answer
  }
  const cameOf = (row: Row, amount: number) => row.amount === amount
  return { send, ...onPage(() => useMaking({ send, newest, idOf: (row) => row.id, cameOf })) }
}

test.each([
  ['a new row that fits', [[old], [other, same, old]], same],
  ['neither its like from before nor a colleague’s row', [[old], [other, old]], undefined],
  ['nothing where the list was refused', [refused], undefined],
])('an attempt is sent, and the look for it finds %s', async (_, answers, found) => {
  const { send, make, made } = making(...answers)
  await make(80)
  expect(send).toHaveBeenCalledOnce()
  expect(await made.look()).toBe(true)
  expect(made.data).toBe(found)
})

test('nothing is sent while the list is lost, and a row that shows late is still the first attempt’s', async () => {
  const { send, make, made } = making(lost, [old], [same, old], [same, old])
  await expect(make(80)).rejects.toBe(lost)
  expect(send).not.toHaveBeenCalled()
  await make(80)
  await make(80)
  await made.look()
  expect(made.data).toBe(same)
})
