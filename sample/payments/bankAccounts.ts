import type { WpqAccount } from '@/api/payments/paying'

/** The accounts that pay directly at their bank. `present` is what the bank says when it is asked. */
export const payingAccounts: (WpqAccount & { bank: string; payTradeTyp: string; present: string })[] = [
  { id: 81, bank: '01', accNm: '城东分公司结算户', accAvailBal: '1286400.00', present: '1263150.00', payTradeTyp: 'C' },
  { id: 82, bank: '02', accNm: '澜舟经纪备用金户', accAvailBal: '5200.00', present: '186.40', payTradeTyp: 'C' },
  { id: 83, bank: '03', accNm: '陆景行一卡通', accAvailBal: '318500.00', present: '318500.00', payTradeTyp: 'P' },
]

export const payingAccountsAt = (wpqBankCode: string): WpqAccount[] =>
  payingAccounts.flatMap(({ id, bank, accNm, accAvailBal }) => (bank === wpqBankCode ? { id, accNm, accAvailBal } : []))
