/*
 * Works through the list of operators and the page of a single one: paging, filters, searches,
 * password reset, editing and adding. Lost, held and substituted answers show that rows, toasts
 * and forms follow what the backend really said. Filters are chosen in sheets that close on
 * confirmation, and they add up with the searches, so the order of steps in the first test decides
 * which names remain.
 */
import { expect, test, type App } from '../support/app'
import { face, rows } from '../support/steps'

const LIST = '/system/user/list'
const names = (app: App) => rows(app).locator('.name')

/**
 * The opener is the text the dropdown shows now, which changes with every choice. Waiting until
 * the sheet is gone keeps the next call from pressing buttons in one that is still closing.
 */
async function choose(app: App, opener: string, entry: string) {
  const sheet = app.screen.locator('.option-sheet:visible')
  await app.screen.locator('.dropdown-menu').getByRole('button', { name: opener, exact: true }).click()
  for (const name of [entry, '确定']) await sheet.getByRole('button', { name, exact: true }).click()
  await expect(sheet).toHaveCount(0)
}

async function search(app: App, placeholder: string, text: string) {
  await app.screen.getByPlaceholder(placeholder).fill(text)
  await app.page.keyboard.press('Enter')
}

test('an administrator pages through a lost connection, filters, searches and opens an operator', async ({ app }) => {
  const asked = app.sent(LIST)
  await app.start('pages/systemUser/list')
  await expect(app.screen.getByText('共找到23个')).toBeVisible()
  // The second page is the one that gets lost. The ten rows already loaded must stay, and the
  // retry continues with the missing page: 10, then 20, then 23.
  await app.lose(LIST)
  await app.scrollToBottom()
  await expect(app.button('加载失败，点击重试')).toBeVisible()
  await expect(rows(app)).toHaveCount(10)
  await app.button('加载失败，点击重试').click()
  await expect(rows(app)).toHaveCount(20)
  await app.scrollToBottom()
  await expect(rows(app)).toHaveCount(23)

  // The answer for 启用 is held while 停用 is asked and answered. Released afterwards it comes last,
  // and the five rows must remain 停用.
  const release = await app.hold(LIST)
  await choose(app, '状态', '启用')
  await choose(app, '启用', '停用')
  await expect(app.screen.getByText('共找到5个')).toBeVisible()
  await release()
  await expect(rows(app).locator('.status')).toHaveText(Array(5).fill('停用'))

  await choose(app, '停用', '启用')
  await choose(app, '操作员类型', '经销商操作员')
  await choose(app, '请选择经销商', '岫禾澜舟城东店')
  await expect(names(app)).toHaveText(['顾清和', '江望舒', '周亦辰', '秦牧野'])
  // Each search narrows what the dropdowns left: four names, two with y in the account, then one
  // with 周 in the name.
  await search(app, '搜索登录账号', 'y')
  await expect(names(app)).toHaveText(['周亦辰', '秦牧野'])
  await search(app, '搜索昵称', '周')
  await expect(names(app)).toHaveText(['周亦辰'])
  await choose(app, '岫禾澜舟城东店', '全部')
  await expect(app.button('请选择经销商')).toBeVisible()
  // Choosing 全部 sends compId as an empty parameter; a missing one would read as null and fail
  // here.
  await expect.poll(() => new URL(asked.at(-1)!.url()).searchParams.get('compId')).toBe('')

  await names(app).click()
  await app.isOn('pages/systemUser/index')
  const shown = { 登录账号: 'zhouyc', 部门: '财务结算部', 操作员类型: '经销商操作员', 角色: '财务', 状态: '正常' }
  for (const [label, value] of Object.entries(shown)) await expect(app.row(label)).toContainText(value)
  await expect(app.screen.locator('input:enabled')).toHaveCount(0)
  await expect(app.button('提交')).toHaveCount(0)

  // A fresh recorder counts only requests made after the return: exactly one reload, and it still
  // carries the filters, as the one name shows.
  const reloads = app.sent(LIST)
  await app.button('返回').click()
  await expect.poll(() => reloads.length).toBe(1)
  await expect(names(app)).toHaveText(['周亦辰'])
})

test('an operator without a name is asked about by the account', async ({ app }) => {
  // Without a nickName the dialog has only the userName to show.
  await app.reply(LIST, { code: 200, rows: [{ userId: 7, nickName: null, userName: 'chezhan' }], total: 1 })
  await app.start('pages/systemUser/list')
  await app.button('重置').click()
  await expect(app.dialog).toContainText('确定要重置"chezhan"的密码吗？')
})

test('a password counts as reset only after the answer', async ({ app }) => {
  await app.start('pages/systemUser/list')
  const resets = app.sent('/resetPwd')
  await app.button('重置').first().click()
  await expect(app.dialog).toContainText('确定要重置"周明轩"的密码吗？')
  await app.answer('取消')

  await app.lose('/resetPwd')
  await app.button('重置').first().click()
  await app.answer('确定')
  await expect(app.toast).toHaveText('请检查您的手机网络连接是否正常')

  await app.button('重置').nth(1).click()
  await app.answer('确定')
  await expect(app.toast).toHaveText('密码重置成功')
  // The ids are those of the lost attempt and the successful one. The cancelled dialog would have
  // added another 101.
  expect(resets.map((request) => request.postDataJSON().userId)).toEqual([101, 102])
})

test('an operator is edited only once loaded, and saved once', async ({ app }) => {
  // The loss is set before the start because the page asks for the operator as it opens; without
  // the record there must be nothing to submit.
  await app.lose('/system/user/102')
  await app.start('pages/systemUser/index?userId=102')
  await expect(app.toast).toHaveText('获取用户信息失败')
  await expect(app.button('提交')).toHaveCount(0)
  await app.button('重试').click()

  const saves = app.sent('/system/user')
  const name = app.row('操作员姓名').getByRole('textbox')
  await name.fill('')
  await app.button('提交').click()
  await expect(app.toast).toHaveText('请输入操作员姓名')
  await name.fill('林书远')
  await app.doubleTap(app.button('提交'))
  await expect(app.toast).toHaveText('操作成功')
  await app.isOn('pages/work/index')
  // A single entry covers two things: the empty name was stopped before sending, and the double
  // tap saved once.
  expect(saves.map((request) => request.postDataJSON())).toMatchObject([
    { userId: '102', nickName: '林书远', roleIds: [3], deptId: 102 },
  ])
})

test('a new operator waits for the roles, which can be asked for again', async ({ app }) => {
  // The refusal applies to the first request for the roles; the retry gets the real list, from
  // which 财务 can be chosen.
  await app.reply('/system/role/list', { code: 403 })
  await app.start('pages/systemUser/index?mode=add')
  await app.button('重试').click()
  await face(app, '角色').click()
  await expect(app.screen.getByRole('option', { name: '财务' })).toBeVisible()
})
