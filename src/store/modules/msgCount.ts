import { defineStore } from 'pinia'
import { reactive } from 'vue'
import { countRead, type MessageKind } from '@/api/messages'
import { quietly } from '@/utils/request'

/** The badge numbers of the tab bar. */
export const useMsgCountStore = defineStore('msgCount', () => {
  const counts = reactive({ home: 0, msg: 0, mine: 0 })
  const unread = reactive({ todos: 0, notices: 0 })
  let newest = 0

  function setCounts(some: Partial<typeof counts>) {
    Object.assign(counts, some)
  }

  // Nobody has asked for it.
  const count = async (tmplTyp: MessageKind) => Number(await quietly(() => countRead({ tmplTyp }))) || 0

  /** A failure leaves its own number and the badge as they were; of two counts under way the newer one holds. */
  async function recount() {
    const mine = ++newest
    const todos = await count('01')
    if (mine !== newest) return
    unread.todos = todos
    const notices = await count('02')
    if (mine !== newest) return
    unread.notices = notices
    setCounts({ msg: todos + notices })
  }

  function reset() {
    newest++
    Object.assign(unread, { todos: 0, notices: 0 })
    setCounts({ home: 0, msg: 0, mine: 0 })
  }

  return { counts, unread, setCounts, recount, reset }
})
