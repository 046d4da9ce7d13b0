/** The first four and the last `tail` characters around "***". A shorter VIN shows whole. */
export const maskVin = (vin: string | number | null | undefined, tail: 4 | 6 = 6) =>
  String(vin ?? '').replace(new RegExp(`(\\w{4})\\w*(\\w{${tail}})`), '$1***$2')

/** An account or card number, a masked one too, as it is read aloud: "6222 0212 3456 789". */
export const groupsOfFour = (number: string | number | null | undefined) =>
  String(number ?? '')
    .replace(/\s/g, '')
    .replace(/[\d*]{4}(?=[\d*])/g, '$& ')

/** Phones put a copied number between marks that nobody sees. */
export const withoutMarks = (text: string) => text.replace(/[\u202a-\u202e]/g, '')

/** A copied number without its blanks and marks, and without the +86 before a mobile number. */
export const bareNumber = (text: string) =>
  withoutMarks(text)
    .replace(/\s/g, '')
    .replace(/^\+86(?=1\d{10}$)/, '')

/** The same of "(86) 138-0013-8000，", for a field that has no room for other signs. */
export const figuresOf = (text: string) => bareNumber(text.replace(/\D/g, '').replace(/^(00)?86(?=1\d{10}$)/, ''))

/** As it is copied: without the blanks between a number's groups. Those of a name or an address belong to it. */
export const toCopy = (text: string) => (/[^\d*\s]/.test(text) ? text : text.replace(/\s/g, ''))
