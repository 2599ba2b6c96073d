import type { LucideIcon } from 'lucide-react-native'
import ScanLine from 'lucide-react-native/icons/scan-line'
import { useTranslation } from 'react-i18next'
import { StyleSheet } from 'react-native'
import { push } from '../../ui/navigation/navigation'
import { Tappable } from '../../ui/tappable'
import { Text } from '../../ui/text'
import { colors, radius, space, touchTarget } from '../../ui/theme'

interface PillProps {
  readonly icon: LucideIcon
  readonly label: string
  readonly backgroundColor: string
  readonly onPress: () => void
  readonly testID?: string
}

export function Pill({ icon: Icon, label, backgroundColor, onPress, testID }: PillProps) {
  return (
    <Tappable role="button" onPress={onPress} testID={testID} style={[styles.pill, { backgroundColor }]}>
      <Icon size={20} color={colors.onPrimary} aria-hidden />
      <Text kind="subheadline" color="onPrimary" shrinks style={styles.label}>
        {label}
      </Text>
    </Tappable>
  )
}

export function BuyScansPill() {
  const { t } = useTranslation()
  return (
    <Pill
      icon={ScanLine}
      label={t('velmorScan.buyScans')}
      backgroundColor={colors.primary}
      onPress={() => void push('/velmor-scan-package')}
      testID="scan_buy"
    />
  )
}

const styles = StyleSheet.create({
  pill: {
    minHeight: touchTarget,
    maxWidth: '100%',
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
  },
  label: { flexShrink: 1 },
})
