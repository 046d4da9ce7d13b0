import type { Company, Sent } from '@/api/dealers/company'
import type { Row, Section } from '@/components/car-record-sheet/rows'
import { toSubmit } from '@/utils/files/attachments'
import { bankCityText, regionText } from '@/utils/places'
import { formatTime } from '@/utils/time'
import { PHOTO_GROUPS, type CompanyRow, type CompanySection } from './companyRows'

const dashed = (day?: string) => (/^(\d{8}|无)$/.test(day ?? '') ? formatTime(String(day)) : (day ?? ''))
const undashed = (day?: string) => day?.replaceAll('-', '') ?? ''

/** A loaded company as its rows show it. */
export const shownCompany = <T extends Company>(company: T): T => ({
  ...company,
  businessTermSt: dashed(company.businessTermSt),
  businessTermEd: dashed(company.businessTermEd),
  proCity: regionText(company.compProvince, company.compCity, company.compDistrict),
  selectBankProCity: bankCityText(company.accountProvince, company.accountCity) || (company.selectBankProCity ?? ''),
})

/** A form's company as it is sent, with exactly these photo groups. */
export const sentCompany = <T extends Company>(company: T, groups: readonly string[] = PHOTO_GROUPS): Sent<T> => ({
  ...company,
  businessTermSt: undashed(company.businessTermSt),
  businessTermEd: undashed(company.businessTermEd),
  qeltFileDtoList: toSubmit(company.qeltFileDtoList, groups),
})

const readRow = <T extends Company>({ label, name, from, show }: CompanyRow<T>): Row<T> => ({
  label,
  of: (company: T) => String(shownCompany(company)[name] ?? ''),
  as: from,
  show,
})

/** A section for `car-record-sheet`, over the record as it was answered. */
export const toRead = <T extends Company>({ title, rows = [], photos = [] }: CompanySection<T>): Section<T> => ({
  title,
  rows: [
    ...rows.map(readRow),
    ...photos.map(({ label, fileType, several, show }): Row<T> => {
      return {
        label,
        of: (company: T) => company.qeltFileDtoList,
        as: several ? 'pictures' : 'picture',
        fileType,
        show,
      }
    }),
  ],
})
