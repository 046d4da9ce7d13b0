import { daysAgo } from '../kit/time'
import { CAR } from '../world/lot'
import { STAFF } from '../world/parties'
import { taskKind } from '../world/tasks'

const { carOrderNo } = CAR.buyInToSubmit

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
  ],
})
