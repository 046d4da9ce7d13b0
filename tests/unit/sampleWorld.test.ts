// @vitest-environment node
import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { describe, expect, test } from 'vitest'
import { subtractAmounts, sumAmounts, toCents } from '@/utils/money'
import { oweClaim, startClaimAudit } from '../../sample/fees/claims'
import { CLAIM } from '../../sample/fees/seeds'
import app, { faults } from '../../sample/kit/app'
import { beginSession, findAccount } from '../../sample/kit/company'
import { withId } from '../../sample/kit/rows'
import { owePurchase, oweSale, startPurchaseAudit } from '../../sample/orders/deals'
import { RECEIPT } from '../../sample/presale/numbers'
import { MAINTENANCE } from '../../sample/reviews/claims'
import { priceChange, startPriceChange } from '../../sample/stock/changes'
import { carOf, cars, findCar } from '../../sample/world/cars'
import { declaredDueKinds, dues, settle, statusOf, unpaidOf } from '../../sample/world/dues'
import { feeItems } from '../../sample/world/feeItems'
import { erase, journal } from '../../sample/world/journal'
import { CAR } from '../../sample/world/lot'
import { accounts, findEmployee, findPayee, STAFF, traders } from '../../sample/world/parties'
import { currentStep, decide, declaredTaskKinds, findTask, handOver, taskKeys, tasks } from '../../sample/world/tasks'

/** A session, as a request's context and as a caller of endpoints. */
async function signIn(account = 'admin', company = randomUUID()) {
  // A random company gives each test a world of its own, so what one test decides or pays is not
  // seen by another. Pass the company of an earlier session to sign in a second person to the same
  // world.
  const headers = { Authorization: `Bearer ${beginSession(findAccount(`${account}@${company}`)!)}` }
  // Functions such as decide and settle take a Hono context. A throwaway app is called once with
  // the session's headers, and its handler passes its context out through the promise.
  const c = await new Promise<Context>((got) => {
    void new Hono().get('/', (context) => (got(context), context.text(''))).request('/', { headers })
  })
  // A body makes the call a POST, and without one it is a GET; lists that are asked with no filter
  // therefore still pass {}. The answer is parsed whatever its status, so a refusal comes back as
  // an object with code 500 rather than as an exception.
  async function ask(path: string, body?: object) {
    const init = body && { method: 'POST', body: JSON.stringify(body) }
    return (await app.request(`/api${path}`, { headers, ...init })).json()
  }
  // Reads the count anew on each call. A key that the list doesn't have throws here instead of
  // passing for zero.
  async function badge(key: string) {
    const { data } = await ask('/pubbase/dataCount/todoListNum/query', {})
    return data.todoListQueryVos.find(({ type }: { type: string }) => type === key).num
  }
  return { c, company, ask, badge }
}

const PAYMENTS = '/manage/vorn/purchase/mobilePayInfo'
const CAR_BOOKS = '/order/feeManage/carDetail'

/**
 * Keeps the second and later occurrences of a value: a, b, a gives a. Two undefined values count
 * as a repeat as well, so keys that are missing show up too.
 */
const repeated = (values: unknown[]) => values.filter((value, at) => values.indexOf(value) !== at)

