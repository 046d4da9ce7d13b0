/*
 * Describes a group-purchase order in two ways: as a form put together from small field builders,
 * and as a contract section for a record sheet. In the form, ownerAccProperty and signMod decide
 * which dependent fields take part. Paper contracts are filed under FILE.contract in both, so what
 * the form uploads is what the sheet looks for.
 */
import type { CarCtrlPurcOrder } from '@/api/groupPurchase'
import { contractLink } from '@/areas/audit/links'
import { ownerAccPropertyClass } from '@/codes/cars'
import { FILE, isSigned, SIGNED, signMod } from '@/codes/groupPurchase'
import { yesOrNo } from '@/codes/stock'
import { when, type Sections } from '@/components/car-record-sheet/rows'
import { filesOf } from '@/utils/files/attachments'
import type { FormTemplateField } from '@/utils/formTemplate'
import { amount, files, is, link, only, select, storedForm, text, title } from './fields'

/**
 * reSignContractFlg is its own condition: the choice appears once the order holds Y or N, and an
 * order without the flag isn't asked.
 */
export const carCtrlPurcFormTemplate: FormTemplateField<CarCtrlPurcOrder>[] = [
  title('基础信息'),
  select('ownerAccProperty', '交易模式', ownerAccPropertyClass.options),
  text('traderName', '交易方'),
  ...only(is('ownerAccProperty', 'PRIVATE'), text('brokerName', '经纪方')),
  select('signMod', '签约方式', signMod.options, SIGNED.online),
  ...only(is('reSignContractFlg', 'Y', 'N'), select('reSignContractFlg', '是否重签全款合同', yesOrNo.options)),
  storedForm('carCtrlPurcRemarkFormParms', '采购备注', 'PURC_REMARK_PARM'),

  title('交易信息'),
  { ...link('sellerInfo', '售车人信息', '/pages/carGroupBuying/sellPerson/index'), gives: (order) => order.sellerInfo },
  { ...link('recInfoList', '收款人信息', '/pages/carGroupBuying/collPerson/collList'), gives: (order) => order },
  { ...link('carInfoList', '车辆信息', '/pages/carGroupBuying/carInfo/carList'), gives: (order) => order.carInfoList },
  amount('sumPurcPrice', '集采总价'),

  title('签约信息'),
  ...only(
    is('signMod', SIGNED.online),
    text('contractName', '电子合同'),
    storedForm('contractFormParms', '电子合同补充字段', 'LOAN_CONTRACT_PARM', 'templateCode'),
  ),
  ...only(is('signMod', SIGNED.onPaper), files(FILE.contract, '合同文件上传', 10)),
]

const PREVIEW = '19'
/**
 * Looks at the uploaded files themselves, not at the signing mode.
 */
const hasPaper = (order: CarCtrlPurcOrder) => filesOf(order.qeltFileRespVos, FILE.contract).length > 0

/**
 * The three rows exclude one another. With one paper file, hasPaper is true and just the paper row
 * stands, even on a signed order; with none, isSigned picks either the preview or the final
 * contract.
 */
export const contractInfo: Sections<CarCtrlPurcOrder> = [
  {
    title: '合同信息',
    // A record without a mode has the form's default.
    show: ({ signMod: mode = SIGNED.online }) => mode === SIGNED.online,
    rows: [
      { label: '线下合同', of: 'qeltFileRespVos', as: 'files', fileType: FILE.contract, show: hasPaper },
      when(
        (order) => !hasPaper(order),
        [
          {
            label: '电子合同预览',
            // The map may be absent, in which case contractLink is given undefined.
            to: (order) => contractLink(order.previewContractOssUrlMap?.[PREVIEW]),
            show: (order) => !isSigned(order),
          },
          { label: '电子合同', to: (order) => contractLink(order.eqbFileDownloadUrl), show: isSigned },
        ],
      ),
    ],
  },
]
