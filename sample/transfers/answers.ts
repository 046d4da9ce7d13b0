/*
 * Answers the transfer pages: order and task lists, saved papers, audit details and submissions,
 * for buying in and for selling out. `buyIn` and `sellOut` from the papers module hold the tasks
 * and the order statuses; the functions here join a task with its car and the clients of its
 * deals. The handler makers take a kind and return a handler, so paired routes differ in nothing
 * but that argument. What is submitted here becomes a task, which the lists and details then read
 * back.
 */
import { Hono, type Context } from 'hono'
import type {
  SubmissionQuery,
  TransferAuditDetail,
  TransferInfo,
  TransferOrderDetail,
  TransferParts,
  TransferSubmission,
  TransferTask,
} from '@/api/transfers'
import { ok, pageOf, publicUrl, refuse } from '../kit/answers'
import { shownGroups } from '../kit/pictures'
import { among, mentions } from '../kit/rows'
import { carOf, cars, infoOf as carInfoOf, nameOf, pictureOf, type Car } from '../world/cars'
import { CAR } from '../world/lot'
import { findEmployee, findPayee, staff, STAFF } from '../world/parties'
import { detailOf, taskKeys, taskOf, type Task } from '../world/tasks'
import { buyIn, infoOf, photos, sellOut, type Kind } from './papers'

type Transfer = Task<TransferInfo>

/**
 * A type that is absent or unknown counts as buying in.
 */
const kindOf = (ordTaskType?: string) => (ordTaskType === sellOut.ordTaskType ? sellOut : buyIn)
const dealerKind = (car: Car) => (car.carMercNm ? 'C' : 'Z')
/** An old order of which the back end knows nothing but the row. */
const isBare = (car: Car) => car.carId === CAR.withoutFiles.carId

/**
 * The part that the order page and the audit page share. It reads the car through `carInfoOf`, but
 * the deals from the car itself, because `carInfoOf` strips them.
 */
function partsOf(c: Context, car: Car): TransferParts {
  const { vinNo, carBrand, carNo, engineNo, appeColor, fuelTyp, carProp, firstLicDt, ordCarFiles } = carInfoOf(car)
  const facts = { vinNo, carBrand, carNo, engineNo, appeColor, fuelTyp, carProp, firstLicDt }
  // The order of the pair matters: the client of the purchase is the seller, the client of the
  // sale is the buyer. A side whose client is not found stays empty instead of becoming a
  // half-filled person.
  const [seller, buyer] = [car.purchase, car.sale].map((deal) => {
    const client = findPayee(c, deal?.clientId)
    const compTyp = client?.recAcctInfoType === 'COMP' ? 'C' : 'P'
    return client && { compTyp, name: client.recName, phone: client.recPhone, cerNo: client.recIdCardNo }
  })
  // A PRIVATE car shows photographed papers and a null contract path; other cars show the contract
  // file and an empty photo list. The seller block thus carries one form of proof, not both.
  const onPaper = car.ownerAccProperty === 'PRIVATE'
  return {
    carInfoRspVo: { ...facts, mileage: Number(car.mileage), qeltFileDtoList: ordCarFiles ?? [] },
    sellerInfoRspVo: seller && {
      ...seller,
      contractPath: onPaper ? null : publicUrl(c, '/share/contract.pdf'),
      qeltFileDtoList: onPaper ? photos(c, { 113: ['paper-voucher', 'paper-back'] }) : [],
    },
    buyerInfoRspVo: buyer,
  }
}

function savedOf(c: Context, kind: Kind, car: Car) {
  // The result is undefined while the order has no task of this kind, and callers must allow for
  // that.
  const task = kind.latest(c, car.carOrderNo!)
  return task && infoOf(task)
}

