/*
 * Lays out how a supplementary agreement was signed, with its papers or links. The conditions on
 * `signMethod` and the file list exclude each other, so a contract never shows both files and
 * links.
 */
import type { CarCtrlReplContractDetail } from '@/api/groupPurchase'
import { contractLink, storedFormLink } from '@/areas/audit/links'
import { FILE } from '@/codes/groupPurchase'
import { purcSignMethodClass } from '@/codes/orders'
import { when, type Sections } from '@/components/car-record-sheet/rows'

/**
 * Shared by the offline row and the one for an online contract with files; `as const` keeps `of`
 * and `as` literal for the row type.
 */
const papers = { of: 'qeltFileRespVos', as: 'files', fileType: FILE.agreement } as const

export const agreementInfo: Sections<CarCtrlReplContractDetail> = [
  {
    title: '签约信息',
    rows: [
      { label: '签约方式', of: 'signMethod', as: purcSignMethodClass },
      { label: '补充协议', ...papers, show: ({ signMethod }) => signMethod === 'OFFLINE' },
      // A list of files, even an empty one, says that it was signed on paper after all.
      { label: '补充协议(线下签约)', ...papers, show: (one) => one.signMethod === 'ONLINE' && one.qeltFileRespVos },
      when(
        (one) => one.signMethod === 'ONLINE' && !one.qeltFileRespVos,
        [
          { label: '补充协议', to: ({ contractPath }) => contractLink(contractPath) },
          {
            label: '补充协议补充字段',
            // The template code travels along with the stored values of the form.
            to: ({ templateCode, contractFormParms }) => storedFormLink({ templateCode }, contractFormParms),
          },
        ],
      ),
    ],
  },
]
