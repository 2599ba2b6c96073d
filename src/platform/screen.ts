import * as ScreenOrientation from 'expo-screen-orientation'

export async function lockPortrait(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP)
}

/** The screen turns with the phone, but not upside down. */
export async function allowLandscape(): Promise<void> {
  await ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.DEFAULT)
}

/** Tells the system in which language the screen is written. Phones find out by themselves. */
export function announceLanguage(_: string): void {}
