import { useTranslation } from 'react-i18next'
import { Image, StyleSheet } from 'react-native'
import { build } from '../session/build_settings'
import { launchUrl } from '../state/launch_url'
import { Tappable } from './tappable'
import { Text } from './text'
import { space, touchTarget } from './theme'

export function ContactLineWidget() {
  const { t } = useTranslation()
  const label = t('components.contactLine.text')
  return (
    <Tappable
      role="link"
      aria-label={label}
      onPress={() => launchUrl(build().LINE_URL)}
      testID="contact_line"
      style={styles.line}
    >
      <Image source={require('../../assets/images/line-icon.png')} style={styles.icon} />
      <Text kind="callout" lines={1} style={styles.text}>
        {label}
      </Text>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  line: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.s,
  },
  icon: { width: 16, height: 16 },
  text: { color: '#007A22' },
})
