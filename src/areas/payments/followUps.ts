import { downloadProof } from '@/api/payments/orders'
import { stdPayDetails, yunDetail, type Payable, type PayLink } from '@/api/payments/paying'
import { BY_BANK } from '@/codes/payments'
import { useAction } from '@/composables/useAction'
import { refuse, toast } from '@/platform/messages'
import { route, usePage, type Page } from '@/platform/page'
import type { StoredFile } from '@/utils/files/attachments'

export const NO_PAY_LINK = '暂未获取到付款链接，请稍后重试'

export const TO_ONLINE_BANKING = '付款申请已提交，请到企业网银进行付款'

/** How a person uses a bank's pay link. */
export const bankLinkHints = [
  '手机扫描付款二维码后跳转银行APP进行付款',
  '手机装有银行APP,点击按钮【跳转】可直接跳转银行APP进行付款',
  '手机未装有银行APP，可复制链接到手机浏览器进行下载',
  '付款链接失效后，可点击按钮【继续付款】进行刷新',
]

export const batchLink = ({ ordNo, carOrderNo }: Payable) =>
  route('pages/paymentManagement/mergepay', { ordNo, carOrderNo })

const urlOf = (link: PayLink | null | undefined) => link?.url || refuse(NO_PAY_LINK)
export const payPageOf = (link: PayLink | null | undefined) =>
  route('pages/paymentManagement/previewFile', { src: urlOf(link) })

/** With `type` "fin" the number is a batch's `finCoreBizNo`. */
export async function askBankLink({ ordNo, type }: { ordNo?: string; type?: string }) {
  if (type !== 'fin') return yunDetail({ payMode: BY_BANK, ordNo })
  // A batch gets this number with its payment, perhaps late.
  return ordNo ? (await stdPayDetails({ ordNo }))?.wpqOrderRspVo : undefined
}

/** Gives the screen on which a reviewed payment is finished. Where there is none, the user has been told why. */
export async function continuePayment({ ordNo, payMode, finCoreBizNo }: Payable, kind?: 'batch') {
  if (payMode !== BY_BANK) return payPageOf(await yunDetail(kind ? { ordNo } : { payMode, ordNo }))
  const payment = kind ? { ordNo: finCoreBizNo, type: 'fin' } : { ordNo }
  const link = await askBankLink(payment)
  if (link?.payTradeTyp === 'C') return void toast(TO_ONLINE_BANKING)
  // There a link that is still missing can be asked for again.
  if (link?.payTradeTyp === 'P') return route('pages/paymentManagement/bankPay', payment)
  return kind ? refuse(NO_PAY_LINK) : payPageOf(link)
}

/** The action behind 继续付款. */
export function useContinuing(order: () => Payable, kind?: 'batch') {
  const page = usePage()
  return useAction(
    async () => {
      const next = await continuePayment(order(), kind)
      if (next) void page.open(next)
    },
    { onlyReads: true },
  )
}

/** Leads to the receipt of an e-account or a bank: a PDF in its viewer, anything else as a sheet of files. */
export async function proofLink({ ordNo, payMode }: Payable): Promise<[url: string, given: unknown]> {
  const proof = await downloadProof({ ordNo, payType: payMode === BY_BANK ? '07' : '03' })
  const urls = (proof?.fileUrl ?? '').split(',').filter(Boolean)
  const [url = refuse('暂无付款凭证'), another] = urls
  if (!another && url.includes('.pdf')) return [route('pages/agreement/index', { url }), undefined]
  const files = urls.map((address): StoredFile => ({ filePath: address, ossFilePathList: [address, address] }))
  return [route('pages/common/carImg'), files]
}

export const openProof = async (page: Pick<Page, 'open'>, order: Payable) => void page.open(...(await proofLink(order)))
