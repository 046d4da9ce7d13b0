import { loanApply, ordlistQuery, type AgentApply } from '@/api/purchase/intake'
import { makeOnce } from '@/composables/once'
import { refuse } from '@/platform/messages'
import { $auth } from '@/store/auth'

/** The list can't be searched. An order of the last minutes is among this many of its first rows. */
const NEWEST = 50

export const orderOnce = (done: () => unknown) =>
  makeOnce({
    of: async (_purchase: AgentApply) =>
      $auth.hasPermi('purcSubmit:ordlistQuery') ? ordlistQuery({ pageNum: 1, pageSize: NEWEST }) : undefined,
    rows: (found) => found?.queryRespVoPage?.content,
    id: (row) => row.carOrderNo,
    like: (row, purchase) => row.vinNo === purchase.vinNo,
    tell: (row) => [row.carBrand, row.vinNo, row.carMercNm, row.compName],
    async send(purchase) {
      const { code, msg } = await loanApply(purchase)
      if (code !== '000000') refuse(msg || '提交失败')
    },
    done,
  })
