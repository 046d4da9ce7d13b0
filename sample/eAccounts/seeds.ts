/*
 * Seeds the trading bodies and persons of a company. Its own come first, one per id in BODY and
 * PERSON, followed by those of its dealers, which carry a compId. `body` and `person` stack
 * defaults, the state of the account and the exceptions of a row, with the last one winning.
 * `holdersOf` then separates the lists by owner, and the bodies draw on the dealer seed for names
 * and compIds.
 */
import type { Context } from 'hono'
import type { AccountHolder, TradeBodyInfo, TradePersonInfo } from '@/api/eAccounts'
import type { Id } from '@/utils/request'
import { DEALER, dealers } from '../dealers/operatingSeeds'
import { company, groups } from '../dealers/seeds'
import { publicUrl } from '../kit/answers'
import { perCompany } from '../kit/company'
import { tradingBodies, tradingPersons } from '../world/parties'

export const BODY = { opened: 11, pictureLetter: 12, opening: 13, failed: 14, signing: 15, noLetter: 16 }
export const PERSON = { opened: 21, paperLetter: 22, opening: 23, failed: 24, signing: 25, noLetter: 26 }

/** Those of the user's own company belong to no dealer. */
type Owned<T> = T & { compId?: Id }

/**
 * Pads the id to five digits: 11 gives 8801202500011.
 */
export const customerId = (id?: Id) => `88012025${String(id).padStart(5, '0')}`
/**
 * Used for seeds and by the page that takes a signature, so both leave a holder in the same
 * condition.
 */
export const signedLetter = (c: Context): AccountHolder => ({
  contractSignStatus: 'S',
  authContractPath: publicUrl(c, '/share/contract.pdf'),
})

/**
 * Passed as a row's exceptions, it undoes the signed letter that `holder` sets by default.
 */
const SIGNING = { contractSignStatus: 'P', authContractPath: '' }

/**
 * Starts from a signed letter. State '04' has no customer number, as that is assigned when the
 * account is opened.
 */
const holder = (c: Context, id: number, state: string): AccountHolder => ({
  ...signedLetter(c),
  elecCustId: state === '04' ? '' : customerId(id),
  status: '1',
  isOpenElec: 'Y',
  accountProvince: '江苏省',
  accountCity: '苏州市',
})

function body(c: Context, id: number, compName = '', incomeSts: string, more?: Owned<TradeBodyInfo>) {
  // The short name is the first four characters after a leading city of the form ..市, so
  // 沐川汽车经纪有限公司 gives 沐川汽车. The remainder keeps the position below 80, where the numbers in
  // `company` have their fixed length: 1101 becomes 61.
  const papers = company(c, compName.replace(/^..市/, '').slice(0, 4), id % 80)
  // compName has to follow `papers`, which brings a generated name. The file list extends the one
  // from `papers`, and `more` may still replace any of it.
  return {
    ...papers,
    ...holder(c, id, incomeSts),
    tradeBodyId: id,
    compName,
    incomeSts,
    isCompFlg: 'N',
    compPhone: '0512-55501260',
    accountType: '00',
    bankName: '澜江银行',
    openAccBank: '澜江银行苏州市城东支行',
    openBankCode: '901100210002',
    accountNo: `3205019886360000${String(id).padStart(4, '0')}`,
    qeltFileDtoList: [...papers.qeltFileDtoList!, ...groups(c, { 1008: ['paper-voucher'], 1009: ['paper-new-car'] })],
    ...more,
  }
}

const idCard = { 164: ['id-front'], 165: ['id-back'] }

/**
 * The phone pads with sevens where the other numbers pad with zeros: id 21 gives 13900007721, and
 * 2001 gives 13900002001.
 */
