import { Linking } from 'react-native'

/** Opens URLs in other apps, such as the browser, the phone app or a chat. */
export interface OtherApps {
  open(url: string): Promise<void>
  openSettings(): Promise<void>
}

export const otherApps: OtherApps = {
  open: (url) => Linking.openURL(url),
  openSettings: () => Linking.openSettings(),
}
