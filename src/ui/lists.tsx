import { StyleSheet, type TextStyle, View } from 'react-native'
import { Text } from './text'
import { colors } from './theme'

interface BulletListProps {
  readonly items: readonly string[]
  readonly isNumbered?: boolean
  /** Draws small dots instead of the character "•". */
  readonly hasDots?: boolean
  readonly textStyle?: TextStyle
  readonly spacing?: number
}

export function BulletList({ items, isNumbered, hasDots, textStyle, spacing = 0 }: BulletListProps) {
  return (
    <View role="list">
      {items.map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two items can have the same text
        <View key={index} role="listitem" style={[styles.item, { gap: hasDots ? 6 : 4, paddingBottom: spacing }]}>
          {hasDots ? (
            <View style={[styles.dot, { backgroundColor: textStyle?.color ?? colors.text }]} />
          ) : (
            <Text style={textStyle}>{isNumbered ? `${index + 1}. ` : item && '•'}</Text>
          )}
          <Text style={[styles.text, textStyle]}>{item}</Text>
        </View>
      ))}
    </View>
  )
}

interface UnorderedListItemProps {
  readonly text: string
  readonly textStyle?: TextStyle
}

export function UnorderedListItem({ text, textStyle }: UnorderedListItemProps) {
  return (
    <View style={styles.item}>
      <Text style={textStyle}>{'   •   '}</Text>
      <Text style={[styles.text, textStyle]}>{text}</Text>
    </View>
  )
}

const styles = StyleSheet.create({
  item: { flexDirection: 'row', alignItems: 'flex-start' },
  text: { flex: 1 },
  dot: { width: 6, height: 6, borderRadius: 3, marginTop: 10 },
})
