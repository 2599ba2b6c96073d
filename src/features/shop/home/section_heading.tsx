import ChevronRight from 'lucide-react-native/icons/chevron-right'
import { StyleSheet, View } from 'react-native'
import { Tappable } from '../../../ui/tappable'
import { Text } from '../../../ui/text'
import { colors, space, touchTarget } from '../../../ui/theme'

interface SectionHeadingProps {
  readonly title: string
  readonly link?: { readonly label: string; readonly onPress: () => void }
}

export function SectionHeading({ title, link }: SectionHeadingProps) {
  return (
    <View style={styles.row}>
      <View style={styles.title}>
        <Text kind="title_3" isHeader>
          {title}
        </Text>
      </View>
      {link && (
        <Tappable role="link" aria-label={link.label} onPress={link.onPress} style={styles.link}>
          <Text kind="subheadline" color="textSoft" lines={1}>
            {link.label}
          </Text>
          <ChevronRight size={16} color={colors.textSoft} aria-hidden />
        </Tappable>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.m },
  title: { flex: 1 },
  link: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: 2 },
})
