import { fetch } from '@react-native-community/netinfo'

/** Until the system has checked the internet access, a network connection is enough to return true. */
export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}
