import * as Linking from 'expo-linking'

/** Links that lead into the app. */
export interface AppLinks {
  /** The link that opened the app. */
  initialLink(): Promise<string | null>
  onLink(listener: (url: string) => void): () => void
}

export const appLinks: AppLinks = {
  initialLink: () => Linking.getInitialURL(),
  onLink: (listener) => {
    const subscription = Linking.addEventListener('url', ({ url }) => listener(url))
    return () => subscription.remove()
  },
}
