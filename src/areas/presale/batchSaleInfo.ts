import type { BatchSellOrder } from '@/api/presale/batchSales'
import { purcSignMethodClass } from '@/codes/orders'
import type { Row, Sections } from '@/components/car-record-sheet/rows'
import { route } from '@/platform/route'
import { money, sumAmounts, type Amount } from '@/utils/money'

/** The contract as it was signed on paper. */
const PAPER_CONTRACT = '171'

const yuan = (amount?: Amount) => (Number(amount) ? `￥ ${amount}` : '-')
const hasPaperContract = (sale: BatchSellOrder) =>
  sale.qeltFileRespVoList?.some(({ fileType }) => fileType === PAPER_CONTRACT)

const carsSummary = ({ batchSellCarVoList: cars }: Pick<BatchSellOrder, 'batchSellCarVoList'>) =>
  cars?.length ? `共${cars.length}辆 - ${money(sumAmounts(cars.map((car) => car.sellAmt)))}` : '车辆信息完善后将展示'

export const buyerRow: Row<Pick<BatchSellOrder, 'batchSellBuyerVo'>> = {
  label: '买方信息',
  starred: true,
  to: (sale) => [route('pages/carBatchSale/detailInfo', { type: '01' }), { formData: sale }],
}

export const carsRow: Row<Pick<BatchSellOrder, 'batchSellCarVoList'>> = {
  label: '车辆信息',
  of: carsSummary,
  starred: true,
  to: ({ batchSellCarVoList }) => [route('pages/carBatchSale/carInfoList'), { batchSellCarVoList }],
}

/** The screen draws `#contract`. */
export const batchSaleInfo: Sections<BatchSellOrder> = [
  {
    title: '售车款信息',
    show: ({ batchSts }) => batchSts !== 'SELL_AUDIT_BACK',
    rows: [
      { label: '售车金额', of: (sale) => yuan(sale.totalSellPrice), bold: true },
      { label: '已到账', of: (sale) => yuan(sale.recvDoneAmt), bold: true },
    ],
  },
  {
    title: '签约信息',
    show: ({ batchSts }) => batchSts === 'SELLING' || batchSts === 'ORD_FIN',
    rows: [
      { slot: 'contract', show: (sale) => !hasPaperContract(sale) },
      { label: '合同文件', of: 'qeltFileRespVoList', fileType: PAPER_CONTRACT, as: 'files', show: hasPaperContract },
    ],
  },
  {
    rows: [
      { label: '批量出售编号', of: 'carBatchSellNo', copy: true },
      { label: '签约方式', of: 'sellSignMethod', as: purcSignMethodClass, starred: true },
    ],
  },
  {
    title: '买方信息',
    subTitle: '(用于开具发票)',
    rows: [buyerRow],
  },
  { title: '车辆信息', rows: [carsRow] },
  {
    title: '出售信息',
    rows: [
      {
        label: '出售备注',
        to: (sale) =>
          route('pages/fromH5/index', {
            val: 'SELL_REMARK_PARM',
            dis: true,
            formData: JSON.stringify(sale.ossSellRemarkFormParms ?? {}),
            carOrderNo: sale.carBatchSellNo,
          }),
      },
    ],
  },
  {
    title: '来源信息',
    rows: [
      { label: '客户来源', of: 'sellCustomerSourceName' },
      { label: '客户来源备注', of: 'sellCustomerSourceRemark' },
    ],
  },
]
