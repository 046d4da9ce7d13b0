import { addRecInfo, modifyRecInfo, recListQuery } from '@/api/fees/filing'
import type { FeeRecInfo } from '@/api/fees/records'
import { changeOnce, makeOnce } from '@/composables/once'
import { maskCardNo } from './payeeForm'

type Done = (made: unknown, sent: FeeRecInfo) => unknown

export const changePayee = (done: Done) =>
  changeOnce({
    seen: (now?: FeeRecInfo) => ({ 收款人姓名: now?.recName, 收款银行卡号: maskCardNo(now?.recCardNo) }),
    send: modifyRecInfo,
    done,
  })

export const addPayee = (done: Done) =>
  makeOnce({
    of: ({ recName = '' }: FeeRecInfo) => recListQuery({ pageNum: '1', pageSize: '100', recName }),
    rows: (found) => found?.content,
    id: (row) => row.id,
    like: (row, sent) => row.recName === sent.recName && maskCardNo(row.recCardNo) === maskCardNo(sent.recCardNo),
    tell: (row) => [row.recName, maskCardNo(row.recCardNo), row.recBnkNm],
    send: addRecInfo,
    done,
  })
