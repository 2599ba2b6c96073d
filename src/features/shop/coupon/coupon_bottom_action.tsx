import type { ReactElement } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { type CouponData, isForCart } from '../../../api/shop/coupon'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { Text } from '../../../ui/text'
import { colors, radius, space } from '../../../ui/theme'
import { confirmRedeem } from './coupon_dialogs'
import { ClaimCoupon, type MarketplaceCouponBloc, RedeemCoupon, ShowQRCode, UseCoupon } from './marketplace_coupon_bloc'

export const hasBottomAction = ({ status }: CouponData): boolean => status !== null && status !== 'LOCKED'

export function CouponBottomAction({ bloc }: { readonly bloc: MarketplaceCouponBloc }): ReactElement {
  const { t } = useTranslation()
  const coupon = useBlocState(bloc, (state) => state.coupon)
  const reasons = coupon?.unAvailableReasons
  switch (coupon?.status) {
    case 'CLAIMABLE':
      return (
        <Button
          label={t('marketplaceCouponPage.claimCoupon')}
          kind="accent"
          onPress={() => bloc.add(new ClaimCoupon())}
        />
      )
    case 'CLAIMED':
      return (
        <Button
          label={t('marketplaceCouponPage.applyCoupon')}
          kind="accentOutlined"
          isSpending={!isForCart(coupon)}
          onPress={() => void use(bloc, coupon)}
        />
      )
    case 'REDEEMED':
      return (
        <Button
          label={t('marketplaceCouponPage.showQRCode')}
          kind="accent"
          onPress={() => bloc.add(new ShowQRCode())}
        />
      )
    case 'EXPIRED':
      return <NoAction reason={t('marketplaceCouponPage.couponButton.expired')} />
    case 'FULLY_CLAIMED':
      return <NoAction reason={t('marketplaceCouponPage.couponButton.fullyClaimed')} />
    case 'FULLY_REDEEMED':
      return <NoAction reason={t('marketplaceCouponPage.couponButton.fullyRedeemed')} />
    case 'COMPLETED':
      return <NoAction reason={reasons || t('marketplaceCouponPage.couponButton.completed')} />
    case 'LOCKED':
    case 'UNAVAILABLE':
    case null:
    case undefined:
      return <NoAction reason={reasons || t('marketplaceCouponPage.couponButton.unavailable')} />
  }
}

async function use(bloc: MarketplaceCouponBloc, coupon: CouponData): Promise<void> {
  if (isForCart(coupon)) bloc.add(new UseCoupon())
  else if (await confirmRedeem(coupon)) bloc.add(new RedeemCoupon())
}

function NoAction({ reason }: { readonly reason: string }) {
  return (
    <View style={styles.gray}>
      <Text kind="button" color="textSoft" centered>
        {reason}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  gray: {
    minHeight: 48,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.m,
    backgroundColor: colors.field,
  },
})
