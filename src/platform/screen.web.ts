import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.allowsLandscape = false
}

export async function allowLandscape(): Promise<void> {
  phone.allowsLandscape = true
}

/** The language determines how screen readers pronounce texts and which regional forms Chinese characters have. */
export function setDocumentLanguage(language: string): void {
  document.documentElement.lang = language
}
