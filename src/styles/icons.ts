/*
 * Gathers SVG pictures into one table, from which an icon is looked up by name. The `?raw` ending
 * makes each import the text of the SVG instead of a URL, so drawing an icon needs no further
 * request, but every entry adds its markup to the code that loads this table. The entries of
 * `firstIcons` are spread in first; an entry with the same name further down would replace theirs.
 * Names follow the app and not the icon library: `checkmark` is a tick in a circle and `check` a
 * bare tick, while `arrow-downward` is an arrow and `arrow-down` a caret.
 */
import arrowBendUpRight from '@phosphor-icons/core/regular/arrow-bend-up-right.svg?raw'
import arrowCounterClockwise from '@phosphor-icons/core/regular/arrow-counter-clockwise.svg?raw'
import arrowDown from '@phosphor-icons/core/regular/arrow-down.svg?raw'
import arrowUp from '@phosphor-icons/core/regular/arrow-up.svg?raw'
import arrowUUpLeft from '@phosphor-icons/core/regular/arrow-u-up-left.svg?raw'
import backspace from '@phosphor-icons/core/regular/backspace.svg?raw'
import bookmarkSimple from '@phosphor-icons/core/regular/bookmark-simple.svg?raw'
import calendarBlank from '@phosphor-icons/core/regular/calendar-blank.svg?raw'
import camera from '@phosphor-icons/core/regular/camera.svg?raw'
import carProfile from '@phosphor-icons/core/regular/car-profile.svg?raw'
import carProfileDuotone from '@phosphor-icons/core/duotone/car-profile-duotone.svg?raw'
import caretDoubleRight from '@phosphor-icons/core/regular/caret-double-right.svg?raw'
import caretDownBold from '@phosphor-icons/core/bold/caret-down-bold.svg?raw'
import caretDownFill from '@phosphor-icons/core/fill/caret-down-fill.svg?raw'
import caretRightBold from '@phosphor-icons/core/bold/caret-right-bold.svg?raw'
import caretUpBold from '@phosphor-icons/core/bold/caret-up-bold.svg?raw'
import chatCircleDots from '@phosphor-icons/core/regular/chat-circle-dots.svg?raw'
import chatCircleDotsFill from '@phosphor-icons/core/fill/chat-circle-dots-fill.svg?raw'
import checkBold from '@phosphor-icons/core/bold/check-bold.svg?raw'
import checkCircle from '@phosphor-icons/core/regular/check-circle.svg?raw'
import checkCircleFill from '@phosphor-icons/core/fill/check-circle-fill.svg?raw'
import circle from '@phosphor-icons/core/regular/circle.svg?raw'
import clipboardText from '@phosphor-icons/core/regular/clipboard-text.svg?raw'
import contactlessPaymentFill from '@phosphor-icons/core/fill/contactless-payment-fill.svg?raw'
import copy from '@phosphor-icons/core/regular/copy.svg?raw'
import currencyCny from '@phosphor-icons/core/regular/currency-cny.svg?raw'
import dotsThreeBold from '@phosphor-icons/core/bold/dots-three-bold.svg?raw'
import dotsThreeCircle from '@phosphor-icons/core/regular/dots-three-circle.svg?raw'
import downloadSimple from '@phosphor-icons/core/regular/download-simple.svg?raw'
import fileText from '@phosphor-icons/core/regular/file-text.svg?raw'
import funnel from '@phosphor-icons/core/regular/funnel.svg?raw'
import gearSix from '@phosphor-icons/core/regular/gear-six.svg?raw'
import gearSixFill from '@phosphor-icons/core/fill/gear-six-fill.svg?raw'
import headset from '@phosphor-icons/core/regular/headset.svg?raw'
import house from '@phosphor-icons/core/regular/house.svg?raw'
import houseFill from '@phosphor-icons/core/fill/house-fill.svg?raw'
import image from '@phosphor-icons/core/regular/image.svg?raw'
import info from '@phosphor-icons/core/regular/info.svg?raw'
import infoFill from '@phosphor-icons/core/fill/info-fill.svg?raw'
import link from '@phosphor-icons/core/regular/link.svg?raw'
import listBullets from '@phosphor-icons/core/regular/list-bullets.svg?raw'
import magnifyingGlass from '@phosphor-icons/core/regular/magnifying-glass.svg?raw'
import minusCircle from '@phosphor-icons/core/regular/minus-circle.svg?raw'
import minusCircleFill from '@phosphor-icons/core/fill/minus-circle-fill.svg?raw'
import moneyWavy from '@phosphor-icons/core/regular/money-wavy.svg?raw'
import pencilSimpleLine from '@phosphor-icons/core/regular/pencil-simple-line.svg?raw'
import phone from '@phosphor-icons/core/regular/phone.svg?raw'
import playCircle from '@phosphor-icons/core/regular/play-circle.svg?raw'
import plus from '@phosphor-icons/core/regular/plus.svg?raw'
import plusCircle from '@phosphor-icons/core/regular/plus-circle.svg?raw'
import question from '@phosphor-icons/core/regular/question.svg?raw'
import scan from '@phosphor-icons/core/regular/scan.svg?raw'
import shareNetwork from '@phosphor-icons/core/regular/share-network.svg?raw'
import shoppingCartSimple from '@phosphor-icons/core/regular/shopping-cart-simple.svg?raw'
import sortAscending from '@phosphor-icons/core/regular/sort-ascending.svg?raw'
import squaresFour from '@phosphor-icons/core/regular/squares-four.svg?raw'
import squaresFourFill from '@phosphor-icons/core/fill/squares-four-fill.svg?raw'
import trash from '@phosphor-icons/core/regular/trash.svg?raw'
import treeStructure from '@phosphor-icons/core/regular/tree-structure.svg?raw'
import userFill from '@phosphor-icons/core/fill/user-fill.svg?raw'
import userPlus from '@phosphor-icons/core/regular/user-plus.svg?raw'
import videoCamera from '@phosphor-icons/core/regular/video-camera.svg?raw'
import warningCircleFill from '@phosphor-icons/core/fill/warning-circle-fill.svg?raw'
import wechatLogoFill from '@phosphor-icons/core/fill/wechat-logo-fill.svg?raw'
import x from '@phosphor-icons/core/regular/x.svg?raw'
import xCircle from '@phosphor-icons/core/regular/x-circle.svg?raw'
import xCircleFill from '@phosphor-icons/core/fill/x-circle-fill.svg?raw'
import { firstIcons } from './firstIcons'

