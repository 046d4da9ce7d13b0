import { loanApply, ordlistQuery, type AgentApply } from '@/api/purchase/intake'
import { makeOnce } from '@/composables/once'
import { sameText } from '@/utils/blanks'

/** The list can't be searched. An order of the last minutes is among this many of its first rows. */
const NEWEST = 50

export const orderOnce = (done: () => unknown) =>
  makeOnce({
    // Who may not read the list is asked himself.
    of: (_purchase: AgentApply) => ordlistQuery({ pageNum: 1, pageSize: NEWEST }),
    rows: (found) => found?.queryRespVoPage?.content,
    id: (row) => row.carOrderNo,
    like: (row, purchase) => sameText(row.vinNo, purchase.vinNo),
    tell: (row) => [row.carBrand, row.vinNo, row.carMercNm, row.compName],
    send: loanApply,
    done,
  })
