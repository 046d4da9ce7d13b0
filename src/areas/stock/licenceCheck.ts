import { vehicleLicense, type VehicleLicenseReading } from '@/api/recognition'
import type { CarInfoVo } from '@/api/stock/cars'
import { ignoreReported, toast, withMask } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { filesOf, type FileSlot } from '@/utils/files/attachments'
import { refusalOf } from '@/utils/request'
import { formatTime } from '@/utils/time'
import { licenceFields } from './carForms'

/** `ordCarFiles` stays as it was loaded; `photos` are the groups as they are edited. */
export type CarForm = Partial<CarInfoVo> & { photos: FileSlot[] }

interface Photo {
  filePath: string
  /** The form when the photo came. What differs from it was corrected by hand since. */
  before: CarForm
  /** Nothing, where it can't be read. */
  reading?: Promise<VehicleLicenseReading | void>
  used?: true
}

const licenceIn = (groups?: FileSlot[] | null) => filesOf(groups, '142')[0]?.filePath

/** Gives the check for each return to the form: a new licence photo fills it once, any of another car warns each time. */
export function licenceCheck(form: () => CarForm) {
  const page = usePage()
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
    const isNew = filePath !== licenceIn(form().ordCarFiles)

    const read = async () => (await vehicleLicense({ type: 'VEH', filePath })) ?? {}
    // The user waits only for what may fill the form.
    photo.reading ??= (isNew ? withMask('识别中...', read) : read()).catch((error) => {
      ignoreReported(error)
      // No answer came: the next return asks again.
      if (!refusalOf(error)) photo.reading = undefined
    })
    const reading = await photo.reading
    if (!reading || !page.shown || filePath !== licenceIn(form().photos)) return
    if (reading.vinNo !== form().vinNo) return toast('车辆信息不符，请更换行驶证照片')
    if (isNew && !photo.used) fill(reading, photo.before)
    photo.used = true
  }
}
