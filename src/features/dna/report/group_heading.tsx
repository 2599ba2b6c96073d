import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Text } from '../../../ui/text'
import { colorStyles, space, touchTarget } from '../../../ui/theme'

interface GroupHeadingProps {
  readonly title: string
  readonly children?: ReactNode
}

export function GroupHeading({ title, children }: GroupHeadingProps) {
  return (
    <View style={styles.row}>
      <View style={styles.bar} />
      <View style={styles.title}>
        <Text kind="title_3" isHeader>
          {title}
        </Text>
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { minHeight: touchTarget, flexDirection: 'row', alignItems: 'center', gap: space.s },
  bar: { width: 4, height: 22, borderRadius: 2, backgroundColor: colorStyles.system_turquoise },
  title: { flex: 1 },
})
