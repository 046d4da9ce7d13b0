import { computed, reactive, watch } from 'vue'
import type { TransferInfo } from '@/api/transfers'
import { transferResults } from '@/codes/transfers'
import { useFormConfig } from '@/composables/formConfig'
import { changeOnce } from '@/composables/once'
import { useScan } from '@/composables/ocr'
import { useChecks, type Rule } from '@/composables/useChecks'
import { useEditForm } from '@/composables/useEditForm'
import { refuse, Reported } from '@/platform/messages'
import { usePage } from '@/platform/page'
import { $auth } from '@/store/auth'
import { AMOUNT } from '@/utils/amountEntry'
import { isFilled } from '@/utils/blanks'
import { filesOf, toSubmit } from '@/utils/files/attachments'
import { isEmpty } from '@/utils/formTemplate'
import { compareAmounts } from '@/utils/money'
import { failureCode } from '@/utils/request'
import type { Field } from './formLayouts'
import type { TransferKind } from './kinds'

/** The papers of the order that the page's query names, as the company has configured their form. */
export function useTransferForm(kind: TransferKind) {
  const page = usePage<'carOrderNo' | 'ordTaskId' | 'flag'>()
  const { carOrderNo, ordTaskId = '' } = page.query
  const readonly = page.query.flag === '1'
  const layout = kind.form
  const rows = [layout.description, ...layout.fields]

  const config = useFormConfig(kind.formTyp)
  const shows = (name: string, otherwise = true) => $auth.isShow(config.value, name, otherwise)
  const marks = (name: string, otherwise = false) => $auth.isRequired(config.value, name, otherwise)

  /** The back end has answered with saved papers, so it has them, whatever it says later. */
  let areSaved = false
  async function loadSaved() {
    try {
      const saved = await kind.loadSaved({ carOrderNo, ordTaskId })
      const areThere = Object.values(saved ?? {}).some(isFilled)
      // As much a failure as a refusal.
      if (areSaved && !areThere) throw new Reported()
      areSaved = areThere
      return saved
    } catch (error) {
      // An order without papers may be refused in the back end's own code. A status, such as 403, doesn't tell that.
      if (areSaved || readonly || /^(40[134]|5\d\d)?$/.test(String(failureCode(error) ?? ''))) throw error
    }
  }

  let handedIn: TransferInfo | undefined

  const papers = useEditForm<TransferInfo>({
    empty: () => ({ [layout.description.name]: '', carOrderNo }),
    load: async () => ({ ...(await loadSaved()), carOrderNo }),
    locked: () => readonly,
    // Who has checked them, and with what result.
    follows: ({ carAssessResult, taskOperatorName, finishTm, taskResultDesc, transferAuditDesc }) => ({
      carAssessResult,
      taskOperatorName,
      finishTm,
      taskResultDesc,
      transferAuditDesc,
    }),
    save: changeOnce({
      seen: (now) => ({ 审核结果: transferResults.text(now?.carAssessResult) }),
      mine: (now, sent, before) =>
        now.carAssessResult === 'TO_AUDIT' &&
        before?.carAssessResult !== 'TO_AUDIT' &&
        (rows.every(({ name, type }) =>
          type === 'number'
            ? !compareAmounts(now[name], sent[name])
            : String(now[name] ?? '') === String(sent[name] ?? ''),
        ) ||
          'unknown'),
      send(entered) {
        handedIn = entered
        const body = { ...entered }
        if (body.transOwnerFee) body.transOwnerFee = Number(body.transOwnerFee)
        return kind.submit({ ...body, qeltFileDtoList: toSubmit(body.qeltFileDtoList, layout.fileTypes) })
      },
      done: () => page.finish('提交成功'),
    }),
  })

  // Papers that were refused when the form opened still fill the rows in which nothing has been typed, once.
  let lackPapers = false
  watch(
    () => papers.data,
    (now, former) => {
      if (former && lackPapers && areSaved) {
        // They may be those that were handed in here, and what the user has put right since then holds.
        const isAsSent = (name: Field['name']) => !handedIn || (papers.form[name] ?? '') === (handedIn[name] ?? '')
        const lacking = rows.filter(({ name }) => isFilled(now![name]) && isAsSent(name))
        papers.preset(Object.fromEntries(lacking.map(({ name }) => [name, now![name]])))
      }
      lackPapers = !areSaved
    },
    { flush: 'sync' },
  )

  // To a reader a default would pass for something that was handed in.
  watch([config, () => papers.form], ([entries]) => {
    if (readonly) return
    const blank = (name: string) => !isFilled(papers.form[name as keyof TransferInfo])
    const wanted = entries.filter(({ name, defaultValue }) => !isEmpty(defaultValue) && blank(name))
    papers.preset(Object.fromEntries(wanted.map(({ name, defaultValue }) => [name, defaultValue])))
  })

  const photos = computed(() =>
    layout.photos.flatMap((slot) => {
      if (!slot.setting) return slot
      return shows(slot.setting, false) ? { ...slot, required: marks(slot.setting) } : []
    }),
  )
  // Attached first: a missing photo is named before a missing text.
  papers.attach({
    check() {
      const empty = photos.value.find(
        ({ flag, required }) => required && !filesOf(papers.form.qeltFileDtoList, flag)[0],
      )
      if (empty) refuse(empty.missing ?? '请完善图片信息')
    },
  })

  function ruleOf({ name, missing, required, type }: Field): Rule<TransferInfo> {
    return {
      required: missing,
      requiredIf() {
        // An entry that brings a default leaves the rule as it is.
        const entry = config.value.find((one) => one.name === name && isEmpty(one.defaultValue))
        return entry ? entry.isRequired : required
      },
      pattern: type === 'number' ? AMOUNT : undefined,
    }
  }
  const rules = Object.fromEntries(rows.map((field) => [field.name, ruleOf(field)]))
  const checks = useChecks(papers, rules, { readonly })

  return reactive({
    papers,
    readonly,
    shows,
    marks,
    photos,
    fields: computed(() => layout.fields.filter(({ name, hideable }) => !hideable || shows(name))),
    /** For a field's `car-form-row`. */
    checkOf: ({ name, starred }: Field) => ({ ...checks.row(name), required: starred ?? marks(name) }),
    readLicence: useScan(() => papers.form, 'vehicleLicenseVEH', layout.licence).read,
  })
}
