import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { post, submit } from '@/utils/request'

/** The store as customers see it on a shared car page. An answer has further fields, which a save must send back. */
export interface ShareSettingsVo<Group = FileSlot> {
  mercShortName?: string
  carMercProvince?: string
  carMercCity?: string
  carMercDistrict?: string
  /** The three names above as one text. */
  city?: string
  carMercAddress?: string
  showAccidentReport?: string
  showMaintenReport?: string
  showDetectionReport?: string
  qeltFileDtoList?: Group[] | null
  /** The back end's verdict that the settings are complete. */
  shareInfoFlag?: boolean
}

export const qryShare = () => post<ShareSettingsVo | null>('/mng/share/user/qryShare')
export const updateShare = (data: ShareSettingsVo<FileSlotSubmit>) => submit('/mng/share/user/updateShare', data)
