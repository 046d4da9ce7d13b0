/*
 * Builds the rows that tell how a contract was signed and lead to it. `signingBlock` puts the
 * method before the rows of `signedRows`, which also stands alone for callers with their own
 * labels.
 */
import type { Signing } from '@/api/reviews/contracts'
import { contractLink, storedFormLink } from '@/areas/audit/links'
import { when, type Row } from '@/components/car-record-sheet/rows'

/**
 * A missing method counts as not online, so the contract links stay hidden.
 */
const online = ({ signMethod }: Signing) => signMethod === 'ONLINE'

/** Signed online, the contract and its extra fields; signed on paper, the files of one type. */
export const signedRows = (contract: string, paper: string, fileType: string): Row<Signing>[] => [
  when(online, [
    { label: contract, to: ({ contractPath }) => contractLink(contractPath) },
    {
      label: `${contract}补充字段`,
      to: ({ templateCode, contractFormParms }) => storedFormLink({ templateCode }, contractFormParms),
    },
  ]),
  { label: paper, of: 'qeltFileRespVos', fileType, as: 'files', show: ({ signMethod }) => signMethod === 'OFFLINE' },
]

export const signingBlock = (fileType: string): Row<Signing>[] => [
  { label: '签约方式', of: (task) => (online(task) ? '电子签约' : '线下签约') },
  ...signedRows('电子合同', '线下合同', fileType),
]
