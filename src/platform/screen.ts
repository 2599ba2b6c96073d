import * as ScreenOrientation from 'expo-screen-orientation'

export async function lockPortrait(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP)
}

export async function allowLandscape(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.DEFAULT)
}

/** Only needed in browsers. See `screen.web.ts`. */
export function setDocumentLanguage(_: string): void {}
