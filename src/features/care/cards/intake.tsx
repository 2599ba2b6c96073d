import Moon from 'lucide-react-native/icons/moon'
import Sun from 'lucide-react-native/icons/sun'
import { StyleSheet, View } from 'react-native'
import { BulletList } from '../../../ui/lists'
import { Text } from '../../../ui/text'
import { colors, space, textStyles } from '../../../ui/theme'

interface IntakeProps {
  readonly intake: { readonly morning: readonly string[]; readonly evening: readonly string[] } | undefined
  readonly words: { readonly morning: string; readonly evening: string; readonly nothing: string }
}

export function Intake({ intake: { morning, evening } = { morning: [], evening: [] }, words }: IntakeProps) {
  if (morning.length + evening.length === 0) {
    return (
      <Text color="textSoft" style={styles.nothing}>
        {words.nothing}
      </Text>
    )
  }
  const times = [
    { name: words.morning, Picture: Sun, color: colors.accent, items: morning },
    { name: words.evening, Picture: Moon, color: colors.primary, items: evening },
  ]
  return (
    <View style={styles.intake}>
      {times.map(({ name, Picture, color, items }, index) => (
        <View key={name} style={[styles.time, index > 0 && styles.second]}>
          <View style={styles.name}>
            <Picture size={20} color={color} aria-hidden />
            <Text kind="button" style={styles.label}>
              {name}
            </Text>
          </View>
          {items.length > 0 ? (
            <BulletList items={items} textStyle={textStyles.subheadline} />
          ) : (
            <Text kind="subheadline" color="textSoft">
              {words.nothing}
            </Text>
          )}
        </View>
      ))}
    </View>
  )
}

const dashed = { borderTopWidth: 1, borderStyle: 'dashed', borderColor: colors.border } as const

const styles = StyleSheet.create({
  nothing: { ...dashed, marginTop: 12, paddingTop: 12 },
  intake: { ...dashed, flexDirection: 'row', marginTop: 12, paddingTop: 12 },
  time: { flex: 1, gap: space.xs },
  second: { marginLeft: space.m, paddingLeft: space.m, borderLeftWidth: 1, borderColor: colors.border },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  label: { flexShrink: 1 },
})
