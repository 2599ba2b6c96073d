import i18next from 'i18next'
import type { Unconfirmed } from '../../api/single_request'
import { hasSessionEnded } from '../../session/session_end'
import { momentText } from '../formats'
import { type OutcomeAction, showOutcomeDialog } from './outcome_dialog'

interface Decision {
  /** Names what the earlier request has bought, such as "10 scans". Only shown if that request was successful. */
  readonly bought?: string | null
  /** Shows the result of the earlier request, or where the customer will find it. */
  readonly see?: OutcomeAction
  /** Sends the request with `isAgreed`. Missing if the earlier request was successful and there is nothing more to buy. */
  readonly onAgreed?: () => unknown
  readonly kind?: 'payment' | 'coins'
}

/** Asks whether to send a request again, although the customer may then pay twice. */
export async function showUnconfirmed(
  { startedAt, isEarlier, result }: Unconfirmed,
  { bought, see, onAgreed, kind = 'payment' }: Decision,
): Promise<void> {
  if (await hasSessionEnded()) return
  const t = i18next.t
  const texts = `unconfirmed.${kind}.${result !== null ? 'paid' : isEarlier ? 'earlier' : 'now'}` as const
  await showOutcomeDialog({
    title: t(`${texts}.title`, { time: momentText(startedAt) }),
    content: [result !== null && bought, onAgreed && t(`${texts}.description`)].filter(Boolean).join('\n\n'),
    secondary: onAgreed && { label: t(`${texts}.again`), onPress: onAgreed, isSpending: true },
    primary: see,
    testID: 'unconfirmed',
  })
}