describe('the sample holds together', () => {
  test('every file loads, and no kind is declared twice', () => {
    expect([...faults]).toEqual([])
    expect(repeated(declaredTaskKinds)).toEqual([])
    expect(repeated(declaredDueKinds)).toEqual([])
  })

  // Both ends of a range are inclusive and the file has 5091 bytes, so its last byte is 5090.
  // 5000-9999 is clipped to 5000-5090, which is 91 bytes; -100 means the last hundred, starting at
  // 5091 - 100 = 4991. A start at 5091 lies behind the end and gives 416 with an empty body.
  test.each([
    ['bytes=0-1', 206, 'bytes 0-1/5091', 2],
    ['bytes=5000-9999', 206, 'bytes 5000-5090/5091', 91],
    ['bytes=-100', 206, 'bytes 4991-5090/5091', 100],
    ['bytes=5091-', 416, 'bytes */5091', 0],
    ['', 200, null, 5091],
  ])('a video answers %j as an iPhone wants it', async (Range, status, contentRange, length) => {
    // Sends no session, since a video element can't add an Authorization header to its requests.
    const answer = await app.request('/api/pictures/car-video.mp4', { headers: { Range } })
    expect([answer.status, answer.headers.get('Content-Range')]).toEqual([status, contentRange])
    expect(answer.headers.get('Accept-Ranges')).toBe('bytes')
    expect((await answer.arrayBuffer()).byteLength).toBe(length)
  })

  test('no path is answered twice', () => {
    // A module may export a Hono app as default, as open, or as both, and each is looked at by
    // itself. Modules that export neither drop out below.
    const files = import.meta.glob<{ default?: Hono; open?: Hono }>(['/sample/**/*.ts', '!/sample/kit/**'], {
      eager: true,
    })
    const apps = Object.entries(files).flatMap(([name, file]) =>
      [file.default, file.open].flatMap((hono) => (hono ? { name, hono } : [])),
    )
    // Looks for two kinds of clash: the same method and path twice in one app, and a path of one
    // app that another app's router would answer. The first element of a match lists the handlers
    // found, so a length above zero means that both respond, and the order of mounting would
    // decide which one wins.
    const twice = apps.flatMap(({ name, hono }) => {
      const ownRepeats = repeated(hono.routes.map(({ method, path }) => `${method} ${path} in ${name}`))
      // Also a path with a parameter that swallows another file's plain one.
      const shared = hono.routes.flatMap(({ method, path }) =>
        apps
          .filter((other) => other.hono !== hono && other.hono.router.match(method, path)[0].length)
          .map((other) => `${method} ${path} in ${name} and ${other.name}`),
      )
      return [...ownRepeats, ...shared]
    })
    // Guards against a glob that finds nothing, with which the next check would pass on an empty
    // list.
    expect(apps.length).toBeGreaterThan(15)
    expect(twice).toEqual([])
  })

  test('every reference resolves, and every key is one record’s', async () => {
    const { c } = await signIn()
    // Entries nested in subJrnList are put beside their parents, so they are checked too and can
    // be the target of a relatedNo.
    const entries = journal(c).flatMap((entry) => [entry, ...(entry.subJrnList ?? [])])
    // Each row names the fields, separated by spaces, that refer to the same kind of record, and
    // the lookup that has to find it.
    const targets: [fields: string, find: (id: string) => unknown][] = [
      ['carOrderNo', (carOrderNo) => findCar(c, { carOrderNo })],
      ['traderId brokerId feeAttribute', (id) => withId(traders, id)],
      ['applicantId applyId assigneeId', findEmployee],
      ['payeeId clientId', (id) => findPayee(c, id)],
      ['feeId payModId', (id) => withId(feeItems, id)],
      ['accId', (id) => withId(accounts, id)],
      ['relatedNo', (id) => withId(entries, id)],
    ]
    // Only a record's own top-level fields are examined below, so nested purchases, sales,
    // partners and steps are listed separately. A car may lack some of these, which the ?? {}
    // below allows for.
    const records = [
      ...cars(c).flatMap((car) => [car, car.purchase, car.sale, ...(car.partners ?? [])]),
      ...tasks(c).flatMap((task) => [task, ...task.steps]),
      ...dues(c),
      ...entries,
      ...accounts,
    ]
    // An empty reference is allowed; one that is filled in must be found. What remains are pairs
    // of field and id, so a failure names the broken reference.
    const dangling = records
      .flatMap((record) => Object.entries(record ?? {}))
      .filter(([field, id]) => id && targets.some(([fields, find]) => fields.split(' ').includes(field) && !find(id)))
    expect(dangling).toEqual([])

    // All keys go into one list, so they have to differ across kinds as well: a due may not bear
    // the number of a task, for example.
    const keys = [
      ...cars(c).flatMap((car) => [car.carOrderNo, car.vinNo]),
      ...tasks(c).flatMap((task) => [task.ordTaskId, task.ordTaskNo, ...task.steps.map((step) => step.flowTaskId)]),
      ...dues(c).map((due) => due.ordNo),
      ...entries.map((entry) => entry.id),
    ]
    expect(repeated(keys)).toEqual([])
    // A VIN has 17 characters. The ?. makes a car without one fail here, too.
    expect(cars(c).filter((car) => car.vinNo?.length !== 17)).toEqual([])
    // Nothing may be owed at zero or below, and no due may be paid beyond its amount. Comparing in
    // cents avoids comparing the amounts as text.
    expect(dues(c).filter((due) => toCents(due.amount) <= 0 || toCents(unpaidOf(due)) < 0)).toEqual([])
    // Each member of STAFF must be able to sign in, and the account must carry the same details as
    // the employee record.
    for (const employee of Object.values(STAFF))
      expect(findAccount(employee.userName)?.account.user).toMatchObject(employee)
  })

  test('the money of the pre-sales is there before they are read', async () => {
    const { c, ask } = await signIn()
    // Counted before the list is first read. If reading it added dues or journal entries, the
    // figures of other screens would depend on which one was opened first.
    const before = [dues(c).length, journal(c).length]
    expect((await ask('/mngApp/carBook/qryPageList', {})).data.content).not.toEqual([])
    expect([dues(c).length, journal(c).length]).toEqual(before)
  })

  test('every car of the stock list that has an order has its order card, and a purchase flow behind it', async () => {
    const { c, ask } = await signIn()
    // Asks for a page of 100 so that the orders come in one answer; the minimum of 33 then keeps
    // the loop from passing over a nearly empty list.
    const { data } = await ask('/mng/inventory/carInfo/inventoryListQuery', { pageSize: 100 })
    const orders = data.content.filter((row: { hasOrdFlag: string }) => row.hasOrdFlag === 'Y')
    expect(orders.length).toBeGreaterThanOrEqual(33)
    for (const { carOrderNo, carId, vinNo, carSerial } of orders) {
      const card = (await ask('/order/mngApp/ord/qryAuditInfo', { carOrderNo })).data
      expect(card).toMatchObject({ carOrderNo, carId, vinNo, carBrand: expect.stringContaining(carSerial) })
      // Follows the card's process id back to the task, which must be of kind 70 and belong to the
      // same order, so that the link from card to flow can't lead to another car.
      expect(findTask(c, { procInsId: card.purcProcInsId })).toMatchObject({ carOrderNo, ordTaskType: '70' })
    }
    expect(await ask('/order/mngApp/ord/qryAuditInfo', { carOrderNo: 'OD0' })).toEqual({ code: 500, msg: '订单不存在' })
  })
})

