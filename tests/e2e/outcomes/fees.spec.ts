/*
 * Hands `holdOutcomes` an expense claim and a new payee, each with the steps that fill its form,
 * the button that sends it and the endpoint. Success is measured on the back end: `booked` reads
 * how many records a list has, so a second booking would show as a higher number.
 */
import { CLAIM } from '../../../sample/fees/seeds'
import { taskKeys } from '../../../sample/world/tasks'
import { expect } from '../../support/app'
import { claimScreen } from '../../support/errands'
import { holdOutcomes, type Ask } from '../../support/outcomes'
import { input } from '../../support/steps'

const { ordTaskId, procInsId } = taskKeys('90', CLAIM.refusedAgain)
const AGAIN = `${claimScreen('addFeeApply')}?ordTaskId=${ordTaskId}&flowInstanceId=${procInsId}`
/**
 * Returns a reader, not a number, so the count is taken afresh at each call. The claims' path can
 * ask for pageSize=1 because `totalElements` is all that is read.
 */
const listed = (path: string) => async (ask: Ask) => (await ask<{ totalElements: number }>(path)).totalElements

holdOutcomes({
  'an expense claim': {
    async fill(app) {
      await app.start(AGAIN)
      await expect(app.screen).toContainText('周启航')
    },
    button: '提交',
    endpoint: '/qelt/mng/feeApply',
    needs: ['/feeItemApplyWarn'],
    bare: { fill: (app) => app.open(AGAIN), record: ['/ordFeeApply/detail', '/defaultRec/query'] },
    booked: listed('/mngApp/ordFeeApply/pageList?pageNum=1&pageSize=1'),
  },
  'a new payee': {
    async fill(app) {
      await app.start(claimScreen('addCollPerson'))
      await input(app, '收款人姓名').fill('陆星野')
    },
    button: '确定',
    endpoint: '/feeRecInfo/add',
    bare: {
      async fill(app) {
        await app.open(claimScreen('addCollPerson'))
        await input(app, '收款人姓名').fill('陆星野')
      },
    },
    booked: listed('/mng/feeRecInfo/recList/query?recName=陆星野'),
  },
})
