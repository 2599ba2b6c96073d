import i18next from 'i18next'
import { showAppAlertDialog } from '../../ui/dialogs/alerts'

/** Resolves when the user taps the button, which is the only way to close the dialog. */
export function showScanMessage(
  title: string,
  content: string,
  label = i18next.t('velmorScan.tryAgain'),
): Promise<void> {
  return showAppAlertDialog({ title, content, buttons: [{ label }], isDismissible: false, testID: 'scan_outcome' })
}
