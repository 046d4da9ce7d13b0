/*
 * Answers the lookups behind pick lists from constants and from the rows of world/parties, mostly
 * by cutting each row down to the fields that the answer's type names. The bank lookups narrow
 * step by step: a bank's name leads to provinces with their cities, and all three names together
 * lead to branches. Trading bodies depend on the features found for the request, while traders
 * depend on the type in its body. No handler changes the lists.
 */
import { Hono, type Context } from 'hono'
import type { BankBranchItem, BankProvince, Department, DeptNode, DictEntry } from '@/api/lookups'
import type { Salesman, TraderQuery, TradingBody } from '@/api/lookups'
import { ok } from './kit/answers'
import { feature } from './kit/company'
import { carSources, customerSources, departments, staff } from './world/parties'
import { traders, tradingBodies, tradingPersons } from './world/parties'

const banks = ['澜江银行', '岫山商业银行', '禾丰农村商业银行']
/**
 * It is offered among the bank names but is kept out of `banks`, so its cities come back as null
 * and its branches as an empty list.
 */
const bankWithoutBranches = '临澜村镇银行'
const provinces: BankProvince[] = [
  { provinceName: '江苏省', cityNms: ['南京市', '苏州市', '无锡市'] },
  { provinceName: '浙江省', cityNms: ['杭州市', '宁波市'] },
  { provinceName: '上海市', cityNms: ['上海市'] },
]
/**
 * A city's place in this flat list becomes part of its branches' ids, so inserting a province or
 * city shifts the ids of those after it.
 */
const cities = provinces.flatMap((province) => province.cityNms)
const branches = [
  '分行营业部',
  '城东支行',
  '城西支行',
  '滨江支行',
  'CBD支行',
  '高新技术产业开发区汽车城小微企业专营支行',
]

function branchesOf(bankName: string, provinceName: string, cityName: string): BankBranchItem[] {
  // The city must lie in the province that is named with it: 苏州市 under 浙江省 gives no branches.
  const served = provinces.some((row) => row.provinceName === provinceName && row.cityNms.includes(cityName))
  if (!served || !banks.includes(bankName)) return []
  // The id joins three numbers as text. The second bank in 苏州市, the second city, has 902, 1002 and
  // 10001 for its first branch: 902100210001.
  return branches.map((branch, index) => ({
    unionBankName: `${bankName}${cityName}${branch}`,
    unionBankId: `${901 + banks.indexOf(bankName)}${1001 + cities.indexOf(cityName)}${10001 + index}`,
  }))
}

const userTypes: DictEntry[] = [
  { dictValue: '00', dictLabel: '内部操作员' },
  { dictValue: '01', dictLabel: '经销商操作员' },
  { dictValue: '03', dictLabel: '合作伙伴' },
]

/**
 * A department without a parent is left out of both department lists.
 */
const staffed = departments.filter(({ parentId }) => parentId)

const [hasSecondBody, hasFourthBody] = [feature('secondBody'), feature('fourthBody')]
/**
 * Without the second body only the first row is given, whatever the other feature says. With it
 * come three rows, and with both features all of them, so the order of `tradingBodies` matters.
 */
const bodiesOf = (c: Context) => tradingBodies.slice(0, !hasSecondBody(c) ? 1 : !hasFourthBody(c) ? 3 : undefined)

/**
 * Two names stand for persons, and a missing or unknown type gets `traders`.
 */
function tradersOf({ type }: TraderQuery) {
  if (type === 'PUBLIC') return tradingBodies
  return type === 'PRIVATE' || type === 'PERSONAL' ? tradingPersons : traders
}

export default new Hono()
  // Each dictionary is a path of its own, answered by the area that it belongs to.
  .get('/system/dict/data/type/sys_user_type', (c) => ok(c, userTypes))
  .get('/system/dept/treeselect', (c) =>
    ok(
      c,
      staffed.map(({ deptId, deptName }): DeptNode => ({ id: deptId, label: deptName })),
    ),
  )
  .get('/system/dept/searchDept', (c) => ok<Department[]>(c, staffed))
  .post('/comp/merc/mngApp/salesList', (c) =>
    ok(
      c,
      staff.map(({ userId, nickName }): Salesman => ({ userId, nickName })),
    ),
  )
  .get('/customer/sourceConfig/qryList', (c) =>
    ok(c, c.req.query('sourceType') === 'CAR_SOURCE' ? carSources : customerSources),
  )
  .post('/customer/compTradingBody/pc/listQuery', (c) =>
    ok(
      c,
      bodiesOf(c).map(({ id, name }): TradingBody => ({ tradeBodyId: id, compName: name })),
    ),
  )
  .post('/customer/elecAcc/trader/listQuery', async (c) =>
    ok(c, { allList: tradersOf(await c.req.json()), traderBodyList: tradingBodies }),
  )
  .post('/customer/elecAcc/tradePerson/listQuery', (c) => ok(c, tradingPersons))
  .post('/pubbase/pc/bankName/listQuery', (c) => ok(c, [...banks, bankWithoutBranches]))
  .post('/pubbase/pc/bankCityName/listQuery', async (c) => {
    const { bankName } = await c.req.json()
    return ok(c, { proCitys: banks.includes(bankName) ? provinces : null })
  })
  .post('/pubbase/pc/brBank/listQuery', async (c) => {
    const { bankName, provinceName, cityName } = await c.req.json()
    return ok(c, branchesOf(bankName, provinceName, cityName))
  })
