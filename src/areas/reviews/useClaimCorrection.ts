import { computed, nextTick, shallowRef, watch } from 'vue'
import { qryCurrentNodeData } from '@/api/audit/flows'
import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { feesIn } from '@/areas/audit/amounts'
import { isDecided, purcCheckLink, saveClaim, type Correction, type DecisionGiven } from '@/areas/audit/decisions'
import { useTaskEditor } from '@/areas/audit/useAuditTask'
import { useAction } from '@/composables/useAction'
import { confirm, refuse, withMask } from '@/platform/messages'
import { onBackPress, route, usePage } from '@/platform/page'
import type { FormTemplateField } from '@/utils/formTemplate'
import { readList } from '@/utils/json'
import { toCents } from '@/utils/money'
import { NO_CONNECTION } from '@/utils/request'
import { throttle } from '@/utils/tapGuards'
import { differ, feeGroupsOf, isAdded, itemsOf, itemToAdd, itemToEdit, withItem, withoutItem } from './feeGroups'
import type { FeeItemOpening } from './feeItemTemplate'

const EDITOR = 'pages/procurementPayment/components/carFeeHost/addChargeItem'

type Groups = MaintenanceFeeGroup[]

const itemKeys = (groups: Groups) =>
  groups.flatMap((group) =>
    itemsOf(group).map(({ feeName, feeAmount }) => JSON.stringify([group.mtCompNm, feeName, toCents(feeAmount)])),
  )

/** The claim has got the items that were added: no earlier state of it had as many. */
function holdsAdded(held: Groups, sent: Groups) {
  const left = itemKeys(held)
  const isThere = (key: string) => left.includes(key) && left.splice(left.indexOf(key), 1)
  return sent.flatMap(itemsOf).some(isAdded) && itemKeys(sent).every(isThere)
}

/** Once saved, added items are the claim's own. */
const asOwn = (groups: Groups): Groups =>
  groups.map(({ type: _type, ...group }) => ({
    ...group,
    expFeeItemVos: itemsOf(group).map(({ type: _added, carIndex: _group, feeIndex: _place, ...item }) => item),
  }))

/** The fee groups of a maintenance claim as its approver changes them. The changes are saved with the decision. */
export function useClaimCorrection(claim: () => MaintenanceClaim) {
  const page = usePage<'isMerge'>()
  const groups = shallowRef(feeGroupsOf(claim()))
  const stored = shallowRef(groups.value)
  const changed = () => differ(groups.value, stored.value)
  /** Sent without a success: the back end may hold it all the same. */
  let inDoubt: Groups | undefined

  const mayDrop = (deed: string) => !changed() || confirm(`${deed}后将丢失已修改的费用项，确定${deed}吗？`)

  async function askBeforeLeaving() {
    if (await mayDrop('返回')) page.back()
  }
  onBackPress(() => {
    if (changed()) void askBeforeLeaving()
    return changed()
  })

  let givenUp: Groups | undefined
  // A slow answer, or that of a 重试, must not take away what was changed in the meantime.
  watch(claim, (loaded) => {
    const held = feeGroupsOf(loaded)
    const isSaved = !!inDoubt && holdsAdded(held, inDoubt)
    if (isSaved) inDoubt = undefined
    const keeps = changed() && !isSaved && groups.value !== givenUp && loaded.carAssessResult === 'TO_AUDIT'
    stored.value = held
    if (!keeps) groups.value = held
  })

  async function look() {
    const isFresh = await task.load.look()
    // The record comes down as a property.
    await nextTick()
    if (isFresh) inDoubt = undefined
    return isFresh
  }

  /** Or an added item would be added twice. */
  async function settleDoubt() {
    if (inDoubt && !(await look())) refuse(task.load.reason || NO_CONNECTION)
  }

  const correction: Correction = {
    get amount() {
      return feesIn(groups.value)
    },
    held: {
      get data() {
        return inDoubt ? undefined : feesIn(stored.value)
      },
      get reason() {
        return task.load.reason
      },
      look,
    },
    save,
  }

  async function save() {
    await settleDoubt()
    if (!changed()) return
    const sent = (inDoubt = groups.value)
    await saveClaim(task.reference?.ordTaskId, { ...claim(), feeApplyRecInfoRspVoList: sent })
    inDoubt = undefined
    groups.value = stored.value = asOwn(sent)
  }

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
    decide(flag, { reference }) {
      deciding = true
      return page.open(purcCheckLink(flag, reference), { correction } satisfies DecisionGiven)
    },
  })

  /** Only a decision saves what was changed. */
  const editable = computed(() => {
    const { shown } = task
    const mayDecide = shown && !shown.copied && !shown.inBatch && !isDecided(shown.reference)
    return !!mayDecide && claim().carAssessResult === 'TO_AUDIT'
  })

  async function enter(opening: FeeItemOpening, query = {}) {
    await settleDoubt()
    const given = { ...opening, readOnly: !editable.value }
    const item = await page.open<MaintenanceFeeItem>(route(EDITOR, query), given)
    if (item) groups.value = withItem(groups.value, item)
  }

  const edit = useAction(
    async (carIndex: number, feeIndex: number) => {
      const { carAssessResult, procInsId = '' } = claim()
      const data = itemToEdit(groups.value, carIndex, feeIndex)
      const query = { carAssessResult, isMerge: page.query.isMerge }
      if (isAdded(data)) return enter({ data }, query)
      const node = await withMask('', () => qryCurrentNodeData({ procInsId }))
      await enter(
        { data, formTemp: readList<FormTemplateField<MaintenanceFeeItem>>(node?.fieldPerms).filter(Boolean) },
        query,
      )
    },
    { onlyReads: true },
  )

  return {
    groups,
    editable,
    mayAdd: computed(() => editable.value && !!task.permissions?.some((one) => one?.key === 'addFee' && one.isShow)),
    add: (carIndex: number) => enter({ data: itemToAdd(groups.value[carIndex]!) }),
    edit: edit.run,
    // Nothing is asked, and the next row moves in under the second tap of a double tap.
    remove: throttle(async (carIndex: number, feeIndex: number) => {
      await settleDoubt()
      groups.value = withoutItem(groups.value, carIndex, feeIndex)
    }, 400),
  }
}
