import type { Customer } from '@/api/stock/customers'
import { flowerStsClass, userOriginClass } from '@/codes/stock'
import type { Section } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/page'

export const customerInfo: Section<Customer>[] = [
  {
    rows: [
      { label: '客户姓名', of: 'userName', empty: '请输入' },
      { label: '联系电话', slot: 'phone' },
      { label: '微信昵称', of: 'nickName', empty: '请输入' },
      { label: '客户备注', of: 'userRemark', empty: '请输入' },
      { label: '客户来源', of: 'userOrigin', as: userOriginClass, empty: '请选择' },
      { label: '客户归属', of: 'belongUsrNm', empty: '请输入' },
      {
        label: '获客链接',
        of: 'userUrlRemark',
        to: ({ userUrl }) => route('pages/acquisition/viewh5', { url: userUrl }),
      },
      { label: '跟进状态', of: 'flowerSts', as: flowerStsClass, empty: '请选择' },
    ],
  },
]
