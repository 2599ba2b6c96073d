import { findNodeHandle, Share, type View } from 'react-native'

/** Has the system ask to whom the text goes. On a tablet its question grows out of the view. */
export async function shareText(text: string, from: View | null): Promise<void> {
  await Share.share({ message: text }, { anchor: findNodeHandle(from) ?? undefined })
}
