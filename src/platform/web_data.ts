import { requireNativeModule } from 'expo'

/** Deletes the cookies and stored data of all web pages, which also signs the user out of them. */
export const clearWebData = (): Promise<void> => requireNativeModule('WebData').clear()
