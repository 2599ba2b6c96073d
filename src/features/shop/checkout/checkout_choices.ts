import i18next from 'i18next'
import { hideNotice, showNotice } from '../../../ui/dialogs/notice'
import { push } from '../../../ui/navigation/navigation'
import { showChoosePaymentMethodModal } from './choose_payment_method_modal'
import {
  type MarketplaceCheckoutBloc,
  MarketplaceCheckoutDiscountCodeApplied,
  MarketplaceCheckoutDiscountCodeRemoved,
  MarketplaceCheckoutLoaded,
  MarketplaceCheckoutPaymentMethodCreditCardSelected,
  MarketplaceCheckoutPaymentMethodInstallmentSelected,
  MarketplaceCheckoutShippingAddressChanged,
} from './marketplace_checkout_bloc'

export async function chooseAddress(bloc: MarketplaceCheckoutBloc): Promise<void> {
  const { shippingAddress } = bloc.state
  const { id } = shippingAddress
  const chosen =
    id == null
      ? await push('/shipping-address', { forceSetAsDefault: true, showCountry: true })
      : await push('/marketplace/address-selection', { selectedShippingAddressId: id, shippingAddress })
  if (!chosen) return
  hideNotice()
  if (chosen === 'noAddress') bloc.add(new MarketplaceCheckoutLoaded({ hasNoAddress: true }))
  else bloc.add(new MarketplaceCheckoutShippingAddressChanged({ ...chosen, type: chosen.shippingType }))
}

export async function choosePaymentMethod(bloc: MarketplaceCheckoutBloc): Promise<void> {
  const { paymentOptions: options, paymentInfo } = bloc.state
  const method = await showChoosePaymentMethodModal({ options, selectedPaymentMethod: paymentInfo?.method ?? null })
  if (method === 'CREDIT_CARD') await chooseCard(bloc)
  if (method === 'INSTALLMENT') await choosePlan(bloc)
}

async function chooseCard(bloc: MarketplaceCheckoutBloc): Promise<void> {
  const { cardToken } = (await push('/marketplace/payment-method/credit-card')) ?? {}
  if (!cardToken) return
  const { id: creditCardToken, card } = cardToken
  const chosen = { creditCardSuffix: card?.lastDigits ?? '', creditCardToken, bank: card?.bank }
  bloc.add(new MarketplaceCheckoutPaymentMethodCreditCardSelected(chosen))
}

async function choosePlan(bloc: MarketplaceCheckoutBloc): Promise<void> {
  const { paymentOptions, cartData } = bloc.state
  const installmentOption = paymentOptions.find(({ type }) => type === 'INSTALLMENT')
  if (!installmentOption) return showNotice(i18next.t('marketplaceCheckoutPage.choosePaymentMethodModal.error'))
  const installmentPrice = cartData?.totalAmount ?? 0
  const plan = await push('/marketplace/payment-method/installment', { installmentOption, installmentPrice })
  if (plan) bloc.add(new MarketplaceCheckoutPaymentMethodInstallmentSelected(plan))
}

export async function chooseCoupon(bloc: MarketplaceCheckoutBloc): Promise<void> {
  const discountCode = bloc.state.cartData?.discountDetail?.discountCode
  const chosen = await push('/marketplace/checkout/discount-code', { discountCode })
  if (!chosen) return
  const { memberProfileCouponId } = chosen
  bloc.add(
    memberProfileCouponId === null
      ? new MarketplaceCheckoutDiscountCodeRemoved()
      : new MarketplaceCheckoutDiscountCodeApplied({ memberProfileCouponId }),
  )
}
