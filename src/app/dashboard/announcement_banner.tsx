import Info from 'lucide-react-native/icons/info'
import { useTranslation } from 'react-i18next'
import { Animated, StyleSheet, View } from 'react-native'
import { CheckboxRow } from '../../ui/forms/checkbox'
import { IconButton } from '../../ui/icon_button'
import { useFadeIn } from '../../ui/motion'
import { Text } from '../../ui/text'
import { colors, space } from '../../ui/theme'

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
  banner: { backgroundColor: colors.primarySoft, paddingLeft: space.m, paddingTop: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingRight: space.xs },
  title: { flex: 1, paddingVertical: space.xs },
  description: { marginLeft: 30, paddingRight: space.m },
  choice: { marginLeft: 30, paddingRight: space.m },
})
