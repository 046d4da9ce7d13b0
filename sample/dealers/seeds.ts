/*
 * Builds the sample opening applications and the blocks from which other seeds are made. `company`
 * derives a complete form from a short name and a position, `pro` gives a second set of fields to
 * lay over it, and `seedOpenings` adds the exceptions of single rows. Later spreads win
 * throughout, so the order of these layers decides what a field ends up as.
 */
import type { Context } from 'hono'
import type { Sent } from '@/api/dealers/company'
import type { DealerOpeningOrder, WorkOrder } from '@/api/dealers/opening'
import type { AuditedOpening } from '@/api/dealers/openingAudit'
import { toSubmit } from '@/utils/files/attachments'
import { storedPicture } from '../kit/pictures'
import { inTurn } from '../kit/rows'
import { daysAgo } from '../kit/time'
import { colleagues, STAFF, type Employee } from '../world/parties'

type Application = AuditedOpening & Pick<WorkOrder, 'compId' | 'createTime' | 'workOrderType' | 'carUsrPhone'>

/** An application and what only the back end knows of it. */
export interface Opening {
  order: Application
  /**
   * For every third seeded order, this employee is also its tokerSalesman.
   */
  filedBy: Employee
  /** In the address of its signing pages. */
  key?: string
}

/**
 * `seedOpenings` passes negative positions, so the newest order has the highest number: 0 gives
 * KT26000101 and -3 gives KT26000098.
 */
export const orderNumber = (at: number) => `KT${26000101 + at}`

/**
 * Integer-like keys come out of Object.entries in ascending order and as strings, so the groups
 * are sorted by fileType however the object was put together.
 */
export const groups = (c: Context, pictures: Record<string, string[]>) =>
  Object.entries(pictures).map(([fileType, names]) => ({
    fileType,
    filePathVoList: names.map((name) => storedPicture(c, `${name}.webp`)),
  }))

const papers = { 1002: ['id-front'], 1003: ['id-back'], 1006: ['paper-business'] }

const places = [
  { compProvince: '江苏省', compCity: '苏州市', compDistrict: '吴中区', detailAddress: '东吴南路汽车城B区12号' },
  { compProvince: '浙江省', compCity: '杭州市', compDistrict: '拱墅区', detailAddress: '石祥路二手车市场3号展厅' },
  { compProvince: '广东省', compCity: '东莞市', compDistrict: '', detailAddress: '寮步镇莞樟路汽车街68号' },
]

/**
 * Keep `at` within 0 to 89: phone, card and credit code numbers embed 10 + at, which has two
 * digits just in that range.
 */
export function company(c: Context, shortName: string, at: number): DealerOpeningOrder {
  const place = inTurn(places, at)
  const [name, phone, cardNo] = [
    inTurn(['魏长河', '罗晓岚', '曹立新', '彭雅琴', '董建峰'], at),
    `139000051${10 + at}`,
    `9901011984061230${10 + at}`,
  ]
  // The company name drops the last character of the city: 苏州市 with 沐川 becomes 苏州沐川汽车销售有限公司. Odd
  // positions get a fixed end of the business term, even ones an open one.
  return {
    ...place,
    openTyp: 'TY',
    productCode: 'STD',
    compFirmTyp: 'C',
    compName: `${place.compCity.slice(0, -1)}${shortName}汽车销售有限公司`,
    shortName,
    socialCreditCode: `91990101MA5T8N${10 + at}2C`,
    businessTermSt: '20190315',
    businessTermEd: at % 2 ? '20490314' : '长期',
    carNum: String(30 + at * 5),
    legalBehalf: name,
    behalfPhone: phone,
    behalfCardType: '0',
    behalfCardNo: cardNo,
    authLegalFlg: 'Y',
    authName: name,
    authMobileNo: phone,
    authCardType: '0',
    authCardNo: cardNo,
    isOpenElec: 'N',
    qeltFileDtoList: groups(c, papers),
  }
}

/**
 * Meant to be spread over `company`: authCardType is absent and stays as set there. The file list
 * replaces the earlier one as a whole, which is why `papers` is spread into it again.
 */
