import type { InjectionKey, Ref } from 'vue'
import type { Option } from '@/codes/codeTable'
import type { OptionsSource } from '@/composables/useOptions'

export type Key = string | number

/** A map puts keys like "10" before "01"; a list keeps its order. */
export type Choices = Record<string, string> | readonly { value: Key; label: string }[] | null

export function toOptions(choices: Choices | undefined): Option[] {
  const rows = Array.isArray(choices)
    ? choices
    : Object.entries(choices ?? {}).map(([value, label]) => ({ value, label }))
  return rows.map(({ value, label }) => ({ value: String(value ?? ''), label: String(label ?? '') }))
}

/** Nothing for an empty key, even where an option such as 全部 carries it. */
export function labelOf(options: Option[], key: Key | null | undefined) {
  const wanted = String(key ?? '')
  return (wanted && options.find(({ value }) => value === wanted)?.label) || ''
}

/** What a filled key reads before its options have come, or when they are lost: not 请选择. */
export const unnamed = (options: readonly unknown[], key: Key | null | undefined) =>
  (key ?? '') !== '' && !options.length ? '--' : ''

/** Where the options of the open sheet come from, if from the back end. */
export const sourceKey: InjectionKey<Ref<OptionsSource | undefined>> = Symbol('source')

/** The wheels of a sheet leave their brake here: 确定 may be tapped while one is still spinning. */
export const brakesKey: InjectionKey<Set<() => void>> = Symbol('brakes')
