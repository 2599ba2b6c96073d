import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { showNotConfirmedYet, showRedeemSuccess, tellOfEarlierExchange } from './exchange_dialogs'
import type { RewardBloc, RewardState } from './reward_bloc'

/** Follows the exchange of a reward: what is sent has a receipt, what is ready at once needs none. */
export function useExchange(bloc: RewardBloc): void {
  useSubmission(bloc, {
    statusOf: ({ rewardStatus }) => rewardStatus,
    onSuccess: goOn,
    onFailure({ isUnclear }) {
      if (isUnclear) void showNotConfirmedYet()
      return isUnclear
    },
  })
}

function goOn({ reward, exchange, earlierExchangeAt }: RewardState): void {
  if (earlierExchangeAt !== null) void tellOfEarlierExchange(earlierExchangeAt)
  if (earlierExchangeAt !== null || !exchange) return
  const { successDescription, ...receipt } = exchange
  if (reward?.type === 'GOODS') void push('/coins-exchange-complete-page', receipt)
  else void showRedeemSuccess(successDescription)
}
