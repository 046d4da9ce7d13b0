/*
 * Checks that a type without an entry falls back to offline tests, and that a kind picks its own
 * files out of a mixed list and merges them into one group.
 */
import { expect, test } from 'vitest'
import { reportFiles, reportKindOf } from '@/areas/stock/reportKinds'
import { fromSubmit, toSubmit } from '@/utils/files/attachments'

// 'constructor' is inherited by plain objects, so a bare property lookup would find it. 'MNT' is a
// reportType, as used below, but not a type to look up by.
test.each([undefined, 'MNT', 'constructor'])('the unknown type %s lists offline tests', (type) => {
  expect(reportKindOf(type).reportType).toBe('OFF_DETECT')
})

/**
 * The four-digit types come first here, so the order expected below can't simply be the order of
 * the input.
 */
const qeltFileDtoList = fromSubmit(
  ['1552', '1562', '1622', '155', '156', '162'].map((fileType) => ({
    fileType,
    filePathList: [`file of ${fileType}`],
  })),
)

test.each([
  ['MNT', [{ fileType: '155', filePathList: ['file of 155', 'file of 1552'] }]],
  ['INS', [{ fileType: '156', filePathList: ['file of 156', 'file of 1562'] }]],
  ['OFF_DETECT', [{ fileType: '162', filePathList: ['file of 162', 'file of 1622'] }]],
  ['OTHER', []],
])('a report of kind %s shows only its own files, pictures first', (reportType, shown) => {
  const group = reportFiles({ reportLogNo: '1', reportType, qeltFileDtoList })
  expect(toSubmit(group && [group])).toEqual(shown)
})
