/*
 * Answers the lookups about fees, accounts and sums of dues. Fees and accounts are fixed lists
 * narrowed by the query, whereas the dues are first listed for the request and then added up by
 * `summaryOf`. Nothing is stored or changed here.
 */
import { Hono } from 'hono'
import type { AccountQuery, CompFee, FeeQuery, MoneyAccount, PayAmountQuery, PayAmountSummary } from '@/api/lookups'
import { fromCents, sumAmounts, toCents, type Amount } from '@/utils/money'
import { ok } from './kit/answers'
import { feature } from './kit/company'
import { among, is } from './kit/rows'
import { askedOf, isOpen, listedDues, paidOf, type Due } from './world/dues'
import { feeItems, type FeeItem } from './world/feeItems'
import { accounts } from './world/parties'

const namesAccounts = feature('account-switch')

/**
 * All four conditions must hold. With `qryFeeStsFlg` N, retired and system items are offered too,
 * so that a fee on an older record can still be found. An item without a `feeTyp` fits every type
 * asked for.
 */
function isOffered(item: FeeItem, query: FeeQuery) {
  const forOldRecord = query.qryFeeStsFlg === 'N'
  return [
    item.catalogTyp === query.catalogTyp,
    !item.feeTyp || is(query.feeTyp, item.feeTyp),
    !item.retired || forOldRecord,
    !item.system || forOldRecord || query.qrySystemFlg === 'Y',
  ].every(Boolean)
}

function summaryOf(listed: Due[], { type }: PayAmountQuery): PayAmountSummary {
  function total(of: (due: Due) => Amount) {
    const yuan = sumAmounts(listed.map(of))
    // The sum is rounded once, after adding, so small dues don't each lose a part. For 1,234,567
    // yuan, 123,456,700 cents become 12,345.67, then 12,346, which is 123.46 ten-thousands.
    return [yuan, fromCents(Math.round(toCents(yuan) / 10_000))]
  }
  const [shouldPayAmt, shouldTenThousandAmt] = total((due) => due.amount)
  const [alreadyPayAmt, alreadyTenThousandAmt] = total(paidOf)
  // A due that is no longer open counts as zero here but stays in the other totals.
  const [notReceivedAmt, notReceivedThousandAmt] = total((due) => (isOpen(due) ? askedOf(due) : 0))
  const [confirmAmt, confirmThousandAmt] = total((due) => due.pending)
  // The two amounts to confirm are present for INCOME alone; for another type the spread of false
  // adds no keys.
  return {
    shouldPayAmt,
    shouldTenThousandAmt,
    alreadyPayAmt,
    alreadyTenThousandAmt,
    notReceivedAmt,
    notReceivedThousandAmt,
    ...(type === 'INCOME' && { confirmAmt, confirmThousandAmt }),
  }
}

export default new Hono()
  .post('/order/feeManage/feeDownList', async (c) => {
    const query = await c.req.json<FeeQuery>()
    return ok<CompFee[]>(
      c,
      feeItems.filter((item) => isOffered(item, query)),
    )
  })
  .post('/mng/trader/account/allList', async (c) => {
    const { acctBizIdList, accTypList, filterSystemAccFlag } = await c.req.json<AccountQuery>()
    // An empty list of traders or types, or one holding nothing but ALL, lets every account
    // through. System accounts drop out only when the flag is Y.
    const found = accounts.filter(
      ({ traderId, accTyp, system }) =>
        among(acctBizIdList, traderId) && among(accTypList, accTyp) && !(system && filterSystemAccFlag === 'Y'),
    )
    return ok<MoneyAccount[]>(c, found)
  })
  .get('/mng/trader/account/switchQry', (c) => ok(c, { switchFlag: namesAccounts(c) ? 'Y' : 'N' }))
  .post('/manage/vorn/payOptimize/payAmountSummary', async (c) => {
    const query = await c.req.json<PayAmountQuery>()
    // The same query selects the dues and decides which totals are answered.
    return ok(c, summaryOf(listedDues(c, query), query))
  })
