import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { getHpChartInfo, type ChartPoint, type ChartQuery } from '@/api/dashboard/figures'
import type { ChartData } from '@/components/car-chart/chartData'
import type { LoadState } from '@/composables/useLoad'
import { ignoreReported, toast } from '@/platform/messages'

type Subject = Pick<ChartQuery, 'deptId' | 'carUsrId'>

export interface ChartPlan {
  ask(): Pick<ChartQuery, 'reportCode' | 'dataScope'>
  /** Runs again when anything that it reads changes. `asked` is what these points answer, which may be a former window. */
  build(points: ChartPoint[], asked: ChartQuery): ChartData | undefined
}

function keptChart(plan: ChartPlan) {
  const kept = shallowRef<{ points: ChartPoint[]; asked: ChartQuery }>()
  const state = ref<LoadState>('loading')
  let newest: ChartQuery | undefined

  async function send(asked: ChartQuery) {
    if (asked !== newest) return
    try {
      const points = (await getHpChartInfo(asked))?.result?.dataList?.homepage_report?.list
      if (asked !== newest) return
      if (Array.isArray(points)) kept.value = { points, asked }
      else toast('暂无数据')
      state.value = 'ready'
    } catch (error) {
      if (asked === newest) state.value = 'failed'
      ignoreReported(error)
    }
  }

  return {
    data: computed(() => kept.value && plan.build(kept.value.points, kept.value.asked)),
    state,
    /** From now on no earlier answer counts. The returned function sends the question. */
    queue(subject: Subject) {
      const asked = (newest = { ...plan.ask(), ...subject })
      state.value = 'loading'
      return () => send(asked)
    },
    forget() {
      kept.value = newest = undefined
      state.value = 'loading'
    },
  }
}

/**
 * The charts of one department or salesman, asked one after the other; a failure costs only its own.
 * Another subject starts empty, and nothing is asked while there is none.
 * Draw each as `<car-chart v-bind="charts.of.name" />`.
 */
export function useCharts<Name extends string>(subject: () => Subject | undefined, plans: Record<Name, ChartPlan>) {
  const names = Object.keys(plans) as Name[]
  const charts = new Map(names.map((name) => [name, keptChart(plans[name])]))
  const forget = () => charts.forEach((chart) => chart.forget())

  async function load(...wanted: Name[]) {
    const whose = subject()
    if (whose) for (const send of wanted.map((name) => charts.get(name)!.queue(whose))) await send()
  }

  watch(
    () => JSON.stringify(subject()),
    () => {
      forget()
      void load(...names)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(forget)

  const shown = [...charts].map(([name, { data, state }]) => [
    name,
    reactive({ data, state, onRetry: () => load(name) }),
  ])
  return { load, of: Object.fromEntries(shown) as Record<Name, ShownChart> }
}

interface ShownChart {
  data: ChartData | undefined
  state: LoadState
  onRetry(): Promise<void>
}
