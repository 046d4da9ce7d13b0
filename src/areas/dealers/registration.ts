import type { DealerRegistrationAuth } from '@/api/dealers/registrations'
import { compTypeClass, registrationStatus } from '@/codes/dealers'
import type { Sections } from '@/components/car-record-sheet/rows'
import { companyPhoto } from './companyRows'

/** Over a record that `shownCompany` has made. */
export const registrationSections: Sections<DealerRegistrationAuth> = [
  {
    title: '主体信息',
    rows: [
      { label: '经销商类型', of: 'compFirmTyp', as: compTypeClass, empty: '请选择' },
      { label: '主体名称', of: 'compName' },
      { label: '统一社会信用代码', of: 'socialCreditCode' },
      { label: '营业期限起始日', of: 'businessTermSt', empty: '请选择' },
      { label: '营业期限到期日', of: 'businessTermEd', empty: '请选择' },
      { label: '所在省市区', of: 'proCity', empty: '请选择' },
    ],
  },
  { title: '法人信息', rows: [{ label: '法人姓名', of: 'legalBehalf' }] },
  { title: '被授权人（管理员）信息', rows: [{ label: '被授权人手机号', of: 'contactPhone' }] },
  { title: '照片信息', rows: [{ ...companyPhoto.licence, of: 'qeltFileDtoList', as: 'picture' }] },
  {
    title: '审核信息',
    show: ({ status }) => status === 'S' || status === 'F',
    rows: [
      { label: '认证状态', of: 'status', as: registrationStatus },
      { label: '处理意见', of: 'auditRemark', show: ({ status }) => status === 'F' },
      { label: '分配业务员', of: 'tokerSalesmanName', show: ({ status }) => status === 'S' },
      { label: '处理人', of: 'auditPerson' },
      { label: '处理时间', of: 'auditTime' },
    ],
  },
]
