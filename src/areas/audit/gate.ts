import { queryFlowProDefId } from '@/api/audit/gate'
import type { FormValues } from '@/api/forms'
import { told } from '@/composables/pageRecords'
import { ignoreReported, refuse, toast } from '@/platform/messages'
import { route, type Page } from '@/platform/page'
import { quietly, type Id } from '@/utils/request'

/** The car or order that a change is about. */
interface Changed {
  carOrderNo?: string
  carId?: Id
  carPositionId?: Id
  inventoryLocation?: string
  /** For a change of an order's remark: its present values. */
  remark?: FormValues | null
}

interface Screens {
  edit(changed: Changed): string
  /** Gets the flow's ids added. */
  running(changed: Changed): string
}

const remarkScreens = (val: string): Screens => ({
  edit: ({ carOrderNo, remark }) =>
    route('pages/fromH5/index', { val, formData: JSON.stringify(remark ?? {}), update: true, carOrderNo }),
  running: () => route('pages/fromH5/auditRemark', { val, dis: true }),
})

const screens = {
  '130': {
    edit: ({ carId, carOrderNo, carPositionId, inventoryLocation }) =>
      route('pages/carMent/footer/inventSts', {
        carId,
        carOrderNo,
        carPositionId: carPositionId ?? '',
        inventoryLocation: inventoryLocation ?? '',
      }),
    running: () => route('pages/carMent/footer/inventStsReview'),
  },
  '140': {
    edit: ({ carId, carOrderNo }) => route('pages/carMent/footer/priceSign', { carId, carOrderNo }),
    running: ({ carId }) => route('pages/common/auditDetail/index', { carId }),
  },
  '350': remarkScreens('PURC_REMARK_PARM'),
  '360': remarkScreens('SELL_REMARK_PARM'),
} satisfies Record<string, Screens>

/** The task types of the changes that can't be made again while they wait for approval. */
export type GatedType = keyof typeof screens

interface Flow {
  procInsId?: string
  ordTaskId?: Id
}

/** Of the change that waits for approval, if one does. */
async function runningFlow(ordTaskType: GatedType, { carOrderNo }: Changed): Promise<Flow | undefined> {
  const { isEnd, procInsId, ordTaskId } = (await queryFlowProDefId({ carOrderNo, ordTaskType })) ?? {}
  return (isEnd ?? true) ? undefined : { procInsId, ordTaskId }
}

async function runningScreen(type: GatedType, changed: Changed) {
  const flow = await runningFlow(type, changed)
  return flow && route(screens[type].running(changed), { ...flow })
}

/** Before an edit: opens its form, or the change that is still waiting. */
export async function openChange(page: Pick<Page, 'open'>, type: GatedType, changed: Changed) {
  void page.open((await runningScreen(type, changed)) ?? screens[type].edit(changed))
}

/**
 * At each submit: a change that already waits is shown in place of sending. It takes the form's place if it holds what
 * was typed, as after a submit whose answer was lost.
 */
export async function stopIfWaiting(
  page: Pick<Page, 'open' | 'redirect'>,
  type: GatedType,
  changed: Changed,
  holdsTyped: (flow: Flow) => Promise<boolean>,
) {
  const flow = (await told(() => quietly(() => runningFlow(type, changed))))?.state
  if (!flow) return
  const running = route(screens[type].running(changed), { ...flow })
  if (await holdsTyped(flow).catch(ignoreReported)) page.redirect(running)
  else void page.open(running)
  refuse('已有变更正在审批，本次未提交')
}

/** After an accepted submit: the waiting change takes the form's place, or the form goes back. */
export async function leaveSubmitted(page: Pick<Page, 'redirect' | 'back'>, type: GatedType, changed: Changed) {
  // A form that stayed open would be sent again. Should a flow run, the next `openChange` finds it.
  const running = await runningScreen(type, changed).catch(ignoreReported)
  if (running) return page.redirect(running)
  toast('提交成功')
  page.back()
}
