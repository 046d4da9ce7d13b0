/*
 * Takes in cars bought through a dealer: it lists dealers and contract templates, turns an
 * application into a car in stock, and pages through the cars that came this way. An application
 * becomes a car through addCar, and writeData then adds the rest of what was sent. What marks such
 * a car later is that its carMercNm is set, which the order list filters on.
 */
import { Hono } from 'hono'
import type { CarMerchant, ContractTemplate } from '@/api/lookups'
import type { AgentApply, AgentOrderRow } from '@/api/purchase/intake'
import { ok, pageOf, refuse } from '../kit/answers'
import { compare, inTurn, withId } from '../kit/rows'
import { writeData } from '../stock/edits'
import { addCar, cars, nameOf, type Car } from '../world/cars'
import { colleagues, COMPANY_NAME, tradingBodies } from '../world/parties'

/**
 * Each character of the string is paired with each of the ten endings, which makes ten dealers per
 * character.
 */
const dealers = [...'沐澄砺岫禾澜舟望临景星远清'].flatMap((first, tens) =>
  ['川车行', '野名车', '达二手车', '通车业', '和汽贸', '诚车行', '安名车汇', '途车业', '丰汽贸', '元二手车经纪'].map(
    (rest, ones): CarMerchant => {
      // With tens 2 and ones 3 this is 1024. It keeps four digits for all dealers, so every phone
      // number built from it has eleven.
      const number = 1001 + tens * 10 + ones
      return {
        carMercNo: `CS${number}`,
        carMercNm: first + rest,
        busLicNo: `91990101MA5C${number}7D`,
        applyNm: inTurn(colleagues, number).nickName,
        mobileNo: `1370000${number}`,
      }
    },
  ),
)

// The form of the second is in sample/forms.ts.
const templates: ContractTemplate[] = [
  { templateCode: 'PURC_PLAIN', templatename: '二手车收购合同' },
  { templateCode: 'PURC_WITH_TERMS', templatename: '二手车收购合同（含补充条款）' },
]

const rowOf = (car: Car): AgentOrderRow => ({
  carOrderNo: car.carOrderNo,
  carBrand: nameOf(car),
  vinNo: car.vinNo,
  carMercNm: car.carMercNm,
  compName: withId(tradingBodies, car.traderId)?.name ?? COMPANY_NAME,
})

const SUBMITTED = {
  hasOrdFlag: 'Y',
  productCode: 'STD',
  carStatus: 'PURCHASING',
  ordSts: '01',
  ordStage: '10',
  inventorySts: 'NOT_MARK',
}

export default new Hono()
  .get('/purcSubmit/compMercList', (c) => ok(c, pageOf(dealers, c.req.query())))
  .post('/purcSubmit/contractTmpl/listQuery', (c) => ok(c, templates))
  .post('/purcSubmit/agentApply', async (c) => {
    // Takes the contract's form terms out, so they aren't written to the car with the rest.
    const { contractFormParms: _terms, ...purchase } = await c.req.json<AgentApply>()
    // The empty default matters: an application without a dealer's name still gets a carMercNm
    // other than undefined, and so appears in the order list.
    const { vinNo, purcTyp, ownerAccProperty, tradeBodyId, carMercNm = '', purcPrice } = purchase
    // A VIN may come back once its earlier car is SOLD or ABANDON; in any other status it blocks
    // the application.
    if (cars(c).some((car) => car.vinNo === vinNo && !['SOLD', 'ABANDON'].includes(car.carStatus!)))
      refuse('该VIN码的车辆已在库')
    // An unknown trading body leaves traderId undefined, and rowOf then shows the company's own
    // name.
    const terms = { purcTyp, ownerAccProperty, carMercNm, traderId: withId(tradingBodies, tradeBodyId)?.id }
    const car = addCar(c, { ...SUBMITTED, ...terms, prices: { purcPrice: purcPrice ?? undefined } })
    writeData(c, car, { ...purchase, carCatetory: 'SECOND_HAND_CAR' })
    return ok(c)
  })
  .get('/purcSubmit/ordlistQuery', (c) => {
    const orders = cars(c).filter((car) => car.carMercNm !== undefined)
    // The arguments of compare are swapped to put the newest first.
    const rows = orders.toSorted((a, b) => compare(b.createTime, a.createTime)).map(rowOf)
    return ok(c, { queryRespVoPage: pageOf(rows, c.req.query()) })
  })
