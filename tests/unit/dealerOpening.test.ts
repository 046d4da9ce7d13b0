/*
 * Checks the opening order of a dealer through its life: loadedOrder prepares an answer for the
 * form, followChoice adjusts the other fields after a change, and sentOrder turns the form back
 * into a request. The remaining tests cover what the form offers, what an auditor or a reader of
 * the company sees, and what the dealer's card and the work order's menu show.
 */
import { expect, test } from 'vitest'
import type { Company } from '@/api/dealers/company'
import type { DealerOpeningOrder as Order } from '@/api/dealers/opening'
import type { AuditedOpening } from '@/api/dealers/openingAudit'
import { toRead } from '@/areas/dealers/companyRecord'
import { companySections } from '@/areas/dealers/companyRows'
import { badgeOf, contactOf } from '@/areas/dealers/dealerCard'
import { auditSections } from '@/areas/dealers/openingAudit'
import { followChoice, loadedOrder, openingSections, sentOrder } from '@/areas/dealers/openingForm'
import { menuOf } from '@/areas/dealers/workOrder'
import { sheetsOf, type Sections } from '@/components/car-record-sheet/rows'

const group = (fileType: string) => ({
  fileType,
  filePathVoList: [{ filePath: `${fileType}.jpg`, ossFilePathList: [] }],
})
/**
 * Two sets of personal details that differ in each value, so a result shows whether the legal
 * representative's or the authorised person's were used.
 */
const legal = { legalBehalf: '甲', behalfPhone: '139', behalfCardNo: '990' }
const other = { authName: '乙', authMobileNo: '138', authCardNo: '991' }

// Each row holds the field that changed, the values it starts from and the values expected
// afterwards. PRO sets the firm and account types and keeps the bank; STD clears the bank and
// empties group 1008 but not 1006. With an openTyp of 'FZ', authLegalFlg 'N' clears the name but
// leaves the phone. The last row shows that an unrelated field changes nothing.
test.each<[keyof Order, Order, Order]>([
  [
    'productCode',
    { productCode: 'PRO' },
    { compFirmTyp: 'C', accountType: '00', isOpenElec: 'Y', bankName: '澜江银行' },
  ],
  [
    'productCode',
    { productCode: 'STD' },
    {
      compFirmTyp: '',
      isOpenElec: 'N',
      bankName: '',
      openBankCode: '',
      qeltFileDtoList: [group('1006'), { fileType: '1008', filePathVoList: [] }],
    },
  ],
  ['compFirmTyp', { compFirmTyp: 'I' }, { accountType: '' }],
  ['isOpenElec', { isOpenElec: 'Y', compFirmTyp: 'C', accountType: '' }, { accountType: '00' }],
  ['isOpenElec', { isOpenElec: 'Y', compFirmTyp: 'I' }, { accountType: '10' }],
  ['authLegalFlg', { authLegalFlg: 'Y' }, { authName: '甲', authMobileNo: '139', authCardNo: '990' }],
  ['authLegalFlg', { authLegalFlg: 'N' }, { authName: '', authMobileNo: '', authCardNo: '' }],
  ['authLegalFlg', { authLegalFlg: 'N', openTyp: 'FZ' }, { authName: '', authMobileNo: '138' }],
  ['shortName', { shortName: 'N' }, { ...other, bankName: '澜江银行' }],
])('a change of %s to %o has its consequences', (name, choice, expected) => {
  const account = { accountType: '10', bankName: '澜江银行', openBankCode: '9011' }
  // The row's choice is spread last so that it can override the base account, as the isOpenElec
  // row does with an empty accountType.
  const order = { ...legal, ...other, ...account, qeltFileDtoList: [group('1006'), group('1008')], ...choice }
  // followChoice changes the order in place, and the field must already hold its new value when it
  // is called.
  followChoice(order, name)
  expect(order).toMatchObject(expected)
})

// The company's place is joined with one dash and the bank's with two. A province without its city
// gives an empty text. Eight digits gain dashes, 长期 is kept and 无 becomes empty. An 'FZ' order is
// forced to STD, with authLegalFlg 'Y' and isOpenElec 'N', whatever was stored.
test.each<[Order, Order]>([
  [{}, { proCity: '', selectBankProCity: '' }],
  [{ selectBankProCity: '江苏省--苏州市' }, { selectBankProCity: '江苏省--苏州市' }],
  [
    { compProvince: '广东省', compCity: '东莞市', accountProvince: '广东省', businessTermEd: '长期' },
    { proCity: '广东省-东莞市', selectBankProCity: '', businessTermEd: '长期' },
  ],
  [
    { businessTermSt: '20190315', businessTermEd: '无', tradeAccountProvince: '江苏省', tradeAccountCity: '苏州市' },
    { businessTermSt: '2019-03-15', businessTermEd: '', tradeBankProCity: '江苏省--苏州市' },
  ],
  [{ openTyp: 'ZK', compFirmTyp: 'C', isOpenElec: 'Y', accountType: '' }, { accountType: '00' }],
  [
    { openTyp: 'FZ', productCode: 'PRO', authLegalFlg: 'N', isOpenElec: 'Y' },
    { productCode: 'STD', authLegalFlg: 'Y', isOpenElec: 'N' },
  ],
])('a loaded order %o', (answer, shown) => expect(loadedOrder(answer)).toMatchObject(shown))

