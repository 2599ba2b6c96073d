import { Linking } from 'react-native'

export interface OtherApps {
  open(url: string): Promise<void>
  openSettings(): Promise<void>
}

export const otherApps: OtherApps = {
  open: (url) => Linking.openURL(url),
  openSettings: () => Linking.openSettings(),
}
