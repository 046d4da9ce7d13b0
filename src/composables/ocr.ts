import { computed, onScopeDispose, shallowReactive, toRaw, toValue, type MaybeRefOrGetter, type Ref } from 'vue'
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
import { blank, isFilled } from '@/utils/blanks'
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
// A field may write capitals.
const textOf = (value: unknown) => JSON.stringify(value ?? '').toUpperCase()
const same = (a: unknown, b: unknown) => textOf(a) === textOf(b)

/** By record and paper, what its readings have told: a part of a form may be drawn anew. */
const toldTo = new WeakMap<object, Record<string, Values>>()

/**
 * What photos or a number, the `sources` of a paper, tell a form while the user types on. A reading leaves alone what
 * was typed meanwhile. What it lacks goes if the paper's former reading told it, or the name of one person would stand
 * beside the number of another. A submit waits for it, and stops if that has changed what the form `shows`, so that
 * nothing goes out unseen.
 */
export function useFilling(
  record: () => object,
  sources: (paper: string) => string[],
  shows = (_key: string): boolean => true,
) {
  const formNow = () => record() as Values
  const underWay = shallowReactive(new Set<Promise<'filled' | 'refused' | undefined>>())
  const told = (paper: string) => toldTo.get(toRaw(record()))?.[paper] ?? {}

  async function work(
    paper: string,
    source: string,
    find: () => Promise<object>,
    refused?: (error: unknown) => object | undefined,
  ) {
    const before = copyOf(formNow())
    let outcome: 'filled' | 'refused' = 'filled'
    const found = await find().catch((error) => {
      ignoreReported(error)
      outcome = 'refused'
      return refused?.(error)
    })
    const held = sources(paper)
    if (!found || !held.includes(source)) return
    const form = formNow()
    const former = told(paper)
    // Another photo of the same paper may show the rest.
    const isWhole = outcome === 'filled' && held.length === 1 && Object.values(found).some(isFilled)
    const lacking = isWhole ? Object.keys(former).filter((key) => same(form[key], former[key])) : []
    const values: Values = { ...blank(...lacking), ...found }
    toldTo.set(toRaw(form), { ...toldTo.get(toRaw(form)), [paper]: { ...former, ...values } })

    const untouched = Object.entries(values).filter(([key]) => same(form[key], before[key]))
    const changes = untouched.filter(([key, value]) => !same(form[key], value))
    Object.assign(form, Object.fromEntries(untouched))
    return changes.some(([key]) => outcome === 'refused' || shows(key)) ? outcome : undefined
  }

  return {
    reading: computed(() => underWay.size > 0),
    told,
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
 * Fills a record from the photo of a paper, if that is still in its group. Until then a mask lies over the app.
 */
export function useScan<T extends object, P extends Paper>(
  record: MaybeRefOrGetter<T>,
  paper: P,
  { fileType, fills, groups = ownGroups(record) }: NoInfer<ScanOptions<T, P>>,
) {
  const photos = () => filesOf(groups.value, fileType).map((file) => file.filePath)
  const { fill } = useFilling(() => toValue(record), photos)
  const read = (filePath: string) =>
    fill(fileType, filePath, async () => {
      const answer = (await withMask<unknown>(READING, () => recognisers[paper](filePath))) as Values | undefined
      const values = Object.entries(fills).map(([field, key]) => [field, valueOf(`${key}`, answer?.[`${key}`])])
      return Object.fromEntries(values.filter(([, value]) => value))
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
 * A card number, typed or read from a photo, and the bank that issued it. Give it the `useEditForm`, before that form's
 * checks.
 */
export function useBankCard<T extends object>(
  of: { form: T; data?: T; attach(part: FormPart<T>): () => void },
  keys: NoInfer<{ number: keyof T & string; bank: keyof T & string }>,
) {
  const number = () => String(of.form[keys.number] ?? '')
  const { fill, told, settled } = useFilling(
    () => of.form,
    () => [number()],
  )
  onScopeDispose(of.attach({ check: settled }))

  /** The last answer was for the number that stands there; before the first, the record may have brought its bank. */
  const isKnown = () =>
    number() === String(told(keys.number)[keys.number] ?? (isFilled(of.data?.[keys.bank]) && of.data?.[keys.number]))

  /** Where the look-up knows no bank: the record's own stays with its own number, and one that was typed with any. */
  function bankWithout(asked: string) {
    const stored = isFilled(of.data?.[keys.number]) ? of.data : undefined
    const last = told(keys.number)
    if (!same(of.form[keys.bank], (keys.number in last ? last : stored)?.[keys.bank])) return {}
    return { [keys.bank]: asked === String(stored?.[keys.number]) ? stored?.[keys.bank] : '' }
  }

  function lookUp() {
    const asked = number()
    void fill(
      keys.number,
      asked,
      async () => {
        const bank = (await bankBin(asked))?.issuingBankNm
        return { [keys.number]: asked, ...(bank ? { [keys.bank]: bank } : bankWithout(asked)) }
      },
      (error) => {
        if (failureCode(error) === NO_CARD_NUMBER) return { [keys.number]: '', [keys.bank]: '' }
        return asked === String(of.data?.[keys.number]) ? bankWithout(asked) : undefined
      },
    )
  }

  const { run } = useAction(
    async () => {
      const before = number()
      const read = (await bankOcr())?.bankCardNumber
      if (!read || before !== number()) return
      Object.assign(of.form, { [keys.number]: read })
      lookUp()
    },
    { onlyReads: true },
  )

  return {
    /** For the number's `@blur`. */
    lookUp: () => number().length < SHORTEST_CARD_NUMBER || isKnown() || lookUp(),
    /** For `car-scan-button`. */
    scan: () => run(),
  }
}
