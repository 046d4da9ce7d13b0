import type { CarBookQuery } from '@/api/presale/preSales'
import { preSellStatus } from '@/codes/presale'
import type { FilterSection } from '@/components/car-filter-page/sections'
import { route, type Page } from '@/platform/page'
import type { Id } from '@/utils/request'

/** What the staff picker answers a filter with. */
export interface PickedUser {
  value: Id
  text: string
}

/** Unlike the start, 重置 leaves out those that are being cancelled. */
export const statusesAfterReset = () => ['BOOKED', 'SELLING', 'COMPLETED', 'REPLACED']

export const startCriteria = (): CarBookQuery => ({
  carBookOrdStsList: [...statusesAfterReset(), 'CANCEL_AUDIT'],
  carUsrId: '',
  carUsrName: '',
  sellerUsrId: '',
  sellerUsrName: '',
})

const chips = [...statusesAfterReset(), 'CANCELED', 'REFUNDED', 'CANCEL_AUDIT'].map((value) => ({
  value,
  label: preSellStatus.text(value),
}))

const pickUser = (type: string) => (page: Page) => page.open<PickedUser>(route('pages/preSellAdd/operList', { type }))

export const filterSections: FilterSection<CarBookQuery>[] = [
  { title: '预售状态', as: 'chips', of: 'carBookOrdStsList', from: { options: chips } },
  { title: '预售人', as: 'screen', of: ['carUsrId', 'carUsrName'], pick: pickUser('carUsrId') },
  { title: '销售员', as: 'screen', of: ['sellerUsrId', 'sellerUsrName'], pick: pickUser('sellerUsrId') },
]
