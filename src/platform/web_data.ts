import { requireNativeModule } from 'expo'

/** Forgets all that web pages have kept on the phone, such as who has signed in to them. */
export const clearWebData = (): Promise<void> => requireNativeModule('WebData').clear()
