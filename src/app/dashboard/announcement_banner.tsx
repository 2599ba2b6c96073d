import Info from 'lucide-react-native/icons/info'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { fromLanguageCode } from '../../api/localized_text'
import { BannerClosed, DoNotShowAnnouncementBannerChanged } from '../../state/dashboard_bloc'
import { useBlocState } from '../../ui/bloc_hooks'
import { useDashboard } from '../../ui/dashboard_context'
import { CheckboxRow } from '../../ui/forms/checkbox'
import { IconButton } from '../../ui/icon_button'
import { useFadeIn } from '../../ui/motion'
import { Text } from '../../ui/text'
import { useLanguage } from '../../ui/texts'
import { colors, radius, space } from '../../ui/theme'

export function DashboardBanner() {
  const dashboard = useDashboard()
  const content = useBlocState(dashboard, (state) => state.bannerContent)
  const doNotShowAgain = useBlocState(dashboard, (state) => state.doNotShowAgain)
  const language = useLanguage()
  return (
    <AnnouncementBannerWidget
      title={fromLanguageCode(content?.title, language)}
      description={fromLanguageCode(content?.description, language)}
      doNotShowAgain={doNotShowAgain}
      onClose={() => dashboard.add(new BannerClosed())}
      onDoNotShowAgainChanged={(value) =>
        dashboard.add(new DoNotShowAnnouncementBannerChanged({ doNotShowAgain: value }))
      }
    />
  )
}

interface AnnouncementBannerProps {
  readonly title: string
  readonly description: string
  readonly doNotShowAgain: boolean
  readonly onClose: () => void
  readonly onDoNotShowAgainChanged: (doNotShowAgain: boolean) => void
}

export function AnnouncementBannerWidget({
  title,
  description,
  doNotShowAgain,
  onClose,
  onDoNotShowAgainChanged,
}: AnnouncementBannerProps) {
  const { t } = useTranslation()

  return (
    <Animated.View style={[styles.banner, { opacity: useFadeIn(1000) }]} testID="announcement_banner">
      <View style={styles.head}>
        <Info size={22} color={colors.primary} aria-hidden />
        <Text kind="button" color="primary" isHeader style={styles.title}>
          {title}
        </Text>
        <IconButton icon="close" label={t('dialog.closeButton')} color={colors.primary} onPress={onClose} />
      </View>
      <Text kind="subheadline" color="primary" style={styles.description}>
        {description}
      </Text>
      <View style={styles.choice}>
        <CheckboxRow label={t('banner.doNotShowAgain')} isChecked={doNotShowAgain} onChange={onDoNotShowAgainChanged} />
      </View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  banner: { borderRadius: radius.m, backgroundColor: colors.primarySoft, paddingLeft: space.m, paddingTop: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingRight: space.xs },
  title: { flex: 1, paddingVertical: space.xs },
  description: { marginLeft: 30, paddingRight: space.m },
  choice: { marginLeft: 30, paddingRight: space.m },
})
