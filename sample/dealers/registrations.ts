/*
 * Keeps the dealer registrations of a company, lists them, shows one and records the audit
 * decision on it. The decision is written onto the stored object, so the next list and the count
 * from `registrationsToAudit` reflect it without further steps. The salesman's name and phone are
 * looked up when answering, so the stored registration holds just the user id.
 */
import { Hono, type Context } from 'hono'
import type { DealerRegistrationAuth, RegistrationDecision, RegistrationQuery } from '@/api/dealers/registrations'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { inTurn, is, mentions, same } from '../kit/rows'
import { daysAgo, now } from '../kit/time'
import { findEmployee, STAFF } from '../world/parties'

const registrations = perCompany('dealer registrations', (c) => {
  // Shared by the two seeds that already carry a decision, which set their own status after it.
  const decided = { auditPerson: STAFF.sms.nickName, auditTime: daysAgo(2, '15:20:00') }
  const seeds: DealerRegistrationAuth[] = [
    { compName: '苏州启程名车汇新能源汽车销售服务有限公司', tokerSalesman: STAFF.sales.userId, businessTermEd: '长期' },
    {
      compName: '东莞市寮步远帆二手车行',
      compFirmTyp: 'I',
      compProvince: '广东省',
      compCity: '东莞市',
      compDistrict: '',
    },
    { compName: '苏州合顺汽车贸易有限公司' },
    { compName: '苏州锦程二手车经纪有限公司', ...decided, status: 'S', tokerSalesman: STAFF.admin.userId },
    { compName: '苏州迅达汽车服务有限公司', ...decided, status: 'F', auditRemark: '营业执照与主体名称不一致' },
  ]
  // The seed is spread last, so its fields win over the defaults: the second one turns compFirmTyp
  // from 'C' to 'I', and a status of 'S' or 'F' replaces 'P'. Three of the five therefore start
  // out waiting for audit.
  return seeds.map((seed, at): DealerRegistrationAuth => ({
    regAuthId: `RZ${26000201 + at}`,
    status: 'P',
    openTyp: 'ZK',
    productCode: 'STD',
    compFirmTyp: 'C',
    socialCreditCode: `91990101MA6K2R${31 + at}7D`,
    businessTermSt: '20200608',
    businessTermEd: '20500607',
    compProvince: '江苏省',
    compCity: '苏州市',
    compDistrict: '吴中区',
    legalBehalf: inTurn(['贺云峰', '谭晓棠', '邱立恒'], at),
    contactPhone: `139000061${10 + at}`,
    carNum: 20 + at * 15,
    createTime: daysAgo(at + 1),
    qeltFileDtoList: [{ fileType: '1006', filePathVoList: [storedPicture(c, 'paper-business.webp')] }],
    ...seed,
  }))
})

export const registrationsToAudit = (c: Context) => registrations(c).filter(({ status }) => status === 'P').length

/**
 * An unknown id ends in a refusal, so callers may use the result directly.
 */
const registrationOf = (c: Context, { regAuthId }: { regAuthId?: string }) =>
  registrations(c).find((one) => same(regAuthId, one.regAuthId)) ?? refuse('认证申请不存在')

/**
 * Works on a copy, which keeps the looked-up fields out of the store. Without a matching employee
 * both are undefined.
 */
function withSalesman(registration: DealerRegistrationAuth): DealerRegistrationAuth {
  const salesman = findEmployee(registration.tokerSalesman)
  return { ...registration, tokerSalesmanName: salesman?.nickName, tokerSalesmanPhone: salesman?.phonenumber }
}

export default new Hono()
  .post('/mng/compRegistAuth/listQuery', async (c) => {
    const query = await c.req.json<RegistrationQuery>()
    const found = registrations(c).filter(
      (one) => is(query.status, one.status) && mentions(query.compName, one.compName),
    )
    return ok(c, pageOf(found.map(withSalesman), query))
  })
  .post('/mng/compRegistAuth/registAuth/detailQuery', async (c) =>
    ok(c, withSalesman(registrationOf(c, await c.req.json()))),
  )
  .post('/mng/compRegistAuth/registAuth/authAudit', async (c) => {
    const { regAuthId, status, auditRemark, tokerSalesman } = await c.req.json<RegistrationDecision>()
    const registration = registrationOf(c, { regAuthId })
    // Has to come before the write: a registration leaves 'P' with its first decision, so a second
    // auditor acting on an old page is turned away.
    if (registration.status !== 'P') refuse('该申请已审核，请刷新后查看')
    // Nothing but 'S' and 'F' may be stored, since any other value, 'P' included, would not be a
    // decision.
    if (status !== 'S' && status !== 'F') refuse('审核结果不正确')
    const auditPerson = sessionOf(c).account.user.nickName
    // Changes the stored object itself. Fields that the request left out are assigned too, as
    // undefined, so the chosen salesman has to be sent along to be kept.
    Object.assign(registration, { status, auditRemark, tokerSalesman, auditPerson, auditTime: now() })
    return ok(c)
  })
