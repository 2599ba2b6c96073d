import Info from 'lucide-react-native/icons/info'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Animated, Easing, Platform, Pressable, StyleSheet, View } from 'react-native'
import { Icon } from '../../ui/icon'
import { IconButton } from '../../ui/icon_button'
import { Text } from '../../ui/text'
import { colors, radius, space, touchTarget } from '../../ui/theme'

interface AnnouncementBannerProps {
  readonly title: string
  readonly description: string
  readonly doNotShowAgain: boolean
  readonly onClose: () => void
  readonly onDoNotShowAgainChanged: (doNotShowAgain: boolean) => void
}

/** News of the operator, in a strip above the page. */
export function AnnouncementBannerWidget({
  title,
  description,
  doNotShowAgain,
  onClose,
  onDoNotShowAgainChanged,
}: AnnouncementBannerProps) {
  const { t } = useTranslation()
  const [shown] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(shown, { toValue: 1, duration: 1000, easing: Easing.in(Easing.ease), useNativeDriver }).start()
  }, [shown])

  return (
    <Animated.View style={[styles.banner, { opacity: shown }]} testID="announcement_banner">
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
      <Pressable
        role="checkbox"
        aria-checked={doNotShowAgain}
        aria-label={t('banner.doNotShowAgain')}
        onPress={() => onDoNotShowAgainChanged(!doNotShowAgain)}
        style={styles.choice}
      >
        <View style={[styles.box, doNotShowAgain && styles.boxChecked]}>
          {doNotShowAgain && <Icon name="check" size={14} color={colors.onPrimary} />}
        </View>
        <Text kind="footnote" color="primary">
          {t('banner.doNotShowAgain')}
        </Text>
      </Pressable>
    </Animated.View>
  )
}

const useNativeDriver = Platform.OS !== 'web'

const styles = StyleSheet.create({
  banner: { backgroundColor: colors.primarySoft, paddingLeft: space.m, paddingTop: space.s },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingRight: space.xs },
  title: { flex: 1, paddingVertical: space.xs },
  description: { marginLeft: 30, paddingRight: space.m },
  choice: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: space.s,
    marginLeft: 30,
    paddingRight: space.m,
  },
  box: {
    width: 18,
    height: 18,
    borderWidth: 1.5,
    borderColor: colors.primary,
    borderRadius: radius.s / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  boxChecked: { backgroundColor: colors.primary },
})
