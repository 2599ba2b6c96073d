import type { LucideIcon } from 'lucide-react-native'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Tappable } from '../tappable'
import { Text } from '../text'
import { colors, radius, space, touchTarget } from '../theme'

interface DestinationCardProps {
  readonly title: string
  /** For screen readers. */
  readonly label: string
  readonly isSelected: boolean
  readonly onPress: () => void
  readonly links?: ReactNode
  readonly children: ReactNode
}

export function DestinationCard({ title, label, isSelected, onPress, links, children }: DestinationCardProps) {
  return (
    <View style={[styles.card, isSelected && styles.selected]}>
      <Tappable role="radio" aria-label={label} aria-checked={isSelected} onPress={onPress} style={styles.container}>
        <View style={[styles.mark, isSelected && styles.marked]}>{isSelected && <View style={styles.dot} />}</View>
        <View style={styles.texts}>
          <Text kind="headline">{title}</Text>
          {children}
        </View>
      </Tappable>
      <View style={styles.links}>{links}</View>
    </View>
  )
}

interface DestinationLinkProps {
  readonly icon: LucideIcon
  readonly label: string
  readonly role: 'link' | 'button'
  readonly onPress: () => void
}

export function DestinationLink({ icon: Drawing, label, role, onPress }: DestinationLinkProps) {
  return (
    <Tappable role={role} aria-label={label} onPress={onPress} style={styles.link}>
      <Drawing size={16} color={colors.primary} aria-hidden />
      <Text kind="subheadline" color="primary">
        {label}
      </Text>
    </Tappable>
  )
}

const MARK = 22

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: colors.border, borderRadius: radius.m, backgroundColor: colors.surface },
  selected: { borderColor: colors.primary },
  container: { flexDirection: 'row', gap: 12, padding: space.m, paddingBottom: space.s },
  mark: {
    width: MARK,
    height: MARK,
    marginTop: 2,
    borderRadius: MARK / 2,
    borderWidth: 1.5,
    borderColor: colors.textSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
  marked: { borderColor: colors.primary },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: colors.primary },
  texts: { flex: 1, gap: 2 },
  links: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.s,
    paddingLeft: space.m + MARK + 12,
    paddingRight: space.m,
    paddingBottom: space.s,
  },
  link: {
    minHeight: touchTarget,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingRight: space.m,
  },
})
