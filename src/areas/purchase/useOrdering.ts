import { loanApply, ordlistQuery, type AgentApply } from '@/api/purchase/intake'
import { useMaking } from '@/composables/useMaking'
import { refuse } from '@/platform/messages'
import { $auth } from '@/store/auth'

/** The list can't be searched. An order of the last minutes is among this many of its first rows. */
const NEWEST = 50

export const useOrdering = () =>
  useMaking({
    async send(purchase: AgentApply) {
      const { code, msg } = await loanApply(purchase)
      if (code !== '000000') refuse(msg || '提交失败')
    },
    async newest() {
      if (!$auth.hasPermi('purcSubmit:ordlistQuery')) return []
      return (await ordlistQuery({ pageNum: 1, pageSize: NEWEST }))?.queryRespVoPage?.content ?? []
    },
    idOf: (row) => row.carOrderNo,
    cameOf: (row, purchase) => row.vinNo === purchase.vinNo,
  })
