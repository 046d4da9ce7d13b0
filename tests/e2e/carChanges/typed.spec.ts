/*
 * Checks that forms neither lose what was typed nor hide what was really stored when answers get
 * lost or a colleague changes the same record. The table `slips` describes one form per entry, and
 * the loop turns each into a test: book a wrong value, type the former one, submit until the
 * record holds it again. A colleague made by `colleagueOf` reads and writes records apart from the
 * form, and so serves both as witness and as rival. The last three tests play out single conflicts
 * over a buyer, photos and a VIN.
 */
import type { PurcPriceEdit } from '../../../src/api/orders/changes'
import type { CarBookOrder, CarBookRecInfo } from '../../../src/api/presale/preSales'
import type { CarDetail } from '../../../src/api/stock/cars'
import type { PriceMarkVo } from '../../../src/api/stock/changes'
import type { ShareSettingsVo } from '../../../src/api/stock/shareSettings'
import { GROUP } from '../../../sample/groupPurchase/seeds'
import { PRESALE, RECEIPT } from '../../../sample/presale/numbers'
import { CAR } from '../../../sample/world/lot'
import { expect, test, type App } from '../../support/app'
import { photo, pickFiles } from '../../support/files'
import { colleagueOf, type Ask } from '../../support/outcomes'
import { backTo, face, input, keyIn, OFFLINE, pick, success, tapTo, told } from '../../support/steps'

const { carId, carOrderNo } = CAR.showpiece
const KEYS = `carId=${carId}&carOrderNo=${carOrderNo}`
const ORDER = `pages/preSellAdd/preSellAdd?carBookOrdNo=${PRESALE.withoutVin}`
const RECEIPT_FORM = `pages/preSellManager/preSellPayee/preSellPayee?ordNo=${RECEIPT.byHand}`

const carOf = (ask: Ask) => ask<CarDetail>('/mng/inventory/carInfo/inventoryDetailQuery', { carId })
const preSaleOf = (ask: Ask) => ask<CarBookOrder>('/mngApp/carBook/detailQry', { carBookOrdNo: PRESALE.withoutVin })

/** A company in which a change needs no approval. */
const FREE = '~approval~formConfig'
/**
 * The suffix must equal the one the app was started with, or the colleague would ask in another
 * company. The cast hands over just `page` and `company`, so `colleagueOf` must need nothing else.
 */
const colleagueIn = (app: App, lacks = '') => colleagueOf({ page: app.page, company: `${app.company}${lacks}` } as App)

/**
 * One form with the record behind it. `stored` must return exactly the notation that `wrong` and
 * `right` use, because they are compared as strings: '13.80' is not '13.8'.
 */
interface Slip {
  open: string
  /** What its company lacks. */
  lacks?: string
  /**
   * The button that makes the page editable, for pages that open read-only.
   */
  edit?: string
  /**
   * Must replace the field's whole content, as it is called a second time over the wrong value.
   */
  type(app: App, value: string): Promise<unknown>
  wrong: string
  /** What the record held before. */
  right: string
  button: string
  /** The endpoint that books it. */
  endpoint: string
  /** That of the record. Without it the form stays open after a success. */
  record?: string
  stored(ask: Ask): Promise<unknown>
}

/**
 * The keys end up in the test titles, so they have to be unique and readable there.
 */
