import { vehicleLicense, type VehicleLicenseReading } from '@/api/recognition'
import type { CarInfoVo } from '@/api/stock/cars'
import { ignoreReported, toast, withMask } from '@/platform/messages'
import { filesOf, type FileSlot } from '@/utils/files/attachments'
import { formatTime } from '@/utils/time'
import { licenceFields } from './carForms'

/** `ordCarFiles` stays as it was loaded; `photos` are the groups as they are edited. */
export type CarForm = Partial<CarInfoVo> & { photos: FileSlot[] }

interface Photo {
  filePath: string
  /** The form when the photo came. What differs from it was corrected by hand since. */
  before: CarForm
  reading?: VehicleLicenseReading
  used?: true
}

const licenceIn = (groups?: FileSlot[] | null) => filesOf(groups, '142')[0]?.filePath

/** Gives the check for each return to the form: a new licence photo fills it once, any of another car warns each time. */
export function licenceCheck(form: () => CarForm) {
  let newest: Photo | undefined

  function fill(reading: VehicleLicenseReading, before: CarForm) {
    const read = { ...reading, registerDate: formatTime(reading.registerDate) }
    for (const from of Object.keys(licenceFields) as (keyof typeof licenceFields)[]) {
      const to = licenceFields[from]
      if (read[from] && form()[to] === before[to]) form()[to] = read[from]
    }
  }

  return async () => {
    const filePath = licenceIn(form().photos)
    if (!filePath) return
    const photo = (newest = newest?.filePath === filePath ? newest : { filePath, before: { ...form() } })

    const read = async () => (await vehicleLicense({ type: 'VEH', filePath })) ?? {}
    photo.reading ??= await withMask('识别中...', read).catch(ignoreReported)
    if (!photo.reading || filePath !== licenceIn(form().photos)) return
    if (photo.reading.vinNo !== form().vinNo) return toast('车辆信息不符，请更换行驶证照片')
    const isNew = filePath !== licenceIn(form().ordCarFiles)
    if (isNew && !photo.used) fill(photo.reading, photo.before)
    photo.used = true
  }
}
