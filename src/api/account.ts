/*
 * Holds the calls for the user's own account: profile, avatar, password, cancellation, linked
 * outside identities and the ring switch. Each function only fixes a path and the shape of its
 * data, keeps no state, and returns what its request helper returns. Binding and unbinding both
 * answer with a `BindResult`, so a caller has to read `status` before it reports success.
 */
import { get, post, put, request, type Id } from '@/utils/request'
import { sendFile } from '@/utils/files/upload'

export interface UserProfile {
  userId?: Id
  userName?: string
  nickName?: string
  phonenumber?: string
  email?: string
  sex?: string
}

export interface ProfileAnswer {
  data?: UserProfile
  roleGroup?: string
  postGroup?: string
}

type IdentityType = 'wx' | 'apple'

export interface BindInfo {
  bindType?: string
  nickName?: string
}

export interface BindResult {
  /** A refusal is a successful answer too: only '00' means done. */
  status?: string
}

export interface RingSwitch {
  id?: Id
  configValue?: 'Y' | 'N' | ''
}

/**
 * The answer is typed whole, because `roleGroup` and `postGroup` stand beside `data` and not in
 * the profile. `updateUserProfile` sends the bare profile back.
 */
export const getUserProfile = () => request<ProfileAnswer>({ url: '/system/user/profile' })
export const updateUserProfile = (user: UserProfile) => put('/system/user/profile', user)
export const uploadAvatar = (picture: File) =>
  sendFile<{ imgUrl?: string }>('/system/user/profile/avatar', 'avatarfile', picture)
// The back end reads both passwords from the query, not from the body.
export const updateUserPwd = (oldPassword: string, newPassword: string) =>
  request<object>({ url: '/system/user/profile/updatePwd', method: 'put', params: { oldPassword, newPassword } })
export const applyCancellation = (data: { reason: string }) => post('/system/user/profile/cancelApply', data)

export const zykBindInside = (data: { code: string; identityType: IdentityType }) =>
  post<BindResult>('/auth/login/zykBindInside', data)
export const qryBindInfo = (data: { identityType: IdentityType }) => post<BindInfo>('/auth/login/qryBindInfo', data)
export const unbindInside = (data: { identityType: IdentityType }) => post<BindResult>('/auth/login/unbindInside', data)

export const ringSwitchDetail = () => get<RingSwitch | null>('/customer/config/ringSwitchDetail')
/**
 * Both fields are required here but optional in `RingSwitch`, and '' can be read but not sent. A
 * caller must settle a null answer, a lacking `id` and an empty value first.
 */
export const ringSwitchSet = (query: { id: Id; configValue: 'Y' | 'N' }) =>
  get<void>('/customer/config/ringSwitchSet', query)
