import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { readDevice } from '@/platform/device'
import { followWayBack } from '@/platform/history'
import { learnInert } from '@/platform/inert'
import { Reported } from '@/platform/messages'
import { route } from '@/platform/route'
import { $tab, startAt } from '@/platform/stack'
import { loadStorage } from '@/platform/storage'
import { useUserStore } from '@/store/modules/user'
import { setUpRequests } from '@/utils/request'
import App from './App.vue'
import { launch } from './launch'
import { registerPages } from './pages'

/** Where a mouse points, or once a Tab key shows that there is a keyboard. The app works without it, by taps. */
function serveLaptop() {
  const load = () => void import('@/platform/laptop').catch(() => {})
  if (matchMedia('(pointer: fine)').matches) load()
  addEventListener('keydown', ({ key }) => key === 'Tab' && load())
}

export async function start() {
  learnInert()
  await Promise.all([loadStorage(), readDevice()])

  const app = createApp(App).use(createPinia())
  // A failure that the user has been told of needs no catching.
  app.config.errorHandler = (error) => void Promise.reject(error)
  addEventListener('unhandledrejection', (event) => event.reason instanceof Reported && event.preventDefault())

  setUpRequests({
    async signOut() {
      await useUserStore().LogOut()
      $tab.reLaunch(route('pages/login', { expired: 1 }))
    },
  })
  registerPages()
  startAt('/pages/index')
  app.mount('#app')

  void followWayBack()
  serveLaptop()
  launch()
}
