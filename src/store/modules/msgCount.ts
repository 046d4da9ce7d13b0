import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { countRead } from '@/api/messages'

/** The badge numbers of the tab bar. */
export const useMsgCountStore = defineStore('msgCount', () => {
  const counts = reactive({ home: 0, msg: 0, mine: 0 })
  const unread = reactive({ todos: 0, notices: 0 })
  let newest = 0

  function setCounts(some: Partial<typeof counts>) {
    Object.assign(counts, some)
  }

  /** A failure leaves the numbers as they were; of two counts under way the newer one holds. */
  async function recount() {
    const mine = ++newest
    const todos = Number(await countRead({ tmplTyp: '01' })) || 0
    if (mine !== newest) return
    const notices = Number(await countRead({ tmplTyp: '02' })) || 0
    if (mine !== newest) return
    Object.assign(unread, { todos, notices })
    setCounts({ msg: todos + notices })
  }

  function reset() {
    newest++
    Object.assign(unread, { todos: 0, notices: 0 })
    setCounts({ home: 0, msg: 0, mine: 0 })
  }

  return { counts, unread, setCounts, recount, reset }
})
