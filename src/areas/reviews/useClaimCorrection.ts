import { computed, nextTick, shallowRef, watch } from 'vue'
import type { MaintenanceClaim, MaintenanceFeeGroup, MaintenanceFeeItem } from '@/api/reviews/maintenanceClaims'
import { feesIn } from '@/areas/audit/amounts'
import { isDecided, purcCheckLink, saveClaim, type Correction, type DecisionGiven } from '@/areas/audit/decisions'
import { useTaskEditor } from '@/areas/audit/useAuditTask'
import { lookAt, told } from '@/composables/pageRecords'
import { useAction } from '@/composables/useAction'
import { confirm, openDialog, Reported, withMask } from '@/platform/messages'
import { onBackPress, route, usePage } from '@/platform/page'
import type { FormTemplateField } from '@/utils/formTemplate'
import { readList } from '@/utils/json'
import { money } from '@/utils/money'
import { throttle } from '@/utils/tapGuards'
import { edited, feeGroupsOf, isAdded, itemsOf, itemToAdd, itemToEdit } from './feeGroups'
import { lacksChanges, renewed, sameGroups, withItem, withoutItem } from './feeGroups'
import type { FeeItemOpening } from './feeItemTemplate'

const EDITOR = 'pages/procurementPayment/components/carFeeHost/addChargeItem'

type Groups = MaintenanceFeeGroup[]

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
  /** What the node lets him fill in, by the last answer that told. */
  let template: FormTemplateField<MaintenanceFeeItem>[] = []
  const changed = () => !sameGroups(groups.value, stored.value, template)
  /** The last save has had no answer. */
  let inDoubt = false
  /** How often somebody else was found to have changed the claim. */
  let news = 0

  const mayDrop = (deed: string) => !changed() || confirm(`${deed}后将丢失已修改的费用项，确定${deed}吗？`)

  async function askBeforeLeaving() {
    if (await mayDrop('返回')) page.back()
  }
  onBackPress(() => {
    if (changed()) void askBeforeLeaving()
    return changed()
  })

  watch(claim, (loaded) => {
    const fresh = feeGroupsOf(loaded)
    if (loaded.carAssessResult === 'TO_AUDIT') {
      const isRead = sameGroups(fresh, stored.value, template)
      // After a lost answer it may be what was sent.
      const mine = isRead ? groups.value : asOwn(groups.value)
      const known = isRead ? stored.value : mine
      if (isRead || sameGroups(fresh, known, template)) {
        // A slow answer must not take away what was changed in the meantime.
        groups.value = renewed(mine, known, fresh, template)
        stored.value = renewed(known, known, fresh, template)
        return
      }
      if (changed() || !page.shown) tellOf(fresh)
    }
    groups.value = stored.value = fresh
  })

  /** Both can't be kept: a fee that a colleague has added would vanish, or be paid twice. */
  function tellOf(fresh: Groups) {
    news++
    const [before, now] = [stored.value, fresh].map((of) => money(feesIn(of)))
    const isUnsaved = lacksChanges(fresh, groups.value, stored.value, template)
    const lines = [before !== now && `金额：${before} → ${now}`, isUnsaved && '您修改的费用项未保存，请重新修改']
    const content = [...lines, '请核对后再操作'].filter(Boolean).join('\n')
    void openDialog({ title: '整备费用已变化', content, showCancel: false, confirmText: '知道了' })
  }

  const correction: Correction = {
    get amount() {
      return feesIn(groups.value)
    },
    async check() {
      const known = news
      // Its template names fields in which the claim may have changed.
      if (!task.node.data) await told(task.node.read)
      const answer = await told(() => lookAt(task.load))
      // The record comes down as a property.
      await nextTick()
      if (news !== known) throw new Reported()
      inDoubt &&= !answer
      if (inDoubt && !(await confirm('费用项的修改可能已保存，是否重新保存？'))) throw new Reported()
    },
    async save() {
      if (!changed()) return
      const sent = groups.value
      inDoubt = true
      await saveClaim(task.reference?.ordTaskId, { ...claim(), feeApplyRecInfoRspVoList: sent })
      inDoubt = false
      groups.value = stored.value = asOwn(sent)
    },
  }

  const task = useTaskEditor<MaintenanceClaim>({
    async mayReload(cause) {
      if (cause === 'return' || !(await mayDrop('刷新'))) return false
      groups.value = stored.value
      return true
    },
    mayPassOn: mayDrop,
    decide: (flag, { reference }) => page.open(purcCheckLink(flag, reference), { correction } satisfies DecisionGiven),
  })

  const nodeTemplate = () => readList<FormTemplateField<MaintenanceFeeItem>>(task.node.data?.fieldPerms).filter(Boolean)
  watch(nodeTemplate, (told) => told.length && (template = told), { immediate: true })

  /** Only a decision saves what was changed. */
  const editable = computed(() => {
    const { shown } = task
    const mayDecide = shown && !shown.copied && !shown.inBatch && !isDecided(shown.reference)
    return !!mayDecide && claim().carAssessResult === 'TO_AUDIT'
  })

  async function enter(opening: FeeItemOpening, query = {}) {
    const known = news
    const given = { ...opening, readOnly: !editable.value }
    const item = await page.open<MaintenanceFeeItem>(route(EDITOR, query), given)
    if (item && news === known) groups.value = withItem(groups.value, edited(groups.value, opening.data, item))
  }

  /** After a failed save the claim is asked anew, and an added item may have become its own. */
  const settled = () => told(task.load.read)

  const edit = useAction(
    async (carIndex: number, feeIndex: number) => {
      await settled()
      const item = () => itemToEdit(groups.value, carIndex, feeIndex)
      const query = { carAssessResult: claim().carAssessResult, isMerge: page.query.isMerge }
      if (isAdded(item())) return enter({ data: item() }, query)
      if (await withMask('', task.node.reload)) await enter({ data: item(), formTemp: nodeTemplate() }, query)
    },
    { onlyReads: true },
  )

  return {
    groups,
    editable,
    mayAdd: computed(
      () => editable.value && !!task.node.data?.permissions?.some((one) => one?.key === 'addFee' && one.isShow),
    ),
    add: (carIndex: number) => enter({ data: itemToAdd(groups.value[carIndex]!) }),
    edit: edit.run,
    // Nothing is asked, and the next row moves in under the second tap of a double tap.
    remove: throttle(async (carIndex: number, feeIndex: number) => {
      await settled()
      groups.value = withoutItem(groups.value, carIndex, feeIndex)
    }, 400),
  }
}
