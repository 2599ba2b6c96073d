import { phone } from './phone'

export const isInternetReachable = async (): Promise<boolean> => !phone.isOffline

export const isConnected = isInternetReachable

export function onReconnected(listener: () => void): () => void {
  let wasOffline = phone.isOffline
  return phone.on('changed', () => {
    if (wasOffline && !phone.isOffline) listener()
    wasOffline = phone.isOffline
  })
}
