/*
 * Drives the small forms behind a car's detail page in the browser: tags, memos, store state,
 * dates, reminder days and location, plus the footer's permissions and the gross estimate. Most
 * tests begin recording an endpoint with `app.sent`, work the form by taps, and compare the
 * request bodies with what was chosen. Recording has to start before the tap that sends, and
 * `app.lose` or `app.hold` before the request it is meant to hit. What `app.hold` returns lets the
 * held answer go.
 */
import { CAR } from '../../../sample/world/lot'
import { expect, test } from '../../support/app'
import { colleagueOf } from '../../support/outcomes'
import { backTo, bodies, input, OFFLINE, pickByTaps, tapTo, told } from '../../support/steps'
import { DETAIL, more } from './steps'

const MEMO = 'pages/carMent/footer/enterRemark'
const ITEMS = 'pages/carMent/footer/remarkItem'
const ITEM = 'pages/carMent/footer/addRemarkItem'
const { carOrderNo } = CAR.showpiece

test('a sixth tag is refused, and the detail saves the five', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const saves = app.sent('/tag/modify')
  await more(app, '修改车辆标签')
  await app.button('一手车、准新车').click()
  // The car already carries two tags, so three more taps reach five, and 质保一年 is the sixth, which
  // the toast refuses.
  for (const name of ['全程4S店保养', '特价', '可分期', '质保一年'])
    await app.screen.getByRole('option', { name }).click()
  await expect(app.toast).toHaveText('已达到最大选择数量')
  await app.screen.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(app.screen.getByRole('dialog')).toHaveCount(0)
  await tapTo(app, '确定', DETAIL)
  await expect(app.row('车辆标签').first()).toContainText('可分期')
  expect(bodies(saves)).toEqual([{ carOrderNo, tagIdList: [1, 2, 3, 4, 5] }])
})

test('a withdrawn tag stays until a choice is made, and takes no place in it', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const saves = app.sent('/tag/modify')
  // The car still has tags 1 and 2, but the list now offers tag 1 alone, which makes tag 2 the
  // withdrawn one.
  async function openWithOneWithdrawn() {
    await app.reply('/tag/qryList', { code: '000000', data: [{ id: 1, tagName: '一手车' }] })
    await more(app, '修改车辆标签')
  }
  await openWithOneWithdrawn()
  await tapTo(app, '确定', DETAIL)
  await expect(app.toast).toHaveText('修改成功')

  await openWithOneWithdrawn()
  await app.button('一手车').click()
  const sheet = app.screen.getByRole('dialog')
  await expect(sheet).toContainText('已选择1项')
  // This tap takes back the only offered option. The count of one above shows that the withdrawn
  // tag was not counted.
  await sheet.getByRole('option').click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
  await tapTo(app, '确定', DETAIL)
  // The untouched form sends both tags, [1, 2]. Once a choice is confirmed, only that choice
  // counts, and here it is empty.
  await expect.poll(() => bodies(saves).map(({ tagIdList }) => tagIdList)).toEqual([[1, 2], []])
})

test('chosen tags outlive a failed save', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const saves = app.sent('/tag/modify')
  await more(app, '修改车辆标签')
  await app.button('一手车、准新车').click()
  await app.screen.getByRole('option', { name: '可分期' }).click()
  await app.screen.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(app.screen.getByRole('dialog')).toHaveCount(0)
  await app.lose('/tag/modify')
  // The form goes back to the detail even though its save is lost; the failure is told there.
  await tapTo(app, '确定', DETAIL)
  await told(app, OFFLINE)

  await more(app, '修改车辆标签')
  // Nothing is chosen again here, so an equal second body proves that the form kept the lost
  // choice: two old tags and one new.
  await tapTo(app, '确定', DETAIL)
  await told(app, '修改成功')
  const [lost, saved] = bodies(saves)
  expect([lost.tagIdList.length, saved]).toEqual([3, lost])
})

