import type { DealerMaster, OperatingDealerFilter } from '@/api/dealers/operating'
import { toRead } from './companyRecord'
import { companyPhoto, companySections } from './companyRows'

export const emptyDealerFilter = (): OperatingDealerFilter => ({
  compName: '',
  shortName: '',
  socialCreditCode: '',
  statusList: [],
  productCodeList: [],
  salesman: '',
  salesmanName: '',
  salesmanList: [],
  tokerSalesman: '',
  tokerSalesmanName: '',
  deptId: '',
  deptIdList: [],
  cooperationTermBegin: '',
  cooperationTermEnd: '',
  cooperationTermStBegin: '',
  cooperationTermStEnd: '',
  firstUsedTimeBegin: '',
  firstUsedTimeEnd: '',
})

/** Of a day or a month. */
export const digitsOf = (date: string) => date.replaceAll('-', '')

/** The fields that repeat others in the form in which the back end reads them. */
export const repeatedFields = (filter: OperatingDealerFilter) => ({
  salesmanList: filter.salesman ? [filter.salesman] : [],
  deptIdList: filter.deptId ? [filter.deptId] : [],
  cooperationTermStBegin: digitsOf(filter.cooperationTermBegin),
  cooperationTermStEnd: digitsOf(filter.cooperationTermEnd),
})

const { team, front, logo, others, ...papers } = companyPhoto
const letter = { label: '授权书', fileType: '1009', several: true }

export const masterSections = [
  ...companySections<DealerMaster>(
    {
      authName: 'contactName',
      authMobileNo: 'contactPhone',
      authCardType: 'contactCardType',
      authCardNo: 'contactCardId',
      authEmail: 'contactEmail',
    },
    '主体结算信息',
  ),
  { title: '影像件信息', photos: [...Object.values(papers), letter, team, front, logo, others] },
].map((section) => toRead<DealerMaster>(section))
