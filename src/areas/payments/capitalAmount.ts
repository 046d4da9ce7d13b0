/*
 * Spells an amount in capital numerals: the whole digits are cut into groups of four, worded by
 * spellGroup, joined with their units and relieved of surplus zeros, and the decimals follow.
 */
import { money, type Amount } from '@/utils/money'

const DIGITS = '零壹贰叁肆伍陆柒捌玖'
const PLACES = ['', '拾', '佰', '仟']
const GROUPS = ['元', '万', '亿']

function spellGroup(digits: string) {
  const spelt = [...digits].map((digit, at) => DIGITS[+digit]! + PLACES[digits.length - 1 - at]).join('')
  // A group of zeros returns a single 零, which the folding in dealBigMoney then removes or merges
  // together with its unit.
  return spelt.replace(/(零.)*零$/, '') || '零'
}

/** The very digits that `money` shows, in capital numerals. Nothing beyond twelve whole digits, where the units end. */
export function dealBigMoney(amount: Amount) {
  const figures = money(amount)
  const [whole = '', decimals = ''] = figures.replace(/[-,]/g, '').split('.')
  // Counts groups from the right: 1002050 gives 100 and 2050.
  const groups = whole.replace(/^0+/, '').match(/\d{1,4}(?=(\d{4})*$)/g) ?? []
  if (groups.length > GROUPS.length) return ''

  // Those two join as 壹佰万贰仟零佰伍拾元, and folding 零佰 into 零 gives 壹佰万贰仟零伍拾元.
  const yuan = groups
    .map((group, at) => spellGroup(group) + GROUPS[groups.length - 1 - at])
    .join('')
    .replace(/(零.)*零元/, '元')
    .replace(/(零.)+/g, '零')
  const fraction = [...decimals].map((digit, at) => (+digit ? DIGITS[+digit]! + '角分'[at] : '')).join('')
  // Without whole digits yuan is empty, so 0.05 reads 伍分 and zero reads 零元整.
  return (figures.startsWith('-') ? '欠' : '') + (fraction ? yuan + fraction : `${yuan || '零元'}整`)
}