test('a memo is written once under an item that was created on the way, and edited', async ({ app }) => {
  await app.start(`${DETAIL}?carId=4`)
  const [memos, items] = [app.sent('/order/carMemo'), app.sent('/customer/property')]
  await tapTo(app, '录入备注', MEMO)
  // Typed before the detour through the item pages, this text has to be there still when the memo
  // is saved.
  await input(app, '备注内容').fill('周五送去镀晶')
  await tapTo(app, '备注项管理', ITEMS)
  await tapTo(app, '新增', ITEM)
  await expect(app.button('删除')).toHaveCount(0)
  // The empty name is refused without a request; the recorded bodies below hold only the creation
  // of 美容.
  await app.button('确 定').click()
  await expect(app.toast).toHaveText('请输入备注项名称')
  await input(app, '备注项名称').fill('美容')
  await tapTo(app, '确 定', ITEMS)
  await tapTo(app, '手续', ITEM)
  await expect(input(app, '备注项名称')).toHaveValue('手续')
  await tapTo(app, '删除', ITEMS)
  await expect(app.screen.getByRole('listitem')).toHaveText(['客户反馈', '整备', '美容'])
  await backTo(app, MEMO)

  await pickByTaps(app, '备注项名称', '美容')
  // While the answer is held, all three clicks fall into the time of one pending save, and only
  // one memo may be sent.
  const release = await app.hold('/order/carMemo')
  await app.button('确定').click({ clickCount: 3 })
  await release()
  await app.isOn(DETAIL)
  await app.screen.getByRole('tab', { name: '备注轨迹' }).click()
  await expect(app.screen.getByRole('article')).toHaveText([/美容.*周五送去镀晶/])
  expect(bodies(items)).toEqual([{ sceneTyp: 'MEMO_TYP', name: '美容' }])
  // On creation `carId` goes out as the string '4', in the edit below as the number 4.
  expect(bodies(memos)).toEqual([{ carId: '4', propertyId: '711', carMemoContent: '周五送去镀晶' }])

  await tapTo(app, '编辑', MEMO)
  await input(app, '备注内容').fill('已镀晶')
  await tapTo(app, '确定', DETAIL)
  await expect(app.toast).toHaveText('修改成功')
  await expect(app.screen.getByRole('article')).toHaveText([/美容.*已镀晶/])
  // Creating and editing share one endpoint, so the method is what tells the second request from
  // the first.
  expect(memos[1]!.method()).toBe('PUT')
  expect(bodies(memos)[1]).toMatchObject({ id: 712, carId: 4, propertyId: '711', carMemoContent: '已镀晶' })
})

test('a car is taken off the store, and gets its start and its reminder', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const [states, starts] = [app.sent('/storeSts'), app.sent('/enterTimeUpdate')]
  const reminders = app.sent('/inventoryReminderCycleUpdate')
  // The held answer keeps the first tap's request pending during the second, which must not send
  // another.
  const release = await app.hold('/storeSts')
  await app.doubleTap(app.button('微店下架'))
  await release()
  await expect(app.button('微店上架')).toBeVisible()
  expect(bodies(states)).toEqual([{ carId: 1, microStoreSts: 'SOLDOUT' }])

  await more(app, '修改库存开始时间')
  await tapTo(app, '确定', DETAIL)
  // The form is confirmed unchanged. Only the time is compared exactly; the date may be any.
  expect(bodies(starts)).toEqual([{ carOrderNo, carId: '1', enterTime: expect.stringMatching(/ 09:30:00$/) }])

  await more(app, '修改库龄提醒天数')
  const days = input(app, '库龄提醒天数')
  await days.fill('')
  // Typed key by key, so that the field can filter each one: letters and the leading zero drop
  // out, and '0a9x' leaves '9'.
  await days.pressSequentially('0a9x')
  await expect(days).toHaveValue('9')
  await app.button('确定').click()
  // 9 is below the 26 days that the car has been in stock, as `inventoryDays` shows further down.
  await expect(app.toast).toHaveText('库龄提醒天数不允许低于当前库存天数')
  // A cycle above the limit is cut, not refused: 1500 is sent as 1000.
  await days.fill('1500')
  await tapTo(app, '确定', DETAIL)
  expect(bodies(reminders)).toEqual([
    { carOrderNo, carId: '1', enterTime: '', inventoryDays: '26', inventoryReminderCycle: 1000 },
  ])
})

