import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.allowsLandscape = false
}

export async function allowLandscape(): Promise<void> {
  phone.allowsLandscape = true
}

/**
 * Tells the browser the language of the app. Screen readers then use the right pronunciation, and Chinese characters
 * have the right regional form.
 */
export function setDocumentLanguage(language: string): void {
  document.documentElement.lang = language
}
