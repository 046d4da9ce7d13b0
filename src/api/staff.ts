/*
 * Manages the people who work with the system: operators, their roles, and partner users, along
 * with the dealers and departments they are assigned to. Lists supply the ids that the detail,
 * update and delete calls take. Answers come in two shapes: calls through `request` are typed with
 * `rows`, `total` or `data` at the top level, while those through `get` are typed as the content
 * itself. Code that moves a call from one helper to the other must change its type and its readers
 * as well.
 */
import type { FileSlot, FileSlotSubmit } from '@/utils/files/attachments'
import { del, get, path, post, put, request, submit, type Id, type PageQuery, type PageResult } from '@/utils/request'

export interface OperatorUser {
  userId: Id
  nickName?: string
  userName?: string
  /** '0' enabled, anything else disabled. */
  status?: string
  userType?: string
  phonenumber?: string
  email?: string
  deptId?: Id
  belongDeptName?: string
  remark?: string
  dataScope?: string | string[] | null
}

/**
 * The filters add to the paging fields and are all optional, so a plain page request is a valid
 * query.
 */
export interface OperatorQuery extends PageQuery {
  userName?: string
  nickName?: string
  status?: string
  userType?: string
  compId?: Id
}

/**
 * Role lists and the operator details share this shape; `status` is optional, so a missing one
 * must not be taken for a known state.
 */
interface Role {
  roleId: Id
  roleName: string
  status?: string
}

/**
 * Join the lists by id to find what is assigned: with roles 1, 2 and 3 and `roleIds` of [2], the
 * operator holds role 2 alone. A missing `roleIds` has to be read as no selection.
 */
export interface OperatorDetails {
  data?: OperatorUser
  /** All there are; the operator's own are named by `roleIds` and `postIds`. */
  roles?: Role[]
  posts?: { postId: Id; postName: string }[]
  roleIds?: Id[]
  postIds?: Id[]
}

/**
 * `userId` is taken out because a new operator has none yet; `updateUser` adds it back as a
 * required field.
 */
export interface OperatorDraft extends Omit<OperatorUser, 'userId'> {
  deptName?: string
  roleIds?: Id[]
  postIds?: Id[]
}

export interface Dealer {
  compId: Id
  compName: string
}

export interface PartnerUserDraft {
  nickName?: string
  sex?: string
  email?: string
  deptId?: Id
  userName?: string
  phonenumber?: string
  remark?: string
}

/**
 * `status` may arrive as a number or a text, and 0 === "0" is false, so bring it to one type
 * before comparing.
 */
export interface PartnerUser extends PartnerUserDraft {
  userId: Id
  /** 0 enabled, 1 disabled. */
  status?: number | string
  createTime?: string
  idCard?: string
  idCardAddress?: string
  bankNo?: string
  bankPhone?: string
  infoComplete?: 'Y' | 'N'
  signFlg?: 'Y' | 'N'
  qeltFileDtoList?: FileSlot[] | null
}

/**
 * The attachment list is removed and declared anew because files are sent as `FileSlotSubmit` but
 * read as `FileSlot`; a record fetched by `userPartnerDetail` needs its slots converted before it
 * is sent back.
 */
export interface PartnerUserUpdate extends Omit<PartnerUser, 'qeltFileDtoList'> {
  qeltFileDtoList?: FileSlotSubmit[] | null
}

interface BelongDept {
  deptId: Id
  deptName: string
}

export const getUserList = (query: OperatorQuery) =>
  request<{ rows?: OperatorUser[]; total?: number }>({ url: '/system/user/list', params: query })
export const getUserDetails = (userId: Id) => request<OperatorDetails>({ url: path`/system/user/${userId}` })
export const addUser = (data: OperatorDraft) => submit('/system/user', data)
export const updateUser = (data: OperatorDraft & { userId: Id }) => put('/system/user', data)
// The service chooses the new password.
export const resetUserPwd = (data: { userId: Id }) => put('/system/user/resetPwd', data)
export const getCompInfoList = () => get<Dealer[] | null>('/customer/compBase/jsxInfoList')
/**
 * Typed as `unknown`, so a caller has to narrow the answer before it can read any field.
 */
export const tenantList = (query?: object) => get<unknown>('/customer/compBase/operListQuery', query)
/** Answers with the address of a finance page. */
export const financeMng = (data?: object) => post<string>('/order/finance/mng/finance', data)

export const listRole = (query?: object) => request<{ rows?: Role[] }>({ url: '/system/role/list', params: query })
export const getRole = (roleId: Id) => get<Role>(path`/system/role/${roleId}`)
export const addRole = (data: Omit<Role, 'roleId'>) => post('/system/role', data)
export const updateRole = (data: Role) => put('/system/role', data)
export const delRole = (roleId: Id) => del(path`/system/role/${roleId}`)
/**
 * Sends just the id and the new status, so a switch in a list needs no full `Role` as `updateRole`
 * does.
 */
export const changeRoleStatus = (data: { roleId: Id; status: string }) => put('/system/role/changeStatus', data)
export const dataScope = (data: object) => put('/system/role/dataScope', data)
export const exportRole = (query?: object) => request({ url: '/system/role/export', params: query })

/**
 * `status` is written after the spread, so it goes out with every call and a status slipped into
 * `query` would be overwritten.
 */
export const userPartnerList = (query: PageQuery & { nickName?: string }) =>
  get<PageResult<PartnerUser>>('/system/userPartner/list', { ...query, status: '' })
export const userPartnerDetail = (userId: Id) => get<PartnerUser>(path`/system/userPartner/${userId}`)
export const userPartnerAdd = (data: PartnerUserDraft) => post('/system/userPartner/insert', data)
export const userPartnerUpdate = (data: PartnerUserUpdate) => post('/system/userPartner/update', data)
export const belongDeptList = () => get<BelongDept[]>('/system/belongDept/belongDeptList/userDept')
export const qryPartnerSignPageJump = () => get<{ signUrl?: string }>('/system/userPartner/qryPartnerSignUrl')
