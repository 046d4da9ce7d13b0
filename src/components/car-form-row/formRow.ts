import { inject, type InjectionKey } from 'vue'

/** What a control knows of the row in which it stands. */
interface FormRow {
  /** The label names the input that has this id. */
  inputId: string
  /** The whole form is only read. */
  readonly: boolean
}

export const formRowKey: InjectionKey<FormRow> = Symbol('form row')

export function useFormRow() {
  const row = inject(formRowKey, undefined)
  return {
    inputId: row?.inputId,
    /** What an empty control shows. A locked one doesn't ask to be filled, and a read-only form has no hints at all. */
    hint: (own: string | undefined, usual: string, locked?: boolean) =>
      row?.readonly ? '' : (own ?? (locked ? '' : usual)),
  }
}