const person = (c: Context, id: number, name: string, elecSts: string, more?: Owned<TradePersonInfo>) => ({
  ...holder(c, id, elecSts),
  id,
  name,
  elecSts,
  idCard: `99010119880723${String(id).padStart(4, '0')}`,
  accountPhone: `1390000${String(id).padStart(4, '7')}`,
  accountBnkNm: '澜江银行',
  accountSubLbnkNm: '澜江银行苏州市城东支行',
  accountSubLbnkNo: '901100210002',
  bankCardNo: `629999008812${String(id).padStart(4, '0')}`,
  qeltFileDtoList: groups(c, idCard),
  ...more,
})

export const bodies = perCompany('trading bodies', (c): Owned<TradeBodyInfo>[] => {
  // The fallback name serves ids that tradingBodies does not list.
  const own = (id: number, state: string, more?: TradeBodyInfo) =>
    body(c, id, tradingBodies.find((trader) => trader.id === id)?.name ?? '吴中区澜舟二手车经营部', state, more)
  return [
    own(BODY.opened, '01', { autoSealContractPath: publicUrl(c, '/share/contract.pdf') }),
    own(BODY.pictureLetter, '01', { authContractPath: publicUrl(c, '/pictures/paper-voucher.webp') }),
    own(BODY.opening, '02', { authLegalFlg: 'N', authName: '蒋文茵', authCardNo: '990101199211084426' }),
    own(BODY.failed, '03', { compFirmTyp: 'I' }),
    own(BODY.signing, '04', SIGNING),
    own(BODY.noLetter, '04', { compFirmTyp: 'I', authContractPath: '' }),
    ...dealers(c).flatMap(({ at, record: { compId, compName, status } }) => {
      // Returning an empty array makes flatMap skip this dealer, which leaves it with no trading
      // body.
      if (compId === DEALER.withoutObjects) return []
      // Without accounts, or with dealer status '2', the body stays in '04', the state before
      // opening.
      const state = compId === DEALER.withoutAccounts || status === '2' ? '04' : '01'
      // The 25 dealers take ids 1001 to 1025, clear of the two extra bodies from 1101 and of the
      // ids from 5001 up given to added holders.
      return body(c, 1001 + at, compName, state, { compId })
    }),
    body(c, 1101, '沐川汽车经纪有限公司', '03', { compId: DEALER.withObjects, status: '0' }),
    body(c, 1102, '澄野汽车服务有限公司', '04', { compId: DEALER.withoutAccounts, ...SIGNING }),
  ]
})

export const persons = perCompany('trading persons', (c): Owned<TradePersonInfo>[] => {
  const own = (id: number, state: string, more?: TradePersonInfo) =>
    person(c, id, tradingPersons.find((trader) => trader.id === id)?.name ?? '任清川', state, more)
  // The identity card pictures are repeated here because this list replaces the default one as a
  // whole.
  const onPaper = groups(c, { ...idCard, 167: ['paper-voucher', 'paper-new-car'] })
  return [
    own(PERSON.opened, '01'),
    own(PERSON.paperLetter, '04', { authContractPath: '', qeltFileDtoList: onPaper }),
    own(PERSON.opening, '02'),
    own(PERSON.failed, '03'),
    own(PERSON.signing, '04', SIGNING),
    own(PERSON.noLetter, '04', { contractSignStatus: '', authContractPath: '', status: '0' }),
    person(c, 2001, '魏长河', '01', { compId: DEALER.withObjects }),
    person(c, 2002, '魏书晴', '02', { compId: DEALER.withObjects }),
    person(c, 2003, '罗晓岚', '04', { compId: DEALER.withoutAccounts }),
    person(c, 2004, '蒋文茵', '04', { compId: DEALER.withoutAccounts }),
  ]
})

/**
 * Without compId the comparison is with undefined, which selects the company's own holders. It is
 * strict, so pass the stored number: the text '301' would match nothing.
 */
export const holdersOf = (c: Context, compId?: Id) => ({
  bodies: bodies(c).filter((row) => row.compId === compId),
  persons: persons(c).filter((row) => row.compId === compId),
})
