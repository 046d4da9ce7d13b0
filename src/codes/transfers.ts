import { codeTable } from './codeTable'

/** How a transfer stands, as its card says it. */
export const transferResults = codeTable([
  ['TO_COMMIT', '待提交', 'status-primary'],
  ['TO_AUDIT', '待审核', 'status-warning'],
  ['S', '通过', 'status-success'],
  ['BACK', '回退', 'status-error'],
  ['F', '审核拒绝', 'status-error'],
])

/** What the screen of a finished audit has a word for. */
export const finishedResults = codeTable([
  ['S', '通过'],
  ['BACK', '回退'],
])

/** The company's own business, with no dealer behind it. */
export const isSelfOperated = (side: { carMercType?: string } | null | undefined) => side?.carMercType === 'Z'