function orderOf(c: Context, kind: Kind, car: Car): TransferOrderDetail {
  // The result of `carInfoOf` is spread last, so its values win; it also supplies `traderName`,
  // which the stored car holds just as an id.
  const { carMercNm, purcerNickNm, sellerNickNm, traderName } = { ...car, ...carInfoOf(car) }
  // The person in charge is found by nickname: the purchaser for buying in, the seller for selling
  // out. If nobody on the staff has that name, the admin's phone number is shown.
  const handler = staff.find(({ nickName }) => nickName === (kind === buyIn ? purcerNickNm : sellerNickNm))
  // A kind that does not concern the order yet gives no record. The result stands after the spread
  // so that the order's status wins over the last task: an awaited order shows TO_COMMIT even if
  // an older task of its kind was decided.
  const recordOf = (of: Kind) => of.resultOf(c, car) && { ...savedOf(c, of, car), carAssessResult: of.resultOf(c, car) }
  // For a dealer's car the later spread replaces the phone number of the staff member with the
  // applicant's and leaves out the two nicknames.
  return {
    ...partsOf(c, car),
    carMercInfoRspVo: {
      carMercType: dealerKind(car),
      tradeBodyName: traderName,
      mobileNo: (handler ?? STAFF.admin).phonenumber,
      ...(carMercNm ? { carMercNm, applyNm: '贺松年', mobileNo: '13900006164' } : { purcerNickNm, sellerNickNm }),
    },
    endorseInfoRspVo: recordOf(buyIn),
    carTransRspVo: recordOf(sellOut),
  }
}

function auditOf(c: Context, task: Transfer): TransferAuditDetail {
  const car = carOf(c, task)
  const { vinNo, carBrand, traderName, brokerName } = carInfoOf(car)
  // Takes the files and the two descriptions off the papers, since the answer has places of its
  // own for them. What remains goes into the car block below.
  const { qeltFileDtoList, endorseCdtDesc, transferOwnerDesc, ...registration } = task.change!
  const parts = partsOf(c, car)
  // Later entries win. In `carInfoRspVo` the papers are spread over the car's facts, so a plate
  // number handed in with the transfer is shown instead of the one the car has now.
  return {
    ...detailOf(c, task),
    ...parts,
    vinNo,
    carBrand,
    traderName,
    brokerId: String(car.brokerId ?? ''),
    brokerName,
    applyNm: findEmployee(task.applicantId)?.nickName,
    applyTime: task.createTime,
    carMercType: dealerKind(car),
    endorseCdtDesc,
    transferOwnerDesc,
    qeltFileRespVoList: qeltFileDtoList ?? [],
    carInfoRspVo: { ...parts.carInfoRspVo, ...registration, carMercType: dealerKind(car) },
  }
}

function orderRow(c: Context, kind: Kind, car: Car): TransferTask {
  const carOrderNo = car.carOrderNo!
  const row = { carOrderNo, carBrand: nameOf(car), carPic: pictureOf(car) }
  // Returns before a task is looked up, so this row has neither `ordTaskId` nor `carTransSts`.
  if (isBare(car)) return { ...row, carEndorseSts: 'TO_COMMIT' }
  // An order without a task of this kind takes its id from `taskKeys`, so the row can still be
  // identified.
  const { ordTaskId } = kind.latest(c, carOrderNo) ?? taskKeys(kind.ordTaskType, carOrderNo)
  // Both statuses are filled whatever the kind; the list route picks the one it filters by.
  return { ...row, ordTaskId, carEndorseSts: buyIn.resultOf(c, car), carTransSts: sellOut.resultOf(c, car) }
}

function taskRow(c: Context, task: Transfer): TransferTask {
  const car = carOf(c, task)
  const { ordTaskId, ordTaskNo, carOrderNo, result: carAssessResult } = task
  // This tells just whether the task has ended: one that passed and one that was turned down both
  // give "F". The verdict is in `carAssessResult`, where "F" has its own meaning.
  const ordTaskStatus = task.endTime ? 'F' : 'P'
  return {
    ordTaskId,
    ordTaskNo,
    carOrderNo,
    carAssessResult,
    ordTaskStatus,
    carModel: nameOf(car),
    carPicUrl: pictureOf(car),
  }
}