describe('screens that link to each other agree', () => {
  test('every payment of a fee or commission lists fees that add up to it', async () => {
    const { ask } = await signIn()
    const { data } = await ask(`${PAYMENTS}?jrnBigType=02&pageSize=100`)
    expect(data.content.length).toBeGreaterThan(30)
    for (const { totalPayAmount, children } of data.content) {
      // The fees are looked up by the first child's number, so a payment without children fails
      // here. The sum is compared as text, which means that even its format has to agree.
      const fees = (await ask('/order/mngApp/feeItem/listQuery', { subOrdNo: children[0].ordNo })).data
      expect(sumAmounts(fees.map((fee: { feeAmount: string }) => fee.feeAmount))).toBe(totalPayAmount)
    }
  })

  test('the gross profit of the dashboard is that of its orders, and of a settlement that of its car', async () => {
    const { ask } = await signIn()
    // The same query goes to both screens, so that they cover the same department and page through
    // up to 100 orders.
    const query = { deptId: 100, qryTyp: 'SELL_LIST', pageSize: 100 }
    const orders = (await ask('/mngApp/homepage/hpDataOrdList/page', query)).data.content
    const sum = sumAmounts(orders.map((order: { sellGroProfitAmt: string }) => order.sellGroProfitAmt))
    // The dashboard shows units of ten thousand with two decimals: a sum of 123456.00 would have
    // to read 12.35万.
    expect((await ask('/pubbase/homepage/tradeDetailQuery', query)).data.homeSellDataList).toContainEqual({
      countName: '销售毛利',
      countValue: `${(Number(sum) / 10_000).toFixed(2)}万`,
    })

    const settled = (await ask(`/mng/ordFee/list?carOrderNo=${CAR.soldWithTradeIn.carOrderNo}`)).data
    const { estGroProfitInfo } = (await ask(CAR_BOOKS, CAR.soldWithTradeIn)).data
    // What the settlement takes in less what it pays out must equal the gross profit in the car's
    // books, to the cent.
    expect(subtractAmounts(settled.incomeFeeAmt, settled.payFeeAmt)).toBe(estGroProfitInfo.saleGroProfit)
  })

  test('the dashboard counts the cars as the stock does', async () => {
    const { ask } = await signIn()
    const stock = (await ask('/mng/inventory/carInfo/homepageQuery', {})).data.carInventoryCarStatusList
    const { carInventoryList } = (await ask('/pubbase/homepage/homeInventory/detailQuery', { deptId: 100 })).data
    expect(carInventoryList).toHaveLength(4)
    // Number turns the dashboard's count into the number that the stock answers with, since
    // objectContaining would not match a text with it.
    for (const { countName, countValue } of carInventoryList)
      expect(stock).toContainEqual(expect.objectContaining({ countName, countValue: Number(countValue) }))
  })

  // The same query is made by two accounts, and only the one with tasks waiting for it gets
  // messages.
  test.each([
    ['admin', 12],
    ['sales', 0],
  ])('%s is sent the tasks of the lists that hold something for them: %s', async (account, count) => {
    const { ask } = await signIn(account)
    const { data } = await ask('/pubbase/mng/pubMsgInfo/queryMsg?tmplTyp=01&pageNum=1&pageSize=50')
    expect(data.content).toHaveLength(count)
  })

  test('an order shows the papers that were handed in for its transfer', async () => {
    const { ask } = await signIn()
    const qeltFileDtoList = [{ fileType: '116', filePathList: ['pictures/car-7.webp'] }]
    // The paper goes in as a plain path under filePathList and has to come out of the order's
    // detail as an object with a filePath.
    await ask('/mercCarTrans/car/commitTransferOwner', { ...CAR.sellOutToSubmit, qeltFileDtoList })
    const { ordSellInfoVo } = (await ask('/order/mngApp/ord/ordDetailQry', CAR.sellOutToSubmit)).data
    expect(ordSellInfoVo.ordTransFiles).toMatchObject([{ filePathVoList: [{ filePath: 'pictures/car-7.webp' }] }])
  })
})

