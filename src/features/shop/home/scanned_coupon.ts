import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { launchUrl } from '../../../state/launch_url'
import { showAppAlertDialog, showErrorAlert } from '../../../ui/dialogs/alerts'
import { failureMessage } from '../../../ui/failure_message'
import { useSubmission } from '../../../ui/forms/submission'
import { useIsInFront } from '../../../ui/navigation/in_front'
import { push } from '../../../ui/navigation/navigation'
import { type MarketplaceBloc, MarketplaceFetched, MarketplaceOpened } from './marketplace_bloc'

/** Opens the scanned coupon or web page. */
export function ScannedCoupon({ bloc }: { readonly bloc: MarketplaceBloc }): null {
  const { t } = useTranslation()

  async function openCoupon(couponCode: string): Promise<void> {
    await push('/marketplace/coupon-page', { couponCode, hideBottomAction: false })
    bloc.add(new MarketplaceFetched())
  }
  /** Asks the user first, because the link may be dangerous. */
  async function offerWebPage(url: string): Promise<void> {
    const isConfirmed = await showAppAlertDialog<boolean>({
      title: t('marketplacePage.openScannedLink'),
      content: new URL(url).host,
      buttons: [
        { label: t('dialog.cancelButton'), answer: false },
        { label: t('marketplacePage.open'), answer: true },
      ],
      isDismissible: true,
    })
    if (isConfirmed) await launchUrl(url)
  }

  useSubmission(bloc, {
    statusOf: (state) => state.couponStatus,
    onSuccess: ({ couponCode, urlToOpenFromScanned }) => {
      if (couponCode !== null) void openCoupon(couponCode)
      else if (urlToOpenFromScanned !== null) void offerWebPage(urlToOpenFromScanned)
    },
    onFailure: ({ errorMessage }) =>
      showErrorAlert(failureMessage(errorMessage), t('marketplaceCouponPage.couponError')),
  })

  const isVisible = useIsInFront()
  useEffect(() => {
    if (isVisible) bloc.add(new MarketplaceOpened())
  }, [bloc, isVisible])
  return null
}
