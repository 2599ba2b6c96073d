import i18next from 'i18next'
import { useEffect } from 'react'
import { onAppResumed } from '../../../platform/app_lifecycle'
import { confirmNewPrice } from '../../../ui/dialogs/confirmations'
import { showUnconfirmed } from '../../../ui/dialogs/unconfirmed_dialog'
import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { coinsText } from '../coins_text'
import { showRedeemSuccess } from './exchange_dialogs'
import { PriceLoaded, RedeemReward, type RewardBloc, type RewardState } from './reward_bloc'

/** Shows the result of an exchange, and keeps the price up to date. */
export function useExchangeResult(bloc: RewardBloc): void {
  useEffect(() => onAppResumed(() => bloc.add(new PriceLoaded())), [bloc])
  useSubmission(bloc, {
    statusOf: ({ rewardStatus }) => (rewardStatus === 'changed' ? 'failure' : rewardStatus),
    onSuccess: showResult,
    onFailure: (state) => askAgain(state, bloc),
  })
}

/** Returns false if there is nothing to ask. */
function askAgain({ rewardStatus, reward, formerCoin, isAgreed, unconfirmed }: RewardState, bloc: RewardBloc): boolean {
  const coin = reward?.coin ?? 0
  if (rewardStatus === 'changed') {
    const redeem = () => bloc.add(new RedeemReward({ coin, isAgreed }))
    void confirmNewPrice(coinsText(formerCoin ?? 0), coinsText(coin), redeem)
  } else if (unconfirmed) {
    void showUnconfirmed(unconfirmed, {
      kind: 'coins',
      bought: unconfirmed.result?.coinReward?.title,
      see: { label: i18next.t('velmorCoinsRedeem.seeHistory'), onPress: () => push('/velmor-coins-history-page') },
      onAgreed: () => bloc.add(new RedeemReward({ coin, isAgreed: true })),
    })
  }
  return rewardStatus === 'changed' || unconfirmed !== null
}

function showResult({ reward, exchange }: RewardState): void {
  if (!exchange) return
  const { successDescription, ...receipt } = exchange
  if (reward?.type === 'GOODS') void push('/coins-exchange-complete-page', receipt)
  else void showRedeemSuccess(successDescription)
}
