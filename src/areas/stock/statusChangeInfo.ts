import type { RunningStsChange } from '@/api/stock/changes'
import { beforeAndAfter } from '@/areas/audit/beforeAndAfter'
import { inventoryStsClass } from '@/codes/cars'
import { hasOutboundData, outboundFormUrl } from './outbound'

export const STATUS_PHOTOS = '159'

/** 变更前信息 and 变更后信息 of a change of the inventory status. */
export const statusChangeInfo = beforeAndAfter<RunningStsChange>('信息', [
  { label: '库存状态', of: 'inventorySts', as: inventoryStsClass },
  { label: '库位', of: 'inventoryLocation' },
  { label: '备注内容', of: 'inventoryStsRemark' },
  {
    label: '出库信息',
    show: (change) => change.inventorySts === 'OUTBOUND' && hasOutboundData(change.inventoryRemarkFormParms),
    to: (change) => outboundFormUrl(change.inventoryRemarkFormParms, true),
  },
  { label: '照片', of: 'qeltFileRespList', fileType: STATUS_PHOTOS, as: 'files' },
])
