import type { Context } from 'hono'
import type { PayeeChoice, PayeeQuery } from '@/api/audit/payees'
import { dues } from '../world/dues'
import { CAR } from '../world/lot'
import { findPayee, PAYEE } from '../world/parties'

/** The seller of this car has named two others to whom parts may go. */
const further = { [CAR.unpaid.carOrderNo]: [PAYEE.longCard, PAYEE.simple] }

/** To whom a payment towards a main order can be launched. */
export function payeesToPay(c: Context, { carOrderNo, jrnType, bizScene }: PayeeQuery) {
  const kind = bizScene === '02' ? 'group' : jrnType === '01' ? 'commission' : 'purchase'
  const owed = dues(c).filter((due) => due.kind === kind && due.carOrderNo === carOrderNo)
  const ids = [...owed.map((due) => due.payeeId), ...((kind === 'purchase' && further[carOrderNo ?? '']) || [])]
  return [...new Set(ids)].flatMap((id): PayeeChoice[] => {
    const payee = findPayee(c, id)
    if (!payee) return []
    const { recName, recAcctInfoType, recBnkNm: acctBnk, recCardNo: acctNo } = payee
    const bankInfo = acctNo ? `${recName} ${acctBnk}(${acctNo.slice(-4)})` : recName
    return [{ id, bankInfo, recAcctInfoType, recAcctType: recAcctInfoType === 'COMP' ? '00' : '01', acctNo, acctBnk }]
  })
}
