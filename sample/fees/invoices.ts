/*
 * Plays the part of invoice recognition and keeps the invoices of each company. An upload becomes
 * a numbered record in a list that starts with the seeded ones; claims then refer to a record by
 * its applyNo. Lookups hand out the stored record itself, so a changed status is seen by whoever
 * reads it next. Records are only added at the end, and both the numbering and the lookup of seeds
 * depend on that.
 */
import { Hono, type Context } from 'hono'
import type { FeeInvoiceInfo, InvoiceReading } from '@/api/recognition'
import { INVOICE_FILE } from '@/codes/fees'
import { ok, publicUrl, refuse } from '../kit/answers'
import { perCompany, sessionOf } from '../kit/company'
import { daysAgo, now } from '../kit/time'
import { STAFF } from '../world/parties'

// Nothing is really read: every file shows the same invoice, and its name decides how the reading goes.
// Of sample/pictures, invoice-used is recorded already, invoice-blurred can't be read, and invoice-today fails its
// first check. invoice-refused is that of a refused claim. One that no claim holds can be read again.

const reading: InvoiceReading = {
  invoiceBcompany: '岫禾澜舟二手车有限公司',
  invoiceBcode: '91990101MA1B8N6C2D',
  invoiceBaddress: '江苏省苏州市澜江区禾丰路66号 0512-55550166',
  invoiceBaccount: '澜江银行苏州市城东支行 6299010188002046718',
  invoiceScompany: '临澜市顺途汽车养护有限公司',
  invoiceScode: '91990101MA3H5T9L7P',
  invoiceSaddress: '江苏省苏州市澜江区望舟路62号 0512-55550162',
  invoiceSaccount: '澜江银行苏州市城东支行 6299990062460628',
  invoiceVcode: '58213 40967 12285 30174',
  invoiceId: '099002500111',
  invoiceNumber: '25990000000018260457',
  invoiceDate: '20250512',
  invoiceTotalamountlower: '1356.00',
  invoiceTotaltax: '156.00',
  invoiceDetailInfoRspVos: [
    {
      detailName: '*修理修配*漆面修复',
      detailType: '右前门',
      detailCount: 1,
      detailAmount: '1200.00',
      detailRate: '13%',
      detailtax: '156.00',
    },
  ],
}

const nameOf = (filePath: string) => filePath.split('/').at(-1)!

/**
 * Makes a fresh record, free to be claimed, with its number padded to eight digits: 6 gives
 * FP00000006.
 */
function invoiceOf(c: Context, number: number, filePath: string): FeeInvoiceInfo {
  // A chat file is shown from the share host under its bare name, so chat/ab/bill.pdf leads to
  // /share/bill.pdf. Other paths are used as they are.
  const url = publicUrl(c, filePath.startsWith('chat/') ? `/share/${nameOf(filePath)}` : `/${filePath}`)
  return {
    applyNo: `FP${String(number).padStart(8, '0')}`,
    invoiceStatus: 'INIT',
    invoiceCheckStatus: filePath.includes('invoice-today') ? 'CHECK_FAIL' : 'CHECK_SUCC',
    uploadUserName: sessionOf(c).account.user.nickName,
    uploadTime: now(),
    qeltFileRespVos: [{ fileType: INVOICE_FILE, filePathVoList: [{ filePath, ossFilePathList: [url, url] }] }],
    ocrInvoiceInfoRspVo: reading,
  }
}

/** Those that the seeded claims hold, in the order of their numbers. */
const seeded = {
  ofItem: { invoiceStatus: 'PROCESSING' },
  ofClaim: { invoiceStatus: 'PROCESSING' },
  unverified: { invoiceStatus: 'PROCESSING', invoiceCheckStatus: 'CHECK_FAIL' },
  refused: { invoiceStatus: 'INIT' },
  paid: { invoiceStatus: 'USED' },
} satisfies Record<string, FeeInvoiceInfo>

const invoices = perCompany('invoices', (c) =>
  Object.values(seeded).map((state, at): FeeInvoiceInfo => {
    // Uploads lie four days apart: 6 days ago for the first seed, 10 for the second, 22 for the
    // fifth.
    const upload = { uploadUserName: STAFF.admin.nickName, uploadTime: daysAgo(6 + at * 4, '08:52:10') }
    // Compares the object itself, which works because Object.values hands out the same objects
    // that seeded holds.
    const picture = state === seeded.refused ? 'invoice-refused' : 'invoice-used'
    // The order matters: upload replaces the session's user and the current time, and state
    // replaces the INIT and CHECK_SUCC that invoiceOf sets.
    return { ...invoiceOf(c, at + 1, `pictures/${picture}.webp`), ...upload, ...state }
  }),
)

/**
 * The position of the name among the keys is also the position in the list. Putting new invoices
 * at the front would break this.
 */
export const seededInvoice = (c: Context, name: keyof typeof seeded) => invoices(c)[Object.keys(seeded).indexOf(name)]!

/**
 * Only applyNo is looked at, so callers can pass a whole invoice as the client sent it.
 */
export const storedInvoice = (c: Context, { applyNo }: FeeInvoiceInfo) =>
  invoices(c).find((invoice) => invoice.applyNo === applyNo) ?? refuse('发票不存在')

/**
 * Relies on each record having one file in one group, as invoiceOf builds it.
 */
const fileNameOf = (invoice: FeeInvoiceInfo) => nameOf(invoice.qeltFileRespVos![0]!.filePathVoList![0]!.filePath)

export default new Hono()
  .post('/mngApp/feeOcr/invoice', async (c) => {
    const { filePath } = await c.req.json<{ filePath: string }>()
    const name = nameOf(filePath)
    // Goes out with the default status 200, so the caller has to look at the code to notice the
    // failure.
    const fail = (code: string, msg: string) => c.json({ code, msg, errorMsg: msg })
    if (name.includes('invoice-blurred') || !/\.(pdf|xml|jpe?g|png|webp)$/i.test(name))
      return fail('FEE_ERR_10002', '未能识别该发票，请重新上传')
    const known = invoices(c).find((invoice) => fileNameOf(invoice) === name)
    // Reading a free invoice again gives back its record instead of adding a second one:
    // invoice-refused.webp answers with FP00000004.
    if (known?.invoiceStatus === 'INIT') return ok(c, known)
    // The name alone is enough here, so invoice-used.png fails too, although only the webp is
    // recorded.
    if (known || name.includes('invoice-used')) return fail('FEE_ERR_10001', '该发票已录入，请勿重复上传')

    const invoice = invoiceOf(c, invoices(c).length + 1, filePath)
    invoices(c).push(invoice)
    return ok(c, invoice)
  })
  .post('/mngApp/ordFeeApply/qryInvoice/detail', async (c) => ok(c, storedInvoice(c, await c.req.json())))
  .post('/mngApp/ordFeeApply/invoice/check', async (c) => {
    storedInvoice(c, await c.req.json()).invoiceCheckStatus = 'CHECK_SUCC'
    return ok(c)
  })
