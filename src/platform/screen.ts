import * as ScreenOrientation from 'expo-screen-orientation'

export async function lockPortrait(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP)
}

/** Allows portrait and landscape orientation, but not upside down. */
export async function allowLandscape(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.DEFAULT)
}

/** Does nothing, because only browsers need to know the language of the app. See `screen.web.ts`. */
export function setDocumentLanguage(_: string): void {}
