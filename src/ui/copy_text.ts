import { copyToClipboard } from '../platform/clipboard'
import { showNotice } from './dialogs/notice'

/** Copies a text, and says so. */
export async function copyText(text: string, notice: string): Promise<void> {
  await copyToClipboard(text)
  showNotice(notice)
}
