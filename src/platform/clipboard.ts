import { setStringAsync } from 'expo-clipboard'

export const copyToClipboard = async (text: string): Promise<void> => void (await setStringAsync(text))
