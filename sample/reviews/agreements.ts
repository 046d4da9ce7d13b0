import { daysAgo } from '../kit/time'
import { CAR, type CarName } from '../world/lot'
import { STAFF } from '../world/parties'
import { taskKind } from '../world/tasks'

const { carOrderNo } = CAR.buyInToSubmit

const smallChanges: [car: CarName, terms: string][] = [
  ['buyInInReview', '过户费用改由买方承担'],
  ['buyInReturned', '登记证补办后再行过户'],
  ['brandNew', '随车交付备用钥匙一把'],
  ['inWorkshop', '前保险杠修复费用由卖方承担'],
  ['withPartners', '交强险随车转让'],
  ['reserved', '卖方七日内处理完违章'],
  ['withoutFiles', '保养手册于月底前补交'],
]

export const startPurchaseAgreement = taskKind('70', {
  replContFlag: 'Y',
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
})
