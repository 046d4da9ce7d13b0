import { computed, reactive, ref } from 'vue'
import { formInfo, type AddIncomeRecord } from '@/api/books/income'
import type { FormValues } from '@/api/forms'
import type { FormToFill } from '@/components/car-form/fields'
import { readDesignerForm } from '@/components/car-form/values'
import { useAction } from '@/composables/useAction'
import { ignoreReported, refuse, withMask } from '@/platform/messages'
import { route, usePage } from '@/platform/page'
import type { Id } from '@/utils/request'

/** Nothing where it doesn't come or can't be filled. */
async function definitionOf(formId: Id) {
  const definition = readDesignerForm((await formInfo({ formId }).catch(ignoreReported))?.formContent)
  return definition?.fields?.length ? definition : undefined
}

/** The detail form that belongs to an income's fee item. */
export function useFeeDetail(of: { form: AddIncomeRecord }) {
  const page = usePage()
  const unusable = ref(false)
  const hasNone = computed(() => !!of.form.feeNm && !of.form.formId)
  const needed = computed(() => !hasNone.value && !unusable.value)

  /** Takes the answer of the group picker or the item picker. */
  function choose(fields: AddIncomeRecord) {
    if (String(fields.feeId) !== String(of.form.feeId)) {
      of.form.feeDetailForm = ''
      unusable.value = false
    }
    Object.assign(of.form, fields, { formId: fields.formId ?? '' })
  }

  async function fill() {
    const { formId, feeDetailForm: publicForm } = of.form
    if (hasNone.value) return
    if (!formId) refuse('请选择费用项')
    const formContent = await withMask('', () => definitionOf(formId))
    unusable.value = !formContent
    if (!formContent) return
    const given: FormToFill = { title: '收入类型名称明细', formContent, publicForm }
    const values = await page.open<FormValues>(route('pages/common/formRender'), given)
    if (values) of.form.feeDetailForm = values
  }

  return reactive({
    needed,
    hasNone,
    text: computed(() => (!needed.value ? '无需确认' : of.form.feeDetailForm ? '已确认' : '')),
    choose,
    fill: useAction(fill, { onlyReads: true }),
  })
}
