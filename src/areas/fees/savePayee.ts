/*
 * Prepares the changing and adding of a payee for the `once` helpers, giving them the requests and
 * the tests that compare stored payees with the one sent.
 */
import { addRecInfo, modifyRecInfo, recListQuery } from '@/api/fees/filing'
import type { FeeRecInfo } from '@/api/fees/records'
import { changeOnce, makeOnce } from '@/composables/once'
import { sameText } from '@/utils/blanks'
import { maskCardNo } from './payeeForm'

type Done = (made: unknown, sent: FeeRecInfo) => unknown

/**
 * A missing payee gives the text 'undefined undefined', so comparing accounts doesn't fail on it.
 */
const accountOf = (payee?: FeeRecInfo) => `${payee?.recName} ${payee?.recCardNo}`

export const changePayee = (done: Done) =>
  changeOnce({
    seen: (now?: FeeRecInfo) => ({ 收款人姓名: now?.recName, 收款银行卡号: maskCardNo(now?.recCardNo) }),
    // The stored account must equal the one sent and differ from the earlier one. Only name and
    // card number count.
    mine: (now, sent, before) => accountOf(now) === accountOf(sent) && accountOf(now) !== accountOf(before),
    send: modifyRecInfo,
    done,
  })

export const addPayee = (done: Done) =>
  makeOnce({
    of: ({ recName = '' }: FeeRecInfo) => recListQuery({ pageNum: '1', pageSize: '100', recName: recName.trim() }),
    id: (row) => row.id,
    // The name alone decides; `tell` adds the masked card number and the bank.
    like: (row, sent) => sameText(row.recName, sent.recName),
    tell: (row) => [row.recName, maskCardNo(row.recCardNo), row.recBnkNm],
    send: addRecInfo,
    done: (made, sent) => done(made, sent),
  })
