import Copy from 'lucide-react-native/icons/copy'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { StyleSheet, View } from 'react-native'
import { copyText } from './copy_text'
import { Tappable } from './tappable'
import { Text } from './text'
import { colors, radius, space, touchTarget } from './theme'

interface TrackingNumberProps {
  readonly number: string
  readonly carrier: ReactNode
}

export function TrackingNumber({ number, carrier }: TrackingNumberProps) {
  const { t } = useTranslation()
  return (
    <Tappable
      role="button"
      aria-label={t('trackingNumber.copy', { number })}
      onPress={() => void copyText(number, t('trackingNumber.copied'))}
      style={styles.row}
    >
      {carrier}
      <View style={styles.number}>
        <Text kind="subheadline" lines={1} style={styles.text}>
          {number}
        </Text>
        <Copy size={16} color={colors.primary} aria-hidden />
      </View>
    </Tappable>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  number: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: 12,
    paddingVertical: space.xs,
    borderRadius: radius.s,
    backgroundColor: colors.field,
  },
  text: { flexShrink: 1 },
})
