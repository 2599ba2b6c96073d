import { findNodeHandle, Share, type View } from 'react-native'

/** Opens the system's share dialog. On iPads, the dialog appears next to the view `from`. */
export async function shareText(text: string, from: View | null): Promise<void> {
  await Share.share({ message: text }, { anchor: findNodeHandle(from) ?? undefined })
}
