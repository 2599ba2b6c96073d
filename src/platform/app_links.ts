import * as Linking from 'expo-linking'

export interface AppLinks {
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
