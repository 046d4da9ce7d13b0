import { randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import type { SessionUser } from '@/api/session'
import type { PartnerUser } from '@/api/staff'
import { remembered } from './memory'
import { allPermissions } from './permissions'

export const SAMPLE_PASSWORD = 'sample123'
export const SAMPLE_SMS_CODE = '246810'

interface Account {
  user: SessionUser & PartnerUser & { userName: string }
  password: string
  permissions: string[]
  needsSmsCheck?: boolean
}

const lacksOf = (company: string) => company.split('~').slice(1)

function seedAccounts(company: string): Account[] {
  const partner = (infoComplete: 'Y' | 'N', signFlg: 'Y' | 'N') => ({ userType: '03', infoComplete, signFlg })
  const rows: [string, string, string[], Partial<Account['user']>?][] = [
    ['admin', '周启航', allPermissions],
    ['guest', '林晚晴', [], { userType: '01' }],
    ['sales', '沈若溪', ['carInfo:inventoryListQuery'], { userType: '01' }],
    ['sms', '许知远', allPermissions],
    ['partner-new', '韩一鸣', [], partner('N', 'N')],
    ['partner-unsigned', '唐思远', [], partner('Y', 'N')],
    ['partner', '顾南舟', ['mngCust:regis:list'], partner('Y', 'Y')],
    ['manager', '裴景明', allPermissions, { userType: '01' }],
  ]
  return rows.map(([userName, nickName, permissions, more], index) => ({
    user: {
      userId: index + 1,
      userName,
      nickName,
      userType: '00',
      sex: '0',
      compId: company,
      deptId: 101,
      dept: { deptId: 101, deptName: '城东二手车中心' },
      phonenumber: `1380000123${index}`,
      status: 0,
      createTime: '2025-03-02 09:30:00',
      ...more,
    },
    password: SAMPLE_PASSWORD,
    permissions: permissions.filter((permission) => !lacksOf(company).includes(permission)),
    needsSmsCheck: userName === 'sms',
  }))
}

export const accountsOf = (company: string) => remembered(`accounts of ${company}`, () => seedAccounts(company))

export interface Session {
  company: string
  account: Account
}

const features = remembered('features', () => new Set(allPermissions))

/**
 * `admin@north` is the account `admin` of the company `north`, which is made up on the spot.
 * `admin~approval@north` belongs to another one, which lacks that feature or permission.
 */
export function findAccount(signInName: string): Session | undefined {
  const [who = '', name = 'demo'] = signInName.split('@')
  const [userName, ...lacks] = who.split('~')
  if (!lacks.every((lack) => features.has(lack))) return undefined
  const company = [name, ...lacks.toSorted()].join('~')
  const account = accountsOf(company).find(({ user }) => user.userName === userName)
  return account && { company, account }
}

export const sessions = remembered('sessions', () => new Map<string, Session>())
/** The session of each identity of the social platform, by its authorisation code. */
export const socialBindings = remembered('social bindings', () => new Map<string, Session>())

export function beginSession(session: Session) {
  const token = randomUUID()
  sessions.set(token, session)
  return token
}

export const tokenOf = (c: Context) => c.req.header('Authorization')?.replace('Bearer ', '') ?? ''
export const findSession = (c: Context) => sessions.get(tokenOf(c))
/** For the routes that are reached only with a session. */
export const sessionOf = (c: Context) => findSession(c)!

/** What a company has unless it was signed in to without: `const hasApproval = feature('approval')`. */
export function feature(name: string) {
  features.add(name)
  return (c: Context) => !lacksOf(sessionOf(c).company).includes(name)
}

/** Records of which each company has its own: `const cars = perCompany('cars', seed)`, then `cars(c)`. */
export const perCompany =
  <T>(name: string, seed: (c: Context) => T) =>
  (c: Context) =>
    remembered(`${name} of ${sessionOf(c).company}`, () => seed(c))
