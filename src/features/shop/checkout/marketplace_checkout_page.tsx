import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { CartData } from '../../../api/shop/cart'
import { CoinFormat } from '../../../core/number_format'
import { usePreloadedThaiAddresses } from '../../../ui/address/preload_thai_addresses'
import { useBloc, useBlocListener, useBlocState } from '../../../ui/bloc_hooks'
import { useProgressDialog } from '../../../ui/dialogs/alerts'
import { showNotice } from '../../../ui/dialogs/notice'
import { failureMessage } from '../../../ui/failure_message'
import { openShop } from '../../../ui/navigation/go_home'
import { popUntil, topPage } from '../../../ui/navigation/navigation'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space } from '../../../ui/theme'
import { BottomActionWidget } from './bottom_action_widget'
import { chooseAddress, chooseCoupon, choosePaymentMethod } from './checkout_choices'
import { type CheckoutStep, isInProgress, isPricing, isTooExpensive, nextStep } from './checkout_steps'
import { CoinbackToggleWidget } from './coinback_toggle_widget'
import { EnterDiscountCode } from './enter_discount_code'
import {
  MarketplaceCheckoutBloc,
  MarketplaceCheckoutCoinbackToggled,
  MarketplaceCheckoutDiscountCodeRemoved,
  MarketplaceCheckoutLoaded,
  MarketplaceCheckoutPlaceOrder,
  type MarketplaceCheckoutState,
} from './marketplace_checkout_bloc'
import { showOrderOutcome } from './order_outcomes'
import { OrderSummaryWidget } from './order_summary_widget'
import { PaymentMethodWidget } from './payment_method_widget'
import { ProductListWidget } from './product_list_widget'
import { ShippingAddressWidget } from './shipping_address_widget'

export function MarketplaceCheckoutPage() {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceCheckoutBloc())
  useEffect(() => bloc.add(new MarketplaceCheckoutLoaded()), [bloc])
  useBlocListener(bloc, (before, now) => showOutcome(before, now, bloc))
  usePreloadedThaiAddresses(useBlocState(bloc, (state) => nextStep(state) === 'addShippingAddress'))
  const { status, errorMessage, cartData, placeOrderStatus } = useBlocState(bloc, (state) => state)
  const isOrdering = placeOrderStatus === 'inProgress'
  useProgressDialog(isOrdering, { isCardPayment: true })
  return (
    <Page
      title={t('marketplaceCheckoutPage.title')}
      home={openShop}
      actions={<CoinBalance cart={cartData} />}
      bottom={status !== 'failure' && <NextStep bloc={bloc} />}
    >
      <LoadedContent
        status={status}
        errorMessage={errorMessage}
        data={cartData}
        onReload={() => bloc.add(new MarketplaceCheckoutLoaded())}
      >
        {(cart) => <Panels bloc={bloc} cart={cart} />}
      </LoadedContent>
    </Page>
  )
}

function CoinBalance({ cart }: { readonly cart: CartData | null }) {
  const { t } = useTranslation()
  const { coinBalance } = cart?.coinDiscountDetail ?? {}
  if (coinBalance == null) return null
  const coins = CoinFormat.format(coinBalance)
  return (
    <View role="img" accessible aria-label={t('marketplaceCheckoutPage.coins', { coins })} style={styles.balance}>
      <Image source={require('../../../../assets/images/coin.png')} alt="" style={styles.coin} />
      <Text kind="footnote">{coins}</Text>
    </View>
  )
}

