import { fetch } from '@react-native-community/netinfo'

/** Whether the internet can be reached. While the system does not know yet, a connection is enough. */
export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}
