import Copy from 'lucide-react-native/icons/copy'
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import type { PrivilegeInfo } from '../../../api/rewards/referral'
import { shareText } from '../../../platform/share'
import { build } from '../../../session/build_settings'
import { analyticsRepository } from '../../../telemetry/analytics_repository'
import { attempt } from '../../../telemetry/error_log'
import { Button } from '../../../ui/button'
import { copyText } from '../../../ui/copy_text'
import { Icon } from '../../../ui/icon'
import { BulletList } from '../../../ui/lists'
import { push } from '../../../ui/navigation/navigation'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, colors, radius, space, textStyles, touchTarget } from '../../../ui/theme'

export function Invitation({ privilege }: { readonly privilege: PrivilegeInfo }) {
  const { t } = useTranslation()
  const shareButton = useRef<View>(null)
  const { referralCode, referralContent, content } = privilege
  if (!referralCode || !referralContent) return null

  function openTerms(): void {
    void analyticsRepository.logEvent('view_how_to_refer_page')
    void push('/webview', {
      title: t('profilePage.referYourFriends'),
      url: `${build().BASE_API_URL}referral/terms-and-usage`,
    })
  }
  function copy(code: string): void {
    void analyticsRepository.logEvent('tap_copy_coupon_code')
    void copyText(code, t('profilePage.referralCopy'))
  }
  function share(text: string): void {
    void analyticsRepository.logEvent('tap_share_referral_link_button_from_referral_page')
    void attempt(() => shareText(text, shareButton.current))
  }
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text kind="headline" isHeader style={styles.title}>
          {t('profilePage.referYourFriends')}
        </Text>
        <Tappable role="button" onPress={openTerms} style={styles.terms}>
          <Text kind="subheadline" color="primary">
            {t('profilePage.howToRefer')}
          </Text>
          <Icon name="forward" size={16} color={colors.primary} />
        </Tappable>
      </View>
      <BulletList items={content?.details ?? []} hasDots textStyle={styles.detail} spacing={space.xs} />
      <Tappable
        role="button"
        aria-label={`${t('profilePage.copyCode')}: ${referralCode}`}
        onPress={() => copy(referralCode)}
        style={styles.code}
      >
        <Text kind="title_3" color="accent" lines={1} style={[styles.codeText, { fontSize: fontSizeOf(referralCode) }]}>
          {referralCode}
        </Text>
        <Copy size={20} color={colors.accent} aria-hidden />
      </Tappable>
      <View ref={shareButton}>
        <Button label={t('profilePage.shareLink')} kind="accent" onPress={() => share(referralContent)} />
      </View>
    </View>
  )
}

/** Long codes get a smaller font, so that they fit on one line. */
const fontSizeOf = (code: string): number => Math.max(12, Math.min(20, 390 / code.length))

const styles = StyleSheet.create({
  card: { ...AppBoxDecoration.card, gap: 12, padding: space.m, paddingTop: space.s },
  detail: { ...textStyles.subheadline, color: colors.text },
  code: {
    minHeight: touchTarget + space.s,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.accent,
    borderRadius: radius.m,
    backgroundColor: '#FFF6F1',
  },
  codeText: { flexShrink: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: -space.s },
  title: { flex: 1 },
  terms: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: 2 },
})
