/*
 * Checks which part of an account form can be edited, which buttons stand at its foot and which
 * request it sends, all worked out by formMode from a few facts. A second test covers how
 * letterViewer picks the page for a signed letter.
 */
import { expect, test } from 'vitest'
import { letterViewer } from '@/areas/eAccounts/contracts'
import { formMode, type FormFacts } from '@/areas/eAccounts/formMode'

/**
 * The starting point of each row: a stored body with a signed letter, in view mode. Rows state
 * what differs, and an explicit undefined overrides the value here.
 */
const viewed: FormFacts = { kind: 'body', stored: true, mode: 'view', letter: 'S', wantsAccount: true }

// State '03' opens the whole form even while it is viewed or its letter is being signed, but not
// in a preview. A letter at 'P' puts sign in place of the account's buttons. An unlocked preview
// can be edited yet has an empty foot.
test.each<[string, Partial<FormFacts>, editable: string, foot: string, request?: string]>([
  ['a new record', { stored: false, mode: undefined, letter: undefined }, 'all', 'save', 'add'],
  ['a failed opening', { mode: undefined, state: '03' }, 'all', 'save'],
  ['a failed opening that is being signed', { mode: undefined, state: '03', letter: 'P' }, 'all', 'save'],
  ['an opening that fails while it is viewed', { state: '03' }, 'all', 'save'],
  ['an opening that has gone on since its row was drawn', { mode: undefined, state: '04' }, 'none', 'edit open'],
  ['an opened account', { state: '01' }, 'none', 'switch editSettlement wallet'],
  ['its settlement change', { state: '01', change: 'settlement' }, 'settlement', 'save', 'settle'],
  ['an opening under way', { state: '02' }, 'none', 'activate'],
  ['the same without the wish for one', { state: '02', wantsAccount: false }, 'none', ''],
  ['no account yet', { state: '04' }, 'none', 'edit open'],
  ['no account wanted', { state: '04', wantsAccount: false }, 'none', 'edit'],
  ['its correction', { state: '04', change: 'all' }, 'all', 'save'],
  ['a letter being signed', { state: '01', letter: 'P' }, 'none', 'edit sign'],
  ['a correction during signing', { state: '01', letter: 'P', change: 'all' }, 'all', 'save'],
  ['a body without a letter', { state: '04', letter: '' }, 'none', 'edit open'],
  ['a person without a letter', { kind: 'person', state: '04', letter: '' }, 'none', ''],
  ['a person who has signed', { kind: 'person', state: '04' }, 'none', 'edit open'],
  ['a preview', { mode: 'preview', state: '01' }, 'none', ''],
  ['a preview of a failed opening', { mode: 'preview', state: '03', letter: 'P' }, 'none', ''],
  ['a preview during signing', { mode: 'preview', state: '04', letter: 'P' }, 'none', 'edit sign'],
  ['an unlocked preview', { mode: 'preview', state: '04', letter: 'P', change: 'all' }, 'all', ''],
])('the form of %s', (_, facts, editable, foot, request = 'update') => {
  // Splitting an empty foot gives one empty text, which the filter removes, so '' stands for no
  // buttons.
  expect(formMode({ ...viewed, ...facts })).toEqual({ editable, foot: foot.split(' ').filter(Boolean), request })
})

test('a letter opens as its PDF, its picture or the photos of its paper', () => {
  const photo = { filePath: 'a.jpg', ossFilePathList: ['https://files.test/a.jpg'] }
  const qeltFileDtoList = [{ fileType: '166', filePathVoList: [photo] }]
  const opened = (authContractPath: string, type = '166') => letterViewer({ authContractPath, qeltFileDtoList }, type)

  // The kind is recognised despite the query after '.pdf', and the address is encoded so that its
  // own query stays part of the url parameter.
  expect(opened('https://files.test/b.pdf?k=1')).toMatch(/agreement\/index\?url=https%3A.*b\.pdf%3Fk%3D1$/)
  expect(opened('https://files.test/b.jpg')).toMatchObject([
    'pages/common/carImg',
    [{ ossFilePathList: ['https://files.test/b.jpg'] }],
  ])
  // Without a path the photos filed under the asked type are shown. Type 167 has none, so the call
  // throws at once.
  expect(opened('')).toEqual(['pages/common/carImg', [photo]])
  expect(() => opened('', '167')).toThrow('暂无操作授权函')
})
