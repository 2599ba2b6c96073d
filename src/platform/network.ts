import { fetch } from '@react-native-community/netinfo'

/**
 * Returns true if the phone has internet access. While the system is still checking the access, returns true if the
 * phone is connected to any network.
 */
export async function isInternetReachable(): Promise<boolean> {
  const { isConnected, isInternetReachable } = await fetch()
  return isInternetReachable ?? isConnected ?? true
}
