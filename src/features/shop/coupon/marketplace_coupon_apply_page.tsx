import i18next from 'i18next'
import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { type CouponData, shouldShowCountdown } from '../../../api/shop/coupon'
import { useBloc, useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { showNotice } from '../../../ui/dialogs/notice'
import { useSubmission } from '../../../ui/forms/submission'
import { openShop } from '../../../ui/navigation/go_home'
import { LoadedContent } from '../../../ui/pages/loaded_content'
import { Page } from '../../../ui/pages/page'
import { ScrollContent } from '../../../ui/pages/scroll_content'
import { QrCode } from '../../../ui/pictures/qr_code'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, space } from '../../../ui/theme'
import type { MarketplaceCouponApplyPageArguments } from '../route_arguments'
import { CouponCountdown } from './coupon_content'
import { showCouponSucceed } from './coupon_dialogs'
import { ApplyCoupon, GetCoupon, MarketplaceCouponApplyBloc } from './marketplace_coupon_apply_bloc'

/** The member shows this page to the shop staff. */
export function MarketplaceCouponApplyPage(requested: MarketplaceCouponApplyPageArguments) {
  const { t } = useTranslation()
  const bloc = useBloc(() => new MarketplaceCouponApplyBloc(requested))
  useEffect(() => bloc.add(new GetCoupon()), [bloc])
  useSubmission(bloc, {
    statusOf: ({ applyStatus }) => applyStatus,
    onSuccess: ({ coupon }) => void showCouponSucceed(coupon?.usageCode ?? ''),
    onFailure({ errorMessage, isUnclear }) {
      const defaultMessage = isUnclear ? 'marketplaceCouponApplyPage.unclear' : 'marketplaceCouponApplyPage.failed'
      showNotice(errorMessage || i18next.t(defaultMessage))
    },
    waitAfterSuccess: 200,
  })
  const { status, errorMessage, coupon } = useBlocState(bloc, (state) => state)
  return (
    <Page title={t('marketplaceCouponApplyPage.title')} home={openShop}>
      <LoadedContent
        status={status}
        errorMessage={errorMessage}
        onReload={() => bloc.add(new GetCoupon())}
        data={coupon}
      >
        {(loadedCoupon) => (
          <ScrollContent style={styles.content}>
            <Ticket coupon={loadedCoupon} onConfirm={() => bloc.add(new ApplyCoupon())} />
          </ScrollContent>
        )}
      </LoadedContent>
    </Page>
  )
}

interface TicketProps {
  readonly coupon: CouponData
  readonly onConfirm: () => void
}

function Ticket({ coupon, onConfirm }: TicketProps) {
  const { t } = useTranslation()
  const usageCode = coupon.usageCode ?? ''
  const end = coupon.profileCouponExpiredAt
  return (
    <View style={styles.ticket}>
      <View style={styles.part}>
        {coupon.detail?.fullName && (
          <Text kind="title_3" isHeader centered>
            {coupon.detail.fullName}
          </Text>
        )}
        {end && shouldShowCountdown(coupon) && <CouponCountdown endTime={end.moment} />}
      </View>
      <View style={styles.tear}>
        <View style={[styles.notch, styles.left]} />
        <View style={styles.dashes} />
        <View style={[styles.notch, styles.right]} />
      </View>
      <View style={styles.part}>
        <Text kind="subheadline" color="textSoft" centered>
          {t('marketplaceCouponApplyPage.description')}
        </Text>
        <Text kind="title_1" color="primary" centered testID="usage_code">
          {usageCode}
        </Text>
        <QrCode text={usageCode} width={240} label={t('marketplaceCouponApplyPage.qrCode')} />
        <Text kind="footnote" color="danger" centered>
          {t('marketplaceCouponApplyPage.forStaffToPressed')}
        </Text>
        <Button
          label={t('marketplaceCouponApplyPage.confirmToUse')}
          isSpending
          onPress={onConfirm}
          style={styles.confirm}
        />
      </View>
    </View>
  )
}

const NOTCH = 24

const styles = StyleSheet.create({
  content: { justifyContent: 'center', backgroundColor: colors.primarySoft },
  ticket: { ...AppBoxDecoration.card, overflow: 'hidden' },
  part: { alignItems: 'center', gap: 12, padding: space.l },
  confirm: { alignSelf: 'stretch' },
  tear: { height: NOTCH, flexDirection: 'row', alignItems: 'center', marginVertical: -NOTCH / 2 },
  notch: { width: NOTCH, height: NOTCH, borderRadius: NOTCH / 2, backgroundColor: colors.primarySoft },
  left: { marginLeft: -NOTCH / 2 },
  right: { marginRight: -NOTCH / 2 },
  dashes: { flex: 1, borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.border, marginHorizontal: space.s },
})
