/*
 * Registers two kinds of review task for supplementary agreements and serves their detail. Kind 70
 * covers changed terms, kind 430 a changed purchase price. Each registration brings its seeds and
 * a function that builds the detail. Registering happens on import, so this module has to be
 * loaded before its tasks are used.
 */
import { Hono } from 'hono'
import type { AgreementReview } from '@/api/reviews/contracts'
import { daysAgo } from '../kit/time'
import { sellerOf } from '../orders/particulars'
import { contractUrl } from '../orders/sides'
import { carOf } from '../world/cars'
import { CAR, type CarName } from '../world/lot'
import { STAFF } from '../world/parties'
import { taskKind } from '../world/tasks'
import { answerDetail, created } from './headers'
import { applyPrice, priceCut, type PriceCut } from './priceCuts'

const { carOrderNo } = CAR.buyInToSubmit

/**
 * Each pair becomes one task. Their order matters, as the position sets the age.
 */
const smallChanges: [car: CarName, terms: string][] = [
  ['buyInInReview', '过户费用改由买方承担'],
  ['buyInReturned', '登记证补办后再行过户'],
  ['brandNew', '随车交付备用钥匙一把'],
  ['inWorkshop', '前保险杠修复费用由卖方承担'],
  ['withPartners', '交强险随车转让'],
  ['reserved', '卖方七日内处理完违章'],
  ['withoutFiles', '保养手册于月底前补交'],
]

taskKind('70', {
  replContFlag: 'Y',
  // The first task is two days old and the others follow at one day each, from three days for
  // buyInInReview to nine for withoutFiles. Only the first names an applicant.
  seed: () => [
    {
      bizNo: carOrderNo,
      carOrderNo,
      applicantId: STAFF.sms.userId,
      createTime: daysAgo(2, '16:20:00'),
      row: { taskSummarize: '补充协议：过户期限延长十五日' },
    },
    ...smallChanges.map(([car, terms], at) => ({
      bizNo: CAR[car].carOrderNo,
      carOrderNo: CAR[car].carOrderNo,
      createTime: daysAgo(3 + at, '11:05:00'),
      row: { taskSummarize: `补充协议：${terms}` },
    })),
  ],
  // The contract is looked up on the car at each request, so its path appears as soon as the car
  // has files.
  detail: (c, task): AgreementReview => ({
    ...created(c, task),
    // An order without files has no contract either.
    auditContractVoList: [
      { contractName: '采购合同补充协议', contractPath: carOf(c, task).ordCarFiles ? contractUrl(c) : null },
    ],
  }),
})

// The type parameter gives these tasks a change with the price before and after, which kind 70
// doesn't have.
taskKind<PriceCut>('430', {
  replContFlag: 'Y',
  seed: (c) => [priceCut(c, 'affiliated', 14, '补充协议：采购价', '1499.50')],
  decided: applyPrice,
  // Relies on task.change being set and shows both prices from it. The seller is looked up through
  // the car, and without one the seller's fields stay undefined.
  detail(c, task): AgreementReview {
    const car = carOf(c, task)
    const seller = sellerOf(c, car)
    return {
      ...created(c, task),
      terminateContractRspVo: {
        contractName: '二手车采购合同',
        contractPath: `${contractUrl(c)}?signed`,
        terminateReason: '复检发现左后翼子板有钣金，双方同意重新议价',
      },
      auditContractVoList: [{ contractName: '采购价变更补充协议', contractPath: contractUrl(c) }],
      purcPrice: task.change!.before,
      uptPurcPrice: task.change!.after,
      uptPurcPayPriceFlg: 'N',
      carSellerName: seller?.recName,
      carSellerPhone: seller?.recPhone,
      carSellerIdCardNo: seller?.recIdCardNo,
      carSellerAddress: seller?.address,
    }
  },
})

/**
 * One address serves the detail of both kinds.
 */
export default new Hono().post('/order/mngApp/replContract/detail', answerDetail)
