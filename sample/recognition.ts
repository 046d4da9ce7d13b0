import dayjs from 'dayjs'
import { Hono } from 'hono'
import type {
  BusinessLicenseReading,
  FeeInvoiceInfo,
  IdCardReading,
  InvoiceReading,
  VehicleLicenseReading,
} from '@/api/recognition'
import { ok, publicUrl, refused } from './kit/answers'
import { perCompany, sessionOf } from './kit/company'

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

const invoice: InvoiceReading = {
  invoiceBcompany: '岫禾澜舟二手车有限公司',
  invoiceBcode: '91990101MA1B8N6C2D',
  invoiceScompany: '临澜市顺途汽车养护有限公司',
  invoiceScode: '91990101MA3H5T9L7P',
  invoiceNumber: '25990000000018260457',
  invoiceDate: '20250512',
  invoiceTotalamountlower: '1356.00',
  invoiceTotaltax: '156.00',
  invoiceDetailInfoRspVos: [
    {
      detailName: '*修理修配*漆面修复',
      detailCount: 1,
      detailAmount: '1200.00',
      detailRate: '13%',
      detailtax: '156.00',
    },
  ],
}

const banks = ['中国工商银行', '中国建设银行', '招商银行']

/** By the name of the file: the same name twice is the same invoice twice. */
const recordedInvoices = perCompany('recorded invoices', () => new Map<string, FeeInvoiceInfo>())

export default new Hono()
  .post('/purcSubmit/identityCard', async (c) =>
    ok(c, (await c.req.json()).picType === '02' ? emblemSide : portraitSide),
  )
  .post('/purcSubmit/vehicleLicense', async (c) =>
    ok(c, (await c.req.json()).type === 'VIN' ? { vinNo: vehicleLicense.vinNo } : vehicleLicense),
  )
  .post('/purcSubmit/vehicleRegistration', (c) => ok(c, { registrationNo: '990012345678' }))
  .post('/purcSubmit/bankCard', (c) => ok(c, { bankCardNumber: '6299990012345678903' }))
  .post('/purcSubmit/cardBin', async (c) => {
    const bankNo = String((await c.req.json()).bankNo)
    if (!/^[3-6]\d{15,18}$/.test(bankNo)) return refused(c, '银行卡号不正确', 'CHNL10018')
    return ok(c, { issuingBankNm: banks[Number(bankNo.at(-1)) % banks.length] })
  })
  .post('/mng/ocr/businessLicense', (c) => ok(c, businessLicense))
  .post('/mngApp/feeOcr/invoice', async (c) => {
    const { filePath } = await c.req.json<{ filePath: string }>()
    const name = filePath.split('/').at(-1)!
    const fail = (code: string, msg: string) => c.json({ code, msg, errorMsg: msg })
    if (!/\.(pdf|xml|jpe?g|png|webp)$/i.test(name)) return fail('FEE_ERR_10002', '未能识别该发票，请重新上传')
    if (recordedInvoices(c).has(name)) return fail('FEE_ERR_10001', '该发票已录入，请勿重复上传')

    const url = publicUrl(c, filePath.startsWith('chat/') ? `/share/${name}` : `/${filePath}`)
    const record: FeeInvoiceInfo = {
      applyNo: `FP${String(recordedInvoices(c).size + 1).padStart(8, '0')}`,
      invoiceStatus: 'INIT',
      invoiceCheckStatus: 'CHECK_SUCC',
      uploadUserName: sessionOf(c).account.user.nickName,
      uploadTime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
      qeltFileRespVos: [{ fileType: '1042', filePathVoList: [{ filePath, ossFilePathList: [url, url] }] }],
      ocrInvoiceInfoRspVo: invoice,
    }
    recordedInvoices(c).set(name, record)
    return ok(c, record)
  })
