/*
 * Describes three submissions for holdOutcomes: an order for contract templates, an application
 * for an invoice and the withdrawal of one. The first two are measured by the total of a list,
 * which listed reads; the withdrawal is measured by the status of a single record. ISSUING is the
 * query of that check and the body of the rival withdrawal, so both speak of the same invoice.
 */
import type { InvoiceRecord } from '../../../src/api/services/invoices'
import { expect } from '../../support/app'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { input, tapTo } from '../../support/steps'

const CONTRACT = 'pages/contractCustom/contractAdd'
const ISSUING = { id: '5022', applyNo: 'FP26000322' }
/**
 * The list travels as JSON in a query parameter, so its brackets and quotes must be
 * percent-encoded.
 */
const INVOICE = `pages/invoiceApply/invoiceAdd/index?ordList=${encodeURIComponent('["FW26000900"]')}`
/**
 * Takes the path first and returns the function that booked needs. totalElements is the service's
 * own total, not the number of rows in one answer.
 */
const listed = (path: string) => async (ask: Ask) => (await ask<{ totalElements: number }>(path)).totalElements

holdOutcomes({
  'an order for contract templates': {
    async fill(app) {
      await app.start(CONTRACT)
      await tapTo(app, app.row('经销商').getByRole('button'), 'pages/common/selectPages')
      await tapTo(app, app.screen.getByText('临澜市望舟二手车经营部'), CONTRACT)
      await input(app, '定制份数').fill('10')
      // Leaves the field, so that the entry is finished before the amount is read.
      await input(app, '定制份数').blur()
      // Waits for the amount that belongs to 10 copies; the form is not submitted before it shows.
      await expect(app.row('应收款金额')).toContainText('1400')
    },
    button: '确定',
    endpoint: '/contractApply/add',
    booked: listed('/cust/contractApply/list'),
  },
  'an application for an invoice': {
    async fill(app) {
      await app.start(INVOICE)
      await input(app, '电子邮箱').fill('caiwu@example.com')
    },
    button: '确定',
    endpoint: '/insertInvoiceApply',
    bare: {
      // Does the same entry with app.open in place of app.start, for a case that does its own
      // start.
      async fill(app) {
        await app.open(INVOICE)
        await input(app, '电子邮箱').fill('caiwu@example.com')
      },
      record: ['/chargeDetail'],
    },
    booked: listed('/order/invoiceApply/invoiceRecordList'),
  },
  'the withdrawal of an invoice': {
    fill: (app) => app.start(`pages/invoiceApply/invoiceDetail/index?id=${ISSUING.id}`),
    button: '撤销',
    endpoint: '/invoiceCancellation',
    booked: async (ask) =>
      Number((await ask<InvoiceRecord>('/order/invoiceApply/invoiceRecordDetail', ISSUING)).invoiceStatus === '06'),
    change: {
      by: (ask) => ask('/order/invoiceApply/invoiceCancellation', ISSUING),
      says: '发票状态：开票中 → 已撤销',
    },
  },
})
