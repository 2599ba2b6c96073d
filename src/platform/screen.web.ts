import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.allowsLandscape = false
}

export async function allowLandscape(): Promise<void> {
  phone.allowsLandscape = true
}

/** Sets the pronunciation of screen readers and the regional form of Chinese characters. */
export function setDocumentLanguage(language: string): void {
  document.documentElement.lang = language
}
