import { computed, reactive, ref, shallowRef } from 'vue'
import type { FormValues } from '@/api/forms'
import { orderDetailInfo } from '@/api/stock/changes'
import { loadSceneForm } from '@/areas/forms/scenes'
import { told } from '@/composables/pageRecords'
import { ignoreReported, refuse, Reported } from '@/platform/messages'
import { route, usePage } from '@/platform/page'
import { quietly, RequestFailure } from '@/utils/request'

type Values = FormValues | null | undefined

const SCENE = 'INVENTORY_REMARK_PARM'

export const hasOutboundData = (values: Values) => Object.keys(values ?? {}).length > 0

export const outboundFormUrl = (values: Values, readOnly: boolean) =>
  route('pages/fromH5/index', { val: SCENE, formData: JSON.stringify(values ?? {}), dis: readOnly })

/** What the company wants to know of a car that leaves the lot, on a form that it has designed. */
export function useOutbound(readOnly: boolean) {
  const page = usePage()
  const values = shallowRef<Values>()
  /** Stored or filled in. Values that were only prefilled don't count. */
  const entered = ref(false)
  /** Unknown until the company's answer is there. */
  const hasForm = ref<boolean>()
  /** The form has come, but nobody could fill it, and so it isn't demanded. */
  const unreadable = ref(false)
  const filledIn = shallowRef<FormValues>()
  let carOrderNo: string | undefined
  /** Whether there is a form. It may be under way at the tap. */
  let question: Promise<unknown> = Promise.resolve()

  async function prefill() {
    const form = await quietly(() => loadSceneForm(SCENE)).catch((error) => {
      unreadable.value = !(error instanceof RequestFailure)
      throw error
    })
    unreadable.value = false
    hasForm.value = !!form
    if (!form || !carOrderNo) return
    const order = await orderDetailInfo(carOrderNo)
    if (!entered.value)
      values.value = Object.fromEntries(form.fields!.map(({ __vModel__: key }) => [key, order?.[key]]))
  }

  function askIfUnknown() {
    if (!readOnly && !entered.value && hasForm.value === undefined) question = prefill().catch(ignoreReported)
  }

  return reactive({
    values,
    entered,
    filledIn,
    unreadable,
    wanted: computed(() => hasForm.value !== false),
    /** At each answer for the car. What the user has filled in stays. */
    start(stored: Values, orderNumber?: string) {
      carOrderNo = orderNumber
      if (filledIn.value) return
      if (!hasForm.value || hasOutboundData(stored)) values.value = stored
      entered.value = hasOutboundData(stored)
      askIfUnknown()
    },
    /** Stops a submit that lacks it. */
    async demand() {
      if (entered.value) return
      if (hasForm.value === undefined) await told(() => question)
      if (hasForm.value === false || unreadable.value) return
      // On the next screen the words would mean nothing.
      if (!page.shown) throw new Reported()
      refuse('请填写出库信息后提交')
    },
    async open() {
      const filled = await page.open<FormValues>(outboundFormUrl(values.value, readOnly))
      // After a lost answer, a company without the form would else be held at a row that can't be filled.
      if (!filled) return askIfUnknown()
      values.value = filledIn.value = filled
      entered.value = true
    },
  })
}
