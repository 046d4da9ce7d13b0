import { computed, inject, onScopeDispose, provide, reactive, shallowRef, watch, type InjectionKey } from 'vue'
import type { AuditFlag } from '@/api/audit/decisions'
import type { AuditTaskDetail, TaskIds } from '@/api/audit/details'
import { qryCurrentNodeData, type CurrentNodeData, type OperPerm } from '@/api/audit/flows'
import type { AuditTaskRef } from '@/api/audit/tasks'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { useLoad, type Load } from '@/composables/useLoad'
import { onPullDownRefresh, onShow, route, usePage } from '@/platform/page'
import { parseRoute } from '@/platform/route'
import { failureCode } from '@/utils/request'
import { callPhone } from '@/utils/sharing'
import { getAuditParams, NoAuditTask } from './auditParams'
import { beginStep, isDecided } from './decisions'
import { flowLink } from './links'
import { allows, readPermissions, type Contact, type Decision, type Reading } from './taskActions'
import { taskRoute } from './taskTypes'

interface ShownTask<Detail> {
  reference: AuditTaskRef
  record: Detail
  /** Opened from 抄送我. */
  copied: boolean
  /** Opened from the batch list, where it is decided. */
  inBatch: boolean
  /** Passed, rejected or returned. */
  ended: boolean
}

/** What tells one screen of a task from another. */
export interface AuditScreen<Detail> {
  /** In place of `getAuditParams`. It throws `NoAuditTask` too. */
  resolve?(query: AuditTaskRef): Promise<AuditTaskRef>
  load(ids: TaskIds, reference: AuditTaskRef): Promise<Detail | null | undefined>
  /** The host. Other screens send on what is not theirs: they would show it as their own, and decide it unseen. */
  showsAgreements?: true
  /** Without it the node is not asked, and there is no 加签 or 转办. */
  permissions?: Reading
  /** Of 审核详情 in the bar, once the node has sent permissions. */
  detailIcon?: BottomBarAction['icon']
  contact?(task: ShownTask<Detail>): Contact | false | undefined
  decisions(task: ShownTask<Detail>): Decision[]
  /** Opens the decision screen: `feeCheckLink` or `purcCheckLink`. A second tap waits for its end. */
  decide(flag: AuditFlag, task: ShownTask<Detail>): unknown
  /** The button to the flow history that stands where there is nothing to decide, if any. */
  footButton(task: ShownTask<Detail>): string | false | undefined
}

/** A panel in which the approver changes the record. */
interface TaskEditor<Detail> {
  /** A new record would drop the changes. It is not asked once the task is decided. */
  mayReload(cause: 'return' | 'pull'): boolean | Promise<boolean>
  /** Before 加签 or 转办, which end beneath the task's screen and save nothing. */
  mayPassOn?(name: string): boolean | Promise<boolean>
  /** In place of the screen's own. */
  decide: AuditScreen<Detail>['decide']
}

/** The node that a task waits at. */
interface TaskNode extends Pick<CurrentNodeData, 'fieldPerms'> {
  permissions?: OperPerm[]
}

export interface AuditTask<Detail> {
  load: Load<Detail | null | undefined>
  /** Known before the record, and also when that fails. */
  reference: AuditTaskRef | undefined
  /** The back end no longer has it for this user. */
  gone: boolean
  shown: ShownTask<Detail> | undefined
  node: Load<TaskNode | undefined>
  actions: BottomBarAction[]
  editor: TaskEditor<Detail> | undefined
}

const taskKey: InjectionKey<unknown> = Symbol('audit task')