const slips: Record<string, Slip> = {
  'a purchase price': {
    open: `pages/viewDetails/updatePurcPrice?carOrderNo=${carOrderNo}`,
    type: (app, value) => input(app, '采购价(元)').fill(value),
    wrong: '1195000.00',
    right: '119500.00',
    button: '确定',
    endpoint: '/prucPrice/update',
    record: '/prucPrice/qryDetail',
    stored: async (ask) => (await ask<PurcPriceEdit>('/order/manage/prucPrice/qryDetail', { carOrderNo })).purcPrice,
  },
  'a list price': {
    open: `pages/carMent/footer/priceSign?${KEYS}`,
    lacks: FREE,
    type: (app, value) => keyIn(app, face(app, '销售标价(万元)'), value),
    wrong: '1.38',
    right: '13.80',
    button: '确定',
    endpoint: '/priceMarkUpt/audit',
    record: '/priceMarkDetail',
    stored: async (ask) => (await ask<PriceMarkVo>('/vorn/inventory/carInfo/priceMarkDetail', { carId })).networkPrice,
  },
  'the status of a car': {
    open: `pages/carMent/footer/inventSts?${KEYS}`,
    lacks: FREE,
    // The record holds a code and the picker shows a label. The map knows just the two codes used
    // below; a third would give undefined.
    type: (app, value) => pick(app, '库存状态', { LENDOUT: '车辆借出', STORAGE: '车辆入库' }[value]!),
    wrong: 'LENDOUT',
    right: 'STORAGE',
    button: '确定',
    endpoint: '/inventoryStsFlow',
    record: '/inventoryDetailQuery',
    stored: async (ask) => (await carOf(ask)).carInfoVo.inventorySts,
  },
  'the buyer of a pre-sale': {
    open: ORDER,
    edit: '编辑预售',
    type: (app, value) => input(app, '购车人手机号').fill(value),
    wrong: '13900000000',
    right: '',
    button: '提交',
    endpoint: '/carBook/update',
    record: '/carBook/detailQry',
    stored: async (ask) => (await preSaleOf(ask)).phone,
  },
  'the amount of a receipt': {
    open: RECEIPT_FORM,
    edit: '编辑收款信息',
    type: (app, value) => keyIn(app, face(app, '金额'), value),
    wrong: '10000.00',
    right: '1000.00',
    button: '提交',
    endpoint: '/carBookRecInfoUpt',
    record: '/qryBookRecInfoDetail',
    stored: async (ask) =>
      (await ask<CarBookRecInfo>('/mngApp/carBook/qryBookRecInfoDetail', { ordNo: RECEIPT.byHand })).recAmount,
  },
  'the name of the store': {
    open: 'pages/carMent/shareSet/index',
    // Without a `record` this entry takes the other way through the loop: the wrong name is saved
    // with success, and the correction is what gets lost.
    type: (app, value) => input(app, '门店简称').fill(value),
    wrong: '澜舟城西店',
    right: '澜舟城东店',
    button: '保存',
    endpoint: '/updateShare',
    stored: async (ask) => (await ask<ShareSettingsVo>('/mng/share/user/qryShare', {})).mercShortName,
  },
}

/** Books the next request, and loses its answer; the record that is then asked for waits until it is let go. */
async function loseAnswerAndHold(app: App, endpoint: string, record: string) {
  // Also serves as the mark that the first request has been dealt with; from then on requests fall
  // through to the other handlers.
  let release: (() => Promise<void>) | undefined
  await app.page.route(
    ({ pathname }) => pathname.endsWith(endpoint),
    async (route) => {
      if (release) return route.fallback()
      // Fetching first lets the server book the change; the abort afterwards takes only the answer
      // from the page.
      await route.fetch()
      // The hold must stand before the abort, since the page may ask for the record as soon as it
      // sees the failure.
      release = await app.hold(record)
      await route.abort()
    },
  )
  // A closure, because `release` is not set until the save has come through. Calling it earlier
  // would throw.
  return () => release!()
}

for (const [name, slip] of Object.entries(slips)) {
  const { open, lacks = '', edit, type, wrong, right, button, endpoint, record, stored } = slip
  test(`a slip that was booked is put right: ${name}`, async ({ app }) => {
    await app.start(open, `admin${lacks}`)
    const ask = await colleagueIn(app, lacks)
    // A given `right` is checked against the record on the next line, so changed sample data shows
    // up before the form is touched.
    const before = right || String(await stored(ask))
    expect(await stored(ask)).toBe(before)
    if (edit) await app.button(edit).click()
    await type(app, wrong)
    const look = record && (await loseAnswerAndHold(app, endpoint, record))
    await app.button(button).click()
    await told(app, record ? OFFLINE : '保存成功')
    // The page was told of a broken connection, and yet the wrong value is in the record.
    expect(await stored(ask)).toBe(wrong)

    // Typed while the record is still held back. Its late arrival on the next line must not
    // overwrite the correction.
    await type(app, before)
    if (look) await look()
    else {
      await app.lose(endpoint)
      await app.button(button).click()
      await told(app, OFFLINE)
    }
    await app.button(button).click()
    const again = app.dialog.getByRole('button', { name: '重新提交' })
    // The question whether to submit again may come late or not at all. Each round answers it if
    // it is there and then reads the record, until the former value is back.
    await expect(async () => {
      if (await again.isVisible()) await again.click()
      expect(await stored(ask)).toBe(before)
    }).toPass()
  })
}

