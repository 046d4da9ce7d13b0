import { computed, onScopeDispose, shallowReactive, toValue, watch, type MaybeRefOrGetter, type Ref } from 'vue'
import {
  bankCard,
  cardBin,
  identityCard,
  ocrBusinessLicense,
  vehicleLicense,
  vehicleRegistration,
  type IdCardSide,
} from '@/api/recognition'
import { ignoreReported, refuse, Reported, withMask } from '@/platform/messages'
import { isFilled } from '@/utils/blanks'
import { copyOf } from '@/utils/copy'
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

type Values = Record<string, unknown>
const same = (a: unknown, b: unknown) => JSON.stringify(a ?? '') === JSON.stringify(b ?? '')

/**
 * What a photo or a number tells a form, while the user types on: it fills only what nobody has touched since. A submit
 * waits for it, and stops if that has changed the form, so that nothing goes out unseen.
 */
export function useFilling(record: () => object) {
  const underWay = shallowReactive(new Set<Promise<'filled' | 'refused' | undefined>>())

  async function work(find: () => Promise<object | undefined>, refused?: (error: unknown) => object | undefined) {
    const before = copyOf(record()) as Values
    let outcome: 'filled' | 'refused' = 'filled'
    const found = await find().catch((error) => {
      ignoreReported(error)
      outcome = 'refused'
      return refused?.(error)
    })
    const form = record() as Values
    const untouched = Object.entries(found ?? {}).filter(([key]) => same(form[key], before[key]))
    for (const [key, value] of untouched) if (form[key] === undefined || !same(form[key], value)) form[key] = value
    return untouched.some(([key, value]) => !same(before[key], value)) ? outcome : undefined
  }

  /** By paper, what its last photo told. */
  const told = new Map<string, object>()

  return {
    reading: computed(() => underWay.size > 0),
    /** What a paper's new photo tells, for `find`. What only its former one told is emptied, or two papers would mix. */
    successor(paper: string, read: object) {
      const form = record() as Values
      const former = Object.entries(told.get(paper) ?? {}).filter(([key, value]) => same(form[key], value))
      told.set(paper, read)
      return { ...Object.fromEntries(former.map(([key]) => [key, ''])), ...read }
    },
    /** `find` gives the fields to fill, and `refused` what a failure writes. */
    async fill(...how: Parameters<typeof work>) {
      const working = work(...how)
      underWay.add(working)
      await working.finally(() => underWay.delete(working))
    },
    /** For the check of a submit. */
    async settled() {
      const outcomes = await Promise.all(underWay)
      if (outcomes.includes('filled')) refuse('识别结果已填入，请核对后再提交')
      // Its message is still there.
      if (outcomes.includes('refused')) throw new Reported()
    },
  }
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

/**
 * Fills a record from the photo of a paper: only with what was read, and only while that photo is in its group. Until
 * then a mask lies over the app.
 */
export function useScan<T extends object, P extends Paper>(
  record: MaybeRefOrGetter<T>,
  paper: P,
  { fileType, fills, groups = ownGroups(record) }: NoInfer<ScanOptions<T, P>>,
) {
  const { fill, successor } = useFilling(() => toValue(record))
  const read = (filePath: string) =>
    fill(async () => {
      const answer = (await withMask<unknown>(READING, () => recognisers[paper](filePath))) as Values | undefined
      if (!answer || !filesOf(groups.value, fileType).some((file) => file.filePath === filePath)) return
      const values = Object.entries(fills).map(([field, key]) => [field, valueOf(`${key}`, answer[`${key}`])])
      return successor(paper, Object.fromEntries(values.filter(([, value]) => value)))
    })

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
 * A card number, typed or read from a photo, and the bank that issued it. Another number empties the former bank. Give it
 * the `useEditForm`, before that form's checks.
 */
export function useBankCard<T extends object>(
  of: { form: T; attach(part: FormPart<T>): () => void },
  keys: NoInfer<{ number: keyof T; bank: keyof T }>,
) {
  const number = () => String(of.form[keys.number] ?? '')
  const write = (values: object) => Object.assign(of.form, values)
  const { fill, settled } = useFilling(() => of.form)
  onScopeDispose(of.attach({ check: settled }))

  /** The number whose bank the form names. */
  let ofBank = ''
  watch(
    [() => of.form, number],
    ([form, changed], [former]) => {
      if (form !== former) ofBank = changed
      if (!ofBank || changed === ofBank) return
      ofBank = ''
      write({ [keys.bank]: '' })
    },
    { immediate: true, flush: 'sync' },
  )

  function findBank(asked: string) {
    const unlessChanged = (values: object) => (asked === number() ? values : undefined)
    return fill(
      async () => {
        const bank = (await bankBin(asked))?.issuingBankNm
        return bank ? unlessChanged({ [keys.bank]: bank }) : undefined
      },
      (error) =>
        failureCode(error) === NO_CARD_NUMBER ? unlessChanged({ [keys.number]: '', [keys.bank]: '' }) : undefined,
    )
  }

  /** Leaving the field with the same number must not replace a bank that was typed. */
  function lookUp(shortest = SHORTEST_CARD_NUMBER) {
    const isKnown = number() === ofBank && isFilled(of.form[keys.bank])
    ofBank = number()
    if (!isKnown && ofBank.length >= shortest) void findBank(ofBank)
  }

  const { run } = useAction(
    async () => {
      const before = number()
      const read = (await bankOcr())?.bankCardNumber
      if (!read || before !== number()) return
      write({ [keys.number]: read })
      lookUp(1)
    },
    { onlyReads: true },
  )

  return {
    /** For the number's `@blur`. */
    lookUp: () => lookUp(),
    /** For `car-scan-button`. */
    scan: () => run(),
  }
}