/** The task that a screen's query names, loaded at opening and at every return. Draw it in `AuditTaskPage`. */
export function useAuditTask<Detail extends AuditTaskDetail>(screen: AuditScreen<Detail>) {
  const page = usePage<keyof AuditTaskRef>()
  const reference = shallowRef<AuditTaskRef>()
  const gone = shallowRef(false)
  const editor = shallowRef<TaskEditor<Detail>>()
  beginStep(page.query)

  async function taskOfPage(): Promise<AuditTaskRef | undefined> {
    const { query, linked } = page
    // A link could name the record of one task and the step of another, which would then be decided unseen.
    const named = linked && query.type !== 'C' ? { ...query, type: undefined } : query
    try {
      return await (screen.resolve ?? getAuditParams)(named)
    } catch (error) {
      const mayNotAsk = query.ordTaskId && String(failureCode(error)) === '403'
      if (!(error instanceof NoAuditTask) && !mayNotAsk) throw error
      // Who has no step in it, such as its applicant, reads the record like a copy.
      return query.type || query.ordTaskId ? { ...query, type: 'C' } : undefined
    }
  }

  const load = useLoad(async () => {
    if (gone.value) return
    reference.value ??= await taskOfPage()
    if (!reference.value) return void (gone.value = true)
    const { ordTaskId = '', flowTaskId = '', type, msgKey } = reference.value
    const place = taskRoute(reference.value, { type, msgKey })
    if (!screen.showsAgreements && place && parseRoute(place).path !== page.path) return void page.redirect(place)
    return screen.load({ ordTaskId, flowTaskId }, reference.value)
  })

  const node: Load<TaskNode | undefined> = useLoad(async () => {
    const procInsId = load.data?.procInsId
    if (!procInsId || !screen.permissions) return
    const { operPerms, fieldPerms } = (await qryCurrentNodeData({ procInsId })) ?? {}
    return { permissions: readPermissions(operPerms) ?? node.data?.permissions, fieldPerms }
  })
  watch(() => load.data, node.reload)

  async function reload(cause: 'return' | 'pull') {
    if (!editor.value || isDecided(reference.value!) || (await editor.value.mayReload(cause))) await load.reload()
  }
  onShow(({ first }) => first || reload('return'))
  onPullDownRefresh(() => reload('pull'))

  const shown = computed(() => {
    const record = load.data
    if (!record || !reference.value) return undefined
    const ended = ['S', 'F', 'BACK'].includes(record.carAssessResult ?? '')
    const copied = reference.value.type === 'C'
    return { reference: reference.value, record, copied, inBatch: !!page.query.isMerge, ended }
  })

  function decisionsOn(task: ShownTask<Detail>): BottomBarAction[] {
    if (isDecided(task.reference)) return []
    const { flowTaskId } = task.reference
    async function passOn(type: string, name: string) {
      if (editor.value?.mayPassOn && !(await editor.value.mayPassOn(name))) return
      await page.open(route('pages/purcSellAudit/purcNextCheck', { type, flowTaskId }))
    }
    const decide = (flag: AuditFlag) => (editor.value ?? screen).decide(flag, task)
    return [
      ...screen.decisions(task).map((decision) => ({ ...decision, handleClick: () => decide(decision.flag) })),
      { id: 'plusSign', name: '加签', icon: 'man-add', handleClick: () => passOn('ADD', '加签') },
      { id: 'turnD', name: '转办', icon: 'rewind-right', handleClick: () => passOn('ENTER', '转办') },
    ]
  }

  function actionsOn(task: ShownTask<Detail>): BottomBarAction[] {
    const { record, copied, inBatch } = task
    if (copied || inBatch || record.carAssessResult !== 'TO_AUDIT') {
      const name = screen.footButton(task)
      return name ? [{ name, url: flowLink(record) }] : []
    }
    const icon = (node.data?.permissions?.length && screen.detailIcon) || 'file-text'
    const all: BottomBarAction[] = [{ id: 'detail', name: '审核详情', icon, url: flowLink(record) }]
    const contact = screen.contact?.(task)
    if (contact) all.push({ ...contact, icon: 'phone', handleClick: () => callPhone(record[contact.phone]) })
    return [...all, ...decisionsOn(task)].filter(({ id }) => allows(screen.permissions, node.data?.permissions, id))
  }

  const actions = computed(() => (shown.value ? actionsOn(shown.value) : []))
  const task = reactive({ load, reference, gone, shown, node, actions, editor }) as AuditTask<Detail>
  provide(taskKey, task)
  return task
}

/** For a panel that changes the record: gives it a say in reloads and decisions, and the task that it stands in. */
export function useTaskEditor<Detail>(editor: TaskEditor<Detail>) {
  const task = inject(taskKey) as AuditTask<Detail>
  task.editor = editor
  onScopeDispose(() => (task.editor = undefined))
  return task
}
