/*
 * Checks that a button disappears once its action is no longer possible, even though the user's
 * request seemed to fail. A case either loses the answer to the user's own request or lets a
 * colleague act first, and this decides which message is expected. The loop finds the button once,
 * taps it, and then expects the same locator to match nothing.
 */
import { OFFLINE_TASK } from '../../../sample/offlineTasks/seeds'
import { CAR } from '../../../sample/world/lot'
import { taskKeys } from '../../../sample/world/tasks'
import { expect, test } from '../../support/app'
import { colleagueOf, type Ask } from '../../support/outcomes'
import { OFFLINE, rows, told } from '../../support/steps'

const PRE_PURCHASE = 'pages/prePurcMent/prePurcDetail'

interface Case {
  link: string
  button: string
  /** What names the row that has the button, if it is on one. */
  row?: string
  confirm?: string
  /** Whose answer is lost … */
  endpoint?: string
  /** … or what a colleague was faster to do, and why the user's own request is refused. */
  faster?: { by(ask: Ask): Promise<unknown>; says: string }
}

const { carId, carOrderNo } = CAR.priceInReview
const { procInsId, ordTaskId } = taskKeys('140', carOrderNo)

const claiming = { link: 'pages/carAssess/index', button: '领取', row: 'PG26003012' }
const cases: Record<string, Case> = {
  'a claimed task': { ...claiming, endpoint: '/draw' },
  'a task that a colleague has claimed': {
    ...claiming,
    faster: {
      // Claims the first waiting task of the list. The case works only while that is the task in
      // the row named by `claiming`, since otherwise the user's own claim would not be refused.
      async by(ask) {
        const list = '/order/offlineTask/mngApp/list?ordTaskType=10&ordTaskStatus=W&pageNum=1&pageSize=1'
        const { content } = await ask<{ content: object[] }>(list)
        await ask('/order/offlineTask/mngApp/draw', content[0])
      },
      says: '任务状态已变更',
    },
  },
  'a task given back': {
    link: `pages/carAssess/carDetail?ordTaskId=${OFFLINE_TASK.assessing}`,
    button: '放 弃 任 务',
    endpoint: '/abandon',
  },
  'a cancelled pre-purchase': {
    link: `${PRE_PURCHASE}/index?prePurcNo=YC202503011002`,
    button: '取消预采',
    confirm: '确定',
    endpoint: '/carPrePurcOrder/cancel',
  },
  'a revoked price marking': {
    link: `pages/common/auditDetail/index?procInsId=${procInsId}&carId=${carId}&ordTaskId=${ordTaskId}`,
    button: '撤销申请',
    endpoint: '/revokeFlow',
  },
  'a deleted memo on a customer': {
    link: 'pages/interiorClient/clientDetail?carUsrId=7001',
    button: '删除',
    row: '想看十五万以内的SUV',
    confirm: '确定',
    endpoint: '/memo/delete/9001',
  },
}

for (const [name, { link, button, row, confirm, endpoint, faster }] of Object.entries(cases)) {
  test(`${name} is no longer offered after a failed request`, async ({ app }) => {
    await app.start(link)
    // A locator is resolved anew at each use, so this one serves for the count of 1 before and 0
    // after. Narrowing it to the row keeps equal buttons on other rows out of the count.
    const offered = row
      ? rows(app).filter({ hasText: row }).getByRole('button', { name: button, exact: true })
      : app.button(button)
    await expect(offered).toHaveCount(1)
    if (endpoint) await app.loseAnswer(endpoint)
    // Runs after the button has been seen. Had the colleague acted before, the screen could have
    // opened without it.
    await faster?.by(await colleagueOf(app))
    await offered.click()
    if (confirm) await app.answer(confirm)
    await told(app, faster?.says ?? OFFLINE)
    await expect(offered).toHaveCount(0)
  })
}
