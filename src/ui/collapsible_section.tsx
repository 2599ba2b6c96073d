import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { ExpansionCardWidget } from './expansion_card_widget'
import { Text } from './text'
import { colors, space } from './theme'

interface CollapsibleSectionProps {
  readonly title: string
  readonly initiallyExpanded?: boolean
  readonly children: ReactNode
}

export function CollapsibleSection({ title, initiallyExpanded, children }: CollapsibleSectionProps) {
  const heading = (
    <Text kind="headline" isHeader>
      {title}
    </Text>
  )
  return (
    <ExpansionCardWidget title={heading} storageKey={title} initiallyExpanded={initiallyExpanded}>
      <View style={styles.details}>{children}</View>
    </ExpansionCardWidget>
  )
}

export const SectionGap = () => <View style={styles.band} />

const styles = StyleSheet.create({
  band: { height: space.s, backgroundColor: colors.field },
  details: { paddingHorizontal: space.m },
})
