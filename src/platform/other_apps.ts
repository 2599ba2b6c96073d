import { Linking } from 'react-native'

/** Hands an address to the app of the phone that answers it: browser, dialler, mail, chat. */
export interface OtherApps {
  open(url: string): Promise<void>
  /** The system's settings for this app. */
  openSettings(): Promise<void>
}

export const otherApps: OtherApps = {
  open: (url) => Linking.openURL(url),
  openSettings: () => Linking.openSettings(),
}
