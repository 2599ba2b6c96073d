import { useTranslation } from 'react-i18next'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { pop, popWith } from '../../../ui/navigation/navigation'
import { Text } from '../../../ui/text'
import { priceText } from '../price_text'
import { ApplyDiscountCode, type MarketplaceDiscountCodeBloc, selectedCouponOf } from './marketplace_discount_code_bloc'

export function DiscountBottomAction({ bloc }: { readonly bloc: MarketplaceDiscountCodeBloc }) {
  const { t } = useTranslation()
  const discount = useBlocState(bloc, (state) => selectedCouponOf(state)?.discount)
  const finish = () => {
    const { discountCode, applyStatus } = bloc.state
    // A typed code has its own button. Users may not notice it, so this button applies the code, too.
    if (discountCode.trim() !== '' && applyStatus === 'initial') bloc.add(new ApplyDiscountCode())
    else returnCoupon(bloc)
  }
  const [before, after] = t('marketplaceDiscountCodePage.youGotDiscount', { amount: '|' }).split('|')
  return (
    <>
      {discount?.discount != null && (
        <Text kind="callout" centered testID="discount_saved">
          {before}
          <Text kind="headline" color="accent">
            {priceText(discount.discount, discount.currency ?? userRepository.currency)}
          </Text>
          {after}
        </Text>
      )}
      <Button label={t('marketplaceDiscountCodePage.okButton')} onPress={finish} />
    </>
  )
}

/** Returns the selected coupon to the checkout. If the coupons have never loaded, the checkout keeps its coupon. */
function returnCoupon({ state }: MarketplaceDiscountCodeBloc): void {
  void analyticsRepository.logSelectDiscountPageTapConfirmEvent(selectedCouponOf(state)?.coupon?.couponCode ?? '')
  if (state.discountCoupons === null) pop()
  else popWith('/marketplace/checkout/discount-code', { memberProfileCouponId: state.selectedCouponId })
}
