import { LinearGradient } from 'expo-linear-gradient'
import Scan from 'lucide-react-native/icons/scan'
import Utensils from 'lucide-react-native/icons/utensils'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { AppImageWidget } from '../../ui/pictures/app_image'
import { Tappable } from '../../ui/tappable'
import { colors } from '../../ui/theme'
import { CENTER_SIZE } from './tab_bar'

interface ScanButtonProps {
  readonly onPress: () => void
  readonly children: ReactNode
}

export function ScanButton({ onPress, children }: ScanButtonProps) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      aria-label={t('velmorScan.scanMenu')}
      onPress={onPress}
      testID="velmor_scan_button"
      style={styles.button}
    >
      {children}
    </Tappable>
  )
}

export function ScanPicture({ icon }: { readonly icon?: string | null }) {
  return (
    <LinearGradient colors={['#14A89D', colors.primary]} style={styles.picture}>
      <AppImageWidget url={icon} width={CENTER_SIZE} height={CENTER_SIZE} fallback={<ScanIcon />} />
    </LinearGradient>
  )
}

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
  button: { flex: 1, alignItems: 'center' },
  picture: { width: CENTER_SIZE, height: CENTER_SIZE, borderRadius: CENTER_SIZE / 2, overflow: 'hidden' },
  icon: { width: CENTER_SIZE, height: CENTER_SIZE, alignItems: 'center', justifyContent: 'center' },
  utensils: { position: 'absolute' },
})