describe('the world moves', () => {
  test.each(['06', '02', '07', '10'])('a customer pays a new collection through channel %s', async (payType) => {
    const { ask } = await signIn()
    const { id } = (await ask('/manage/vorn/standard/createOtherOrder', { payAmount: '500', payeeId: 11, feeId: 201 }))
      .data
    await ask('/manage/vorn/standard/stdreceDetails', { id, payType, payeeId: 71, incomeAmt: 500, accNo: '' })
    const look = async () => (await ask(`/manage/vorn/standard/quickReceDetails/${id}`)).data
    // Nothing but reading happens between the two looks: the first still answers U and the next S.
    // An extra look before this one would upset the test.
    expect((await look()).sts).toBe('U')
    expect(await look()).toMatchObject({ sts: 'S', payType, receChildren: [{ sts: 'OS', receAmount: 500 }] })
  })

  test('in a pre-sale the customer pays a code too, but not what he has handed in already', async () => {
    const { ask } = await signIn()
    const look = async () => (await ask('/mngApp/carBook/qryBookRecInfoDetail', { ordNo: RECEIPT.toCollect })).data
    const { cnlOrdNo: bizNo } = await look()
    // This look also supplies the number under which the collections are handed in.
    const collect = (payType: string, incomeAmt: number) =>
      ask('/manage/vorn/standard/stdreceDetails', { bizNo, payType, incomeAmt })
    // The 1000 counts against the rest at once, although it hasn't been received. A further 501 is
    // therefore too much and 500 just fits, which puts the limit at 1500.
    await collect('01', 1000)
    expect(await collect('07', 501)).toMatchObject({ code: 500 })
    await collect('07', 500)
    expect((await look()).status).toBe('TO_REC')
    // Only the 500 paid by code counts as received; the 1000 handed in before is not part of
    // recvSuccAmt.
    expect(await look()).toMatchObject({ status: 'PART_REC_SUCC', recvSuccAmt: '500.00' })
  })

  test('a passed payment waits for the cashier, and the list tells when it is under review', async () => {
    const { c, ask } = await signIn()
    // Reads the car's first payment under a given status filter, anew each time.
    const order = async (paySts: string) => {
      const { data } = await ask(`${PAYMENTS}?jrnBigType=01&paySts=${paySts}&carInfo=${CAR.unpaid.carOrderNo}`)
      return data.content[0]
    }
    // Before the review is passed there is a payment but no child, so the cashier has nothing to
    // pay yet.
    expect(await order('U')).toMatchObject({ paySts: 'U', children: [] })
    decide(c, findTask(c, taskKeys('100', `${CAR.unpaid.carOrderNo}-07`))!, 'S')
    const { paySts, children } = await order('P')
    expect([paySts, children]).toMatchObject(['P', [{ paySts: 'OU', payAmount: '50000.00', paymentType: '07' }]])
    // The child goes back just as the list delivered it. Afterwards the payment itself reads PU,
    // yet the filter P still has to find it.
    await ask('/manage/vorn/purchase/updSingle', children[0])
    expect((await order('P')).paySts).toBe('PU')
  })

  test('a purchase is passed once, owed, paid in two parts and no further, and stands in the journal', async () => {
    const { c, ask, badge } = await signIn()
    const car = carOf(c, CAR.purchaseInReview)
    const task = startPurchaseAudit.latest(c, car.carOrderNo)!
    // Taken as a baseline, because the seeded company has other tasks and payments waiting; only
    // the differences are checked.
    const [toAudit, toPay] = [await badge('auditTotal'), await badge('platToCarPay')]

    decide(c, task, 'S')
    // A second decision must throw, or the purchase could be owed twice.
    expect(() => decide(c, task, 'S')).toThrow(HTTPException)
    expect([await badge('auditTotal'), await badge('platToCarPay')]).toEqual([toAudit - 1, toPay + 1])

    // Fetched after the decision, which brings the debt about. The later checks use this same
    // object, so settle has to change it in place.
    const due = owePurchase.latest(c, car.carOrderNo)!
    const deposit = settle(c, due, '14300.10')
    expect([statusOf(due), car.ordSts]).toEqual(['P', '07'])
    const query = { type: 'PAY', jrnBigType: '01', status: 'P', carInfo: car.vinNo }
    // The short figures are rounded to two decimals of ten thousand: 99999.90 becomes 10.00
    // although slightly less is open, and 14300.10 becomes 1.43.
    expect((await ask('/manage/vorn/payOptimize/payAmountSummary', query)).data).toEqual({
      shouldPayAmt: '114300.00',
      shouldTenThousandAmt: '11.43',
      alreadyPayAmt: '14300.10',
      alreadyTenThousandAmt: '1.43',
      notReceivedAmt: '99999.90',
      notReceivedThousandAmt: '10.00',
    })

    // One cent above the open 99999.90, nothing at all, and a negative amount must each be refused
    // and leave the due as it was, so that the exact rest can be paid next.
    for (const wrong of ['99999.91', '0', '-5']) expect(() => settle(c, due, wrong)).toThrow(HTTPException)
    settle(c, due, '99999.90')
    // Paying the rest moves the car on from 07 to 071 and takes the payment off the badge, which
    // is back at its baseline.
    expect([statusOf(due), car.ordSts, await badge('platToCarPay')]).toEqual(['S', '071', toPay])
    const booked = journal(c).filter((entry) => entry.carOrderNo === car.carOrderNo && entry.feeId === due.feeId)
    // Both parts are booked under the due's fee, and 14300.10 + 99999.90 gives the full price.
    expect(sumAmounts(booked.map((entry) => entry.feeAmt))).toBe('114300.00')
    // An entry that stems from a settlement can't be erased, since the due would still count as
    // paid while the journal lacked the money.
    expect(() => erase(c, deposit)).toThrow(HTTPException)
  })

  test('a claim is found by any of its keys, and once passed it is owed, and once paid it shows its payment', async () => {
    const { c, ask } = await signIn()
    const task = startClaimAudit.latest(c, CLAIM.twoCars)!
    const claim = async (key: object) => (await ask('/mngApp/ordFeeApply/detail', key)).data
    // Each key is sent alone, so neither lookup can lean on the other. Both must lead to the same
    // claim, which isn't owed yet.
    for (const key of [{ flowInstanceId: task.procInsId }, { flowTaskId: currentStep(task)!.flowTaskId }])
      expect(await claim(key)).toMatchObject({ taskBatchNo: CLAIM.twoCars, payStatus: 'TO_PAY' })

    decide(c, task, 'S')
    // Only now, with the claim passed, is the number of its payment needed; it leads on to the
    // payment's own screen.
    const { payStatus, paySubOrdNo } = await claim({ ordTaskId: task.ordTaskId })
    const payment = async () => (await ask(`/qelt/mng/purchase/${paySubOrdNo}`)).data
    expect([payStatus, (await payment()).paySts]).toEqual(['PAYING', 'OU'])

    // Pays the whole amount at once. The payment, the claim and its invoice must then all tell
    // that it is settled.
    settle(c, oweClaim.latest(c, CLAIM.twoCars)!, '2236.50')
    expect(await payment()).toMatchObject({ paySts: 'OS', payAmount: '2236.50' })
    const paid = { payStatus: 'PAY_SUCC', feeInvoiceInfoVos: [{ invoiceStatus: 'USED' }] }
    expect(await claim({ feeBatchNo: CLAIM.twoCars })).toMatchObject(paid)
  })

  test('a claim over two cars is owed by each for its own fees, and once paid costs each just those', async () => {
    const { c, ask } = await signIn()
    // Reads one field of the books for both cars, always in the same order, and in cents so that
    // the differences are exact.
    const books = (field: string) =>
      Promise.all([CAR.showpiece, CAR.overdue].map(async (car) => toCents((await ask(CAR_BOOKS, car)).data[field])))
    // Gives how much the field grows for each car while act runs. act has to be synchronous, since
    // its result isn't awaited.
    const growth = async (field: string, act: () => unknown) => {
      const before = await books(field)
      act()
      return (await books(field)).map((cents, at) => cents - before[at]!)
    }
    // In cents and in the order of the cars in books: 163,650 + 60,000 = 223,650, which is the
    // 2236.50 of the whole claim.
    const shares = [163_650, 60_000]
    // Passing the claim raises what is unpaid, and only paying it raises what is spent. The second
    // line needs the debt that the first one creates, so they can't be swapped.
    expect(await growth('unpaidAmt', () => decide(c, startClaimAudit.latest(c, CLAIM.twoCars)!, 'S'))).toEqual(shares)
    expect(await growth('expendAmt', () => settle(c, oweClaim.latest(c, CLAIM.twoCars)!, '2236.50'))).toEqual(shares)
  })

  test('a passed maintenance claim is owed to each of its companies', async () => {
    const { c, ask } = await signIn()
    decide(c, findTask(c, taskKeys('280', MAINTENANCE.twoCompanies))!, 'S')
    const { data } = await ask(`${PAYMENTS}?jrnBigType=02&paySts=P&carInfo=${CAR.inWorkshop.carOrderNo}`)
    // The two companies get a payment each, and the fees of one company are joined into a single
    // text with their total of 1640.30.
    expect(data.content).toMatchObject([
      { totalPayAmount: '1640.30', feeCollectStr: '钣金喷漆费、精洗美容费', children: [{ paySts: 'OU' }] },
      { totalPayAmount: '1960.00', feeCollectStr: '维修保养费', children: [{ paySts: 'OU' }] },
    ])
  })

  test.for([
    ['110', 'consignmentSettling', 'S', '27800.00', '27800.00'],
    ['110', 'consignmentSettling', 'F', '29300.00', '29300.00'],
    // It has been paid already.
    ['430Y', 'affiliated', 'S', '21700.50', '23200.00'],
  ] as const)('a new price (%s) for %s that ends as %s leaves %s, and a due of %s', async (row) => {
    // test.for hands over the row as one argument, unlike test.each, so it is taken apart here.
    const [kind, name, decision, price, owed] = row
    const { c } = await signIn()
    const car = carOf(c, CAR[name])
    // Fetched before the decision and compared after it, so a new price has to alter the existing
    // due rather than replace it. In the third case the car's price drops to 21700.50 while the
    // due keeps 23200.00.
    const due = owePurchase.latest(c, car.carOrderNo)!
    decide(c, findTask(c, taskKeys(kind, car.carOrderNo))!, decision)
    expect([car.prices.purcPrice, due.amount]).toEqual([price, owed])
  })

  test('a sale that is paid up is sold, in its own company only', async () => {
    // Two sessions without a company given, hence two separate worlds seeded alike.
    const [here, there] = [await signIn(), await signIn()]
    const due = oweSale.latest(here.c, CAR.depositReceived.carOrderNo)!
    // unpaidOf gives exactly the rest, so this one payment completes the sale. settle returns the
    // journal entry, here one of income.
    expect(settle(here.c, due, unpaidOf(due)).feeTyp).toBe('INCOME')
    expect([here, there].map(({ c }) => carOf(c, CAR.depositReceived).carStatus)).toEqual(['SOLD', 'IN_SALE'])
  })

  test('a change waits for every step, each for its own approver, and can’t be applied for twice', async () => {
    const admin = await signIn()
    // A second person in the same company, so that both sessions act on the same task.
    const second = await signIn('sms', admin.company)
    const car = carOf(admin.c, CAR.showpiece)
    const flow = [{ activityName: '店长审核' }, { activityName: '财务审核' }]
    // Kept as a function because the same application is made three times: first accepted, then
    // refused while the first is open, and accepted again at the end.
    const apply = () => startPriceChange(admin.c, { ...priceChange(car, { networkPrice: '13.50' }), flow })
    const task = apply()
    expect(apply).toThrow(HTTPException)

    // Puts another approver in front of the admin without taking the step away: the admin is
    // refused until sms has decided, and still has to decide as well.
    handOver(admin.c, task, STAFF.sms.userId, { type: 'frontAddSignHandle' })
    expect(() => decide(admin.c, task, 'S')).toThrow(HTTPException)
    decide(second.c, task, 'S')
    decide(admin.c, task, 'S')
    // The first step is complete but the flow isn't, so the price must still be the old 13.80.
    expect([currentStep(task)?.activityName, car.networkPrice]).toEqual(['财务审核', '13.80'])

    // Here the step changes hands entirely: the decision of sms alone ends it, and with it the
    // flow, and the price is applied.
    handOver(admin.c, task, STAFF.sms.userId, { type: 'taskTransHandle' })
    decide(second.c, task, 'S')
    expect([task.result, car.networkPrice]).toEqual(['S', '13.50'])
    // With the first flow finished the car is free for another change, which must run as a process
    // of its own.
    expect(apply().procInsId).not.toBe(task.procInsId)
  })

  test.for(['F', 'BACK', 'C'] as const)('a change that ends as %s leaves the car alone', async (decision) => {
    const { c } = await signIn()
    const task = startPriceChange.latest(c, CAR.priceInReview.carOrderNo)!
    decide(c, task, decision)
    // The task keeps the exact way in which it ended, and the car's price stays at 2.98 in all
    // three cases.
    expect([task.result, carOf(c, task).networkPrice]).toEqual([decision, '2.98'])
  })

  test('a company can lack features and permissions, but none that is misspelt', async () => {
    // Each part after a ~ takes one feature or permission away from the company.
    const { c, ask } = await signIn('admin~approval~account-switch~interior:price')
    const car = carOf(c, CAR.showpiece)
    // Without approval there is no review to wait for: starting the change already ends it as S,
    // and the new price is in force on the next line.
    expect(startPriceChange(c, priceChange(car, { networkPrice: '13.50' })).result).toBe('S')
    expect(car.networkPrice).toBe('13.50')
    expect((await ask('/mng/trader/account/switchQry')).data).toEqual({ switchFlag: 'N' })
    expect((await ask('/getInfo')).permissions).not.toContain('interior:price')
    // An ordinary company has the switch, which shows that the N above comes from the name and not
    // from a fixed answer.
    expect((await (await signIn()).ask('/mng/trader/account/switchQry')).data).toEqual({ switchFlag: 'Y' })
    // A misspelt part must make the sign-in fail; if it were ignored, a test would run with the
    // feature still on.
    expect(findAccount('admin~aproval')).toBeUndefined()
  })
})

