import { Hono } from 'hono'
import type { BankBranchItem, BankProvince, DeptNode, DictEntry } from '@/api/lookups'
import type { Trader, TraderQuery } from '@/api/stock'
import { ok } from './kit/answers'
import { traders, tradingBodies } from './stock/cars'

const banks = ['澜江银行', '岫山商业银行', '禾丰农村商业银行']
const provinces: BankProvince[] = [
  { provinceName: '江苏省', cityNms: ['南京市', '苏州市', '无锡市'] },
  { provinceName: '浙江省', cityNms: ['杭州市', '宁波市'] },
  { provinceName: '上海市', cityNms: ['上海市'] },
]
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
  const served = provinces.some((row) => row.provinceName === provinceName && row.cityNms.includes(cityName))
  if (!served || !banks.includes(bankName)) return []
  return branches.map((branch, index) => ({
    unionBankName: `${bankName}${cityName}${branch}`,
    unionBankId: `${901 + banks.indexOf(bankName)}${1001 + cities.indexOf(cityName)}${10001 + index}`,
  }))
}

const dictionaries = new Map<string, DictEntry[]>([
  [
    'sys_user_type',
    [
      { dictValue: '00', dictLabel: '内部操作员' },
      { dictValue: '01', dictLabel: '经销商操作员' },
      { dictValue: '03', dictLabel: '合作伙伴' },
    ],
  ],
])

export const departments: DeptNode[] = [
  { id: 101, label: '城东二手车中心' },
  { id: 102, label: '滨江收车部' },
  { id: 103, label: '财务结算部' },
]

const bodies: Trader[] = tradingBodies.map(({ tradeBodyId, compName }) => ({ id: tradeBodyId, name: compName }))
const persons = traders.filter((trader) => !bodies.some(({ id }) => id === trader.id))

function tradersOf({ type }: TraderQuery) {
  if (type === 'PUBLIC') return bodies
  return type === 'PRIVATE' || type === 'PERSONAL' ? persons : traders
}

export default new Hono()
  .get('/system/dict/data/type/:type', async (c, next) => {
    // Other areas answer for dictionaries of their own.
    const entries = dictionaries.get(c.req.param('type'))
    return entries ? ok(c, entries) : next()
  })
  .get('/system/dept/treeselect', (c) => ok(c, departments))
  .post('/customer/elecAcc/trader/listQuery', async (c) =>
    ok(c, { allList: tradersOf(await c.req.json()), traderBodyList: bodies }),
  )
  .post('/pubbase/pc/bankName/listQuery', (c) => ok(c, banks))
  .post('/pubbase/pc/bankCityName/listQuery', async (c) => {
    const { bankName } = await c.req.json()
    return ok(c, { proCitys: banks.includes(bankName) ? provinces : null })
  })
  .post('/pubbase/pc/brBank/listQuery', async (c) => {
    const { bankName, provinceName, cityName } = await c.req.json()
    return ok(c, branchesOf(bankName, provinceName, cityName))
  })
