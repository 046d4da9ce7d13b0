/*
 * Checks the refund rules, which combine approval, refund state and earlier pay-out orders, and
 * then the two places where stored files are picked out: the proofs on the sheet and the payee
 * passed on in a link.
 */
import { expect, test } from 'vitest'
import { canWithdraw, isDue, obstacleTo, receiverLink } from '@/areas/collections/refunds/rules'
import { refundInfo } from '@/areas/collections/refunds/sheets'
import { sheetsOf } from '@/components/car-record-sheet/rows'
import { parseRoute } from '@/platform/route'

/**
 * The file type doubles as the path, so a result shows which group it came from.
 */
const group = (fileType: string) => ({ fileType, filePathVoList: [{ filePath: fileType, ossFilePathList: [] }] })

// Approval 04 alone does not make a refund due: the state must still be RU. At 02 it can be
// withdrawn but not carried out, at 03 neither.
test.each([
  ['02', 'RU', false, true],
  ['03', 'RU', false, false],
  ['04', 'RU', true, true],
  ['04', 'RP', false, false],
  ['04', 'RF', false, false],
])('approval %s in state %s: to carry out %s, to withdraw %s', (auditStatus, refundStatus, due, withdrawable) => {
  const refund = { auditStatus, refundStatus }
  expect([isDue(refund), canWithdraw(refund)]).toEqual([due, withdrawable])
})

test.each([
  ['W', true],
  ['P', true],
  ['S', true],
  ['N', false],
])('a pay-out order in state %s stops another pay-out: %s', (paySts, stops) => {
  const refund = { auditStatus: '04', refundStatus: 'RU', stdFinPayRspVoList: [{ paySts }] }
  // Only the presence of an obstacle is compared, not its wording.
  expect(!!obstacleTo(refund)).toBe(stops)
})

test('the proofs are those of both file types', () => {
  const [sheet] = sheetsOf(refundInfo[0]!, { qeltFileRespVo: ['1016', '1010', '1012'].map(group) })
  const files = sheet!.lines().flatMap((line) => (line.kind === 'files' && line.group.filePathVoList) || [])
  // The sheet sets the order, not the input: 1016 arrives first but is listed after 1012, and 1010
  // is left out.
  expect(files.map(({ filePath }) => filePath)).toEqual(['1012', '1016'])
})

test('a payee is opened with the stored files in place of its own', () => {
  // The ampersand in the name tests the encoding: unescaped, it would cut the JSON short in the
  // query, and parsing would fail.
  const recInfoJson = JSON.stringify({ recName: '魏&书宁', qeltFileRespVos: [group('opp')] })
  const { query } = parseRoute(receiverLink({ refundNo: 'TK1', recInfoJson, recInfoRespVos: [group('pos')] }))
  expect(JSON.parse(query.recInfoJson!)).toEqual({ recName: '魏&书宁', qeltFileRespVos: [group('pos')] })
})
