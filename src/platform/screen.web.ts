import { phone } from './phone'

export async function lockPortrait(): Promise<void> {
  phone.turnsScreen = false
}

export async function allowLandscape(): Promise<void> {
  phone.turnsScreen = true
}

/** Sets the pronunciation of screen readers and the regional form of Chinese characters. */
export function announceLanguage(language: string): void {
  document.documentElement.lang = language
}
