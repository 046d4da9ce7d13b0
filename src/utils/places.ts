type Name = string | null | undefined

/** The names that are there, as "浙江省-杭州市-西湖区". */
export const regionText = (...names: Name[]) => names.filter(Boolean).join('-')

export const CITY_SEPARATOR = '--'

/** The `selectBankProCity` of a loaded record. Half a place is none. */
export const bankCityText = (province: Name, city: Name) => (province && city ? province + CITY_SEPARATOR + city : '')

/** Where a record keeps its bank. The city as one text is `selectBankProCity` in all of them. */
export interface BankKeys<Key = string> {
  bank: Key
  branch: Key
  branchNo: Key
  /** `accountProvince` unless it says otherwise. */
  province?: Key
  /** `accountCity` unless it says otherwise. */
  city?: Key
}
