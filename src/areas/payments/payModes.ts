import { payConfigQuery, qryCompConfigInfo } from '@/api/payments/paying'
import type { Option } from '@/codes/codeTable'
import { BY_BANK, BY_E_ACCOUNT, BY_HAND } from '@/codes/payments'
import { ignoreReported } from '@/platform/messages'

/** What decides the pay modes of an order. */
export interface ModeQuestion {
  /** All three are offered, whatever the company has configured. */
  fixed: boolean
  carOrderNo?: string
  jrnType?: string
  purcTyp?: string
  /** As the order starts, not as the user has chosen it. */
  payMode?: string
  ownerAccProperty?: string
}

export const HAND_OPTION: Option = { value: BY_HAND, label: '人工付款' }
export const BANK_OPTION: Option = { value: BY_BANK, label: '银企直联付款' }
const E_ACCOUNT_OPTION: Option = { value: BY_E_ACCOUNT, label: '电子账户支付' }

const fixedModes = [{ value: BY_BANK, label: '银企直连付款' }, E_ACCOUNT_OPTION, HAND_OPTION]
const configuredModes = new Map([
  ['ELEC_PAY', E_ACCOUNT_OPTION],
  ['OFFLINE_PAY', HAND_OPTION],
  ['WPQ_PAY', BANK_OPTION],
])

/** A mode as its option names it. */
export const modeText = (payMode: string | undefined, fixed: boolean) =>
  (fixed ? fixedModes : [...configuredModes.values()]).find(({ value }) => value === payMode)?.label

async function askConfigured({ carOrderNo, jrnType, payMode, purcTyp }: ModeQuestion) {
  const answer = await payConfigQuery({ carOrderNo, payforType: jrnType })
  const modes = (answer?.compPayConfigs ?? []).flatMap((config) => configuredModes.get(config) ?? [])
  // Only the company's own purchase may leave the e-account once it is set to it.
  return payMode === BY_E_ACCOUNT && purcTyp !== '03' ? modes.filter((mode) => mode === E_ACCOUNT_OPTION) : modes
}

/** The modes in the order in which they are offered. */
export async function askPayModes(question: ModeQuestion): Promise<Option[]> {
  const modes = question.fixed ? fixedModes : await askConfigured(question)
  if (question.ownerAccProperty !== 'CUSTOM_PRIV' || !modes.includes(E_ACCOUNT_OPTION)) return modes
  // Where it isn't told whether the custom trade mode bars the e-account, the back end decides.
  const company = await qryCompConfigInfo({ carOrderNo: question.carOrderNo }).catch(ignoreReported)
  return company?.customModeFlag === 'N' ? modes.filter((mode) => mode !== E_ACCOUNT_OPTION) : modes
}
