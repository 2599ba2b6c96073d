import { requireNativeModule } from 'expo'

/** Deletes the cookies and stored data of all web pages. The user is then no longer signed in on these pages. */
export const clearWebData = (): Promise<void> => requireNativeModule('WebData').clear()
