/*
 * Checks how report settings travel from the stored pairs to the saved request, which thresholds
 * may be saved, and which lines describe a warned car. The settings requests are mocked, so the
 * first test can load, save and compare what was sent.
 */
import { expect, test, vi } from 'vitest'
import { reportDataConfigDetail, reportDataConfigSet } from '@/api/dashboard/settings'
import type { WarnedCar, WarningSetItem } from '@/api/dashboard/warnings'
import { loadReportSettings, saveReportSettings } from '@/areas/dashboard/reportSettings'
import { checkThresholds, sectionsOf, thresholdValue } from '@/areas/dashboard/thresholds'
import { infoLines, overdueLines } from '@/areas/dashboard/warnedCars'
import { Reported } from '@/platform/messages'
import { copyOf } from '@/utils/copy'

vi.mock('@/api/dashboard/settings')

test('stored pairs go back flat and as a list: unknown ones too, unset ones without a value, never the scope', async () => {
  const scope = { dataTyp: 'USER', userId: 3 } as const
  // The stored userId of '99' clashes with the scope's 3 on purpose: the scope must win in the
  // flat part, and the pair must stay out of the list.
  const stored = { LATER_KEY: '7', SELL_VIEW: 'N', userId: '99', USER_MONTH_SALE_OBJ: '0' }
  const reportDataList = Object.entries(stored).map(([dataKey, dataValue]) => ({ dataKey, dataValue }))
  vi.mocked(reportDataConfigDetail).mockResolvedValue({ reportDataList })
  vi.mocked(reportDataConfigSet).mockResolvedValue({ code: '000000' })

  await saveReportSettings(scope, await loadReportSettings(scope))
  // The strict comparison tells a missing dataValue from one that is undefined. The four known
  // keys come first in a fixed order, set or not, and LATER_KEY follows.
  expect(copyOf(vi.mocked(reportDataConfigSet).mock.lastCall![0])).toStrictEqual({
    ...stored,
    ...scope,
    reportDataList: [
      { dataKey: 'USER_MONTH_PURC_OBJ' },
      { dataKey: 'USER_MONTH_SALE_OBJ', dataValue: '0' },
      { dataKey: 'PURC_VIEW' },
      { dataKey: 'SELL_VIEW', dataValue: 'N' },
      { dataKey: 'LATER_KEY', dataValue: '7' },
    ],
  })

  // The request itself succeeds here; it is the code other than '000000' that must make the save
  // reject.
  vi.mocked(reportDataConfigSet).mockResolvedValue({ code: 200 })
  await expect(saveReportSettings(scope, {})).rejects.toBeInstanceOf(Reported)
})

// Letters go first and the zero is judged afterwards, so 'a0' becomes '' as '0' does, while '05'
// and '00' stay as typed.
test('a threshold keeps its digits, and a lone zero is none', () => {
  expect(['12a3', '0', 'a0', '05', '00', '100'].map(thresholdValue)).toEqual(['123', '', '', '05', '00', '100'])
})

// The text '0' passes but the number 0 stops the save. An empty value stops it even when
// warningSwitch is 'N'.
test.each<[WarningSetItem, boolean]>([
  [{ warningValue: '0' }, false],
  [{ warningValue: 0 }, true],
  [{ warningValue: null, warningSwitch: 'Y' }, true],
  [{ warningValue: '', warningSwitch: 'N' }, true],
  [{ warningValue: '', useCompConfigFlg: 'Y' }, true],
])('the threshold %j stops the save: %s', (item, stops) => {
  const save = () => checkThresholds(sectionsOf({ saleManWarningList: [{ warningName: '资金', ...item }] }))
  if (stops) expect(save).toThrow('请设置【资金】预警值')
  else expect(save).not.toThrow()
})

// A negative count means days gone by and is shown without its sign. '0' still makes a line, an
// empty text makes none, and the order of the lines does not follow the order of the car's keys.
test.each<[WarnedCar, string[]]>([
  [{ toOverdueDays: '-12', yearInsToOverdueDays: '30' }, ['库龄已过12天', '年检到期：剩余30天']],
  [{ yearInsToOverdueDays: '-2', toOverdueDays: '12' }, ['库龄超期：12天', '年检到期：已过2天']],
  [
    { toOverdueDays: '', businessInsToOverdueDays: '0', compulsoryInsToOverdueDays: '-1' },
    ['商业险到期：剩余0天', '交强险到期：已过1天'],
  ],
  [{ firstLicDt: '2021-06-18', inventoryDays: 0, sellUserName: '沈若溪' }, ['2021-06-18｜0天', '销售员：沈若溪']],
])('the lines of a warned car: %j', (car, lines) => {
  expect([...infoLines(car), ...overdueLines(car)]).toEqual(lines)
})
