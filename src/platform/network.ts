import { fetch } from '@react-native-community/netinfo'

export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}
