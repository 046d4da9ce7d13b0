/*
 * Runs the form of one account holder, with all that differs between body and person coming from
 * `kind`. An id in the link makes it a change of a loaded record; without one the form starts
 * empty and adds. The record and the tapped `change` feed `mode`, and `mode` in turn decides what
 * is locked, which request saves and which buttons stand in the foot. After a save `leave` goes to
 * the signing page, goes back or loads the record again.
 */
import { computed, reactive, ref } from 'vue'
import { acctList, qryAppWallet, type AccountHolder, type Saved } from '@/api/eAccounts'
import { ACCOUNT, accountStates, isEnabled, LETTER } from '@/codes/eAccounts'
import { changeOnce, makeOnce } from '@/composables/once'
import { useAction } from '@/composables/useAction'
import type { BottomBarAction } from '@/composables/useActionTaps'
import { useEditForm, type EditForm } from '@/composables/useEditForm'
import { refuse, toast } from '@/platform/messages'
import { onShow, route, usePage } from '@/platform/page'
import { sameText } from '@/utils/blanks'
import { rowsOf, type Id } from '@/utils/request'
import { formMode, type FootButton, type FormFacts } from './formMode'
import type { HolderKind } from './kinds'

const letterOf = ({ contractSignStatus, contractSignUrl }: AccountHolder): Saved => ({
  isSignFLg: contractSignStatus === LETTER.signing ? 'Y' : 'N',
  contractSignUrl,
})

/** All that was changed by hand is stored. Of its photos, stored paths and shown ones can't be compared. */
function holdsChanges<T extends AccountHolder>(now: T, sent: T, before: T | undefined) {
  // Null, undefined and an empty string count as equal, and so do 5 and "5".
  const text = (holder: T | undefined, key: keyof T) => String(holder?.[key] ?? '')
  const changed = (Object.keys(sent) as (keyof T)[]).filter(
    (key) => key !== 'qeltFileDtoList' && text(sent, key) !== text(before, key),
  )
  // Without a change by hand `every` would be true of an empty list, hence the length. If an
  // account number went from "1" to "2", a record that now holds "2" counts as stored, one with
  // "1" doesn't.
  return changed.length > 0 && changed.every((key) => text(now, key) === text(sent, key))
}

const STATES = `elecCustId status incomeSts elecSts contractSignStatus contractSignUrl
  authContractPath autoSealContractPath isCompFlg`.split(/\s+/)

const fieldsOf = <T extends object>(holder: T, wanted: (name: string) => boolean) =>
  Object.fromEntries(Object.entries(holder).filter(([name]) => wanted(name))) as Partial<T>

/** What only the back end changes. */
export const statesOf = <T extends AccountHolder>(holder: T) => fieldsOf(holder, (name) => STATES.includes(name))

const signing = (url?: string) => route('pages/accountOpen/authorizationSign', { url })

