import type { View } from 'react-native'
import { phone } from './phone'

export async function shareText(text: string, _from: View | null): Promise<void> {
  phone.sharedTexts.push(text)
}
