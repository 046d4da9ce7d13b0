import { queryFlowProDefId } from '@/api/audit/gate'
import type { FormValues } from '@/api/forms'
import { ignoreReported, toast } from '@/platform/messages'
import { route, type Page } from '@/platform/page'
import type { Id } from '@/utils/request'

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

/** The screen of the change that waits for approval, if one does. */
async function runningScreen(ordTaskType: GatedType, changed: Changed) {
  const { isEnd, procInsId, ordTaskId } =
    (await queryFlowProDefId({ carOrderNo: changed.carOrderNo, ordTaskType })) ?? {}
  if (isEnd ?? true) return
  return route(screens[ordTaskType].running(changed), { procInsId, ordTaskId })
}

/** Before an edit: opens its form, or the change that is still waiting. */
export async function openChange(page: Pick<Page, 'open'>, type: GatedType, changed: Changed) {
  void page.open((await runningScreen(type, changed)) ?? screens[type].edit(changed))
}

/** After an accepted submit: the waiting change takes the form's place, or the form goes back. */
export async function leaveSubmitted(page: Pick<Page, 'redirect' | 'back'>, type: GatedType, changed: Changed) {
  // A form that stayed open would be sent again. Should a flow run, the next `openChange` finds it.
  const running = await runningScreen(type, changed).catch(ignoreReported)
  if (running) return page.redirect(running)
  toast('提交成功')
  page.back()
}