test('a new phone number is not stored with the buyer whom a colleague has entered meanwhile', async ({ app }) => {
  await app.start(ORDER)
  const ask = await colleagueOf(app)
  // `name` is split off so that the colleague's update can send the order unchanged but for the
  // buyer.
  const { name, ...order } = await preSaleOf(ask)
  await app.button('编辑预售').click()
  await input(app, '购车人手机号').fill('13912345678')
  await ask('/mngApp/carBook/update', { ...order, name: '陈望' })
  await app.button('提交').click()
  // The phone is the same on both sides of the arrow, because the colleague changed the name alone
  // and the number typed here is not yet stored.
  await expect(app.dialog).toContainText(`购车人：${name} ${order.phone} → 陈望 ${order.phone}`)
  await app.answer('知道了')
  await app.button('提交').click()
  await told(app, '编辑成功')
  // The second submit stores the name and number of this form together, so the new number never
  // stands beside 陈望.
  expect(await preSaleOf(ask)).toMatchObject({ name, phone: '13912345678' })
})

test('a photo outlives a look at the car, and so does the one that a colleague has added', async ({ app }) => {
  const [EDIT, PHOTOS] = ['pages/carMent/carInfoUpt', 'pages/carMent/footer/replenishData']
  await app.start(`${EDIT}?carId=${carId}`)
  const ask = await colleagueOf(app)
  // Paths of the photos in the OUT group, in stored order, which the last comparison relies on.
  const outside = async () =>
    (await carOf(ask)).carInfoVo.ordCarFiles!.flatMap(({ fileType, filePathVoList }) =>
      fileType === 'OUT' ? filePathVoList!.map(({ filePath }) => filePath) : [],
    )
  const before = await outside()
  await app.lose('/carInfoUpdate')
  await app.button('确定').click()
  await expect(app.dialog).toBeVisible()
  // Set between the question and its answer, so that the query following the lost save is caught.
  const look = await app.hold('/inventoryDetailQuery')
  await app.answer('确定')
  await told(app, OFFLINE)

  await tapTo(app, /^对外照片/, PHOTOS)
  const { carInfoVo: car } = await carOf(ask)
  // The record is read with `filePathVoList` objects but written with plain paths in
  // `filePathList`, so the groups are rebuilt before sending.
  const groups = car.ordCarFiles!.map(({ fileType, filePathVoList }) => ({
    fileType,
    filePathList: filePathVoList!.map(({ filePath }) => filePath),
  }))
  groups.find(({ fileType }) => fileType === 'OUT')!.filePathList.push('pictures/car-5.webp')
  await ask('/mng/inventory/carInfoUpdate', { ...car, qeltFileDtoList: groups })
  // Only now does the page receive the car, already with the colleague's photo in it.
  await look()
  await pickFiles(app.button('添加图片'), photo(6))
  // Two more than before: the colleague's car-5 and the car-6 picked here.
  await expect(app.button('查看图片')).toHaveCount(before.length + 2)
  await backTo(app, EDIT)
  await app.button('确定').click()
  await app.answer('确定')
  await told(app, '修改成功')
  expect(await outside()).toEqual([...before, 'pictures/car-5.webp', expect.stringContaining('car-6')])
})

test('a new VIN outlives a failed save, though the order then names it with null', async ({ app }) => {
  const detail = `/detailNew/${GROUP.shortVin}`
  let answers = 0
  await app.page.route(
    ({ pathname }) => pathname.endsWith(detail),
    async (route) => {
      const { data } = await (await route.fetch()).json()
      // The counter gives each answer another picture address, `?at=0`, then `?at=1`, so no two
      // are equal, and the null must not clear the field.
      const more = { newVinNo: null, carPic: `/pictures/car-1.webp?at=${answers++}` }
      const carInfoList = data.carInfoList.map((car: object) => ({ ...car, ...more }))
      await route.fulfill({ json: success({ ...data, carInfoList }) })
    },
  )
  await app.start(`pages/carGroupBuying/carInfo/updateVin?carCtrlOrdNo=${GROUP.shortVin}`)
  await input(app, '修改后VIN码').first().fill('LMC3A8B26N0345142')
  await app.lose('/editVin')
  await app.button('提交').click()
  await told(app, OFFLINE)
  // Submitted again without typing, so success depends on the form having kept the VIN.
  await app.button('提交').click()
  await told(app, '修改成功')
  const ask = await colleagueOf(app)
  const { carInfoList } = await ask<{ carInfoList: { vinNo: string }[] }>(`/mng/carCtrlPurc${detail}`)
  // `vinNo` is not among the fields replaced above, so it shows what was really stored.
  expect(carInfoList[0]!.vinNo).toBe('LMC3A8B26N0345142')
})
