/*
 * Builds the company's catalogue of fee items and of ways to pay and collect as constants. A small
 * factory makes the bare record, a second one adds direction, profit flag and expense group, and
 * the results are named in one object. That object is also flattened into a list, which the dues
 * search by id when they book a payment.
 */
import type { CompFee } from '@/api/lookups'

export interface FeeItem extends CompFee {
  /**
   * Set on the two transfer items only, the cost and the income.
   */
  feeCode?: string
  /** Booked by the system; nobody chooses it. */
  system?: boolean
  /** Old entries hold it; new ones are not offered it. */
  retired?: boolean
}

/**
 * The order counts: `mode` takes the position plus one as `catalogId`, so CAR_FEE is 1 and
 * COLLECTION_FEE is 4.
 */
const catalogues = ['CAR_FEE', 'DAILY_FEE', 'PAY_FEE', 'COLLECTION_FEE']
/**
 * The order of the keys gives `expenseGroupId`: NOT_GROUP is 1, REVENUE_POINT is 6. A group put in
 * between renumbers those after it.
 */
const groups = {
  NOT_GROUP: '未分组',
  CAR_MAINTENCE: '车辆整备',
  PURC_RELATE: '采购相关',
  SELL_RELATE: '销售相关',
  AFTER_SALE_RELATE: '售后相关',
  REVENUE_POINT: '收入返点',
}

const mode = (catalogTyp: string, id: number, feeNm: string): FeeItem => ({
  id,
  feeNm,
  catalogTyp,
  catalogId: catalogues.indexOf(catalogTyp) + 1,
})

/**
 * `more` is spread last, so it can replace a default, as `bond` does with `notInProfit`. `repair`
 * comes out with `catalogId` 1, `feeTyp` PAY and `expenseGroupId` 2.
 */
const itemOf =
  (catalogTyp: string, feeTyp: string) =>
  (id: number, feeNm: string, group: keyof typeof groups = 'NOT_GROUP', more?: Partial<FeeItem>): FeeItem => ({
    ...mode(catalogTyp, id, feeNm),
    feeTyp,
    notInProfit: 'N',
    expenseGroup: group,
    expenseGroupId: Object.keys(groups).indexOf(group) + 1,
    expenseGroupName: groups[group],
    ...more,
  })
const carCost = itemOf('CAR_FEE', 'PAY')
const carIncome = itemOf('CAR_FEE', 'INCOME')
const dailyCost = itemOf('DAILY_FEE', 'PAY')
const dailyIncome = itemOf('DAILY_FEE', 'INCOME')

/** The forms that an income of some items must be detailed in. */
export const DETAIL_FORM = { rebate: '31', unreadable: '32' }

/** The company's catalogue: its fee items, and its ways to pay and to collect. */
export const FEE = {
  purchase: carCost(201, '购车款', 'PURC_RELATE', { system: true }),
  repair: carCost(202, '维修保养费', 'CAR_MAINTENCE'),
  paint: carCost(203, '钣金喷漆费', 'CAR_MAINTENCE'),
  valet: carCost(204, '精洗美容费', 'CAR_MAINTENCE'),
  inspection: carCost(205, '检测费', 'PURC_RELATE'),
  haulage: carCost(206, '拖车物流费', 'PURC_RELATE'),
  transferCost: carCost(207, '过户服务费支出', 'SELL_RELATE', { feeCode: 'TRANSFER_SE_PAY' }),
  commission: carCost(208, '介绍佣金', 'SELL_RELATE'),
  warrantyRepair: carCost(209, '售后维修费', 'AFTER_SALE_RELATE'),
  refund: carCost(210, '客户退款', 'SELL_RELATE', { system: true }),

  sale: carIncome(221, '售车款', 'SELL_RELATE', { system: true }),
  deposit: carIncome(222, '购车定金', 'SELL_RELATE'),
  transferIncome: carIncome(223, '过户服务费收入', 'SELL_RELATE', { feeCode: 'TRANSFER_SE_IN' }),
  loanRebate: carIncome(224, '金融返点', 'REVENUE_POINT', { formId: DETAIL_FORM.rebate }),
  insuranceRebate: carIncome(225, '保险返点', 'REVENUE_POINT', { formId: DETAIL_FORM.rebate }),
  warranty: carIncome(226, '延保收入', 'AFTER_SALE_RELATE', { formId: DETAIL_FORM.unreadable }),

  rent: dailyCost(241, '场地租金'),
  utilities: dailyCost(242, '水电物业费'),
  advertising: dailyCost(243, '网络推广费'),
  office: dailyCost(244, '办公用品'),
  travel: dailyCost(245, '差旅费'),
  bond: dailyCost(246, '市场保证金', 'NOT_GROUP', { notInProfit: 'Y' }),
  retired: dailyCost(247, '报纸广告费', 'NOT_GROUP', { retired: true }),

  parking: dailyIncome(261, '车位转租'),
  agency: dailyIncome(262, '代办服务费'),

  payByBank: mode('PAY_FEE', 281, '银行转账'),
  payByWechat: mode('PAY_FEE', 282, '微信'),
  payByAlipay: mode('PAY_FEE', 283, '支付宝'),
  payInCash: mode('PAY_FEE', 284, '现金'),

  collectByBank: mode('COLLECTION_FEE', 291, '银行转账'),
  collectByPos: mode('COLLECTION_FEE', 292, 'POS刷卡'),
  collectByWechat: mode('COLLECTION_FEE', 293, '微信'),
  collectInCash: mode('COLLECTION_FEE', 294, '现金'),
}

/**
 * Holds the ways to pay and collect too; these have no `feeTyp`. The objects are the ones in
 * `FEE`, not copies.
 */
export const feeItems = Object.values(FEE)
