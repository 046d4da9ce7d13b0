import { confirm } from '@/platform/messages'

/** The online customer service on the sample back end: its chat is a message that greets the caller. */
export const greetCaller = (name: string) =>
  confirm({ title: '在线客服（浏览器模拟）', content: `${name}您好，请问有什么可以帮您？`, showCancel: false })
