import type { LegalPerson } from '@/api/orders/sides'
import { yesOrNo } from '@/codes/stock'
import { when, type Row } from '@/components/car-record-sheet/rows'
import type { FileSlot } from '@/utils/files/attachments'

// The persons and companies of a deal. Orders and audits keep them under different keys, so each row is told where.

type Text<T> = (record: T) => string | null | undefined
export type Files<T> = (record: T) => FileSlot[] | null | undefined

/** What each party is called, and the file types of its papers. */
const parties = {
  seller: { name: '售车人', idCard: ['143', '144'], inHand: '179' },
  owner: { name: '车主', idCard: ['145', '146'], inHand: '180' },
  buyer: { name: '购车人', idCard: ['147', '148'], inHand: '181' },
  transferee: { name: '过户人', idCard: ['160', '161'], inHand: '182' },
} as const
const licences = { seller: '152', owner: '154', buyer: '153' }
const legalIdCards = { seller: ['222', '223'], buyer: ['224', '225'] } as const

type Party = keyof typeof parties
type Pair = readonly [string, string]

/** The two ways to caption the sides of an identity card. */
const FRONT_AND_BACK: Pair = ['正面', '反面']
export const FACE_AND_EMBLEM: Pair = ['人像面', '国徽面']

const picture = <T>(label: string, of: Files<T>, fileType: string): Row<T> => ({ label, of, fileType, as: 'picture' })

const bothSides = <T>(holder: string, of: Files<T>, fileTypes: Pair, sides: Pair) =>
  fileTypes.map((fileType, at) => picture(`${holder}身份证${sides[at]}`, of, fileType))

export const idCardTiles = <T>(party: Party, of: Files<T>, sides = FRONT_AND_BACK) =>
  bothSides(parties[party].name, of, parties[party].idCard, sides)

/** Whoever shows no identity card is photographed with the document; so is one whose document is not known. */
export const inHandTile = <T>(party: Party, of: Files<T>, document: Text<T>) =>
  when<T>((record) => document(record) !== 'IDCARD', [picture('手持证件照', of, parties[party].inHand)])

export const licenceTile = <T>(party: keyof typeof licences, of: Files<T>) => picture('营业执照', of, licences[party])

/** Only signing online needs the legal representative's card. */
export const companyTiles = <T>(party: keyof typeof legalIdCards, of: Files<T>, signMethod: Text<T>): Row<T>[] => [
  licenceTile(party, of),
  when<T>((record) => signMethod(record) === 'ONLINE', bothSides('法人', of, legalIdCards[party], FACE_AND_EMBLEM)),
]

/** Name, number and address of the owner who isn't the seller, or of the transferee who isn't the buyer. */
export const thirdPartyRows = <T>(
  party: 'owner' | 'transferee',
  of: Record<'name' | 'number' | 'address', Text<T>>,
): Row<T>[] => [
  { label: `${parties[party].name}名称`, of: of.name },
  { label: `${parties[party].name}证件号`, of: of.number },
  { label: `${parties[party].name}住址`, of: of.address },
]

interface LegalWording {
  /** Only a plain yes shows the representative. Without it, only a plain no hides them. */
  onlyOnYes?: boolean
  noAnswer?: string
  noPhone?: string
}

export const legalRows = ({ onlyOnYes, noAnswer, noPhone }: LegalWording = {}): Row<LegalPerson>[] => [
  { label: '是否使用法人签约', of: 'legalSignFlg', as: yesOrNo, empty: noAnswer },
  when(
    ({ legalSignFlg }) => (onlyOnYes ? legalSignFlg === 'Y' : legalSignFlg !== 'N'),
    [
      { label: '法人名称', of: 'legalNm' },
      { label: '法人证件号', of: 'legalIdCard' },
      { label: '法人联系电话', of: 'legalPhone', empty: noPhone },
    ],
  ),
]