const isSought = (query: SubmissionQuery, car: Car) => mentions(query.carBrandVinNo, nameOf(car), car.vinNo)

const auditList = (kind: Kind) => (c: Context) => {
  const { stateType, ...paging } = c.req.query()
  // The page asks for open tasks with "P", while the tasks themselves say TO_AUDIT. Other values
  // are compared as they come, so "S" keeps the tasks whose result is "S".
  const tasks = kind.all(c).filter(({ result }) => result === (stateType === 'P' ? 'TO_AUDIT' : stateType))
  return ok(
    c,
    pageOf(
      tasks.toReversed().map((task) => taskRow(c, task)),
      paging,
    ),
  )
}

const auditDetail = (kind: Kind) => async (c: Context) => {
  const task = taskOf(c, await c.req.json())
  // The id alone could name a task of another type. This check is what makes the cast to
  // `Transfer` hold, because `auditOf` relies on `task.change` being transfer papers.
  return ok(c, task.ordTaskType === kind.ordTaskType ? auditOf(c, task as Transfer) : refuse('审核任务不存在'))
}

/**
 * `savedOf` gives undefined for an order without papers; the answer turns that into an explicit
 * null.
 */
const saved = (kind: Kind) => async (c: Context) => ok(c, savedOf(c, kind, carOf(c, await c.req.json())) ?? null)

const submit = (kind: Kind) => async (c: Context) => {
  const sent = await c.req.json<TransferSubmission>()
  const car = carOf(c, sent)
  // An order has a result once its papers are awaited or a task exists. Without one there is
  // nothing to hand in, so this stands before `kind.submit` touches the order.
  if (!kind.resultOf(c, car)) refuse('该订单当前无需过户')
  // The picture groups are put through `shownGroups` first, and that result is what the task
  // keeps.
  kind.submit(c, car, { ...sent, qeltFileDtoList: shownGroups(c, sent.qeltFileDtoList) })
  return ok(c)
}

export default new Hono()
  .post('/mng/ordTask/ordinfo/listCommitBackPage', async (c) => {
    const query = await c.req.json<SubmissionQuery>()
    const kind = kindOf(query.ordTaskType)
    // The search words are tested on cars, before rows are built. The status filter has to wait
    // for the rows, as the status is worked out there.
    const rows = cars(c)
      .filter((car) => isSought(query, car))
      .map((car) => orderRow(c, kind, car))
      .filter((row) => among(query.carAssessResultList, kind === buyIn ? row.carEndorseSts : row.carTransSts))
    return ok(c, pageOf(rows.toReversed(), query))
  })
  .post('/mng/ordTask/mngApp/listQuery', async (c) => {
    const query = await c.req.json<SubmissionQuery>()
    const rows = kindOf(query.ordTaskType)
      .all(c)
      .filter((task) => among(query.carAssessResultList, task.result) && isSought(query, carOf(c, task)))
      .map((task) => taskRow(c, task))
    // Reversed before paging, so that the last task in the list opens the first page.
    return ok(c, pageOf(rows.toReversed(), query))
  })
  .post('/mng/ordTask/endorse/detailQuery', async (c) => {
    const query = await c.req.json()
    const car = carOf(c, query)
    // A bare order answers with an empty object, not with an error.
    return ok(c, isBare(car) ? {} : orderOf(c, kindOf(query.ordTaskType), car))
  })
  .post('/endorse/mng/endorse/detailQuery', saved(buyIn))
  .post('/endorse/mng/endorse/apply', submit(buyIn))
  .post('/mercCarTrans/car/queryTransferOwner', saved(sellOut))
  .post('/mercCarTrans/car/commitTransferOwner', submit(sellOut))
  .get('/mng/ordTask/endorse/list', auditList(buyIn))
  .get('/mng/ordTask/carTrans/list', auditList(sellOut))
  .post('/order/mngApp/endorseAudit/detail', auditDetail(buyIn))
  .post('/order/mngApp/transferAudit/detail', auditDetail(sellOut))
