/*
 * Describes the two kinds of account holder, a trading body and a trading person, as one table
 * each of the same shape, so that `useHolderForm` can run either form without asking which it has.
 * The form loads through `load` and `shown`, picks its request from `save` by the key that
 * `formMode` gives, and reads the account state through `stateOf`, as the two records keep it
 * under different names. Each save passes through `sentBody` or `sentPerson`, which name the photo
 * groups to submit.
 */
import * as api from '@/api/eAccounts'
import type { AccountHolder, Saved, TradeBodyInfo, TradePersonInfo } from '@/api/eAccounts'
import { sentCompany, shownCompany } from '@/areas/dealers/companyRecord'
import { PHOTO_GROUPS } from '@/areas/dealers/companyRows'
import { blank } from '@/utils/blanks'
import { toSubmit } from '@/utils/files/attachments'
import { bankCityText } from '@/utils/places'
import type { Id } from '@/utils/request'
import type { FormFacts, FormMode } from './formMode'

/** All that the forms of a body and of a person differ in, but their rows. */
export interface HolderKind<T extends AccountHolder> {
  name: FormFacts['kind']
  noun: string
  /** In the link and in the record. */
  idKey: keyof T & ('tradeBodyId' | 'id')
  /**
   * Compared with the codes of `ACCOUNT`; together with the letter's state it decides which
   * buttons the foot holds.
   */
  stateOf(holder: T): string | undefined
  nameOf(holder: T): string | undefined
  /** What a settlement change may fill. */
  settlement: readonly string[]
  /** Where its money goes. */
  accountOf(holder: T): Record<string, string | undefined>
  empty(): T
  load(id: Id): Promise<T | null>
  /** A loaded record as its rows show it. */
  shown(holder: T): T
  /**
   * Keyed by `FormMode['request']`, so a new request there won't compile until both kinds have it.
   */
  save: Record<FormMode['request'], (holder: T) => Promise<Saved | null>>
  openAccount(id?: Id): Promise<unknown>
  switchTo(status: string, id?: Id): Promise<unknown>
}

/** The photo groups of a letter that was signed on paper. */
export const PAPER_LETTER = { body: '166', person: '167' }
export const ID_CARD = { face: '164', back: '165' }

/**
 * Shared by both kinds, each adding its own bank fields. During a settlement change the form takes
 * every field outside the list from the stored record, so a field that may be typed into then must
 * be named here.
 */
const SETTLEMENT = ['accountProvince', 'accountCity', 'selectBankProCity', 'qeltFileDtoList']

const sentBody = (body: TradeBodyInfo) => sentCompany(body, [...PHOTO_GROUPS, PAPER_LETTER.body])

export const bodyKind: HolderKind<TradeBodyInfo> = {
  name: 'body',
  noun: '交易主体',
  idKey: 'tradeBodyId',
  stateOf: (body) => body.incomeSts,
  nameOf: (body) => body.compName,
  settlement: [...SETTLEMENT, 'bankName', 'openAccBank', 'openBankCode', 'accountNo'],
  accountOf: (body) => ({ 结算行开户行: body.bankName, 结算账号: body.accountNo }),
  empty: () => ({
    ...blank(
      'compName',
      'shortName',
      'socialCreditCode',
      'businessTermSt',
      'businessTermEd',
      'proCity',
      'detailAddress',
    ),
    ...blank('compPhone', 'emailAddress', 'compFax', 'postcode', 'legalBehalf', 'behalfPhone', 'behalfCardNo'),
    ...blank('bankName', 'selectBankProCity', 'openAccBank', 'accountNo'),
    behalfCardType: '0',
    authCardType: '0',
    isOpenElec: 'N',
  }),
  load: api.qryBodyDetail,
  shown: shownCompany,
  save: {
    add: (body) => api.addCompTradingBody(sentBody(body)),
    update: (body) => api.updateCompTradingBody(sentBody(body)),
    settle: (body) => api.updateOpenAcct(sentBody(body)),
  },
  openAccount: (tradeBodyId) => api.accountPlat({ tradeBodyId }),
  switchTo: (status, tradeBodyId) => api.tradeBodyStatusUpt({ tradeBodyId, status }),
}

/**
 * Works on a copy, so the form's own record keeps its photo list as shown. The groups handed to
 * `toSubmit` are listed here by code, the person's paper letter among them.
 */
const sentPerson = (person: TradePersonInfo) => ({
  ...person,
  qeltFileDtoList: toSubmit(person.qeltFileDtoList, [ID_CARD.face, ID_CARD.back, PAPER_LETTER.person, '1010']),
})

export const personKind: HolderKind<TradePersonInfo> = {
  name: 'person',
  noun: '交易人',
  idKey: 'id',
  stateOf: (person) => person.elecSts,
  nameOf: (person) => person.name,
  settlement: [...SETTLEMENT, 'accountBnkNm', 'accountSubLbnkNm', 'accountSubLbnkNo', 'bankCardNo'],
  accountOf: (person) => ({ 结算行开户行: person.accountBnkNm, 结算账号: person.bankCardNo }),
  empty: () => ({
    ...blank('name', 'idCard', 'accountPhone', 'accountBnkNm', 'selectBankProCity', 'accountSubLbnkNm', 'bankCardNo'),
    isOpenElec: 'N',
  }),
  load: api.qryTradePersonDetail,
  // Province and city give the text of the bank's city; if that is empty, the record's own text is
  // kept, with null or undefined turned into an empty string.
  shown: (person) => ({
    ...person,
    selectBankProCity: bankCityText(person.accountProvince, person.accountCity) || (person.selectBankProCity ?? ''),
  }),
  save: {
    add: (person) => api.tradePersonAdd(sentPerson(person)),
    // A corrected person never goes on to signing, whatever the answer says.
    update: (person) => api.tradePersonUpdate(sentPerson(person)).then(() => ({ isSignFLg: 'N' })),
    settle: (person) => api.editOpenAcct(sentPerson(person)),
  },
  openAccount: (id) => api.accountPrivate({ id }),
  switchTo: (status, id) => api.tradePersonStatusUpt({ id, status }),
}
