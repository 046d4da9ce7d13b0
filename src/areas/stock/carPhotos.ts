import { ownerIdCard, type PaperSection } from '@/areas/photos/certificates'
import { toSubmit, type FileSlot } from '@/utils/files/attachments'

/** The tabs of the photo supplement, each by the group that its button counts. */
export const albums = [
  { type: '142', name: '证件照片' },
  { type: 'OUT', name: '对外照片' },
  { type: 'INT', name: '对内照片' },
]

export const papers: PaperSection[] = [
  {
    title: '车辆行驶证照片',
    slots: [
      { flag: '142', label: '行驶证照片' },
      { flag: '178', label: '行驶证副页', type: 'list' },
      { flag: '185', label: '12123截图', type: 'list' },
      { flag: '170', label: '新车合格证', viewOnly: true },
    ],
  },
  { title: '车辆登记证照片', slots: [{ flag: '108', type: 'list' }] },
  ownerIdCard,
  {
    title: '车主意愿视频',
    slots: [
      { flag: '149', type: 'video' },
      { flag: '175', label: '委托过户照片' },
    ],
  },
]

const EDITED = ['108', '142', '170', '178', '185', '186', '145', '146', '149', '175', 'INT', 'OUT']

/** Every group that can be edited, an empty one too, and then whatever else the car has. */
export const photosToSend = (groups: FileSlot[]) =>
  toSubmit(groups, [...EDITED, ...groups.map(({ fileType }) => fileType)])
