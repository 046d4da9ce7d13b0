import type { BankBranchItem } from '@/api/lookups'
import { toast } from '@/platform/messages'
import { route, type Page } from '@/platform/page'
import type { Id } from '@/utils/request'

interface OptionItem {
  text: string
  value: Id
  formId?: Id
  catalogId?: Id
}

export interface OptionChoice<Item extends OptionItem = OptionItem> {
  title: string
  list: readonly Item[]
}

export const BANK_AND_CITY_FIRST = '请先选择开户银行和开户行城市'

type Opener = Pick<Page, 'open'>

/** The item of `list` that the user picks on the option screen; nothing when they go back. */
export const pickOption = <Item extends OptionItem>(page: Opener, choice: OptionChoice<Item>) =>
  page.open<Item>(route('pages/common/selectPages'), choice)

/** The branch that the user picks. `city` is province and city joined by "--". */
export async function pickBankBranch(
  page: Opener,
  { bankName, city }: { bankName?: string | null; city?: string | null },
) {
  if (!bankName || !city) return void toast(BANK_AND_CITY_FIRST)
  return page.open<BankBranchItem>(route('pages/openingBank/index', { params: city, bankName }))
}