// With authLegalFlg 'Y' the legal representative's details replace 乙's, but an 'FZ' order keeps
// the phone 138. The package is sent with PRO and emptied with STD, and the end of the term loses
// its dashes again.
test.each<[Order, object]>([
  [{ authLegalFlg: 'Y' }, { authName: '甲', authMobileNo: '139', authCardNo: '990', authCardType: '0' }],
  [
    { authLegalFlg: 'Y', openTyp: 'FZ' },
    { authName: '甲', authMobileNo: '138' },
  ],
  [
    { authLegalFlg: 'N', productCode: 'PRO', packageType: 'P2' },
    { ...other, packageType: 'P2' },
  ],
  [
    { productCode: 'STD', packageType: 'P2', businessTermEd: '2049-03-14' },
    { packageType: '', businessTermEd: '20490314' },
  ],
])('a sent order %o', (form, sent) => expect(sentOrder({ ...legal, ...other, ...form })).toMatchObject(sent))

test('a partner is offered 标准版 only, and only an individual business a private account', () => {
  // Lists the codes that the named row would let the user choose, by running the row's own offers
  // test over its options.
  const offered = (name: string, order: Order, byPartner = false) => {
    const { from, offers } = openingSections(byPartner)
      .flatMap(({ rows = [] }) => rows)
      .find((row) => row.name === name)!
    return from!.options.map(({ value }) => value).filter((code) => offers!(code, order))
  }
  expect([offered('productCode', {}), offered('productCode', {}, true)]).toEqual([['PRO', 'STD'], ['STD']])
  expect([offered('accountType', {}), offered('accountType', { compFirmTyp: 'I' })]).toEqual([['00'], ['00', '10']])
})

/**
 * Flattens the sections into texts that can be compared: titles, the labels of tiles, and
 * "label=text" with the link's words at the end. Lines of other kinds are left out.
 */
const read = <T>(sections: Sections<T>, record: T) =>
  sections
    .flatMap((section) => sheetsOf(section, record))
    .flatMap(({ title, lines }) => [
      title,
      ...lines().flatMap((line) => {
        if (line.kind === 'tiles') return line.tiles.map(({ label }) => label)
        return line.kind === 'text' ? `${line.label}=${line.text}${line.link}` : []
      }),
    ])

// The second list must appear and the third must not. An entry ending in '=' stands for a line
// whose text is empty, so 开通客户 is drawn for 'FZ' even without a value.
test.each<[AuditedOpening, string[], string[]]>([
  [
    { productCode: 'PRO', status: 'BACK', isOpenElec: 'Y', accountType: '10', compAuthContractOssUrl: 'a.pdf' },
    [
      '门头照片',
      '开户许可证',
      '交易模式',
      '选择套餐',
      '审核状态=审核回退',
      '结算账户类型=对私法人',
      '授权委托书=查看授权委托书',
    ],
    ['授权委托书', '开通客户='],
  ],
  [
    { openTyp: 'FZ', productCode: 'PRO', status: 'ACCRE_TO_SIGN', authLegalFlg: 'Y', ...other },
    ['开通客户=', '被授权人手机号=138', '授权委托书'],
    ['门头照片', '交易模式', '选择套餐', '审核信息', '被授权人姓名=乙', '结算账号='],
  ],
])('the auditor reads %o', (order, shown, hidden) => {
  const texts = read(auditSections, order)
  expect(texts).toEqual(expect.arrayContaining(shown))
  // Whole texts are compared, so a hidden 授权委托书 forbids the bare title or tile, while the line
  // 授权委托书=查看授权委托书 is still allowed.
  expect(texts.filter((text) => hidden.includes(text!))).toEqual([])
})

test('the administrator can be read from other fields', () => {
  type Dealer = Company & { contactPhone: string }
  // The mapping has the phone read from contactPhone, hence 137. An 'FZ' dealer whose legal
  // representative is authorised is still read from authMobileNo, hence 138, and a 'TY' one has no
  // such line.
  const sections = companySections<Dealer>({ authMobileNo: 'contactPhone' }).map(toRead)
  const phones = (company: Company) =>
    read(sections, { ...other, contactPhone: '137', ...company }).filter((text) => text?.startsWith('被授权人手机号'))
  expect(phones({ authLegalFlg: 'N' })).toEqual(['被授权人手机号=137'])
  expect(phones({ authLegalFlg: 'Y', openTyp: 'FZ' })).toEqual(['被授权人手机号=138'])
  expect(phones({ authLegalFlg: 'Y', openTyp: 'TY' })).toEqual([])
})

// The same status can read differently for a registration: 'S' is 开通已完成 without it and 认证通过 with
// it. A status that has no text gives no badge.
test.each([
  ['S', false, '开通已完成'],
  ['S', true, '认证通过'],
  ['-1', true, '欠费'],
  ['BACK', true, undefined],
  ['X', false, undefined],
])('the card reads status %s (registration: %s) as %s', (status, isAuth, text) =>
  expect(badgeOf({ status }, isAuth)?.text).toBe(text),
)

test('the card names whom to call', () => {
  const row = {
    salesName: '甲',
    salesManPhone: '1',
    salesmanNickName: '乙',
    contactPhone: '2',
    tokerSalesmanPhone: '3',
  }
  expect(contactOf(row)).toEqual({ name: '甲', phone: '1' })
  expect(contactOf(row, true)).toEqual({ name: '乙', phone: '2' })
  // The third contact is chosen by its name: the row above already has tokerSalesmanPhone, but
  // without tokerSalesmanName the second contact is used.
  expect(contactOf({ ...row, tokerSalesmanName: '丙' }, true)).toEqual({ name: '丙', phone: '3' })
})

// The entries are compared in order, so a new one has to be added at its proper place.
test.each([
  ['CANCEL', ['重新提交']],
  ['S', ['更换套餐']],
  ['F', ['开通取消', '重新提交']],
  ['TO_SIGN', ['开通取消', '修改资料', '更换套餐']],
])('the menu of a work order in %s', (status, entries) => expect(menuOf({ status })).toEqual(entries))
