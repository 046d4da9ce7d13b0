import { bankCityText, type BankKeys } from '@/utils/places'

// What a choice writes into the record. No record may name one bank or city with the branch of another.

type Fields = Record<string, unknown>

const placeKeys = ({ province = 'accountProvince', city = 'accountCity' }: BankKeys) => [province, city] as const
const noBranch = ({ branch, branchNo }: BankKeys) => ({ [branch]: '', [branchNo]: '' })

export function bankChoice(record: Fields, keys: BankKeys, bank: string): Fields {
  if (bank === record[keys.bank]) return {}
  const noPlace = placeKeys(keys).flatMap((key) => (record[key] ? [[key, '']] : []))
  return { [keys.bank]: bank, selectBankProCity: '', ...Object.fromEntries(noPlace), ...noBranch(keys) }
}

export function cityChoice(record: Fields, keys: BankKeys, [province, city]: string[]): Fields {
  const [provinceKey, cityKey] = placeKeys(keys)
  const selectBankProCity = bankCityText(province, city)
  const same = selectBankProCity === record.selectBankProCity
  return { selectBankProCity, [provinceKey]: province, [cityKey]: city, ...(!same && noBranch(keys)) }
}
