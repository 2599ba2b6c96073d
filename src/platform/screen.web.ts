export async function lockPortrait(): Promise<void> {}

/** Screen readers speak by it, and the browser picks the right shapes for Chinese. */
export function announceLanguage(language: string): void {
  document.documentElement.lang = language
}
