import { reactive, toValue, watch, type MaybeRefOrGetter } from 'vue'
import { refuse } from '@/platform/messages'
import { withoutZeros } from '@/utils/amountEntry'

/** What one row must hold. Its checks run in this order; the last two only when it is filled. */
export interface Rule<T> {
  /** The message while it is empty or blank. It also gives the row its star. */
  required?: string
  /** Limits `required` to some forms. */
  requiredIf?: (form: T) => unknown
  pattern?: readonly [RegExp, message: string]
  /** Any other check: gives the message of a fault. */
  fault?: (form: T) => string | false | undefined
}

export type Rules<T> = { [Name in keyof T]?: Rule<T> }

/** What `car-form-row` takes as its `check`. */
export interface RowCheck {
  name: PropertyKey
  required: boolean
  readonly: boolean
  error?: string
  /** The rows that are drawn, each with its name. */
  drawn: Map<Element, PropertyKey>
}

export interface CheckOptions {
  /** Its rows have no stars and no hints, and nothing is checked. */
  readonly?: MaybeRefOrGetter<boolean>
  /** Each row shows its message from its first change on, and all do after a check. */
  live?: boolean
}

const asksFor = <T>(rule: Rule<T> | undefined, form: T) =>
  !!rule?.required && (!rule.requiredIf || !!rule.requiredIf(form))

export function ruleFault<T>(rules: Rules<T>, name: keyof T, form: T) {
  const rule = rules[name]
  const text = withoutZeros(String(form[name] ?? ''))
  if (!text.trim()) return asksFor(rule, form) ? rule?.required : undefined
  if (rule?.pattern && !rule.pattern[0].test(text)) return rule.pattern[1]
  return rule?.fault?.(form) || undefined
}

/** Above the middle, where the toast would cover it. */
export const showRow = (row: Element | null | undefined) => row?.scrollIntoView({ block: 'start' })

/** Its label is grey: what it holds is not the user's to mend. */
const isLocked = (row: Element) => !!row.querySelector('.control :is(.locked, :disabled)')

const topDown = (a: Element, b: Element) => (a.compareDocumentPosition(b) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1)

/**
 * The checks of a form that is laid out by hand: `<car-form-row :check="checks.row('nickName')">`. Only rows that are
 * drawn and can be changed count, top down. A `useEditForm` runs them on submit; for any other record give `{ form }`
 * and call `run`.
 */
export function useChecks<T extends object>(
  of: { form: T; attach?(part: { check(): unknown }): unknown },
  rules: Rules<NoInfer<T>>,
  options: CheckOptions = {},
) {
  const drawn = new Map<Element, keyof T>()
  const marked = reactive(new Set<PropertyKey>())
  const readonly = () => !!toValue(options.readonly)
  const faultOf = (name: keyof T) => (readonly() ? undefined : ruleFault(rules, name, of.form))

  for (const name of Object.keys(rules) as (keyof T)[]) {
    watch([() => of.form, () => of.form[name], () => faultOf(name)], ([form, value, fault], [formerForm, former]) => {
      if (form !== formerForm || !fault) marked.delete(name)
      else if (options.live && value !== former) marked.add(name)
    })
  }

  /** Shows the first fault as a toast and under its row, and throws a `Reported`. */
  function run() {
    const wrong = [...drawn].filter(([row, name]) => !isLocked(row) && faultOf(name)).sort(([a], [b]) => topDown(a, b))
    marked.clear()
    if (!wrong[0]) return
    for (const [, name] of options.live ? wrong : [wrong[0]]) marked.add(name)
    showRow(wrong[0][0])
    refuse(faultOf(wrong[0][1])!)
  }
  of.attach?.({ check: run })

  const row = (name: keyof T): RowCheck => ({
    name,
    required: asksFor(rules[name], of.form),
    readonly: readonly(),
    error: marked.has(name) ? faultOf(name) : undefined,
    drawn,
  })

  return { row, run }
}
