import { LinearGradient } from 'expo-linear-gradient'
import { useTranslation } from 'react-i18next'
import { ImageBackground, StyleSheet } from 'react-native'
import { usePreferences } from '../bloc_hooks'
import { Button } from '../button'
import { leftToRight } from '../gradient'
import { Text } from '../text'
import { useLanguage } from '../texts'
import { radius, space } from '../theme'
import { getPackageColors } from './package_styles'

/** Explains how customers pay for a Care subscription. */
export function ExpandableText() {
  const { t } = useTranslation()
  const language = useLanguage()
  const texts = usePreferences()
  const [first, second] = {
    en: [texts.paymentDetailENFirst, texts.paymentDetailENSecond],
    th: [texts.paymentDetailTHFirst, texts.paymentDetailTHSecond],
    'zh-HK': [texts.paymentDetailHKFirst, texts.paymentDetailHKSecond],
  }[language]
  // Both parts can be the same text. The set removes the duplicate.
  const parts = new Set([first ?? t('carePaymentExplanation.first'), second ?? t('carePaymentExplanation.second')])
  return (
    <Text kind="caption" color="textSoft">
      {[...parts].join(language === 'zh-HK' ? '' : ' ')}
    </Text>
  )
}

export function KitPackageBadge({ isPremium, label }: { readonly isPremium: boolean; readonly label: string }) {
  return (
    <LinearGradient
      colors={getPackageColors(isPremium ? 'gold' : 'standard')}
      {...leftToRight}
      style={[styles.badge, { paddingHorizontal: isPremium ? 16 : 12 }]}
    >
      <Text kind="caption_bold" lines={1}>
        {label}
      </Text>
    </LinearGradient>
  )
}

/** To make this banner a button, wrap it in a `Tappable`. */
export function PremiumBanner({ height }: { readonly height: number }) {
  const { t } = useTranslation()
  return (
    <ImageBackground
      source={require('../../../assets/images/upgrade-premium-banner.png')}
      resizeMode="cover"
      style={[styles.banner, { height }]}
      testID="upgradePremiumBanner"
    >
      <Text kind="title_3" color="onPrimary" lines={1} style={styles.invitation}>
        {t('button.upgradeToPremium')}
      </Text>
      <Text kind="title_2" color="onPrimary">
        {'>'}
      </Text>
    </ImageBackground>
  )
}

export function StartUsingWithoutKitButton({ onPressed }: { readonly onPressed: () => void }) {
  const { t } = useTranslation()
  return (
    <Button
      label={t('button.startUsingWithoutKit')}
      kind="outlined"
      onPress={onPressed}
      style={styles.withoutKit}
      testID="start_using_without_kit"
    />
  )
}

const styles = StyleSheet.create({
  badge: {
    maxWidth: '100%',
    minHeight: 22,
    alignSelf: 'flex-start',
    justifyContent: 'center',
    borderRadius: 30,
    paddingVertical: 2,
  },
  banner: { width: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 10 },
  invitation: { letterSpacing: 1.5 },
  withoutKit: { width: '100%', minHeight: 54, borderWidth: 2, borderRadius: radius.m, paddingHorizontal: space.m },
})
