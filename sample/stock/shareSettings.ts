/*
 * Answers the two requests about a company's store page: one reads the settings, the other
 * replaces them whole with the body sent. Both go through the same per-company holder object, so a
 * saved form is what the next query shows. A company without the feature starts with an empty
 * holder and gets just a false flag until settings are saved.
 */
import { Hono } from 'hono'
import type { ShareSettingsVo } from '@/api/stock/shareSettings'
import type { FileSlotSubmit } from '@/utils/files/attachments'
import { ok } from '../kit/answers'
import { feature, perCompany } from '../kit/company'
import { shownGroups } from '../kit/pictures'

type Settings = ShareSettingsVo<FileSlotSubmit>

const hasStorePage = feature('storePage')

const storePage = {
  mercShortName: '澜舟城东店',
  carMercProvince: '江苏省',
  carMercCity: '苏州市',
  carMercDistrict: '吴中区',
  carMercAddress: '禾丰路66号城东二手车市场A区12号',
  showAccidentReport: 'N',
  showMaintenReport: 'Y',
  showDetectionReport: 'Y',
  applyNm: '周启航',
  mobileNo: '13800001230',
  longitude: '120.6319',
  latitude: '31.2626',
  qeltFileDtoList: [
    { fileType: '215', filePathList: ['pictures/car-1.webp'] },
    { fileType: '210', filePathList: ['pictures/car-2.webp', 'pictures/car-6.webp'] },
    { fileType: '211', filePathList: ['pictures/car-4.webp'] },
  ],
}

const store = perCompany('store page', (c): { settings?: Settings } => (hasStorePage(c) ? { settings: storePage } : {}))

export default new Hono()
  .post('/mng/share/user/qryShare', (c) => {
    const { settings } = store(c)
    if (!settings) return ok<ShareSettingsVo>(c, { shareInfoFlag: false })
    // The spread comes first so that the flag worked out here wins over one in a saved body. A
    // group with no paths makes it false, and so does an absent list, while an empty list passes
    // `every`.
    return ok<ShareSettingsVo>(c, {
      ...settings,
      qeltFileDtoList: shownGroups(c, settings.qeltFileDtoList),
      shareInfoFlag: !!settings.qeltFileDtoList?.every((group) => group.filePathList.length),
    })
  })
  .post('/mng/share/user/updateShare', async (c) => {
    store(c).settings = await c.req.json<Settings>()
    return ok(c)
  })
