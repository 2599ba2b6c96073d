import { phone } from './phone'
import type { StoreUpdate } from './store_update'

export const storeUpdate: StoreUpdate = {
  isAvailable: async () => phone.settings.storeUpdate !== 'none',
  start: async () => phone.set({ storeUpdate: 'started' }),
}
