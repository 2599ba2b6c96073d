import i18next from 'i18next'
import { showAppAlertDialog } from './alerts'

interface Action {
  readonly label: string
  readonly onPress?: () => unknown
}

interface OutcomeDialog {
  readonly title: string
  readonly content: string
  /** The button that stands out. Each of the two closes the dialog unless it is given. */
  readonly primary?: Action
  readonly secondary?: Action
  readonly testID: string
}

/**
 * Tells what became of a payment, an order or an exchange that was sent before: it went through, it is pending, or
 * nobody knows yet. The buttons lead to it, or send it again.
 */
export async function showOutcomeDialog({ primary, secondary, ...texts }: OutcomeDialog): Promise<void> {
  const close: Action = { label: i18next.t('dialog.closeButton') }
  const chosen = await showAppAlertDialog<Action>({
    ...texts,
    buttons: [secondary ?? close, primary ?? close].map((action) => ({ label: action.label, answer: action })),
    isDismissible: true,
  })
  await chosen?.onPress?.()
}
