import { shallowReactive } from 'vue'
import { isNative } from './device'

/** All that lives on disk. What screens hand each other stays in memory. */
export type StorageKey =
  | 'App-Token'
  | `sess_${string}`
  | 'clientid'
  | 'IS_UPDATE'
  | 'DOWN_FILE_URL'
  | 'UPDATE_REFUSED'
  | 'STARTED_VERSION'
  | 'APP_API_URL'
  | 'base64List'
  | 'lastSelectedList'
  | 'service-button-position'
  | 'abandonCarIsExistedFlg'

interface Disk {
  keys(): Promise<string[]>
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<unknown>
  remove(key: string): Promise<unknown>
}

const browserDisk: Disk = {
  keys: async () => Object.keys(localStorage),
  get: async (key) => localStorage.getItem(key),
  set: async (key, value) => localStorage.setItem(key, value),
  remove: async (key) => localStorage.removeItem(key),
}

/** The phone's preferences, and its secure store for the token. */
async function phoneDisk(): Promise<Disk> {
  const [{ Preferences }, { SecureStoragePlugin }] = await Promise.all([
    import('@capacitor/preferences'),
    import('capacitor-secure-storage-plugin'),
  ])
  const storeOf = (key: string) => (key === 'App-Token' ? SecureStoragePlugin : Preferences)
  return {
    async keys() {
      const { keys } = await Preferences.keys()
      // An iPhone keeps the secure store when the app is deleted, and would sign the next user in as the last one.
      if (!keys.length) await SecureStoragePlugin.remove({ key: 'App-Token' }).catch(() => {})
      return ['App-Token', ...keys]
    },
    get: async (key) => (await storeOf(key).get({ key })).value,
    set: (key, value) => storeOf(key).set({ key, value }),
    remove: (key) => storeOf(key).remove({ key }),
  }
}

let disk = browserDisk
const memory = shallowReactive(new Map<string, unknown>())

/** Reads the disk into memory. An entry that can't be read counts as absent. */
export async function loadStorage() {
  if (isNative) disk = await phoneDisk()
  const keys = await disk.keys().catch(() => [])
  await Promise.allSettled(keys.map(async (key) => memory.set(key, JSON.parse((await disk.get(key)) ?? ''))))
}

const worked = (writing: Promise<unknown>) =>
  writing.then(
    () => true,
    () => false,
  )

/** Reading is immediate and reactive. Writing tells whether the disk took it; memory holds the value either way. */
export const storage = {
  get: <T = string>(key: StorageKey) => memory.get(key) as T | undefined,
  set(key: StorageKey, value: unknown) {
    memory.set(key, value)
    return worked(disk.set(key, JSON.stringify(value)))
  },
  remove(key: StorageKey) {
    memory.delete(key)
    return worked(disk.remove(key))
  },
}
