/*
 * Walks through the customer pages as a user would and compares what the screen shows with the
 * request bodies that went out. The first test is one long chain in which later steps rest on
 * earlier ones: the region chosen on the edit page and the last memo text reappear in the list at
 * the end. The second test checks that a filter from the route outlives a search.
 */
import { expect, test } from '../support/app'
import { backTo, bodies, input, rows, tapTo, turn } from '../support/steps'

const [LIST, DETAIL] = ['pages/interiorClient/clientList', 'pages/interiorClient/clientDetail']
const [EDIT, MEMO] = ['pages/interiorClient/updateClient', 'pages/interiorClient/enterRemark']

test('a customer without region gets one, and memos are written, changed and deleted', async ({ app, page }) => {
  await app.start()
  const [edits, added, changed] = [app.sent('/data/edit'), app.sent('/memo/add'), app.sent('/memo/edit')]
  const deleted: string[] = []
  // The id of a deleted memo travels in the path and not in a body, so the pathname is what gets
  // collected.
  page.on('request', (request) => request.method() === 'DELETE' && deleted.push(new URL(request.url()).pathname))
  await tapTo(app, '客户管理', LIST)
  await tapTo(app, app.screen.getByText('毛子昂'), DETAIL)
  await expect(app.screen.getByText('归属地')).toHaveText('归属地：')

  await tapTo(app, '修改资料', EDIT)
  await app.button('确定').click()
  await expect(app.toast).toHaveText('请选择归属地')
  await turn(app, app.row('归属地').getByRole('button'), '浙江省', '宁波市')
  await tapTo(app, '确定', DETAIL)
  await expect(app.screen.getByText('归属地')).toHaveText('归属地：浙江省-宁波市')
  expect(bodies(edits)).toEqual([
    { carUsrId: '7002', name: '毛子昂', province: '浙江省', city: '宁波市', proCity: '浙江省-宁波市' },
  ])

  // Percent sign, ampersand and hash have a meaning in URLs and forms; the bodies compared below
  // must carry them unchanged.
  const remarks = ['首付30% & 置换 #1', '周日再联系']
  for (const remark of remarks) {
    await tapTo(app, '录入备注', MEMO)
    await input(app, '备注内容').fill(remark)
    await tapTo(app, '确定', DETAIL)
    await expect(rows(app).first()).toContainText(remark)
  }
  expect(bodies(added)).toEqual(remarks.map((remark) => ({ propertyId: '', carUsrId: '7002', remark })))

  // New memos go on top, so the last edit button belongs to remarks[0].
  await tapTo(app, app.button('编辑').last(), MEMO)
  await expect(input(app, '备注内容')).toHaveValue(remarks[0]!)
  await input(app, '备注内容').fill('改为全款')
  await tapTo(app, '确定', DETAIL)
  await expect(rows(app)).toHaveText([/周日再联系/, /改为全款/])
  expect(bodies(changed)).toEqual([{ propertyId: '', id: expect.any(String), remark: '改为全款' }])

  await app.button('删除').first().click()
  await expect(app.dialog).toContainText('删除后该备注将不可恢复，请再次确认')
  // Opening the dialog must not delete yet; this has to be checked before the answer is given.
  expect(deleted).toEqual([])
  await app.answer('确定')
  await expect(rows(app)).toHaveText([/改为全款/])
  expect(deleted).toEqual([expect.stringMatching(/\/mng\/cust\/memo\/delete\/[\w-]+$/)])

  await app.screen.getByRole('tab', { name: '轨迹记录' }).click()
  await expect(rows(app)).toHaveText([/修改资料/, /浏览车辆/, /注册/])
  await backTo(app, LIST)
  await expect(rows(app).nth(1)).toHaveText(/毛子昂.*自行注册.*浙江省-宁波市｜.*改为全款/)
})

test("a salesman's customers stay his through a search", async ({ app }) => {
  const asked = app.sent('/regis/list')
  await app.start(`${LIST}?salesmanId=3`)
  await expect(rows(app)).toHaveCount(4)
  await app.screen.getByRole('searchbox').fill('8121')
  await app.screen.getByRole('searchbox').press('Enter')
  await expect(rows(app)).toHaveText([/易承安/])
  // The search starts again at page 1 and keeps salesmanId from the route.
  expect(bodies(asked).at(-1)).toEqual({ pageNum: '1', pageSize: '10', salesmanId: '3', phone: '8121' })
})
