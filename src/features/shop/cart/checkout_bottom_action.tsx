import { useTranslation } from 'react-i18next'
import { DEFAULT_CURRENCY } from '../../../core/money'
import { useBlocState } from '../../../ui/bloc_hooks'
import { ValueRow } from '../../../ui/value_row'
import { BottomActionWidget } from '../checkout/bottom_action_widget'
import { EnterDiscountCode } from '../checkout/enter_discount_code'
import { priceText } from '../price_text'
import {
  type MarketplaceCartBloc,
  MarketplaceCartCheckedOut,
  MarketplaceCartDiscountCleared,
} from './marketplace_cart_bloc'

export function CheckoutBottomAction({ bloc }: { readonly bloc: MarketplaceCartBloc }) {
  const { t } = useTranslation()
  const { products, ...cart } = useBlocState(bloc, ({ products: lines, ...others }) => ({
    ...others,
    products: lines.length,
  }))
  const total = cart.totalAmount ?? (cart.status === 'success' ? 0 : null)
  return (
    <>
      {cart.discountDetail && (
        <EnterDiscountCode
          discountDetail={cart.discountDetail}
          onRemove={() => bloc.add(new MarketplaceCartDiscountCleared())}
        />
      )}
      {products > 0 && cart.shippingFee ? (
        <ValueRow
          label={t('marketplaceCheckoutPage.shipping')}
          value={priceText(cart.shippingFee, cart.currency ?? DEFAULT_CURRENCY)}
        />
      ) : null}
      <BottomActionWidget
        totalAmount={cart.updateCartStatus === 'inProgress' ? null : total}
        currency={cart.currency}
        coinbackValue={cart.coinbackValue}
        buttonText={t('marketplaceCartPage.checkout', { count: products })}
        isBusy={cart.checkoutStatus === 'inProgress'}
        onPressed={products > 0 ? () => bloc.add(new MarketplaceCartCheckedOut()) : undefined}
      />
    </>
  )
}
