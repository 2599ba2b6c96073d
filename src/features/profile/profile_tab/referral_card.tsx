import Copy from 'lucide-react-native/icons/copy'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Image, StyleSheet, View } from 'react-native'
import type { Account } from '../../../api/accounts/account'
import { isFeatureEnabled } from '../../../api/app/app_feature'
import { numberFormat } from '../../../core/number_format'
import { shareText } from '../../../platform/share'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { useBlocState } from '../../../ui/bloc_hooks'
import { Button } from '../../../ui/button'
import { copyText } from '../../../ui/copy_text'
import { useDashboard } from '../../../ui/dashboard_context'
import { push } from '../../../ui/navigation/navigation'
import { ListRow } from '../../../ui/row'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, radius, space, touchTarget } from '../../../ui/theme'

interface ReferralCardProps {
  readonly profile: Account
  readonly hasRewards: boolean
}

export function ReferralCard({ profile, hasRewards }: ReferralCardProps) {
  const { t } = useTranslation()
  const dashboard = useDashboard()
  const isReferralEnabled = useBlocState(dashboard, (state) => isFeatureEnabled(state.appFeatures, 'referral'))
  const isCoinDisplayed = useBlocState(dashboard, (state) => isFeatureEnabled(state.appFeatures, 'coinDisplay'))
  const shareButton = useRef<View>(null)
  const { couponCode, referralContent, referralLink, coinAmount } = profile
  if (!isReferralEnabled || !hasRewards || couponCode === null || !referralContent || !referralLink) return null

  function openCoins(): void {
    void analyticsRepository.logEvent('view_velmor_coins_page')
    void push('/velmor-coins-page')
  }
  function copy(code: string): void {
    void analyticsRepository.logEvent('tap_copy_coupon_code')
    void copyText(code, t('profilePage.referralCopy'))
  }
  function share(text: string): void {
    void analyticsRepository.logEvent('tap_share_referral_link_button')
    void attempt(() => shareText(text, shareButton.current))
  }
  function openReferral(): void {
    void analyticsRepository.logEvent('tap_claim_rewards_button')
    void push('/referral-page')
  }

  return (
    <View style={styles.card} testID="profilePage_referralCard">
      {isCoinDisplayed && (
        <View style={styles.coins}>
          <ListRow
            label={t('profilePage.myCoins')}
            picture={<Image source={require('../../../../assets/images/coin.png')} style={styles.coin} />}
            end={<Text kind="headline">{numberFormat(coinAmount ?? 0)}</Text>}
            onPress={openCoins}
          />
        </View>
      )}
      <View style={styles.code}>
        <Text style={styles.label}>{t('profilePage.referYourFriends')}</Text>
        <Tappable
          role="button"
          aria-label={`${t('profilePage.copyCode')}: ${couponCode}`}
          onPress={() => copy(couponCode)}
          style={styles.codeBox}
        >
          <Text kind="button" lines={1} style={styles.codeText}>
            {couponCode}
          </Text>
          <Copy size={18} color={colors.primary} aria-hidden />
        </Tappable>
      </View>
      <View style={styles.buttons} ref={shareButton}>
        <Button
          kind="outlined"
          label={t('profilePage.shareLink')}
          onPress={() => share(referralContent)}
          style={styles.button}
        />
        <Button
          icon="forward"
          label={t('button.referYourFriends')}
          onPress={openReferral}
          style={[styles.button, styles.wide]}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.m, paddingVertical: space.m, gap: space.m, backgroundColor: colors.field },
  coins: { marginTop: -space.s, borderBottomWidth: 1, borderColor: colors.border },
  coin: { width: 24, height: 24 },
  code: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.m },
  label: { flex: 1 },
  codeBox: {
    maxWidth: '60%',
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: 12,
    borderRadius: radius.s,
    backgroundColor: colors.surface,
  },
  codeText: { flexShrink: 1 },
  buttons: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.m },
  button: { paddingHorizontal: space.m },
  wide: { flex: 1 },
})
