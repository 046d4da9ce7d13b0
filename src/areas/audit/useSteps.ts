import { computed, watch } from 'vue'
import type { BatchItem } from '@/api/audit/decisions'
import { queryflowTaskStatus, type AuditTaskRow } from '@/api/audit/tasks'
import { taskResults } from '@/codes/audit'
import { useLoad, type Load } from '@/composables/useLoad'
import { refuse, Reported } from '@/platform/messages'
import { isFilled } from '@/utils/blanks'
import { money } from '@/utils/money'
import { maskVin } from '@/utils/numbers'
import { quietly } from '@/utils/request'
import { totalOf } from './amounts'
import { getAuditParams, NoAuditTask } from './auditParams'
import { beginStep, endSteps, isDecided, type Correction } from './decisions'
import type { Decision } from './taskActions'
import { useProcessGroups } from './useProcessGroups'

/** The row of a task in the user's lists; nothing once it stands in none. */
type Step = Partial<AuditTaskRow> | undefined

async function stepOf({ flowTaskId = '' }: BatchItem, known: Step): Promise<Step> {
  if (waits(known) && (await queryflowTaskStatus({ flowTaskId }))?.ordTaskStatus === 'P') return known
  try {
    return await getAuditParams({ flowTaskId })
  } catch (error) {
    if (!(error instanceof NoAuditTask)) throw error
  }
}

const waits = (step: Step) => step?.type === 'P'
const stateOf = (step: Step) =>
  waits(step) ? '待审核' : step?.type === 'F' ? taskResults.text(step.carAssessResult) : '不再由您处理'

/** The user's steps of the tasks that a screen decides or passes on. */
export function useSteps(tasks: BatchItem[], correction?: Correction) {
  let known: Step[] = []
  const load: Load<Step[]> = useLoad(async () => {
    known = await quietly(() => Promise.all(tasks.map((task, at) => stepOf(task, known[at]))))
    // What is decided at this amount must still be due at it.
    if (load.data && known.every(waits) && !(await amount.look()) && !amount.reason) throw new Reported()
    return known
  })
  const amount =
    correction?.held ??
    useLoad(
      async () => {
        const rows = known.filter((step) => !!step)
        // The sum of a part would pass for the whole.
        return rows.length === tasks.length ? quietly(() => totalOf(rows)) : undefined
      },
      { subject: () => !!load.data },
    )
  watch(
    () => load.data,
    (now, before) =>
      tasks.forEach((task, at) => {
        const hasEnded = now?.[at]?.type === 'F'
        if (waits(now?.[at])) beginStep(task)
        else if (hasEnded || waits(before?.[at])) endSteps([task], !hasEnded)
      }),
  )

  const seen = (steps: Step[] = []): Record<string, string> => ({
    ...(tasks.length > 1 ? { 待审核任务: `${steps.filter(waits).length}项` } : { 审核状态: stateOf(steps[0]) }),
    ...(isFilled(amount.data) && { 金额: money(amount.data) }),
  })

  /** The steps have ended with this decision. After a pass the flow may go on. */
  const endedWith = (auditFlag: string | undefined) => (steps: Step[]) =>
    steps.every(
      (step) =>
        step?.type === 'F' &&
        (step.carAssessResult === auditFlag || (auditFlag === 'S' && step.carAssessResult === 'TO_AUDIT')),
    )

  /** Whoever has read that it is over can't send all the same. */
  const check = () => tasks.some(isDecided) && refuse(`${tasks.length > 1 ? '部分' : ''}任务已不再由您处理，本次未提交`)

  const groups = useProcessGroups()
  const subject = computed(() => {
    const rows = load.data?.filter((step) => !!step) ?? []
    const kinds = [...new Set(rows.map((row) => groups.nameOf(row.ordTaskType)))].filter(Boolean).join('、')
    if (tasks.length > 1) return { what: `共${tasks.length}项`, on: kinds }
    const [{ carModel, vinNo, startUserName } = {} as Partial<AuditTaskRow>] = rows
    return { what: kinds, on: [carModel || startUserName, maskVin(vinNo)].filter(Boolean).join('　') }
  })

  /** For the line above the opinion. */
  const about = (deed: Partial<Decision> | undefined) => ({
    ...deed,
    ...subject.value,
    amount: correction?.amount ?? amount.data,
  })

  return { load, seen, endedWith, check, about }
}
