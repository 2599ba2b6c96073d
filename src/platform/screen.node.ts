export async function lockPortrait(): Promise<void> {}

export function announceLanguage(_: string): void {}
