import type { AuditedOpening, OpeningAuditQuery } from '@/api/dealers/openingAudit'
import { checkStatus } from '@/codes/dealers'
import type { Sections } from '@/components/car-record-sheet/rows'
import { refuse } from '@/platform/messages'
import { route } from '@/platform/route'
import { toRead } from './companyRecord'
import { isPro, PHOTO } from './companyRows'
import { openingSections } from './openingForm'

export const emptyAuditQuery = (): OpeningAuditQuery => ({
  socialCreditCode: '',
  compName: '',
  salesman: '',
  deptId: '',
  authId: '',
  authMobileNo: '',
})

const agreement = (url?: string) => route('pages/agreement/index', { url: url || refuse('暂无协议') })

export const auditSections: Sections<AuditedOpening> = [
  ...openingSections().map((section) => toRead<AuditedOpening>(section)),
  {
    title: '协议信息',
    rows: [
      {
        label: '授权委托书',
        link: '查看授权委托书',
        to: (order) => agreement(order.compAuthContractOssUrl),
        show: (order) => order.compAuthContractOssUrl,
      },
      {
        label: '授权委托书',
        of: 'compAuthContractFiles',
        as: 'pictures',
        fileType: PHOTO.letter,
        show: (order) => !order.compAuthContractOssUrl,
      },
      { label: '服务协议', link: '查看服务协议', to: (order) => agreement(order.contractPath) },
    ],
  },
  { title: '交易模式', show: isPro, rows: [{ slot: 'modes' }] },
  {
    title: '业务员信息',
    rows: [
      { label: '业务员名称', of: 'tokerSalesmanName' },
      { label: '业务员手机号', of: 'tokerSalesmanPhone' },
    ],
  },
  {
    title: '审核信息',
    show: ({ status = '' }) => ['F', 'S', 'BACK', 'TO_SIGN'].includes(status),
    rows: [
      { label: '审核状态', of: 'status', as: checkStatus },
      { label: '处理意见', of: 'auditRemark' },
      { label: '处理人', of: 'auditPerson' },
      { label: '处理时间', of: 'auditTime' },
    ],
  },
  { title: '选择套餐', show: isPro, rows: [{ slot: 'packages' }] },
]
