import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.turnsScreen = false
}

export async function allowLandscape(): Promise<void> {
  phone.turnsScreen = true
}

/** Screen readers speak by it, and the browser picks the right shapes for Chinese. */
export function announceLanguage(language: string): void {
  document.documentElement.lang = language
}
