import { StyleSheet, View } from 'react-native'
import type { CarePackage } from '../../../session/care_package'
import { CarePackageLabel } from '../../../ui/packages/care_package_badges'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { AppBoxDecoration, space, touchTarget } from '../../../ui/theme'

interface SubscriptionCardProps {
  readonly title: string
  readonly carePackage: CarePackage | null
  /** Text next to the package, such as the date of the next bill. */
  readonly detail?: { readonly label: string; readonly value: string }
  readonly onCardTap: () => void
  readonly onPackageTap?: () => void
}

export function SubscriptionCardView({ title, carePackage, detail, onCardTap, onPackageTap }: SubscriptionCardProps) {
  return (
    <View>
      {/* Makes the whole card tappable. The content is outside this button, because buttons can't contain buttons. */}
      <Tappable
        role="button"
        aria-label={[title, detail?.label, detail?.value].filter(Boolean).join(', ')}
        onPress={onCardTap}
        style={[StyleSheet.absoluteFill, styles.card]}
        testID="subscription_card"
      />
      <View style={styles.content}>
        <View style={styles.side}>
          <View aria-hidden>
            <Text kind="subheadline" color="textSoft">
              {title}
            </Text>
          </View>
          <View style={styles.value}>
            <CarePackageLabel carePackage={carePackage} onTap={onPackageTap} />
          </View>
        </View>
        {detail && (
          <View style={[styles.side, styles.end]} aria-hidden>
            <Text kind="subheadline" color="textSoft" style={styles.right}>
              {detail.label}
            </Text>
            <View style={styles.value}>
              <Text kind="button" style={styles.right}>
                {detail.value}
              </Text>
            </View>
          </View>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  card: AppBoxDecoration.card,
  content: { flexDirection: 'row', gap: space.m, padding: space.m, paddingBottom: space.s, pointerEvents: 'box-none' },
  side: { flexShrink: 1, alignItems: 'flex-start', pointerEvents: 'box-none' },
  // Dates can't wrap.
  end: { flexGrow: 1, flexShrink: 0, alignItems: 'flex-end', pointerEvents: 'none' },
  right: { textAlign: 'right' },
  value: { minHeight: touchTarget, justifyContent: 'center', pointerEvents: 'box-none' },
})