export const pro = (c: Context): Application => ({
  productCode: 'PRO',
  packageType: 'P2',
  ownerAccPropertyList: ['PUBLIC', 'DELETGATE_SELL'],
  authLegalFlg: 'N',
  authName: '蒋文茵',
  authMobileNo: '13900005288',
  authCardNo: '990101199211084426',
  authEmail: 'caiwu@example.com',
  isOpenElec: 'Y',
  accountType: '00',
  bankName: '澜江银行',
  accountNo: '32050198863600001752',
  accountProvince: '江苏省',
  accountCity: '苏州市',
  openAccBank: '澜江银行苏州市城东支行',
  openBankCode: '901100210002',
  qeltFileDtoList: groups(c, {
    ...papers,
    1001: ['car-3'],
    1004: ['id-front'],
    1005: ['id-back'],
    1008: ['paper-voucher'],
    1009: ['paper-new-car'],
    1014: ['car-1', 'car-2'],
    1015: ['car-4'],
  }),
})

/** Newest first: one in each state, then the auditor's queue. */
export function seedOpenings(c: Context): Opening[] {
  // The third element overrides whatever the position would give, such as the generated company
  // name of the first row.
  const named: [shortName: string, status: string, more?: Application][] = [
    ['骏驰', 'P', { ...pro(c), compName: '苏州骏驰名车汇新能源汽车销售服务有限公司吴中分公司' }],
    ['恒远', 'BACK', { auditRemark: '营业执照照片反光，请重新拍摄' }],
    ['宝利行', 'TO_SIGN', pro(c)],
    ['车之家园', 'ACCRE_TO_SIGN'],
    ['顺达', 'TO_SUBMIT', { openTyp: 'FZ', productCode: 'PRO', custAuthFlg: 'Y', authMobileNo: '13900005366' }],
    ['鑫源', 'F', { auditRemark: '经营范围不含二手车经销', compProvince: '', compCity: '', compDistrict: '' }],
    ['卓越', 'S', pro(c)],
    ['捷诚', 'CANCEL'],
    ['万里行', 'TO_PAY', { openTyp: 'ZK' }],
    ['优途', 'AUDIT_S'],
    ['联众', 'I'],
  ]
  const waiting = '瑞丰 华信 安驰 博远 金桥 盛通 嘉禾 众诚 凯旋 朗润 东升'.split(' ')

  // Positions run on through both lists, so the waiting ones start at 11. With 22 rows the last
  // has position 21 and number KT26000080.
  return [...named, ...waiting.map((name): (typeof named)[0] => [name, 'P'])].map(([name, status, more], at) => {
    const filedBy = at < named.length ? STAFF.admin : inTurn([STAFF.sales, colleagues[0]!, colleagues[1]!], at)
    // These four states carry no auditor. Any other gets an audit person and a time on the day the
    // order was created.
    const decided = !['I', 'P', 'TO_SUBMIT', 'CANCEL'].includes(status)
    // `more` comes last and so has the final word. carUsrPhone is read from it alone, which leaves
    // it undefined for rows that bring no authMobileNo of their own.
    const order: Application = {
      ...company(c, name, at),
      authId: orderNumber(-at),
      compId: 601 + at,
      status,
      workOrderType: 'CREATE',
      createTime: daysAgo(at + 1),
      carUsrPhone: more?.authMobileNo,
      tokerSalesman: at % 3 ? undefined : filedBy.userId,
      ...(decided && { auditPerson: STAFF.sms.nickName, auditTime: daysAgo(at + 1, '15:20:00') }),
      ...more,
    }
    return { order, filedBy }
  })
}

/** A form that was left half done. */
export const parkedOpening = (c: Context): Sent<DealerOpeningOrder> => ({
  ...company(c, '远航', 30),
  businessTermSt: '2019-03-15',
  proCity: '江苏省-苏州市-吴中区',
  carNum: '',
  qeltFileDtoList: toSubmit(groups(c, papers)),
})
