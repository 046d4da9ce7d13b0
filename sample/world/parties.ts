/*
 * Holds the people and firms that the other records point to by id: departments, employees,
 * traders with their money accounts, sources and payees. Most of it is constant and shared by all
 * companies; only the list of payees for expenses is kept per company. Ids come mostly from a
 * first number plus the position in a list, so the order of the lists is part of the data. The
 * finders turn an id back into its record.
 */
import type { Context } from 'hono'
import type { Department, MoneyAccount, Salesman, Source, Trader } from '@/api/lookups'
import type { FileSlot } from '@/utils/files/attachments'
import type { Id } from '@/utils/request'
import { perCompany } from '../kit/company'
import { inTurn, same, withId } from '../kit/rows'

export const COMPANY_NAME = '岫禾澜舟城东店'

/**
 * A tree by `parentId`: 100 is the root, and 105 and 106 lie two levels below it.
 */
export const departments: (Department & { parentId?: Id })[] = [
  { deptId: 100, deptName: '岫禾澜舟' },
  { deptId: 101, deptName: '城东二手车中心', parentId: 100 },
  { deptId: 102, deptName: '滨江收车部', parentId: 100 },
  { deptId: 103, deptName: '财务结算部', parentId: 100 },
  { deptId: 104, deptName: '渠道拓展部', parentId: 100 },
  { deptId: 105, deptName: '城东销售一组', parentId: 101 },
  { deptId: 106, deptName: '城东销售二组', parentId: 101 },
]
export const findDepartment = (id?: Id) => departments.find(({ deptId }) => same(id, deptId))

export interface Employee extends Salesman {
  userName: string
  phonenumber: string
  deptId: Id
}

/**
 * The phone ends in the user id less one, so user 3 has 13800001232. It keeps its eleven digits
 * only for ids from 1 to 10.
 */
const withAccount = (userId: number, userName: string, nickName: string): Employee => ({
  userId,
  userName,
  nickName,
  phonenumber: `1380000123${userId - 1}`,
  deptId: 101,
})

/** Those who can sign in, by their account. */
export const STAFF = {
  admin: withAccount(1, 'admin', '周启航'),
  guest: withAccount(2, 'guest', '林晚晴'),
  sales: withAccount(3, 'sales', '沈若溪'),
  sms: withAccount(4, 'sms', '许知远'),
}

/**
 * Each person is a name, one space and an account; the split also swallows the line breaks after
 * the commas. The position gives the ids 101 to 123, three digits that complete an eleven-digit
 * phone.
 */
export const colleagues = `周明轩 zhoumx,林书瑶 linsy,沈嘉树 shenjs,许安然 xuar,韩子墨 hanzm,唐雨桐 tangyt,顾清和 guqh,
  周若琳 zhourl,陆承泽 lucz,苏念真 sunz,江望舒 jiangws,程以宁 chengyn,叶知秋 yezq,宋景行 songjx,周亦辰 zhouyc,方予安 fangya,
  何静姝 hejs,梁远山 liangys,秦牧野 qinmy,温如初 wenrc,夏听澜 xiatl,孟长青 mengcq,白露晞 bailx`
  .split(/,\s*/)
  .map((person, at): Employee => {
    const [nickName = '', userName = ''] = person.split(' ')
    const userId = 101 + at
    return { userId, nickName, userName, phonenumber: `13800002${userId}`, deptId: inTurn([101, 102, 103], at) }
  })

/**
 * Those who can sign in have the ids 1 to 4, clear of the colleagues, who start at 101.
 */
export const staff = [...Object.values(STAFF), ...colleagues]
export const findEmployee = (id?: Id) => staff.find(({ userId }) => same(id, userId))

/**
 * Ids follow the position, and `accountRows` names traders by these numbers. A name inserted in
 * the middle would hand the accounts of those after it to other traders. The bodies start at 11
 * and the persons at 21, which leaves room for ten bodies.
 */
const numbered = (first: number, ...names: string[]): Trader[] => names.map((name, at) => ({ id: first + at, name }))

/** The firms and the persons in whose name the company buys and sells. */
export const tradingBodies = numbered(
  11,
  '岫禾澜舟（苏州）汽车销售服务有限公司城东分公司',
  '澜舟二手车经纪有限公司',
  '岫禾名车汇贸易有限公司',
  '滨江岫禾汽车服务有限公司',
  '澜舟新能源汽车销售有限公司',
)
export const tradingPersons = numbered(21, '陆景行', '顾怀瑾', '邵文澜', '季云帆', '钟晓棠')
export const traders = [...tradingBodies, ...tradingPersons]

interface Account extends MoneyAccount {
  accTyp: string
  traderId: Id
  /** Kept by the system for clearing. */
  system?: boolean
}

/**
 * The first row of a trader matters: dues and journal seeds book on the first account they find
 * for it. For trader 11 that is the account with id 51.
 */
