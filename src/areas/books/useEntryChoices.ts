import { reactive, watchEffect, watchPostEffect } from 'vue'
import { tradDownList, type BookJrnEntry } from '@/api/books/journal'
import { accountAllList, feeDownList, type AccountQuery, type FeeQuery } from '@/api/lookups'
import { catalogues, directions, waysOfMoney } from '@/codes/books'
import type { Option } from '@/codes/codeTable'
import { yesOrNo } from '@/codes/stock'
import { useOptions } from '@/composables/useOptions'
import type { Id } from '@/utils/request'
import { bodiesOfCar, goesWithCar, needsBody, useBodyOfCar } from './choices'
import type { ChoiceField } from './entryRows'
import type { RelatedCar } from './relatedCar'

/** The entry form's selects: what each offers, and what a choice in one does to the others. */
export function useEntryChoices(of: { form: BookJrnEntry }, isNew: boolean) {
  const ways = () => waysOfMoney[of.form.feeTyp ?? '']

  function itemQuery(): FeeQuery | undefined {
    const { feeTyp, catalogId } = of.form
    // An old entry must still find an item that new ones are not offered.
    if (feeTyp && catalogId) return { feeTyp, catalogTyp: catalogId, qryFeeStsFlg: isNew ? 'Y' : 'N' }
  }

  function accountQuery(): AccountQuery | undefined {
    const body = of.form.feeAttribute
    if (body) return { acctBizIdList: [body], accTypList: ways()?.accountKinds ?? [], filterSystemAccFlag: 'Y' }
  }

  const lists = {
    feeId: useOptions(feeDownList, { value: 'id', text: 'feeNm', parent: itemQuery }),
    payModId: useOptions((catalogTyp) => feeDownList({ catalogTyp }), {
      value: 'id',
      text: 'feeNm',
      parent: () => ways()?.modes,
    }),
    feeAttribute: useOptions((owner) => (owner === 'DAILY_FEE' ? tradDownList() : bodiesOfCar(owner)), {
      value: 'bodyId',
      text: 'bodyName',
      parent: () => (of.form.catalogId === 'DAILY_FEE' ? 'DAILY_FEE' : of.form.carOrderNo),
    }),
    accId: useOptions(accountAllList, { value: 'id', text: 'accName', parent: accountQuery }),
  }
  const sources: Record<ChoiceField, { options: (Option & { id?: Id })[]; ensure?(): unknown }> = {
    feeTyp: directions,
    catalogId: catalogues,
    notInProfit: yesOrNo,
    ...lists,
  }

  /** Chosen from a former list. Until the new one has it too, it is no choice. */
  const doubted = reactive(new Set<keyof typeof lists>())
  watchEffect(() => {
    for (const field of doubted) {
      const { state } = lists[field]
      if (state === 'loading' || (state !== 'ready' && field !== 'feeAttribute')) continue
      doubted.delete(field)
      if (!lists[field].options.some(({ value }) => value === String(of.form[field]))) choose(field, '')
    }
  })

  function choose(field: ChoiceField, value: Id) {
    const { form } = of
    if (field === 'feeId' && value) {
      form.notInProfit = lists.feeId.options.find(({ id }) => id === value)?.row.notInProfit ?? ''
    }
    if (String(form[field] ?? '') === String(value)) return
    Object.assign(form, { [field]: value })

    if (field === 'feeAttribute') form.accId = ''
    if (field === 'feeTyp') doubted.add('feeId').add('payModId').add('accId')
    if (field === 'catalogId') doubted.add('feeId')
    if (field === 'catalogId' && lists.feeAttribute.state !== 'idle') doubted.add('feeAttribute')
  }

  const bodies = lists.feeAttribute
  /** Chosen before the car. */
  let account: BookJrnEntry['accId']
  const takeBody = useBodyOfCar(of, bodies, (feeAttribute) => {
    Object.assign(of.form, { feeAttribute, accId: account })
    doubted.add('accId')
  })

  const isListed = (body?: Id | null) => bodies.options.some(({ value }) => value === String(body))
  /** What the car picker brought, or the user has chosen from the car's own list. */
  let bodyOfCar: Id | null | undefined
  // Daily fees in between empty it, and where the list is refused nobody could choose it again.
  watchPostEffect(() => {
    const { catalogId, feeAttribute } = of.form
    if (catalogId !== 'CAR_FEE') return
    if (bodies.options.length) bodyOfCar = [feeAttribute, bodyOfCar].find(isListed)
    else if (goesWithCar(bodies) && bodyOfCar && !feeAttribute) choose('feeAttribute', bodyOfCar)
  })

  return {
    sources,
    choose,
    takeCar({ feeAttribute, ...car }: RelatedCar) {
      account = of.form.accId
      bodyOfCar = feeAttribute
      choose('feeAttribute', '')
      Object.assign(of.form, car)
      takeBody(feeAttribute)
    },
    /** The car's money goes to the body that the car picker brought. */
    followsCar: () => of.form.catalogId === 'CAR_FEE' && goesWithCar(bodies),
    isDoubted: (field: string) => (doubted as Set<string>).has(field),
    /** Also while that is unknown. */
    hasBodies: () => bodies.state !== 'idle' && (bodies.state !== 'ready' || !!bodies.options.length),
    /** Only an answer can say that there is none for a daily fee. */
    needsBody: () => needsBody(bodies, !isNew) || (of.form.catalogId === 'DAILY_FEE' && bodies.state === 'refused'),
  }
}
