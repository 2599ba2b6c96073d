import i18next from 'i18next'
import { showErrorAlert } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { push } from '../../../ui/navigation/navigation'
import { showCouponAddedSuccessfully } from './coupon_dialogs'
import { FetchCouponDetail, type MarketplaceCouponBloc, type MarketplaceCouponState } from './marketplace_coupon_bloc'

export function useCouponActions(bloc: MarketplaceCouponBloc): void {
  const openQRCode = () => push('/marketplace/coupon-apply', bloc.reference)
  useAction(bloc, 'claimStatus', () => showNotice(i18next.t('marketplaceCouponPage.couponClaimed')))
  useAction(bloc, 'redeemStatus', () => void openQRCode().then(() => bloc.add(new FetchCouponDetail())))
  useAction(bloc, 'showQRCodeStatus', () => void openQRCode())
  useAction(bloc, 'useCouponStatus', ({ useCouponStatusSuccessAction: next }) => {
    if (next === 'GO_TO_CART') void push('/marketplace/cart')
    if (next === 'SHOW_SELECT_PRODUCTS_CONFIRMATION_DIALOG') void showCouponAddedSuccessfully()
  })
}

type Action = 'claimStatus' | 'redeemStatus' | 'showQRCodeStatus' | 'useCouponStatus'

function useAction(
  bloc: MarketplaceCouponBloc,
  action: Action,
  onSuccess: (state: MarketplaceCouponState) => void,
): void {
  useSubmission(bloc, {
    statusOf: (state) => state[action],
    onSuccess,
    onFailure: (state) => showFailure(bloc, action, state),
    waitAfterSuccess: 200,
  })
}

async function showFailure(
  bloc: MarketplaceCouponBloc,
  action: Action,
  { errorMessage, coupon, isRedemptionUnclear }: MarketplaceCouponState,
): Promise<void> {
  const t = i18next.t
  if (action === 'redeemStatus' && isRedemptionUnclear) {
    await showErrorAlert(t('marketplaceCouponApplyPage.unclear'))
  } else {
    const defaultMessage = action === 'showQRCodeStatus' ? t('marketplaceCouponPage.qrCodeFailed') : undefined
    const isConnectionLost = errorMessage === null
    const title = isConnectionLost ? t('error.error') : t('marketplaceCouponPage.couponError')
    await showErrorAlert(failureMessage(errorMessage, defaultMessage), title)
  }
  // The status of the coupon may have changed on the server.
  if (coupon?.memberProfileCouponId != null) bloc.add(new FetchCouponDetail())
}
