/*
 * Keeps merchants' applications for identity approval, lists them and takes the decision on them.
 * The applications are built once per company from a few seeds over common default values. A
 * decision changes the stored application, so the lists and the count still waiting follow at
 * once.
 */
import { Hono, type Context } from 'hono'
import type { MerchantDecision, MerchantIdentityAuth } from '@/api/dealers/merchants'
import { ok, pageOf, refuse } from '../kit/answers'
import { perCompany } from '../kit/company'
import { storedPicture } from '../kit/pictures'
import { is, same } from '../kit/rows'

/**
 * Picture names by file type. The keys become text when the table is read with Object.entries, and
 * one type may carry several pictures, as 213 does with three.
 */
const pictures = {
  201: ['paper-business'],
  202: ['id-front'],
  203: ['id-back'],
  204: ['paper-voucher'],
  209: ['paper-new-car'],
  210: ['car-1'],
  211: ['car-4'],
  213: ['car-2', 'car-3', 'car-5'],
  214: ['paper-new-car'],
}

/**
 * A seed holds just what differs from the defaults below, including the status of applications
 * already decided.
 */
const seeds: MerchantIdentityAuth[] = [
  { carMercType: 'C', settleAccountType: '00', applyNm: '卢景明', carMercNm: '苏州明驰汽车销售有限公司' },
  {
    carMercType: 'I',
    settleAccountType: '11',
    applyNm: '任晓薇',
    carMercNm: '吴中区城南万顺二手车经营部',
    legalNm: '任国栋',
    legalIdCard: '990101196805124417',
    settleAccountNm: '姜慧兰',
    settleAccountIdCard: '990101197009236628',
  },
  { carMercType: 'P', settleAccountType: '10', applyNm: '戴文博', carMercDistrict: '' },
  { carMercType: 'I', settleAccountType: '10', applyNm: '崔海川', carMercNm: '姑苏区海川车行', status: '2' },
  {
    carMercType: 'C',
    settleAccountType: '00',
    applyNm: '廖思齐',
    carMercNm: '苏州齐越汽车贸易有限公司',
    status: '3',
    rejRsn: '门头照片看不清店名，请重新拍摄',
  },
]

const merchants = perCompany('merchant identities', (c) =>
  seeds.map((seed, at): MerchantIdentityAuth => {
    const [idNo, mobileNo] = [`9901011986031520${11 + at}`, `139000071${10 + at}`]
    // Details of a firm, with the applicant as its legal person unless the seed names another.
    // Type 'P' applies without a firm and gets none of them.
    const firm = {
      busLicNo: `91990101MA7P4W${51 + at}9E`,
      businessTermSt: '2018-05-21',
      businessTermEd: '长期',
      legalNm: seed.applyNm,
      legalIdCard: idNo,
    }
    // The order of the spreads matters: defaults first, then the firm, the seed last. That way the
    // second seed keeps its own legal person, and the last two replace status '1' with '2' and
    // '3'.
    return {
      applyJrn: `SQ${26000301 + at}`,
      carMercNo: `CS${80021 + at}`,
      ordTaskNo: `GD${26000301 + at}`,
      status: '1',
      idNo,
      mobileNo,
      carMercProvince: '江苏省',
      carMercCity: '苏州市',
      carMercDistrict: '吴中区',
      carMercAddress: `东吴南路汽车城C区${6 + at}号`,
      settleAccountNo: `622899001100473${2051 + at}`,
      settleAccountPhone: mobileNo,
      settleAccountHeadNm: '澜江银行',
      settleAccountProvince: '江苏省',
      settleAccountCity: '苏州市',
      settleAccountSubbranchNm: '澜江银行苏州市城东支行',
      qeltFileDtoList: Object.entries(pictures).map(([fileType, names]) => ({
        fileType,
        filePathVoList: names.map((name) => storedPicture(c, `${name}.webp`)),
      })),
      ...(seed.carMercType !== 'P' && firm),
      ...seed,
    }
  }),
)

/**
 * Status '1' means still to be decided; the seeds start with three of those.
 */
export const merchantsToAudit = (c: Context) => merchants(c).filter(({ status }) => status === '1').length

const merchantOf = (c: Context, { applyJrn }: { applyJrn?: string }) =>
  merchants(c).find((one) => same(applyJrn, one.applyJrn)) ?? refuse('认证申请不存在')

/**
 * The list route has to come before the one with :applyJrn, which would otherwise take "list" for
 * an application number.
 */
export default new Hono()
  .get('/customer/mercIden/list', (c) => {
    const found = merchants(c).filter(({ status }) => is(c.req.query('status'), status))
    return ok(c, pageOf(found, c.req.query()))
  })
  .get('/customer/mercIden/:applyJrn', (c) => ok(c, merchantOf(c, c.req.param())))
  .post('/vorn/pc/dealer/certCarInfAudit', async (c) => {
    const decision = await c.req.json<MerchantDecision>()
    const merchant = merchantOf(c, decision)
    // A decision is final: once the status has left '1', a second attempt from a stale page is
    // refused and the first result stands.
    if (merchant.status !== '1') refuse('该申请已审核，请刷新后查看')
    // Only 'S' approves; another value counts as a rejection. The reason is overwritten in either
    // case, so approving without one clears it.
    Object.assign(merchant, { status: decision.status === 'S' ? '2' : '3', rejRsn: decision.rejRsn })
    return ok(c)
  })
