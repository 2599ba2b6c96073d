import type { Language } from '../core/language'
import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.allowsLandscape = false
}

export async function allowLandscape(): Promise<void> {
  phone.allowsLandscape = true
}

/** Screen readers need the language for the right pronunciation. */
export function setDocumentLanguage(language: Language): void {
  document.documentElement.lang = language
}
