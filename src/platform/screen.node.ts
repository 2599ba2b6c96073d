export async function lockPortrait(): Promise<void> {}

export async function allowLandscape(): Promise<void> {}

export function setDocumentLanguage(_: string): void {}
