import { addEventListener, fetch } from '@react-native-community/netinfo'

export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}

/** False if the phone has no network at all. Then it has sent nothing. */
export async function isConnected(): Promise<boolean> {
  return (await fetch()).isConnected ?? true
}

/** Calls the listener each time the phone is online again. */
export function onReconnected(listener: () => void): () => void {
  let wasOffline = false
  return addEventListener(({ isConnected, isInternetReachable }) => {
    const isOnline = isInternetReachable ?? isConnected
    if (isOnline && wasOffline) listener()
    if (isOnline !== null) wasOffline = !isOnline
  })
}
