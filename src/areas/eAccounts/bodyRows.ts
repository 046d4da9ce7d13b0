import type { TradeBodyInfo } from '@/api/eAccounts'
import { companyPhoto, companyRow, hasAccount, rowsOf } from '@/areas/dealers/companyRows'
import type { CompanyRow, CompanySection } from '@/areas/dealers/companyRows'
import type { FormMode } from './formMode'

type Row = CompanyRow<TradeBodyInfo>
type Sections = CompanySection<TradeBodyInfo>[]

const always = () => true
const { licence, legalFace, legalBack, permit, authFace, authBack, others } = companyPhoto

const contactRows: Row[] = [
  { label: '企业电话', name: 'compPhone', required: '请输入企业电话' },
  { label: '电子邮箱', name: 'emailAddress', control: 'email' },
  { label: '企业传真', name: 'compFax' },
  { label: '邮政编码', name: 'postcode' },
]

/** What "否" to an account empties. */
export const noBank: TradeBodyInfo = { bankName: '', selectBankProCity: '', openAccBank: '', accountNo: '' }

/** The mode alone decides what is locked here, not the product or the way in which the dealer was opened. */
export function bodySections(editable: FormMode['editable']): Sections {
  // What can't be filled in must not stop a settlement change.
  const unchecked = editable === 'settlement' && { required: undefined, starred: false }
  const general = <Part extends object>(part: Part) => ({ ...part, ...unchecked, locked: () => editable !== 'all' })
  const settlement = <Part extends object>(part: Part) => ({ ...part, locked: () => editable === 'none' })
  const bankRow = (row: Row, required: string) => settlement({ ...row, required, show: hasAccount })

  return [
    {
      title: '主体信息',
      rows: [
        ...rowsOf('compName', 'shortName', 'socialCreditCode', 'businessTermSt', 'businessTermEd'),
        ...rowsOf('proCity', 'detailAddress'),
        ...contactRows,
      ].map(general),
    },
    { title: '法人信息', rows: rowsOf('legalBehalf', 'behalfPhone', 'behalfCardType', 'behalfCardNo').map(general) },
    {
      title: '主体结算信息',
      rows: [
        general({ ...companyRow.isOpenElec, required: '请选择是否开通电子账户' }),
        bankRow(companyRow.bankName, '请选择结算行开户行'),
        bankRow(companyRow.selectBankProCity, '请选择开户行城市'),
        bankRow(companyRow.openAccBank, '请选择开户行支行'),
        bankRow(companyRow.accountNo, '请输入结算账号'),
      ],
    },
    {
      title: '影像件信息',
      photos: [
        ...[licence, legalFace, legalBack].map(general),
        settlement({ ...permit, starred: false, show: always }),
        ...[authFace, authBack, others].map(general),
      ],
    },
  ]
}

const plain = (row: Row): Row => ({ ...row, required: undefined, scan: undefined, scanned: false })

/** After a failed opening: only the settlement rows are checked. */
export const reopeningSections: Sections = [
  {
    title: '结算信息信息',
    rows: [
      { ...companyRow.compName, locked: always },
      ...rowsOf('legalBehalf', 'businessTermSt', 'businessTermEd'),
      { ...companyRow.proCity, label: '所在城市' },
      companyRow.detailAddress,
      ...contactRows,
    ].map(plain),
  },
  {
    title: '结算信息信息',
    rows: [
      { ...companyRow.accountType, required: '请选择结算账户类型', locked: undefined },
      { ...plain(companyRow.legalBehalf), locked: always, show: ({ accountType }) => accountType === '10' },
      { ...companyRow.bankName, required: '请输入结算开户行' },
      { ...companyRow.selectBankProCity, required: '请输入开户行城市' },
      { ...companyRow.openAccBank, required: '请输入开户行支行' },
      { ...companyRow.accountNo, control: 'digit', required: '请输入结算账号' },
    ],
  },
  { title: '影像件信息', photos: [licence, legalFace, legalBack, { ...permit, show: always }] },
]
