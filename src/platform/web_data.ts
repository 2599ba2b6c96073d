import { requireNativeModule } from 'expo'

/** Deletes the cookies and stored data of all web pages. */
export const clearWebData = (): Promise<void> => requireNativeModule('WebData').clear()