function Panels({ bloc, cart }: { readonly bloc: MarketplaceCheckoutBloc; readonly cart: CartData }) {
  const state = useBlocState(bloc, (current) => current)
  const { discountDetail, coinDiscountDetail } = cart
  const coinAmount = coinDiscountDetail?.upperLimitAmount ?? 0
  return (
    <ScrollContent>
      <View style={styles.card}>
        <ShippingAddressWidget
          shippingAddress={state.shippingAddress}
          onTap={() => void chooseAddress(bloc)}
          showShippingType
        />
      </View>
      <View style={styles.card}>
        <ProductListWidget products={cart.products} />
      </View>
      <View style={styles.card}>
        <PaymentMethodWidget paymentInfo={state.paymentInfo} onTap={() => void choosePaymentMethod(bloc)} />
        {state.isDiscountCouponEnabled && (
          <View style={styles.divided}>
            <EnterDiscountCode
              discountDetail={discountDetail}
              onTap={() => void chooseCoupon(bloc)}
              onRemove={() => bloc.add(new MarketplaceCheckoutDiscountCodeRemoved())}
            />
          </View>
        )}
        {coinDiscountDetail && (
          <View style={styles.divided}>
            <CoinbackToggleWidget
              isLoading={isInProgress(state)}
              value={state.isCoinbackUsed}
              coinAmount={coinAmount}
              onChanged={(enabled) => bloc.add(new MarketplaceCheckoutCoinbackToggled({ enabled }))}
            />
          </View>
        )}
      </View>
      <View style={styles.card}>
        <OrderSummaryWidget cart={cart} />
      </View>
    </ScrollContent>
  )
}

function NextStep({ bloc }: { readonly bloc: MarketplaceCheckoutBloc }) {
  const { t } = useTranslation()
  const state = useBlocState(bloc, (current) => current)
  const { cartData } = state
  const step = nextStep(state)
  const actions: Readonly<Record<CheckoutStep, () => void>> = {
    addShippingAddress: () => void chooseAddress(bloc),
    changeShippingAddress: () => void chooseAddress(bloc),
    choosePayment: () => void choosePaymentMethod(bloc),
    placeOrder: () => bloc.add(new MarketplaceCheckoutPlaceOrder()),
  }
  const exceedsLimit = isTooExpensive(state)
  const isBlocked = exceedsLimit && (step === 'choosePayment' || step === 'placeOrder')
  const isReady = cartData !== null && !isInProgress(state) && !isBlocked
  const warnings = [
    exceedsLimit && t('marketplaceCheckoutPage.exceedAmount'),
    step === 'changeShippingAddress' && t('marketplaceCheckoutPage.countryMismatchWarning'),
  ]
  return (
    <BottomActionWidget
      totalAmount={cartData && !isPricing(state) ? (cartData.totalAmount ?? 0) : null}
      currency={cartData?.currency ?? null}
      coinbackValue={cartData?.coinbackValue ?? null}
      buttonText={t(`marketplaceCheckoutPage.${step}Button`)}
      onPressed={isReady ? actions[step] : undefined}
      isSpending={step === 'placeOrder'}
      warning={warnings.filter(Boolean).join('\n') || undefined}
    />
  )
}

function showOutcome(
  before: MarketplaceCheckoutState,
  now: MarketplaceCheckoutState,
  bloc: MarketplaceCheckoutBloc,
): void {
  const t = i18next.t
  const isNewCart = now.cartData !== before.cartData
  const hasAnswer = now.placeOrderStatus !== before.placeOrderStatus
  if (isNewCart && now.cartData?.products.length === 0) {
    popUntil((route) => route === '/dashboard')
    if (topPage()?.route !== '/dashboard') openShop()
    if (!hasAnswer || !now.unconfirmed) {
      showNotice(t('marketplaceCheckoutPage.emptyCart'))
      return
    }
  } else {
    const choices = ['addShippingAddressStatus', 'addPaymentMethodStatus', 'calculateCoinDiscountStatus'] as const
    if (choices.some((choice) => before[choice] !== 'failure' && now[choice] === 'failure')) {
      showNotice(failureMessage(now.errorMessage, t('marketplaceCheckoutPage.choiceFailed')))
    }
    const hasLostCoins = isNewCart && before.isCoinbackUsed && !now.isCoinbackUsed
    if (hasLostCoins) showNotice(t('marketplaceCheckoutPage.noCoins'))
  }
  if (hasAnswer) {
    showOrderOutcome(now, () => {
      bloc.add(new MarketplaceCheckoutPlaceOrder({ isAgreed: true }))
      if (!now.paymentInfo) void choosePaymentMethod(bloc)
    })
  }
}

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, paddingHorizontal: space.m, paddingVertical: 12 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  balance: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    marginRight: space.s,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    backgroundColor: colors.field,
  },
  coin: { width: 16, height: 16 },
})
