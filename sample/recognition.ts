import { Hono, type Context } from 'hono'
import type { BusinessLicenseReading, IdCardReading, VehicleLicenseReading } from '@/api/recognition'
import { ok, refused } from './kit/answers'

// Nothing is really read: every photo of a kind shows the same made-up document.

const portraitSide: IdCardReading = {
  name: '陆星野',
  idCardNo: '990101199003074517',
  address: '临澜市城东区望舟路18号',
}
const emblemSide: IdCardReading = { issueDate: '20180612', expirationDate: '20380612' }

const vehicleLicense: VehicleLicenseReading = {
  vinNo: 'LMC3A8B26N018329X',
  carBrand: '沐川牌MC7150',
  carNo: '浙A6K218',
  vehicleType: '小型轿车',
  engineNo: 'MC15T210486',
  carProp: '非营运',
  registerDate: '20210618',
  owner: '陆星野',
}

const businessLicense: BusinessLicenseReading = {
  unitName: '临澜市望舟汽车贸易有限公司',
  socialCreditCode: '91990101MA2K7W3X5R',
  validityStartDate: '20160408',
  validity: '长期',
}

/** The photo that one car of the sample has from the start, and its VIN. */
const stored = { filePath: 'pictures/paper-licence.webp', vinNo: 'LMC3A8B26N0183294' }

const banks = ['中国工商银行', '中国建设银行', '招商银行']

/** A photo with "blurred" in its name can't be read. */
async function read(c: Context, reading: object) {
  return /blurred/.test((await c.req.json()).filePath) ? refused(c, '图片不清晰，请重新拍摄') : ok(c, reading)
}

export default new Hono()
  .post('/purcSubmit/identityCard', async (c) =>
    read(c, (await c.req.json()).picType === '02' ? emblemSide : portraitSide),
  )
  .post('/purcSubmit/vehicleLicense', async (c) => {
    const { type, filePath } = await c.req.json()
    // A photo that is named after a VIN is that car's licence.
    const named = /([A-Z\d]{17})\.\w+$/.exec(filePath)?.[1]
    const { vinNo } = named ? { vinNo: named } : filePath === stored.filePath ? stored : vehicleLicense
    // The back of a licence doesn't name its owner.
    const owner = filePath.includes('paper-back') ? undefined : vehicleLicense.owner
    return read(c, type === 'VIN' ? { vinNo } : { ...vehicleLicense, vinNo, owner })
  })
  .post('/purcSubmit/vehicleRegistration', (c) => read(c, { registrationNo: '990012345678' }))
  .post('/purcSubmit/bankCard', (c) => read(c, { bankCardNumber: '6299990012345678903' }))
  .post('/purcSubmit/cardBin', async (c) => {
    const bankNo = String((await c.req.json()).bankNo)
    if (!/^[3-6]\d{15,18}$/.test(bankNo)) return refused(c, '银行卡号不正确', 'CHNL10018')
    return ok(c, { issuingBankNm: banks[Number(bankNo.at(-1)) % banks.length] })
  })
  .post('/mng/ocr/businessLicense', async (c) => {
    const ends = (await c.req.json()).filePath.includes('paper-registration')
    return ok(c, ends ? { ...businessLicense, validity: '20460407' } : businessLicense)
  })
