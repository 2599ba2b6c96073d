import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { showEarlierExchange, showNotConfirmedYet, showRedeemSuccess } from './exchange_dialogs'
import { RedeemReward, type RewardBloc, type RewardState } from './reward_bloc'

export function useExchangeResult(bloc: RewardBloc): void {
  useSubmission(bloc, {
    statusOf: ({ rewardStatus }) => rewardStatus,
    onSuccess: showResult,
    onFailure({ isUnclear }) {
      if (isUnclear) void showNotConfirmedYet(() => bloc.add(new RedeemReward({ isAnother: true })))
      return isUnclear
    },
  })
}

function showResult({ reward, exchange, earlierExchangeAt }: RewardState): void {
  if (earlierExchangeAt !== null) void showEarlierExchange(earlierExchangeAt)
  if (earlierExchangeAt !== null || !exchange) return
  const { successDescription, ...receipt } = exchange
  if (reward?.type === 'GOODS') void push('/coins-exchange-complete-page', receipt)
  else void showRedeemSuccess(successDescription)
}
