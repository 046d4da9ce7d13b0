import { confirm } from '@/platform/messages'
import type { ServiceDeskPlugin } from '@/platform/serviceDesk'

let callerName = ''

/** The online customer service in a browser: its chat screen is a message that greets the caller. */
export const serviceDeskStandIn: ServiceDeskPlugin = {
  async initSdk() {},
  async setUserInfo({ data }) {
    const entries: { key: string; value: string }[] = JSON.parse(data)
    callerName = entries.find(({ key }) => key === 'real_name')?.value ?? ''
    return { code: 200 }
  },
  logout: async () => ({ success: 1 }),
  async openServiceActivity({ title }) {
    await confirm({
      title: '在线客服（浏览器模拟）',
      content: `${callerName}您好，这里是${title}客服`,
      showCancel: false,
    })
  },
}
