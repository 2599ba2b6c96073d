import i18next from 'i18next'
import { showAppAlertDialog } from './alerts'

export interface OutcomeAction {
  readonly label: string
  readonly onPress?: () => unknown
  readonly isSpending?: boolean
}

interface OutcomeDialog {
  readonly title: string
  readonly content: string
  readonly primary?: OutcomeAction
  readonly secondary?: OutcomeAction
  readonly testID: string
}

/** Shows the result of a payment, an order or an exchange of coins. */
export async function showOutcomeDialog({ primary, secondary, ...texts }: OutcomeDialog): Promise<void> {
  const close: OutcomeAction = { label: i18next.t('dialog.closeButton') }
  const actions = primary || secondary ? [secondary ?? close, primary ?? close] : [close]
  const chosen = await showAppAlertDialog<OutcomeAction>({
    ...texts,
    buttons: actions.map((action) => ({
      label: action.label,
      isSpending: action.isSpending,
      answer: action,
    })),
    isDismissible: true,
  })
  await chosen?.onPress?.()
}
