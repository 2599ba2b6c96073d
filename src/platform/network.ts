import { fetch } from '@react-native-community/netinfo'

/** While the system is still checking the internet access, returns true if the phone is connected to any network. */
export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}
