import { copyToClipboard } from '../platform/clipboard'
import { showNotice } from './dialogs/notice'

export async function copyText(text: string, notice: string): Promise<void> {
  await copyToClipboard(text)
  showNotice(notice)
}
