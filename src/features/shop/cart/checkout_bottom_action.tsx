import { useTranslation } from 'react-i18next'
import { useBlocState } from '../../../ui/bloc_hooks'
import { BottomActionWidget } from '../checkout/bottom_action_widget'
import { EnterDiscountCode } from '../checkout/enter_discount_code'
import {
  type MarketplaceCartBloc,
  MarketplaceCartCheckedOut,
  MarketplaceCartDiscountCleared,
} from './marketplace_cart_bloc'

/** What the cart costs and brings, and the way to pay for it. */
export function CheckoutBottomAction({ bloc }: { readonly bloc: MarketplaceCartBloc }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (now) => now)
  const { status, updateCartStatus, checkoutStatus, products, discountDetail } = state
  const total = state.totalAmount ?? (status === 'success' ? 0 : null)
  return (
    <>
      {discountDetail && (
        <EnterDiscountCode
          discountDetail={discountDetail}
          onRemove={() => bloc.add(new MarketplaceCartDiscountCleared())}
        />
      )}
      <BottomActionWidget
        totalAmount={updateCartStatus === 'inProgress' ? null : total}
        currency={state.currency}
        coinbackValue={state.coinbackValue}
        buttonText={t('marketplaceCartPage.checkout', { count: products.length })}
        isBusy={checkoutStatus === 'inProgress'}
        onPressed={products.length > 0 ? () => bloc.add(new MarketplaceCartCheckedOut()) : undefined}
      />
    </>
  )
}