/** The form of a body or a person: its record, what may be edited, and its foot for `HolderFoot`. */
export function useHolderForm<T extends AccountHolder>(kind: HolderKind<T>) {
  const page = usePage<'tradeBodyId' | 'id' | 'elecCustId' | 'mode'>()
  const id = page.query[kind.idKey]
  const change = ref<FormFacts['change']>()

  const seen = (now = {} as T) => ({ 账户状态: accountStates.text(kind.stateOf(now)), ...kind.accountOf(now) })

  // The callbacks read `mode` and `stored`, which are declared further down, so none of them may
  // run before this function has got past those lines.
  const holder: EditForm<T> = useEditForm<T>({
    empty: () => (id ? ({} as T) : kind.empty()),
    async load() {
      if (!id) return
      const answer = (await kind.load(id)) ?? refuse('账户资料不存在')
      // The link's id stands in where the answer has none, so that `storedId` still has one for
      // later requests.
      return kind.shown({ ...answer, [kind.idKey]: answer[kind.idKey] || id })
    },
    locked: () => mode.value.editable === 'none',
    follows: (stored) =>
      change.value === 'settlement' ? fieldsOf(stored, (name) => !kind.settlement.includes(name)) : statesOf(stored),
    save: id
      ? changeOnce({
          seen,
          mine: holdsChanges<T>,
          send: (form) => kind.save[mode.value.request](form),
          done: (saved) => leave('修改成功', saved === undefined ? letterOf(stored.value) : saved),
        })
      : makeOnce({
          of: (_holder: T) => acctList(),
          // The kind's name in capitals is the list's type: "body" keeps the rows of "BODY".
          rows: (found) => rowsOf(found).filter(({ elecType }) => elecType === kind.name.toUpperCase()),
          id: (row) => row[kind.idKey],
          like: (row, sent) => sameText(row.elecName, kind.nameOf(sent)),
          tell: (row) => [row.elecName, accountStates.text(row.incomSts)],
          send: kind.save.add,
          async done(made) {
            // `elecType` tells a row of the list from the answer to a save. For a row the full
            // record is loaded, as the signing address is read from there.
            const saved = made && 'elecType' in made ? await kind.load(made[kind.idKey]!) : (made as Saved | null)
            // With the flag fixed at "Y", `leave` either goes to signing or, without an address,
            // goes back. It never reaches the refresh, which would have no id to load by.
            await leave('提交成功', { isSignFLg: 'Y', contractSignUrl: saved?.contractSignUrl })
          },
        }),
  })
  const stored = computed(() => (holder.data ?? {}) as T)
  const storedId = () => stored.value[kind.idKey] as Id | undefined

  const mode = computed(() =>
    formMode({
      kind: kind.name,
      stored: !!id,
      mode: page.query.mode,
      state: kind.stateOf(stored.value),
      letter: stored.value.contractSignStatus,
      wantsAccount: stored.value.isOpenElec === 'Y',
      change: change.value,
    }),
  )
  // The signing page tells nobody that it is done.
  onShow(({ first }) => !first && mode.value.foot.includes('sign') && holder.refresh())

  // "Y" with an address replaces this page by the signing page; "Y" without one, or "N", goes
  // back. A null answer or one without the flag stays here and loads the record again.
  async function leave(message: string, saved?: Saved | null) {
    toast(message)
    if (saved?.isSignFLg === 'Y' && saved.contractSignUrl) return page.redirect(signing(saved.contractSignUrl))
    if (saved?.isSignFLg === 'Y' || saved?.isSignFLg === 'N') return page.back()
    await holder.refresh()
  }

  const opening = useAction(
    changeOnce({
      of: holder,
      seen,
      mine: (now) => kind.stateOf(now as T) === ACCOUNT.opening,
      send: () => kind.openAccount(storedId()),
      done: holder.refresh,
    }),
  )
  // `off` is the wish, not the present state: the foot passes `enabled`, so an enabled holder is
  // asked about 关闭 and sent "0", a disabled one about 开启 and sent "1".
  const switching = useAction(
    async (off: boolean) => {
      await kind.switchTo(off ? '0' : '1', storedId())
      await holder.refresh()
    },
    { confirm: (off) => `确认是否${off ? '关闭' : '开启'}${kind.noun}` },
  )
  const entering = useAction(
    async () => {
      const wallet = await qryAppWallet({ elecCustId: stored.value.elecCustId || page.query.elecCustId })
      void page.open(route('pages/accountOpen/accWebview', { src: wallet?.url || refuse('暂无链接') }))
    },
    { onlyReads: true },
  )

  // The record type demands an entry for each `FootButton`; `mode` then picks and orders them. An
  // opened account with a signed letter gets the switch, 修改 for the settlement alone, and the
  // wallet.
  const actions = computed(() => {
    const enabled = isEnabled(stored.value)
    const buttons: Record<FootButton, BottomBarAction> = {
      save: { name: '确定', handleClick: holder.submit },
      sign: { name: '去签约', url: signing(stored.value.contractSignUrl) },
      open: { name: '去开户', handleClick: opening.run },
      activate: { name: '去激活', handleClick: entering.run },
      switch: {
        name: enabled ? '已开启' : '已关闭',
        icon: enabled ? 'checkmark' : 'close-circle',
        handleClick: () => switching.run(enabled),
      },
      wallet: { name: '进入电子账户', handleClick: entering.run },
      edit: { name: '修改', color: 'normal', handleClick: () => (change.value = 'all') },
      editSettlement: { name: '修改', color: 'normal', handleClick: () => (change.value = 'settlement') },
    }
    return mode.value.foot.map((button) => buttons[button])
  })

  return {
    holder,
    editable: computed(() => mode.value.editable),
    foot: reactive({
      actions,
      busy: computed(() => holder.busy || opening.busy || switching.busy || entering.busy),
      signing: computed(() => stored.value.contractSignStatus === LETTER.signing),
    }),
  }
}
