import { Hono, type Context } from 'hono'
import type { PaidFeeItem } from '@/api/fees/claims'
import type { PaySubOrder } from '@/api/payments/orders'
import { claimOf, itemsOf, oweClaim, PAY_REFUSAL, shownGroup } from '../fees/claims'
import { ok, refuse } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { withId } from '../kit/rows'
import { findCar } from '../world/cars'
import type { Due } from '../world/dues'
import { accounts, findEmployee, findPayee, traders } from '../world/parties'

// A claim is paid by one sub-order, which has the number of its entry in the journal.

const dueOf = (c: Context, subOrdNo?: string) =>
  oweClaim.all(c).find((due) => `${due.ordNo}-1` === subOrdNo) ?? refuse('付款单不存在')

/** By the kind of account that is paid from. */
const payModes: Record<string, string> = { '01': '06', '07': '07' }

function outcomeOf(c: Context, { cancelled, entries: [entry] }: Due): PaySubOrder {
  if (cancelled) return { paySts: 'PR', remarks: PAY_REFUSAL }
  if (!entry) return { paySts: 'OU' }
  const payMode = payModes[withId(accounts, entry.accId)?.accTyp ?? ''] ?? '05'
  const proof = [{ fileType: '1003', filePathVoList: [storedPicture(c, 'paper-voucher.webp')] }]
  const paid = { paySts: 'OS', payMode, paymentTime: entry.dealTime, handleRemark: '费用报销' }
  return payMode === '05' ? { ...paid, qeltFileDtoList: proof } : paid
}

function subOrderOf(c: Context, due: Due): PaySubOrder {
  const claim = claimOf(c, due.bizNo)
  const [item] = itemsOf(claim)
  const payee = findPayee(c, due.payeeId)
  return {
    ordNo: `${due.ordNo}-1`,
    carOrderNo: due.carOrderNo,
    vinNo: findCar(c, due)?.vinNo,
    jrnType: item?.expenseGroup === 'CAR_MAINTENCE' ? '05' : '04',
    dictLabel: item?.feeName ?? undefined,
    [due.carOrderNo ? 'tradeBodyName' : 'feeAttributeName']: withId(traders, due.traderId)?.name,
    payAmount: due.amount,
    createBy: findEmployee(due.applicantId)?.nickName,
    createDate: due.createTime,
    payApplyRemarks: claim.applyRemarks,
    receNm: payee?.recName,
    receBankAcctNo: payee?.recCardNo,
    receBankAcctNm: payee?.recBnkNm,
    ...outcomeOf(c, due),
  }
}

export default new Hono()
  .get('/qelt/mng/purchase/:ordNo', (c) => ok(c, subOrderOf(c, dueOf(c, c.req.param('ordNo')))))
  .post('/order/mngApp/feeItem/listQuery', async (c) => {
    const claim = claimOf(c, dueOf(c, (await c.req.json()).subOrdNo).bizNo)
    const items = claim.feeApplyInfoList.flatMap((group) => shownGroup(c, group).expFeeItemVos ?? [])
    return ok<PaidFeeItem[]>(
      c,
      items.map((item) => ({ ...item, feeNickName: item.feeName ?? undefined })),
    )
  })
