import { computed, shallowRef, watch } from 'vue'
import { qryCurrentNodeData } from '@/api/audit/flows'
import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { purcCheckLink, type DecisionGiven } from '@/areas/audit/decisions'
import { useTaskEditor } from '@/areas/audit/useAuditTask'
import { useAction } from '@/composables/useAction'
import { confirm, withMask } from '@/platform/messages'
import { onBackPress, route, usePage } from '@/platform/page'
import type { FormTemplateField } from '@/utils/formTemplate'
import { readList } from '@/utils/json'
import { throttle } from '@/utils/tapGuards'
import { differ, feeGroupsOf, isAdded, itemToAdd, itemToEdit, withItem, withoutItem } from './feeGroups'
import type { FeeItemOpening } from './feeItemTemplate'

const EDITOR = 'pages/procurementPayment/components/carFeeHost/addChargeItem'

/** The fee groups of a maintenance claim as its approver changes them. The changes are saved with the decision. */
export function useClaimCorrection(claim: () => MaintenanceClaim) {
  const page = usePage<'isMerge'>()
  const groups = shallowRef(feeGroupsOf(claim()))
  /** What the back end holds; unknown after a save without an answer. */
  const stored = shallowRef<MaintenanceFeeGroup[] | undefined>(groups.value)
  const changed = () => !stored.value || differ(groups.value, stored.value)

  const mayDrop = (deed: string) => !changed() || confirm(`${deed}后将丢失已修改的费用项，确定${deed}吗？`)

  async function askBeforeLeaving() {
    if (await mayDrop('返回')) page.back()
  }
  onBackPress(() => {
    if (changed()) void askBeforeLeaving()
    return changed()
  })

  let givenUp: MaintenanceFeeGroup[] | undefined
  // A slow answer, or that of a 重试, must not take away what was changed in the meantime.
  watch(claim, (loaded) => {
    const keeps = changed() && groups.value !== givenUp && loaded.carAssessResult === 'TO_AUDIT'
    stored.value = feeGroupsOf(loaded)
    if (!keeps) groups.value = stored.value
  })

  let deciding = false
  const task = useTaskEditor<MaintenanceClaim>({
    async mayReload(cause) {
      const afterDecision = deciding
      deciding = false
      // A decision whose answer was lost may have gone through.
      if (cause === 'return') return afterDecision && !changed()
      if (!(await mayDrop('刷新'))) return false
      givenUp = groups.value
      return true
    },
    mayPassOn: mayDrop,
    decide(flag, { reference, record }) {
      const sent = groups.value
      const correction: DecisionGiven = {
        claim: { ...record, feeApplyRecInfoRspVoList: sent },
        saving: () => (stored.value = undefined),
        saved: () => (stored.value = sent),
      }
      deciding = true
      return page.open(purcCheckLink(flag, reference), changed() ? correction : undefined)
    },
  })

  async function enter(opening: FeeItemOpening, query = {}) {
    const item = await page.open<MaintenanceFeeItem>(route(EDITOR, query), opening)
    if (item) groups.value = withItem(groups.value, item)
  }

  const edit = useAction(
    async (carIndex: number, feeIndex: number) => {
      const { carAssessResult, procInsId = '' } = claim()
      const data = itemToEdit(groups.value, carIndex, feeIndex)
      const query = { carAssessResult, isMerge: page.query.isMerge }
      if (isAdded(data)) return enter({ data }, query)
      const node = await withMask('', () => qryCurrentNodeData({ procInsId }))
      await enter({ data, formTemp: readList<FormTemplateField>(node?.fieldPerms).filter(Boolean) }, query)
    },
    { onlyReads: true },
  )

  const editable = computed(() => claim().carAssessResult !== 'S' && page.query.isMerge !== 'Y')
  return {
    groups,
    editable,
    mayAdd: computed(() => editable.value && !!task.permissions?.some((one) => one?.key === 'addFee' && one.isShow)),
    add: (carIndex: number) => enter({ data: itemToAdd(groups.value[carIndex]!) }),
    edit: edit.run,
    // Nothing is asked, and the next row moves in under the second tap of a double tap.
    remove: throttle((carIndex: number, feeIndex: number) => {
      groups.value = withoutItem(groups.value, carIndex, feeIndex)
    }, 400),
  }
}
