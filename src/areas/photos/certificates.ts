interface PaperSlot {
  flag: string
  type?: 'list' | 'video'
  label?: string
  /** It is changed only in the form that it belongs to. */
  viewOnly?: true
}

export interface PaperSection {
  title: string
  slots: PaperSlot[]
}

export const ownerIdCard: PaperSection = {
  title: '车主身份证照片',
  slots: [
    { flag: '145', label: '车主身份证人像面' },
    { flag: '146', label: '车主身份证国徽面' },
  ],
}

export const certificates: PaperSection[] = [
  { title: '车辆行驶证照片', slots: [{ flag: '142', viewOnly: true }] },
  { title: '行驶证副页', slots: [{ flag: '178', type: 'list', viewOnly: true }] },
  { title: '12123截图', slots: [{ flag: '185', type: 'list', viewOnly: true }] },
  { title: '车辆登记证照片', slots: [{ flag: '108', type: 'list' }] },
  ownerIdCard,
  {
    title: '车主意愿视频',
    slots: [
      { flag: '149', type: 'video' },
      { flag: '175', label: '过户委托照片', viewOnly: true },
    ],
  },
]