// The first two rows differ only in qryFeeStsFlg: 报纸广告费 is left out with Y and offered with N. An
// empty acctBizIdList, as in the last row, still finds accounts.
test.for([
  [
    '/order/feeManage/feeDownList',
    { catalogTyp: 'DAILY_FEE', feeTyp: 'PAY', qryFeeStsFlg: 'Y' },
    '场地租金',
    '报纸广告费',
  ],
  [
    '/order/feeManage/feeDownList',
    { catalogTyp: 'DAILY_FEE', feeTyp: 'PAY', qryFeeStsFlg: 'N' },
    '报纸广告费',
    '车位转租',
  ],
  ['/order/feeManage/feeDownList', { catalogTyp: 'COLLECTION_FEE' }, 'POS刷卡', '支付宝'],
  [
    '/mng/trader/account/allList',
    { acctBizIdList: ['11'], accTypList: ['01'] },
    '城东分公司电子账户',
    '澜舟经纪电子账户',
  ],
  [
    '/mng/trader/account/allList',
    { acctBizIdList: [], accTypList: ['03'], filterSystemAccFlag: 'Y' },
    '一般户',
    '清算户',
  ],
] as const)('%s with %j offers %s, not %s', async ([path, query, offered, withheld]) => {
  // The whole answer is searched as text, so a name counts wherever it stands in the structure,
  // and a withheld one may not appear anywhere.
  const answer = JSON.stringify(await (await signIn()).ask(path, query))
  expect(answer).toContain(offered)
  expect(answer).not.toContain(withheld)
})
