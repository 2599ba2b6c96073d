import i18next from 'i18next'
import { Image, StyleSheet } from 'react-native'
import type { CouponData } from '../../../api/shop/coupon'
import { showAppAlertDialog } from '../../../ui/dialogs/alerts'
import { openShop } from '../../../ui/navigation/go_home'
import { OutcomeAnimation } from '../../../ui/pictures/outcome_animation'
import { Text } from '../../../ui/text'

/** Warns the member if the coupon expires a few minutes after redeeming. */
export async function confirmRedeem({ metadata }: CouponData): Promise<true | undefined> {
  const minutes = metadata?.redeem?.expiredInMins
  if (minutes == null) return true
  const t = i18next.t
  return showAppAlertDialog<true>({
    picture: <Image source={require('../../../../assets/images/my-coupon.png')} style={styles.picture} />,
    title: t('marketplaceCouponPage.warningModal.title', { count: minutes }),
    content: t('marketplaceCouponPage.warningModal.description'),
    buttons: [
      { label: t('marketplaceCouponPage.warningModal.cancelButton') },
      { label: t('marketplaceCouponPage.warningModal.confirmButton'), isSpending: true, answer: true },
    ],
    isDismissible: true,
  })
}

/** Offers to open the shop. Shown if the member wants to use a coupon, but the cart contains no matching products. */
export async function showCouponAddedSuccessfully(): Promise<void> {
  const t = i18next.t
  const isConfirmed = await showAppAlertDialog<boolean>({
    title: t('marketplaceCouponPage.couponAddedSuccessfullyDialog.title'),
    content: t('marketplaceCouponPage.couponAddedSuccessfullyDialog.description'),
    buttons: [
      { label: t('marketplaceCouponPage.couponAddedSuccessfullyDialog.laterButton') },
      { label: t('marketplaceCouponPage.couponAddedSuccessfullyDialog.useCouponButton'), answer: true },
    ],
    isDismissible: true,
  })
  if (isConfirmed) openShop()
}

export async function showCouponSucceed(usageCode: string): Promise<void> {
  const t = i18next.t
  const isSeen = await showAppAlertDialog<true>({
    picture: <OutcomeAnimation outcome="done" />,
    title: t('marketplaceCouponApplyPage.completeDialog.title'),
    content: (
      <>
        <Text centered>{t('marketplaceCouponApplyPage.completeDialog.code')}</Text>
        <Text kind="title_1" color="primary" centered>
          {usageCode}
        </Text>
      </>
    ),
    buttons: [{ label: t('marketplaceCouponApplyPage.completeDialog.okButton'), answer: true }],
    testID: 'coupon_used',
  })
  if (isSeen) openShop()
}

const styles = StyleSheet.create({
  picture: { width: 180, height: 120 },
})
