/*
 * Builds the recipient details of an order from a payee, adding an account type worked out from
 * the company's cars and pictures chosen by kind of account.
 */
import { Hono, type Context } from 'hono'
import type { OrdRecipientInfo } from '@/api/audit/payees'
import type { Id } from '@/utils/request'
import { ok, refuse } from '../kit/answers'
import { storedPicture } from '../kit/pictures'
import { same } from '../kit/rows'
import { sellerOf } from '../orders/particulars'
import { cars } from '../world/cars'
import { findPayee, PAYEE, type Payee } from '../world/parties'

/**
 * A company is 05, and a person from whom no car was bought is 06. Otherwise 01 means that
 * sellerOf names this payee for at least one of those cars, 02 that it does for none.
 */
function accountTypeOf(c: Context, payee: Payee) {
  if (payee.recAcctInfoType === 'COMP') return '05'
  const bought = cars(c).filter((car) => same(car.purchase?.clientId, payee.id))
  if (!bought.length) return '06'
  return bought.some((car) => sellerOf(c, car) === payee) ? '01' : '02'
}

/**
 * Keyed by recAcctInfoType, then by file type. A kind without an entry, such as COMP, ends up with
 * null for its files, as does the noBranch payee.
 */
const pictures: Record<string, Record<string, string>> = {
  COMPLETE: { pos: 'id-front.webp', opp: 'id-back.webp' },
  SIMPLE: { 173: 'paper-voucher.webp' },
}

/** A payee as an order keeps it. */
export function recipientOf(c: Context, id?: Id): OrdRecipientInfo {
  const payee = findPayee(c, id) ?? refuse('收款人不存在')
  const papers = payee.id === PAYEE.noBranch ? undefined : pictures[payee.recAcctInfoType]
  return {
    id: payee.id,
    sellerRecAcctType: accountTypeOf(c, payee),
    recAcctInfoType: payee.recAcctInfoType,
    sellerRecName: payee.recName,
    sellerRecIdCardNo: payee.recIdCardNo,
    sellerRecIdCardStDate: payee.recIdCardStDate,
    sellerRecIdCardEdDate: payee.recIdCardEdDate,
    sellerRecAcct: payee.recCardNo,
    sellerRecBank: payee.recBnkNm,
    sellerRecPhone: payee.recPhone,
    settleAccountProvince: '江苏省',
    settleAccountCity: '苏州市',
    sellerRecBrBank: payee.branchName,
    qeltFileDtoList: papers
      ? Object.entries(papers).map(([fileType, name]) => ({ fileType, filePathVoList: [storedPicture(c, name)] }))
      : null,
  }
}

export default new Hono().get('/order/OrdRecipientInfo/:id', (c) => ok(c, recipientOf(c, c.req.param('id'))))
