import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { confirm, toast } from '@/platform/messages'
import { askSystem, needsAsking, openAppSettings, type AskedPermission } from '@/platform/permissions'
import type { PermissionName } from '@/platform/permissions'

const mapping = {
  WRITE_EXTERNAL_STORAGE: {
    title: '岫禾澜舟对存储空间/照片权限申请说明',
    text: '便于您使用该功能上传您的照片/图片/视频及用于',
  },
  CAMERA: { title: '岫禾澜舟相机权限申请说明', text: '便于您使用该功能您能进行高效的上传图片' },
}

export const usePermissionStore = defineStore('permission', () => {
  /** Granted or refused for ever in this run: the system asks no more, so there is nothing to explain. */
  const settled = new Set<AskedPermission>()
  /** Why the app asks; it lies over every page while the system's question is open. */
  const explanation = shallowRef<{ title: string; text: string }>()

  async function gotoAppPermissionSetting() {
    if (!(await openAppSettings())) toast('无法打开系统设置，请手动前往')
  }

  async function offerSettings() {
    const agreed = await confirm({
      title: '提示',
      content: '操作权限已被拒绝，请手动前往设置',
      confirmText: '立即设置',
    })
    if (agreed) await gotoAppPermissionSetting()
  }

  /** 1 granted, 0 refused this time, -1 refused for ever or not to be asked for. Go on only with 1. */
  async function requestPermissions(name: PermissionName): Promise<1 | 0 | -1> {
    if (!needsAsking(name)) return 1
    if (!settled.has(name)) explanation.value = mapping[name]
    const state = await askSystem(name).catch(() => 'denied' as const)
    explanation.value = undefined

    if (state !== 'granted' && state !== 'denied') {
      settled.delete(name)
      return 0
    }
    settled.add(name)
    if (state === 'granted') return 1
    void offerSettings()
    return -1
  }

  return { explanation, requestPermissions, gotoAppPermissionSetting }
})
