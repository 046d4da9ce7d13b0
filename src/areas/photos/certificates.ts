interface CertificateSlot {
  flag: string
  type?: 'list' | 'video'
  label?: string
  /** The others are changed only in the form that they belong to. */
  editable?: true
}

export const certificates: { title: string; slots: CertificateSlot[] }[] = [
  { title: '车辆行驶证照片', slots: [{ flag: '142' }] },
  { title: '行驶证副页', slots: [{ flag: '178', type: 'list' }] },
  { title: '12123截图', slots: [{ flag: '185', type: 'list' }] },
  { title: '车辆登记证照片', slots: [{ flag: '108', type: 'list', editable: true }] },
  {
    title: '车主身份证照片',
    slots: [
      { flag: '145', label: '车主身份证人像面', editable: true },
      { flag: '146', label: '车主身份证国徽面', editable: true },
    ],
  },
  {
    title: '车主意愿视频',
    slots: [
      { flag: '149', type: 'video', editable: true },
      { flag: '175', label: '过户委托照片' },
    ],
  },
]
