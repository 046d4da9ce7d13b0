import { computed, onScopeDispose, toValue, type MaybeRefOrGetter, type Ref } from 'vue'
import {
  bankCard,
  cardBin,
  identityCard,
  ocrBusinessLicense,
  vehicleLicense,
  vehicleRegistration,
  type IdCardSide,
} from '@/api/recognition'
import { ignoreReported, withMask } from '@/platform/messages'
import { filesOf, groupsOf, withFiles, type FileSlot } from '@/utils/files/attachments'
import { failureCode } from '@/utils/request'
import { formatTime, LONG_TERM } from '@/utils/time'
import { useAction } from './useAction'
import type { FormPart } from './useEditForm'
import { pickAndUpload } from './useUpload'

const READING = '识别中...'
const NO_CARD_NUMBER = 'CHNL10018'
const SHORTEST_CARD_NUMBER = 13

/** Reads a bank card from a photo that the user takes or picks; nothing when the user cancels. */
export async function bankOcr() {
  const [photo] = await pickAndUpload()
  return photo && withMask(READING, () => bankCard({ filePath: photo.filePath }))
}

export const bankBin = (bankNo: string) => cardBin({ bankNo })

export const idCardOcr = (filePath: string, picType: IdCardSide) => identityCard({ filePath, picType })

export const recognisers = {
  idCardFace: (filePath: string) => idCardOcr(filePath, '01'),
  idCardBack: (filePath: string) => idCardOcr(filePath, '02'),
  businessLicense: (filePath: string) => ocrBusinessLicense({ filePath }),
  vehicleLicenseVEH: (filePath: string) => vehicleLicense({ filePath, type: 'VEH' }),
  vehicleLicenseVIN: (filePath: string) => vehicleLicense({ filePath, type: 'VIN' }),
  vehicleRegistration: (filePath: string) => vehicleRegistration({ filePath }),
}

type Paper = keyof typeof recognisers
type Reading<P extends Paper> = NonNullable<Awaited<ReturnType<(typeof recognisers)[P]>>>

const days = ['issueDate', 'expirationDate', 'registerDate', 'validityStartDate', 'validity']

/** As a form holds it. A day that is neither eight digits nor 长期 was not read. */
function valueOf(key: string, value: unknown) {
  const text = String(value ?? '').trim()
  if (!days.includes(key) || text === LONG_TERM) return text
  return /^\d{8}$/.test(text) ? formatTime(text) : ''
}

interface ScanOptions<T, P extends Paper> {
  /** The group that holds the photo. */
  fileType: string
  /** Which field of the record gets which field of the reading. */
  fills: { [Key in keyof T]?: keyof Reading<P> }
  /** Where the photos are kept, if not in the record's `qeltFileDtoList`. */
  groups?: Ref<FileSlot[] | null | undefined>
}

/** Fills a record from the photo of a paper: only with what was read, and only while that photo is in its group. */
export function useScan<T extends object, P extends Paper>(
  record: MaybeRefOrGetter<T>,
  paper: P,
  { fileType, fills, groups = ownGroups(record) }: NoInfer<ScanOptions<T, P>>,
) {
  async function read(filePath: string) {
    const answer = await withMask<unknown>(READING, () => recognisers[paper](filePath)).catch(ignoreReported)
    if (!answer || !filesOf(groups.value, fileType).some((file) => file.filePath === filePath)) return
    for (const [field, key] of Object.entries(fills) as [string, string][]) {
      const value = valueOf(key, (answer as Record<string, unknown>)[key])
      if (value) Object.assign(toValue(record), { [field]: value })
    }
  }

  const { run } = useAction(
    async () => {
      const [photo] = await pickAndUpload()
      if (!photo) return
      groups.value = withFiles(groups.value, fileType, [photo])
      await read(photo.filePath)
    },
    { onlyReads: true },
  )

  return {
    /** For a slot's `@card-ocr`. */
    read,
    /** For `car-scan-button`: takes a photo, makes it the only one of its group and reads it. */
    scan: () => run(),
  }
}

const ownGroups = (record: MaybeRefOrGetter<object>) =>
  computed({
    get: () => groupsOf(toValue(record), 'qeltFileDtoList'),
    set: (qeltFileDtoList) => Object.assign(toValue(record), { qeltFileDtoList }),
  })

/**
 * A card number, typed or read from a photo, and the bank that issued it. An answer about a former number is dropped.
 * Give it the `useEditForm`, before that form's checks.
 */
export function useBankCard<T extends object>(
  of: { form: T; attach(part: FormPart<T>): () => void },
  keys: NoInfer<{ number: keyof T; bank: keyof T }>,
) {
  const number = () => String(of.form[keys.number] ?? '')
  const write = (values: object) => Object.assign(of.form, values)

  // The tap on 确定 is often what leaves the field. The new number must not go out with the bank of the former one.
  let finding: Promise<void> | undefined
  onScopeDispose(of.attach({ check: () => finding }))

  async function findBank(asked: string) {
    try {
      const bank = (await bankBin(asked))?.issuingBankNm
      if (bank && asked === number()) write({ [keys.bank]: bank })
    } catch (error) {
      if (failureCode(error) === NO_CARD_NUMBER && asked === number()) write({ [keys.number]: '', [keys.bank]: '' })
      ignoreReported(error)
    }
  }

  const { run } = useAction(
    async () => {
      const before = number()
      const read = (await bankOcr())?.bankCardNumber
      if (!read || before !== number()) return
      write({ [keys.number]: read })
      finding = findBank(read)
    },
    { onlyReads: true },
  )

  return {
    /** For the number's `@blur`. */
    lookUp() {
      if (number().length >= SHORTEST_CARD_NUMBER) finding = findBank(number())
    },
    /** For `car-scan-button`. */
    scan: () => run(),
  }
}
