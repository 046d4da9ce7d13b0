import { ACCOUNT, LETTER } from '@/codes/eAccounts'

export interface FormFacts {
  kind: 'body' | 'person'
  /** The form was opened with an id. */
  stored: boolean
  /** Of the link: "view" or "preview". */
  mode?: string
  state?: string
  letter?: string
  wantsAccount?: boolean
  /** Which 修改 was tapped. */
  change?: 'all' | 'settlement'
}

export type FootButton = 'save' | 'sign' | 'open' | 'activate' | 'switch' | 'wallet' | 'edit' | 'editSettlement'

export interface FormMode {
  editable: 'all' | 'settlement' | 'none'
  foot: FootButton[]
  request: 'add' | 'update' | 'settle'
}

function footOf({ kind, stored, mode, state, letter, wantsAccount, change }: FormFacts): FootButton[] {
  const preview = mode === 'preview'
  if (!stored || change || state === ACCOUNT.failed) return preview ? [] : ['save']
  if (letter === LETTER.signing) return ['edit', 'sign']
  if (preview || (kind === 'person' && letter !== LETTER.signed)) return []
  if (state === ACCOUNT.opened) return ['switch', 'editSettlement', 'wallet']
  if (state === ACCOUNT.none) return wantsAccount ? ['edit', 'open'] : ['edit']
  return wantsAccount && state === ACCOUNT.opening ? ['activate'] : []
}

/** What the form of a body or a person allows: its rows, the buttons of its foot, and the request that saves. */
export function formMode(facts: FormFacts): FormMode {
  const { stored, mode, state, change } = facts
  // Whatever the link says, which may come from an outdated row: only what can be saved is typed into.
  const toCorrect = state === ACCOUNT.failed && mode !== 'preview'
  return {
    editable: change ?? (stored && !toCorrect ? 'none' : 'all'),
    foot: footOf(facts),
    request: change === 'settlement' ? 'settle' : stored ? 'update' : 'add',
  }
}
