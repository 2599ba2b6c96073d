import { LinearGradient } from 'expo-linear-gradient'
import Scan from 'lucide-react-native/icons/scan'
import Utensils from 'lucide-react-native/icons/utensils'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AppImageWidget } from '../../ui/pictures/app_image'
import { Tappable } from '../../ui/tappable'
import { colors } from '../../ui/theme'
import { CENTRE_SIZE } from './tab_bar'

interface ScanButtonProps {
  /** The picture that the server has chosen for the button. */
  readonly icon?: string | null
  readonly onPress: () => void
}

/** Rises out of the middle of the tab bar, and opens the scan of menus. */
export function ScanButton({ icon, onPress }: ScanButtonProps) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      aria-label={t('velmorScan.scanMenu')}
      onPress={onPress}
      hitSlop={aroundIt}
      testID="velmor_scan_button"
    >
      <LinearGradient colors={['#14A89D', colors.primary]} style={styles.button}>
        <AppImageWidget url={icon} width={CENTRE_SIZE} height={CENTRE_SIZE} own={<ScanIcon />} />
      </LinearGradient>
    </Tappable>
  )
}

/** The rest of its place in the bar belongs to it, too. */
const aroundIt = { left: 10, right: 10, bottom: 24 }

function ScanIcon() {
  return (
    <View style={styles.icon}>
      <Scan size={36} strokeWidth={1.75} color={colors.onPrimary} aria-hidden />
      <View style={styles.utensils}>
        <Utensils size={17} strokeWidth={2.25} color={colors.onPrimary} aria-hidden />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  button: { width: CENTRE_SIZE, height: CENTRE_SIZE, borderRadius: CENTRE_SIZE / 2, overflow: 'hidden' },
  icon: { width: CENTRE_SIZE, height: CENTRE_SIZE, alignItems: 'center', justifyContent: 'center' },
  utensils: { position: 'absolute' },
})