test('a form that follows a save opens with what is stored, though the car comes late or not at all', async ({
  app,
}) => {
  await app.start(`${DETAIL}?carId=1`)
  await more(app, '修改库龄提醒天数')
  await input(app, '库龄提醒天数').fill('77')
  // Held before the save, so that the car asked for afterwards is still on its way when the form
  // opens again.
  const release = await app.hold('/inventoryDetailQuery')
  await tapTo(app, '确定', DETAIL)
  await more(app, '修改库龄提醒天数')
  await release()
  await expect(input(app, '库龄提醒天数')).toHaveValue('77')
  await backTo(app, DETAIL)

  const colleague = await colleagueOf(app)
  // This change bypasses the open page, which therefore still shows the old start time.
  await colleague('/mng/inventory/enterTimeUpdate', { carId: 1, carOrderNo, enterTime: '2026-01-02 08:00:00' })
  const change = app.row('库存开始时间').getByRole('button', { name: '修改' })
  await app.lose('/inventoryDetailQuery')
  // A plain click, because the lost query must keep the form closed. The second tap, once the car
  // can be read, opens it with the colleague's time.
  await change.click()
  await told(app, OFFLINE)
  await tapTo(app, change, 'pages/carMent/enterTimeUpt')
  await expect(app.row('库存开始时间')).toContainText('2026-01-02 08:00')
})

test('a car is moved to the location added last, which a failed move does not add twice', async ({ app }) => {
  await app.start(`${DETAIL}?carId=1`)
  const [additions, moves] = [app.sent('/position/add'), app.sent('/ordCarPosition/update')]
  await tapTo(app, app.row('库位'), 'pages/carMent/storeLocation')
  await app.screen.getByRole('searchbox').fill('展')
  await app.button('搜索').click()
  await expect(app.screen.locator('[aria-pressed]')).toHaveText(['展厅'])

  for (const name of ['二号展台', '二号展厅']) {
    // The move is lost in both rounds while the addition goes through, so the new location stays
    // selected without the car being there.
    await app.lose('/ordCarPosition/update')
    await input(app, '新增：').fill('二号')
    // Enter on the unfinished name must not add it; the additions below list the two full names
    // alone.
    await input(app, '新增：').press('Enter')
    await input(app, '新增：').fill(name)
    await app.button('确定').click()
    await expect(app.screen.getByRole('button', { pressed: true })).toHaveText(name)
  }
  const release = await app.hold('/inventoryDetailQuery')
  // Only the move is left to do. A repeated addition would make the list of additions longer than
  // two.
  await tapTo(app, '提交', DETAIL)
  expect(bodies(additions)).toMatchObject([{ positionNm: '二号展台' }, { positionNm: '二号展厅' }])
  expect(bodies(moves).at(-1)).toEqual({ positionId: expect.any(Number), carId: '1' })

  // The detail still shows the former location, to which the status form would move the car back.
  await tapTo(app, '库存状态', 'pages/carMent/footer/inventSts')
  await expect(app.row('库位')).toContainText('二号展厅')
  await release()
})

test('without permissions, status and tags are all that the footer offers, and only on a loaded car', async ({
  app,
}) => {
  const onCars = [
    'priceMarkUpt',
    'updateStoreSts',
    'update',
    'enterTime:update',
    'inventoryReminderCycle:update',
    'delete:ment',
  ]
  // Each code after a `~` takes a right away from the role before it, so this is an admin without
  // memo and car rights.
  await app.start('', ['admin', 'order:carMemo:add', ...onCars.map((code) => `carInfo:${code}`)].join('~'))
  const footer = app.screen.locator('footer').getByRole('button')
  // Lost only after the start, so that it is the car's own query that fails. Until the retry
  // succeeds the footer has no buttons.
  await app.lose('/inventoryDetailQuery')
  await app.open(`${DETAIL}?carId=${CAR.quick.carId}`)
  await expect(app.button('重试')).toBeVisible()
  await expect(footer).toHaveCount(0)
  await app.button('重试').click()
  await expect(footer).toHaveText(['库存状态', '修改车辆标签'])
})

test('the estimate lists the expenses of a car, each leading to its entry', async ({ app }) => {
  await app.start(`pages/carMent/estimateGross?carOrderNo=${carOrderNo}`)
  await expect(app.row('销售标价(元)')).toContainText('138,000.00')
  await app.row('总支出(元)').click()
  // The amount picks one expense out of the list, since every entry is a group of its own.
  await tapTo(app, app.screen.getByRole('group').filter({ hasText: '660.00' }), 'pages/accountMent/remeBrushstroke')
})
