import { findNodeHandle, Share, type View } from 'react-native'

/** On iPads, the share dialog appears next to `from`. */
export async function shareText(text: string, from: View | null): Promise<void> {
  await Share.share({ message: text }, { anchor: findNodeHandle(from) ?? undefined })
}