/** Every icon that `car-icon` and the page's bar draw, by the name that screens and actions carry. */
export const icons = {
  ...firstIcons,
  'arrow-downward': arrowDown,
  'arrow-upward': arrowUp,
  'arrow-leftward': arrowUUpLeft,
  'arrow-right-double': caretDoubleRight,
  backspace,
  bookmark: bookmarkSimple,
  calendar: calendarBlank,
  camera,
  car: carProfile,
  chat: chatCircleDots,
  checkmark: checkCircle,
  circle,
  close: x,
  'close-circle': xCircle,
  copy,
  department: treeStructure,
  download: downloadSimple,
  'edit-pen': pencilSimpleLine,
  'file-text': fileText,
  filter: funnel,
  grid: squaresFour,
  home: house,
  'info-circle': info,
  'kefu-ermai': headset,
  link,
  'list-dot': listBullets,
  'man-add': userPlus,
  'more-circle': dotsThreeCircle,
  order: clipboardText,
  phone,
  photo: image,
  'play-circle': playCircle,
  plus,
  'plus-circle': plusCircle,
  'minus-circle': minusCircle,
  'question-circle': question,
  'red-packet': moneyWavy,
  reload: arrowCounterClockwise,
  'rewind-right': arrowBendUpRight,
  'rmb-circle': currencyCny,
  scan,
  search: magnifyingGlass,
  'server-man': headset,
  setting: gearSix,
  share: shareNetwork,
  'shopping-cart': shoppingCartSimple,
  sort: sortAscending,
  trash,
  video: videoCamera,
  // Small arrows and marks are bold
  'arrow-down': caretDownBold,
  'arrow-right': caretRightBold,
  'arrow-up': caretUpBold,
  check: checkBold,
  'more-filled': dotsThreeBold,
  // Filled: the current tab, decisions
  'account-fill': userFill,
  'arrow-down-fill': caretDownFill,
  'chat-fill': chatCircleDotsFill,
  'checkmark-circle-fill': checkCircleFill,
  'close-circle-fill': xCircleFill,
  'error-circle-fill': warningCircleFill,
  'grid-fill': squaresFourFill,
  'home-fill': houseFill,
  'info-circle-fill': infoFill,
  'minus-circle-fill': minusCircleFill,
  'setting-fill': gearSixFill,
  'wallet-contactless': contactlessPaymentFill,
  'wallet-wechat': wechatLogoFill,
  // Two-tone pictures
  'state-empty': carProfileDuotone,
}

/**
 * Derived from the table, so a new entry is a valid name at once, and removing or renaming one
 * turns each typed use of the old name into a compile error. The names spread in from
 * `firstIcons`, such as `lock`, belong to it too. This works because `icons` has no type
 * annotation: declared as a record with string keys, it would reduce this type to plain keys and
 * let a misspelt name pass. Two names may share a picture, as `kefu-ermai` and `server-man` do,
 * and each remains a name of its own, so changing the picture of one leaves the other as it is.
 */
export type IconName = keyof typeof icons
