import { shallowRef, watch } from 'vue'
import type { BatchItem } from '@/api/audit/decisions'
import { ordAuditTaskList, type AuditTaskQuery, type AuditTaskRow } from '@/api/audit/tasks'
import { taskResults } from '@/codes/audit'
import { useLoad, type Load } from '@/composables/useLoad'
import { isFilled } from '@/utils/blanks'
import { money, type Amount } from '@/utils/money'
import { maskVin } from '@/utils/numbers'
import { quietly, rowsOf } from '@/utils/request'
import { amountOf } from './amounts'
import { endSteps, type Correction } from './decisions'
import { useProcessGroups } from './useProcessGroups'

/** Its row in the user's lists, if it stands in one, and what it is about in money. */
type Step = Partial<AuditTaskRow> & { amount?: Amount | null }

const listed = (ordTaskStatus: string, query: Partial<AuditTaskQuery>) =>
  quietly(() => ordAuditTaskList({ ordTaskStatus, ...query, pageNum: 1, pageSize: 100 }))

/** The task stands as after this decision. After a pass the flow may go on. */
const cameOf = ({ carAssessResult }: Step, auditFlag?: string) =>
  carAssessResult === auditFlag || (auditFlag === 'S' && carAssessResult === 'TO_AUDIT')

/** The user's step of a task: what a `changeOnce` that ends it needs, and the line above the opinion. */
export function useStep(flowTaskId: string | undefined, auditFlag?: string, correction?: Correction) {
  const groups = useProcessGroups()
  const of: Load<Step> = useLoad(async () => {
    if (!flowTaskId) return {}
    for (const type of ['P', 'F']) {
      const [row] = rowsOf(await listed(type, { flowTaskId }))
      // One that can't be read any more is no change. The claim that is corrected tells of its own.
      if (row) return { ...row, type, amount: correction ? undefined : ((await amountOf(row)) ?? of.data?.amount) }
    }
    return { amount: of.data?.amount }
  })
  watch(
    () => of.data?.type,
    (type) => type === 'P' || endSteps([{ flowTaskId }], !type),
  )

  return {
    guard: {
      of,
      seen: ({ type, carAssessResult, amount }: Step = {}): Record<string, string> => ({
        审核状态: type === 'P' ? '待审核' : taskResults.text(carAssessResult) || '不再由您处理',
        ...(isFilled(amount) && { 金额: money(amount) }),
      }),
      ends: true,
      mine: (step: Step) => step.type === 'F' && cameOf(step, auditFlag),
    },
    about() {
      const { ordTaskType, carModel, startUserName, vinNo, carNum, amount } = of.data ?? {}
      const car = Number(carNum) > 1 ? `${carModel ? '等' : '共'}${carNum}台车` : maskVin(vinNo)
      const on = [carModel || startUserName, car].filter(Boolean).join('　')
      return { what: groups.nameOf(ordTaskType), on, amount: correction?.amount ?? amount }
    },
  }
}

/** The same of the tasks that were ticked for a batch. Nothing is asked for them before an answer is lost. */
export function useBatchSteps(batch: BatchItem[], auditFlag?: string) {
  const groups = useProcessGroups()
  const kinds = [...new Set(batch.flatMap(({ ordTaskType }) => ordTaskType ?? []))]
  /** Those that are left to decide. */
  const tasks = shallowRef(batch)
  const among = (rows: AuditTaskRow[]) =>
    batch.filter((task) => rows.some(({ flowTaskId }) => flowTaskId === task.flowTaskId))

  return {
    tasks,
    guard: {
      /** Those that the user has decided; nothing where the list of the others is too long to tell. */
      async of() {
        const found = await listed('P', { ordTaskTypeList: kinds })
        if ((found?.totalElements ?? 0) > rowsOf(found).length) return
        const left = among(rowsOf(found))
        if (left.length) {
          tasks.value = left
          return []
        }
        // They may as well have been withdrawn.
        return among(rowsOf(await listed('F', { ordTaskTypeList: kinds })).filter((row) => cameOf(row, auditFlag)))
      },
      seen: () => ({ 待审核任务: `${tasks.value.length}项` }),
      ends: true,
      mine: (decided: BatchItem[] | undefined) => (decided ? decided.length : 'unknown'),
    },
    about: () => ({ what: `共${tasks.value.length}项`, on: kinds.map(groups.nameOf).filter(Boolean).join('、') }),
  }
}