const accountRows: [traderId: Id, accTyp: string, accName: string, accNo: string, system?: boolean][] = [
  [11, '03', '澜江银行基本户', '6299010188002046718'],
  [11, '01', '城东分公司电子账户', '8801202500011'],
  [11, '02', '展厅POS', '898320555210036'],
  [11, '04', '门店现金', 'XJ0011'],
  [11, '05', '门店支付宝', 'chengdong@example.com'],
  [11, '06', '门店微信', '1900016688'],
  [11, '07', '银企直联付款户', '6299010188007730152'],
  [11, '03', '系统清算户', '6299010100000000011', true],
  [12, '03', '岫山商业银行一般户', '6299020266001839204'],
  [12, '01', '澜舟经纪电子账户', '8801202500012'],
  [13, '03', '禾丰农商行基本户', '6299030377005120467'],
  [21, '03', '陆景行澜江银行卡', '6299990088120457'],
  [21, '01', '陆景行电子账户', '8801202500021'],
  [14, '03', '滨江汽服基本户', '6299010188003315820'],
  [15, '03', '澜舟新能源基本户', '6299010188004427931'],
  [22, '03', '顾怀瑾澜江银行卡', '6299990088122614'],
  [23, '03', '邵文澜澜江银行卡', '6299990088123725'],
  [24, '03', '季云帆澜江银行卡', '6299990088124836'],
  [25, '03', '钟晓棠澜江银行卡', '6299990088125947'],
]
/**
 * The position gives the id, 51 to 69, so a new account goes at the end of the rows. `system`
 * stays undefined where the row leaves it out.
 */
export const accounts = accountRows.map(([traderId, accTyp, accName, accNo, system], at): Account => ({
  id: 51 + at,
  traderId,
  accTyp,
  accName,
  accNo,
  system,
}))

const sources = (first: number, ...names: string[]): Source[] =>
  names.map((sourceName, at) => ({ id: first + at, sourceName }))
export const carSources = sources(31, '老客户介绍', '同行批发', '置换')
export const customerSources = sources(41, '到店', '微店')

/** A person or a firm outside the company that is paid, or pays. */
export interface Payee {
  id: Id
  /** "COMPLETE" and "SIMPLE" are persons, "COMP" is a firm. */
  recAcctInfoType: string
  recName: string
  recPhone?: string
  /** Of a firm, its credit code. */
  recIdCardNo?: string
  recIdCardStDate?: string
  /**
   * Not necessarily a date: one payee has the text 长期 here.
   */
  recIdCardEdDate?: string
  /**
   * Missing for the simple payee, who has only a name.
   */
  recCardNo?: string
  recBnkNm?: string
  branchName?: string
  branchNo?: string
  address?: string
  defaultFlg?: string
  qeltFileRespVos?: FileSlot[]
}

/**
 * The ending of the name decides between firm and person, and only a person gets the dates of an
 * identity card. The id is worked into phone, card and address, so payee 61 has the phone
 * 13900006161; the lengths hold for ids of two digits. `more` comes last and replaces defaults,
 * even with undefined, which is how `noBranch` loses its branch.
 */
function payee(id: number, recName: string, more?: Partial<Payee>): Payee {
  const firm = recName.endsWith('公司')
  return {
    id,
    recName,
    recAcctInfoType: firm ? 'COMP' : 'COMPLETE',
    recPhone: `139000061${id}`,
    recIdCardNo: firm ? `91990101MA3H5T${id}7P` : `99010119${id}0412${id}17`,
    ...(!firm && { recIdCardStDate: '2019-05-20', recIdCardEdDate: '2039-05-20' }),
    recCardNo: `62999900${id}460${id}8`,
    recBnkNm: '澜江银行',
    branchName: '澜江银行苏州市城东支行',
    branchNo: '901100210002',
    address: `江苏省苏州市澜江区望舟路${id}号`,
    ...more,
  }
}

/**
 * These ids must stay apart from those of the clients, 71 to 81 and 91 to 92, because `findPayee`
 * searches them all in one list.
 */
export const PAYEE = { usual: 61, workshop: 62, simple: 63, longCard: 64, noBranch: 65, blacklisted: 66, valet: 67 }

/** Whom expenses are paid to. */
export const payees = perCompany('payees', (): Payee[] => [
  payee(PAYEE.usual, STAFF.admin.nickName, { defaultFlg: 'Y', recPhone: STAFF.admin.phonenumber }),
  payee(PAYEE.workshop, '临澜市顺途汽车养护有限公司'),
  { id: PAYEE.simple, recAcctInfoType: 'SIMPLE', recName: '老吴拖车' },
  payee(PAYEE.longCard, '贺松年', { recCardNo: '6299990012345678903', recIdCardEdDate: '长期' }),
  payee(PAYEE.noBranch, '罗小满', { branchName: undefined, branchNo: undefined }),
  payee(PAYEE.blacklisted, '崔立冬'),
  payee(PAYEE.valet, '苏州净驰汽车美容有限公司'),
])

/** Whom cars are bought from and sold to. */
export const privateClients = '陆星野 魏书宁 蒋一诺 曹嘉禾 丁雨薇 潘思齐 袁鹤鸣 邹静怡 范子谦 石清扬 姚望月'
  .split(' ')
  .map((name, at) => payee(71 + at, name))
export const firmClients = [payee(91, '临澜市望舟汽车贸易有限公司'), payee(92, '苏州禾丰商务租车有限公司')]

/**
 * The result can be undefined; dues without a payee read it with that in mind.
 */
export const findPayee = (c: Context, id?: Id) => withId([...payees(c), ...privateClients, ...firmClients], id)
