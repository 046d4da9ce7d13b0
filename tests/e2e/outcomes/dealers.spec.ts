/*
 * Describes three dealer tasks for `holdOutcomes`: sending a corrected application again, adding a
 * partner and writing a memo. A case pairs the filled form with a number read from the server,
 * either a status turned into 0 or 1 or the length of a list.
 */
import type { InternalCustomer } from '../../../src/api/dealers/customers'
import type { WorkOrder } from '../../../src/api/dealers/opening'
import { orderNumber } from '../../../sample/dealers/seeds'
import { holdOutcomes } from '../../support/outcomes'
import { fill, input, pick } from '../../support/steps'

const returned = orderNumber(-1)
const customer = { carUsrId: 7002 }

holdOutcomes({
  'a corrected application of a dealer': {
    fill: (app) => app.start(`pages/dealerMent/dealerAdd?authId=${returned}`),
    button: '确定',
    endpoint: '/compOpenApply',
    // The returned application counts as booked once its status is P again.
    booked: async (ask) =>
      Number((await ask<WorkOrder>('/comp/mng/queryCompAuthInfo', { authId: returned })).status === 'P'),
  },
  'a new partner': {
    async fill(app) {
      await app.start('pages/personnelManagement/personMentDetail')
      await fill(app, { 人员姓名: '陆星野', 手机号码: '13900001111', 登录账号: 'lu_xy' })
      await pick(app, '归属部门', '渠道拓展部')
    },
    button: '确定',
    endpoint: '/userPartner/insert',
    // One row is enough, as only the total is used.
    booked: async (ask) =>
      (await ask<{ totalElements: number }>('/system/userPartner/list?pageNum=1&pageSize=1')).totalElements,
  },
  'a memo on a customer': {
    async fill(app) {
      await app.start(`pages/interiorClient/enterRemark?carUsrId=${customer.carUsrId}`)
      await input(app, '备注内容').fill('周日再联系')
    },
    button: '确定',
    endpoint: '/memo/add',
    bare: {
      async fill(app) {
        await app.open(`pages/interiorClient/enterRemark?carUsrId=${customer.carUsrId}`)
        await input(app, '备注内容').fill('周日再联系')
      },
    },
    // Counts the memos of the customer that the form was opened for, so memos on others can't
    // disturb the result.
    booked: async (ask) => (await ask<InternalCustomer>('/mng/cust/detail/query', customer)).userMemoRspVoList!.length,
  },
})
